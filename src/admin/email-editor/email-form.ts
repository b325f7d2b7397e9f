import { FormArray, FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { TranslatedText } from '@core/locale/translated-text.api';
import type { EmailSection } from '@repositories/email-template/email-section';
import type { EmailTargetGroup } from '@repositories/email-template/email-template.api';
import { contentOf, type EmailTemplateContent, type EmailTemplateSource } from '@repositories/email-template/email-template.service';
import { withColor, withLayout } from './sections/new-email-section';

function control<T>(value: T, validators: ValidatorFn[] = []): FormControl<T> {
  return new FormControl(value, { nonNullable: true, validators });
}

/** What the user edits of a template. */
export class EmailForm {
  readonly sections = new FormArray<FormControl<EmailSection>>([]);
  readonly group;

  constructor(targetGroup: EmailTargetGroup) {
    this.group = new FormGroup({
      name: control('', [Validators.required, Validators.pattern(/\S/)]),
      targetGroup: control(targetGroup),
      emailSendPolicy: control('ONE_TIME'),
      subjectLine: control(TranslatedText.makeEmpty()),
      fromDisplayName: control(TranslatedText.makeEmpty()),
      sections: this.sections,
    });
  }

  get content(): EmailTemplateContent {
    return this.group.value as EmailTemplateContent;
  }

  /** `color` is that of the event's e-mails. */
  show(template: EmailTemplateSource, color: string): void {
    const { sections, ...basicSettings } = contentOf(template);
    for (const section of withColor(sections, color)) this.sections.push(control(section), { emitEvent: false });
    this.group.patchValue(basicSettings);
  }

  add(section: EmailSection): void {
    this.sections.push(control(section));
    this.group.markAsDirty();
  }

  move(index: number, to: number, color: string): void {
    this.rearrange(color, () => {
      const section = this.sections.at(index);
      this.sections.removeAt(index, { emitEvent: false });
      this.sections.insert(to, section, { emitEvent: false });
    });
  }

  remove(index: number, color: string): void {
    this.rearrange(color, () => this.sections.removeAt(index, { emitEvent: false }));
  }

  /** The layout of a section depends on whether it opens the e-mail. */
  private rearrange(color: string, change: () => void): void {
    const [before] = this.sections.controls;
    change();
    const [first] = this.sections.controls;
    for (const section of before === first ? [] : [before, first]) {
      if (section?.value.sectionType !== 'PlainTextEmailSection') continue;
      section.setValue(withLayout(section.value, { color, isFirst: section === first }), { emitEvent: false });
    }
    this.group.markAsDirty();
    this.sections.updateValueAndValidity();
  }
}
