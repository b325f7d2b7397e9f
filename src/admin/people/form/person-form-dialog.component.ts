/*
 * Shows the person form in a dialog, and derives its title, name and e-mail button from two
 * signals: the view model's `view` and the form's current values. The view model starts the form
 * from the dialog's parameters and does the saving, with or without an e-mail to send. Deletion
 * goes through a service of its own and closes the dialog. After closing, the opener can still
 * read from the instance whether something was saved and for whom.
 */
import { ChangeDetectionStrategy, Component, computed, inject, viewChildren } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { OrgProfileId } from '@core/ids/org-ids';
import { SocialLinkDirective } from '@core/links/social-link.directive';
import { ClockService } from '@core/time/clock.service';
import { VendorMultiSelectComponent } from '@features/exhibitors/shared/select/vendor-multi-select.component';
import { ProfileDeleteDialogService } from '@features/participants/shared/admin/profile-delete-dialog.service';
import type { OrgProfileSource } from '@repositories/org-profile/org-profile.service';
import { fullName } from '@repositories/org-profile/person';
import type { CustomDataCollection } from '@repositories/organization/custom-field/custom-data';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { CustomDataCollectionComponent } from '@ui-kit/custom-fields/custom-data-collection.component';
import { HelpTooltipWrapperComponent } from '@ui-kit/help/help-tooltip-wrapper.component';
import { HelpTriggerButtonComponent } from '@ui-kit/help/help-trigger-button.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { MenuModule } from '@ui-kit/material/menu';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { CardFieldDirective } from '../../card/card-field.directive';
import { CardFieldsComponent } from '../../card/card-fields.component';
import { segmentsOf } from '../../card/card-layout';
import { DeleteButtonComponent } from '../../card/delete-button.component';
import { FormAbsenceComponent } from '../../card/form-absence.component';
import { speakerEmails } from '../emails/speaker-emails';
import { PersonBasicsComponent } from './basics/person-basics.component';
import { personNetworks, speakerQuestions } from './person-fields';
import { type PersonFormParams, PersonFormViewModel } from './person-form.view-model';
import { SpeakerSessionsComponent } from './sessions/speaker-sessions.component';

/** The form in which organisers edit a person or a speaker. */
@Component({
  selector: 'kiv-org-admin-people-lib-person-form-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CardFieldDirective,
    CardFieldsComponent,
    CustomDataCollectionComponent,
    DeleteButtonComponent,
    FormAbsenceComponent,
    FormFieldModule,
    FormSegmentComponent,
    HelpTooltipWrapperComponent,
    HelpTriggerButtonComponent,
    MatButton,
    MatIcon,
    MenuModule,
    PersonBasicsComponent,
    ReactiveFormsModule,
    SegmentedFormComponent,
    SocialLinkDirective,
    SpeakerSessionsComponent,
    VendorMultiSelectComponent,
  ],
  providers: [PersonFormViewModel],
  templateUrl: './person-form-dialog.component.html',
  styleUrl: './person-form-dialog.component.scss',
})
export class PersonFormDialogComponent {
  /**
   * Provided by this component, so each dialog has its own, and what one has saved does not show
   * up in the next.
   */
  private readonly viewModel = inject(PersonFormViewModel);
  private readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly deletion = inject(ProfileDeleteDialogService);
  private readonly clock = inject(ClockService).here;
  protected readonly clipboard = inject(ClipboardService);
  protected readonly params = inject<PersonFormParams>(MAT_DIALOG_DATA);
  protected readonly kind = this.params.kind;
  /** Beside the other buttons, there is no room for the words of another one. */
  protected readonly isPhone = inject(DeviceDetectService).isPhone;

  /**
   * Fields are initialised from top to bottom: `segments` and `values` read the form, so this has
   * to stay above them.
   */
  protected readonly form = this.viewModel.start(this.params);
  /**
   * Until the view model emits, the form counts as loading: there is no stored person, and no
   * e-mail is offered.
   */
  protected readonly view = toSignal(this.viewModel.view, { initialValue: { absence: 'LOADING' } as const });
  protected readonly segments = segmentsOf(this.form);
  protected readonly templates = viewChildren(CardFieldDirective);
  /**
   * Undefined while there is an absence, and for a new person as long as none is stored.
   */
  private readonly person = computed(() => {
    const view = this.view();
    return view.absence ? undefined : view.stored;
  });

  /**
   * `requireSync` makes Angular throw unless `edits` emits as soon as it is subscribed to. In
   * return, the values are there from the start.
   */
  private readonly values = toSignal(this.form.edits, { requireSync: true });
  /**
   * A form opened for a new person changes to the title for editing once the view has a stored
   * one.
   */
  protected readonly title = computed(() => (this.params.orgProfileId || this.person() ? this.kind.editTitle : this.kind.newTitle));
  /**
   * Follows the typing, before anything is saved.
   */
  protected readonly name = computed(() => {
    const { firstName, lastName } = this.values();
    return fullName(firstName?.trim(), lastName?.trim());
  });
  private readonly hasSessions = computed(() => !!this.values().lectures?.size);
  /**
   * The same rule as `isSpeaker` in `personFields`, which decides there whether sessions and
   * answers are shown. Change both together.
   */
  protected readonly isSpeaker = computed(() => this.kind.isForSpeakers || this.values().isSpeaker || this.hasSessions());
  /**
   * With a session assigned, the person is a speaker whatever the toggle says, so switching it
   * would have no visible effect.
   */
  protected readonly isSpeakerToggleShown = computed(() => !this.kind.isForSpeakers && !this.hasSessions());
  /**
   * Gives the template a function, so that it can combine the event's questions with the answers
   * that the control holds at that moment.
   */
  protected readonly questions = computed(() => {
    const view = this.view();
    const fields = view.absence ? [] : speakerQuestions(view.event);
    return (data: CustomDataCollection) => ({ fields, data });
  });
  protected readonly networks = personNetworks;
  /**
   * Has the keys of `personNetworks`. The brand names are the same in every language, so only
   * `website` is translated.
   */
  protected readonly networkNames = {
    website: $localize`:@@onboard_lib.step_social.website:Website`,
    ...{ facebook: 'Facebook', linkedin: 'LinkedIn', twitter: 'Twitter/X', xing: 'Xing', instagram: 'Instagram' },
  };

  /** The button that sends the person one of the event's e-mails. */
  protected readonly email = computed(() => {
    // The controls below are no signals. Without this read, the button would keep its old label
    // and state while somebody types.
    this.values(); // after each edit
    const { email } = this.form.group.controls;
    // The address is required in some kinds of form only, so an empty one may be fine for saving.
    // Sending needs one, hence the check of the text beside that of the error.
    const hasAddress = !!email.value?.trim() && !email.hasError('email');
    const view = this.view();
    // A new person has no log, which makes `speakerEmails` use the labels for a first sending.
    const options = view.absence || !this.isSpeaker() ? [] : speakerEmails(view.event, this.clock, view.stored?.emailLog);
    return {
      label: this.form.group.pristine
        ? $localize`:@@org_admin.person_form.send:Send email`
        : $localize`:@@org_admin.person_form.save_and_send:Save and send email`,
      options,
      isDisabled: this.form.group.invalid || !hasAddress || !options.length,
      tooltip: hasAddress ? '' : $localize`:@@org_admin.person_form.no_address:Requires a valid email address`,
    };
  });

  /** Something was saved, even if the form was left before the rest was. */
  get hasSaved(): boolean {
    // `PersonFormDialogDisplayService` asks for this when the dialog closes without the result
    // true.
    return this.viewModel.hasSaved;
  }

  /** Also of a new person, once there is one. */
  get savedId(): OrgProfileId | undefined {
    return this.viewModel.id;
  }

  /**
   * An arrow function keeps `this` when the template hands it on as a value.
   */
  protected readonly save = () => this.viewModel.save();

  /**
   * Saves nothing yet: it returns the action for one e-mail, to be called later like `save`.
   */
  protected saveAndSend(customEmailId: string) {
    return () => this.viewModel.save(customEmailId);
  }

  protected retry(): void {
    this.viewModel.retry();
  }

  /**
   * Needs a stored person, since the deletion works on the profile's id.
   */
  protected async remove(person: OrgProfileSource): Promise<void> {
    // Closing with true reports the deletion as a change to the opener. If the user declines, the
    // dialog stays open with its edits.
    if (await this.deletion.ask(person.orgProfileId)) this.dialog.close(true);
  }
}
