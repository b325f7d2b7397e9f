/*
 * Edits the video part of a lecture form as one choice, although two fields store it: which video
 * a session shows, and who may join its call. Reading goes from the inherited value and the
 * event's switches through videoChoice, and a new choice goes back through videoOf into change.
 * The stored value is thus the only state, and all else here is computed from it and from the
 * context.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { MatSelectModule } from '@angular/material/select';
import { isPlayerAddress } from '@core/links/web-address';
import { LecturePhone, LectureVideo, VodTime } from '@repositories/lecture/read-lecture';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { CompositeControl, provideComposite } from '@ui-kit/controls/composite-control';
import { ValidatorDirective } from '@ui-kit/controls/validator.directive';
import type { LectureFormContext, LectureFormValue } from '../lecture-fields';
import { PhoneProviderPickerComponent } from './phone-provider-picker.component';
import { type VideoChoice, videoChoice, videoOf } from './video-choice';

type Video = LectureFormValue['video'];

/** The video or the call of a session. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-subform-video-call',
  imports: [
    FormFieldModule,
    FormsModule,
    MatRadioButton,
    MatRadioGroup,
    MatSelectModule,
    PhoneProviderPickerComponent,
    TranslatedTextInputComponent,
    ValidatorDirective,
  ],
  providers: provideComposite(() => LectureVideoComponent),
  templateUrl: './lecture-video.component.html',
  styleUrl: '../choices.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LectureVideoComponent extends CompositeControl<Video> {
  readonly context = input.required<LectureFormContext>();

  /**
   * Angular templates reach only members of their class, so imported names are held as fields.
   */
  protected readonly isPlayerAddress = isPlayerAddress;
  protected readonly LectureVideo = LectureVideo;
  /**
   * The full Record type makes the compiler ask for a label when LecturePhone gets another value.
   */
  protected readonly phoneLabels: Readonly<Record<LecturePhone, string>> = {
    [LecturePhone.NONE]: $localize`:@@org_admin.lecture_form.phone.none:Nobody`,
    [LecturePhone.SPEAKERS]: $localize`:@@org_admin.lecture_form.phone.speakers:The speakers`,
    [LecturePhone.ENROLLED]: $localize`:@@org_admin.lecture_form.phone.enrolled:Everybody who participates in the session`,
    [LecturePhone.EVERYONE]: $localize`:@@org_admin.lecture_form.phone.everyone:Everybody who sees the session`,
  };
  protected readonly vodTimes = [
    { value: VodTime.ALWAYS, label: $localize`:@@org_admin.lecture_form.vod_time.always:At all times` },
    { value: VodTime.START, label: $localize`:@@org_admin.lecture_form.vod_time.start:Once the session has started` },
    { value: VodTime.DURING, label: $localize`:@@org_admin.lecture_form.vod_time.during:Only during the session` },
  ];

  /**
   * Stays empty until the form has a value. Switches of the event change only what is displayed: a
   * stored LECTURE_VOD without a call reads as NONE while own videos are off, and is back once
   * they are on.
   */
  protected readonly choice = computed(() => {
    const value = this.value();
    const { videos, lectures } = this.context().event;
    return value && videoChoice(value, videos.isLectureEnabled, lectures.isPhoneEnabled);
  });
  /** A call without anybody is none: this shows only while the session has it. */
  protected readonly phones = computed(() => {
    const own = this.value()?.phone;
    return LecturePhone.values.filter((it) => it === own || it !== LecturePhone.NONE);
  });

  /**
   * The result of videoOf is spread last, so it wins over a lectureVideo or phone in the changes;
   * changes.phone counts only as its input. Choosing 'PHONE' while the stored phone is NONE gives
   * ENROLLED. Without changes.phone there must already be a value, as its phone is read.
   */
  protected choose(choice: VideoChoice, changes: Partial<Video> = {}): void {
    this.change({ ...changes, ...videoOf(choice, changes.phone ?? this.value()!.phone) });
  }
}
