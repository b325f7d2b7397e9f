import { FormGroup, Validators } from '@angular/forms';
import type { LectureFormModel } from '@repositories/lecture-form/lecture-form.service';
import type { LectureFields } from '@repositories/lecture/lecture.api';
import type { LectureSource } from '@repositories/lecture/lecture.service';
import { control, fill, groupOf, withStored } from '../../card/stored-values';
import { changesOf, initialValue, type LectureFormValue } from './lecture-form-model';

/** The form of a session. It knows what is stored, and what the user has changed. */
export class LectureForm {
  readonly group;
  private stored?: LectureFormValue;

  constructor(private shown: LectureFormValue) {
    const { isPublished, basic, contributors, information, classification, languages, plugin, customData } = shown;
    this.group = new FormGroup({
      isPublished: control(isPublished),
      basic: groupOf(basic),
      contributors: groupOf(contributors),
      information: groupOf(information),
      classification: groupOf(classification),
      languages: groupOf(languages),
      parts: control(shown.parts),
      access: control(shown.access),
      assets: control(shown.assets),
      interaction: control(shown.interaction),
      video: control(shown.video),
      plugin: groupOf(plugin),
      customData: groupOf(customData),
    });
    const { name, period, capacity, speedDateDuration } = this.group.controls.basic.controls;
    name.addValidators(({ value }) => ((value as LectureFormValue['basic']['name']).trim().isEmpty() ? { isNameEmpty: true } : null));
    period.addValidators(Validators.required);
    capacity.addValidators([Validators.min(0), Validators.pattern(/^\d*$/)]);
    speedDateDuration.addValidators([Validators.required, Validators.min(1)]);
    for (const field of [name, period]) field.updateValueAndValidity();
  }

  get value(): LectureFormValue {
    return this.group.getRawValue();
  }

  /** Takes over what is stored now, or the speakers' edit of it. What the user has changed stays. */
  show(lecture: LectureSource, revision?: LectureFormModel): void {
    this.stored = initialValue(lecture);
    this.start(initialValue(lecture, revision));
  }

  /** Takes over the values that a new session starts with. */
  start(next: LectureFormValue): void {
    fill(this.group, withStored(this.value, this.shown, next));
    this.shown = next;
  }

  /** What an update sends; undefined for a session that does not exist yet. */
  changes(): LectureFields | undefined {
    return this.stored && changesOf(this.stored, this.value);
  }
}
