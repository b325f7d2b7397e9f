/*
 * Supplies the template for a person's basic data with wording, languages and the rules for the
 * picture. The form group comes from the parent, as do the answers to whether this is a speaker
 * and whether the toggle for it is shown. The wording and the list of languages are computed from
 * the inputs and follow them when they change.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { MatSelectModule } from '@angular/material/select';
import { forgetFilledIn } from '@core/forms/forget-undone';
import { LocaleFlagService } from '@core/locale/locale-flag.service';
import { LocaleNameService } from '@core/locale/locale-name.service';
import type { Locale } from '@core/locale/locale.api';
import { MimeType } from '@core/values/mime-type';
import { TempFileType } from '@repositories/file/temp-file.api';
import { FileFormControlComponent, type UploadOptions } from '@ui-kit/file-upload/form-control.component';
import { HelpTooltipWrapperComponent } from '@ui-kit/help/help-tooltip-wrapper.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import type { PersonForm } from '../person-fields';

/**
 * Has the same keys as `personTexts`, since `texts` hands the template one object or the other. A
 * new text has to be added to both.
 */
const speakerTexts = {
  email: $localize`:@@org_admin.person_form.speaker_email:Speaker's email`,
  emailHelp: $localize`:@@org_admin.person_form.speaker_email_help:The invitation to fill in the speaker form is sent to this address. Speakers with an account change it themselves.`,
  languageHelp: $localize`:@@org_admin.person_form.speaker_language_help:Emails to the speaker are written in this language.`,
  photo: $localize`:@@org_admin.person_form.speaker_photo:Speaker's photo`,
  photoHint: $localize`:@@org_admin.person_form.speaker_photo_hint:It appears in the programme, beside the speaker's sessions.`,
  photoLock: $localize`:@@org_admin.person_form.speaker_photo_lock:The speaker cannot replace it`,
};

const personTexts = {
  email: $localize`:@@org_admin.person_form.email:Email`,
  emailHelp: $localize`:@@org_admin.person_form.email_help:People with an account change their address themselves.`,
  languageHelp: $localize`:@@org_admin.person_form.language_help:Emails to this person are written in this language.`,
  photo: $localize`:@@org_admin.person_form.photo:Photo`,
  photoHint: $localize`:@@org_admin.person_form.photo_hint:It appears in the list of participants.`,
  photoLock: $localize`:@@org_admin.person_form.photo_lock:This person cannot replace it`,
};

/** Who a person is. */
@Component({
  selector: 'kiv-org-admin-people-lib-subform-basic',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FileFormControlComponent,
    FormFieldModule,
    HelpTooltipWrapperComponent,
    MatSelectModule,
    ReactiveFormsModule,
    SlideToggleModule,
  ],
  templateUrl: './person-basics.component.html',
  styleUrl: './person-basics.component.scss',
})
export class PersonBasicsComponent {
  /**
   * This is the parent's group and not a copy, so an edit made here is an edit of the whole form.
   */
  readonly form = input.required<PersonForm['group']>();
  /**
   * Not the same as the form's `isSpeaker` control: sessions or the kind of form can make somebody
   * a speaker while that control is off.
   */
  readonly isSpeaker = input.required<boolean>();
  readonly isSpeakerToggleShown = input.required<boolean>();
  /** The language that is stored. */
  readonly locale = input.required<Locale>();

  /**
   * A template reaches only members of its class, so the imported function needs a field.
   */
  protected readonly forgetFilledIn = forgetFilledIn;
  /**
   * `locales` takes the app's languages from here and adds the stored one. With `de` and `en`
   * available, a stored `it` becomes a third choice, while a stored `en` is not listed twice, as a
   * set drops duplicates.
   */
  protected readonly names = inject(LocaleNameService);
  protected readonly flags = inject(LocaleFlagService);
  protected readonly texts = computed(() => (this.isSpeaker() ? speakerTexts : personTexts));
  /** Those of the app, and the one that the person has. */
  protected readonly locales = computed(() => [...new Set([...this.names.availableFrontend(), this.locale()])]);
  /**
   * The `photo` field sends the id of a new upload, so the picture itself is not part of the
   * form's changes.
   */
  protected readonly pictures: UploadOptions = {
    tempFileType: TempFileType.ACCOUNT_PHOTO,
    constraints: { mimeType: [MimeType.JPG, MimeType.PNG, MimeType.GIF] },
    isRound: true,
  };
}
