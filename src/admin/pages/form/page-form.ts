import { FormGroup, type ValidatorFn } from '@angular/forms';
import { frameAddress } from '@core/links/safe-address';
import type { TranslatedText } from '@core/locale/translated-text.api';
import { fill, groupOf, withStored } from '../../card/stored-values';
import { isFrame, type PageFormValue } from './page-form-model';

/** The form of an info page. It knows what is stored, and keeps what the user has changed. */
export class PageForm {
  readonly group;

  /** `stored` is what a new page starts with, until there is a record. */
  constructor(private stored: PageFormValue) {
    const { classification, content, media, administration } = stored;
    this.group = new FormGroup({
      classification: groupOf(classification),
      content: groupOf(content),
      media: groupOf(media),
      administration: groupOf(administration),
    });
    const { title, iframeUrl } = this.group.controls.content.controls;
    for (const field of [title, iframeUrl]) field.addValidators(hasText);
    for (const field of [iframeUrl, this.group.controls.media.controls.video]) field.addValidators(hasAddresses);
    this.group.controls.classification.controls.pageType.valueChanges.subscribe(() => this.offerFields());
    this.offerFields();
    this.group.controls.content.updateValueAndValidity();
  }

  get value(): PageFormValue {
    return this.group.getRawValue();
  }

  /** What is stored, as far as the form has been told. */
  get before(): PageFormValue {
    return this.stored;
  }

  /** Takes over what is stored now. What the user has changed stays. */
  show(next: PageFormValue): void {
    fill(this.group, withStored(this.value, this.stored, next));
    this.stored = next;
  }

  /** Fields that a page of this type does not have are not checked, and keep their values. */
  private offerFields(): void {
    const { content, media, administration } = this.group.controls;
    const isOfFrame = isFrame(this.group.getRawValue());
    for (const field of [content.controls.body, media, administration]) field[isOfFrame ? 'disable' : 'enable']();
    content.controls.iframeUrl[isOfFrame ? 'enable' : 'disable']();
  }
}

const hasText: ValidatorFn = ({ value }) => ((value as TranslatedText).trim().isEmpty() ? { required: true } : null);

/** Each is that of a web page. */
const hasAddresses: ValidatorFn = ({ value }) =>
  Object.values((value as TranslatedText).trim().toJson()).every(frameAddress) ? null : { address: true };
