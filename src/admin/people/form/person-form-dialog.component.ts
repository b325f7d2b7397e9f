import { CdkTextareaAutosize } from '@angular/cdk/text-field';
import { ChangeDetectionStrategy, Component, computed, effect, inject, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { SocialLinkDirective } from '@core/links/social-link.directive';
import { LocaleService } from '@core/locale/locale.service';
import { ClockService } from '@core/time/clock.service';
import { countryChoices } from '@core/values/country-choices';
import { VendorMultiSelectComponent } from '@features/exhibitors/shared/select/vendor-multi-select.component';
import { ProfileDeleteDialogService } from '@features/participants/shared/admin/profile-delete-dialog.service';
import { speakerFormInvitation } from '@repositories/org-profile/org-profile.api';
import type { OrgProfileSource } from '@repositories/org-profile/org-profile.service';
import { fullName } from '@repositories/org-profile/person';
import { OptionsMultiSelectComponent } from '@ui-kit/controls/paged-select/options-multi-select.component';
import { HelpTooltipWrapperComponent } from '@ui-kit/help/help-tooltip-wrapper.component';
import { HelpTriggerButtonComponent } from '@ui-kit/help/help-trigger-button.component';
import { OrgAdminHelpBoxComponent } from '@ui-kit/help/org-admin-help-box.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { MenuModule } from '@ui-kit/material/menu';
import { SlideToggleModule } from '@ui-kit/material/slide-toggle';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { TranslatedTextareaComponent, TranslatedTextInputComponent } from '@ui-kit/translated-text/translated-text-inputs';
import { DeleteButtonComponent } from '../../card/delete-button.component';
import { categoryChoices, ticketChoices } from '../../card/event-choices';
import { FormAbsenceComponent } from '../../card/form-absence.component';
import type { Choice } from '../../card/settings-card';
import { PersonBasicsComponent } from './basics/person-basics.component';
import { PersonForm } from './person-form';
import { initialValue, newValue } from './person-form-model';
import { type PersonFormParams, PersonFormViewModel } from './person-form.view-model';
import { SpeakerSessionsComponent } from './sessions/speaker-sessions.component';

/** The form in which organisers edit a person or a speaker. */
@Component({
  selector: 'kiv-org-admin-people-lib-person-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CdkTextareaAutosize,
    DeleteButtonComponent,
    FormAbsenceComponent,
    FormFieldModule,
    FormSegmentComponent,
    HelpTooltipWrapperComponent,
    HelpTriggerButtonComponent,
    MatButton,
    MatIcon,
    MenuModule,
    OptionsMultiSelectComponent,
    OrgAdminHelpBoxComponent,
    PersonBasicsComponent,
    ReactiveFormsModule,
    SegmentedFormComponent,
    SlideToggleModule,
    SocialLinkDirective,
    SpeakerSessionsComponent,
    TranslatedTextareaComponent,
    TranslatedTextInputComponent,
    VendorMultiSelectComponent,
  ],
  providers: [PersonFormViewModel],
  templateUrl: './person-form-dialog.component.html',
  styleUrl: './person-form-dialog.component.scss',
})
export class PersonFormDialogComponent {
  private readonly viewModel = inject(PersonFormViewModel);
  private readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly deletion = inject(ProfileDeleteDialogService);
  private readonly userLocale = inject(LocaleService).locale;
  private readonly clock = inject(ClockService).here;
  private readonly params = inject<PersonFormParams>(MAT_DIALOG_DATA);
  protected readonly kind = this.params.kind;
  /** Beside the other buttons, there is no room for the words of another one. */
  protected readonly isPhone = inject(DeviceDetectService).isPhone;

  protected readonly view = toSignal(this.viewModel.view, { initialValue: { absence: 'LOADING' } as const });
  protected readonly form = new PersonForm(newValue(this.kind.isForSpeakers, this.userLocale), this.kind);
  /** Emits whenever a value, its validity, or whether there are changes is another. */
  private readonly formEvent = toSignal(this.form.group.events);
  private readonly value = computed(() => {
    this.formEvent();
    return this.form.value;
  });
  private readonly person = computed(() => {
    const view = this.view();
    return view.absence ? undefined : view.stored?.person;
  });
  private readonly event = computed(() => {
    const view = this.view();
    return view.absence ? undefined : view.event;
  });

  protected readonly title = computed(() => (this.params.orgProfileId || this.person() ? this.kind.editTitle : this.kind.newTitle));
  protected readonly name = computed(() => {
    const { firstName, lastName } = this.value().basic;
    return fullName(firstName.trim(), lastName.trim());
  });
  private readonly hasSessions = computed(() => !!this.value().sessions.lectures.size);
  protected readonly isSpeaker = computed(() => this.kind.isForSpeakers || this.value().basic.isSpeaker || this.hasSessions());
  protected readonly isSpeakerToggleShown = computed(() => !this.kind.isForSpeakers && !this.hasSessions());
  protected readonly locales = computed(() => {
    const locales = this.event()?.locales ?? [];
    return locales.length ? locales : [this.userLocale];
  });
  protected readonly options = computed(() => {
    const event = this.event();
    const optionsOf = (choices: readonly Choice<string>[] = []) => choices.map(({ value, label }) => ({ id: value, label }));
    return {
      categories: optionsOf(event && categoryChoices(event)),
      tickets: optionsOf(event && ticketChoices(event)),
      badges: optionsOf(event?.badges.map((value) => ({ value, label: event.badgeLabels.get(value) || value }))),
    };
  });
  protected readonly countries = countryChoices(inject(LocaleService).acceptLanguage()).map(({ value, label }) => ({ id: value, label }));
  protected readonly networkNames = {
    website: $localize`:@@onboard_lib.step_social.website:Website`,
    ...{ facebook: 'Facebook', linkedin: 'LinkedIn', twitter: 'Twitter/X', xing: 'Xing', instagram: 'Instagram' },
  };

  /** The button that sends the person one of the event's e-mails. */
  protected readonly email = computed(() => {
    const { email } = this.value().basic;
    const hasAddress = !!email.trim() && !this.form.group.controls.basic.controls.email.hasError('email');
    const options = this.isSpeaker() ? [{ customEmailId: speakerFormInvitation, label: this.invitationLabel() }] : [];
    return {
      label: this.form.group.pristine
        ? $localize`:@@org_admin.person_form.send:Send email`
        : $localize`:@@org_admin.person_form.save_and_send:Save and send email`,
      options,
      isDisabled: this.form.group.invalid || !hasAddress || !options.length,
      tooltip: hasAddress ? '' : $localize`:@@org_admin.person_form.no_address:Requires a valid email address`,
    };
  });

  constructor() {
    this.viewModel.start(this.params);
    let isNew = !this.params.orgProfileId;
    effect(() => {
      const view = this.view();
      if (view.absence) return;
      untracked(() => {
        if (!view.stored) return this.form.show(newValue(this.kind.isForSpeakers, view.event.primaryLocale));
        const stored = initialValue(view.stored.person, view.stored.assignments, view.stored.email);
        if (isNew) this.form.keep(stored);
        else this.form.show(stored);
        isNew = false;
      });
    });

    const { email } = this.form.group.controls.basic.controls;
    effect(() => {
      // People with an account have chosen their address themselves.
      const person = this.person();
      untracked(() => (!person || person.isPhony ? email.enable() : email.disable()));
    });
  }

  /** Something was saved, even if the form was left before the rest was. */
  get hasSaved(): boolean {
    return this.viewModel.hasSaved;
  }

  protected readonly save = () => this.viewModel.save(this.form.before, this.form.value);

  protected saveAndSend(customEmailId: string) {
    return () => this.viewModel.save(this.form.before, this.form.value, customEmailId);
  }

  protected retry(): void {
    this.viewModel.retry();
  }

  protected async remove(person: OrgProfileSource): Promise<void> {
    if (await this.deletion.ask(person.orgProfileId)) this.dialog.close(true);
  }

  private invitationLabel(): string {
    const dates = this.person()?.emailLog.filter(({ customEmailId }) => customEmailId === speakerFormInvitation) ?? [];
    const last = Math.max(0, ...dates.map(({ date }) => date.getTime()));
    return last
      ? $localize`:@@org_admin.person_form.invited:Send form invitation (sent on: ${this.clock.dateAndTime(new Date(last))}:formSentDate:)`
      : $localize`:@@org_admin.person_form.invite:Send form invitation`;
  }
}
