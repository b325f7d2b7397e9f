/*
 * Shows one event of an agency in a dialog, or a blank one if the params name none, and leaves
 * loading, saving and deleting to its view model. What the template shows comes from two sources:
 * the stored event in view, and the values being edited in versions. Opening the event takes two
 * steps: open() notes the wish and the dialog closes, and only then does the constructor's
 * subscription navigate. That is why the flag must be set before the dialog closes.
 */
import { ChangeDetectionStrategy, Component, computed, inject, viewChildren } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatIcon } from '@angular/material/icon';
import { LocaleService } from '@core/locale/locale.service';
import { LoginService } from '@core/session/login.service';
import { InitialOrgMenuRouteService } from '@navigation/menu/initial-org-menu-route.service';
import type { Outcome } from '@core/view-model/user-action';
import type { AgencyEventModel } from '@repositories/agency-event/agency-event.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { HelpTriggerButtonComponent } from '@ui-kit/help/help-trigger-button.component';
import { MediaControlComponent } from '@ui-kit/media-edit/media-control.component';
import { FormSegmentComponent } from '@ui-kit/segmented-form/form-segment.component';
import { SegmentedFormComponent } from '@ui-kit/segmented-form/segmented-form.component';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { type Observable, tap } from 'rxjs';
import { CardFieldDirective } from '../../../card/card-field.directive';
import { CardFieldsComponent } from '../../../card/card-fields.component';
import { segmentsOf } from '../../../card/card-layout';
import { ContactMultiselectComponent } from '../../../card/contact-multiselect.component';
import { DeleteButtonComponent } from '../../../card/delete-button.component';
import { FormAbsenceComponent } from '../../../card/form-absence.component';
import { mailText } from '../../../card/loss-of';
import { PeriodCollectionComponent } from '../../../card/period-collection.component';
import { PictureFieldComponent } from '../../../card/picture-field.component';
import { refusedChange, unsureEmail } from '../../../card/refused-change';
import { VersionSelectComponent } from '../../../card/version-select.component';
import { FeatureLossesService } from '../../../options/feature-losses.service';
import { withoutOrganiser } from './event-fields';
import { type EventFormParams, EventFormViewModel } from './event-form.view-model';

/** The form in which an agency edits one of its events, and decides on what others propose to change. */
@Component({
  selector: 'kiv-agency-lib-org-form-dialog',
  imports: [
    CardFieldDirective,
    CardFieldsComponent,
    ContactMultiselectComponent,
    DeleteButtonComponent,
    FormAbsenceComponent,
    FormSegmentComponent,
    HelpTriggerButtonComponent,
    MatButton,
    MatIcon,
    MediaControlComponent,
    PeriodCollectionComponent,
    PictureFieldComponent,
    ReactiveFormsModule,
    SegmentedFormComponent,
    VersionSelectComponent,
  ],
  providers: [EventFormViewModel],
  templateUrl: './event-form-dialog.component.html',
  styleUrl: './event-form-dialog.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventFormDialogComponent {
  /**
   * Provided by this component, so each dialog has its own and nothing typed in one shows up in
   * another.
   */
  private readonly viewModel = inject(EventFormViewModel);
  /**
   * Closes with true after close() or a deletion, and with false when the event is opened without
   * anything to save.
   */
  private readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly deletion = inject(DeletionService);
  private readonly losses = inject(FeatureLossesService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly toasts = inject(ToastService);
  private readonly routes = inject(InitialOrgMenuRouteService);
  private readonly userLocale = inject(LocaleService).locale;
  /**
   * Read once when the dialog is created. Without an account it is empty, so that the comparisons
   * with organisers still work on a string.
   */
  private readonly ownId = inject(LoginService).accountId() ?? '';
  private readonly params = inject<EventFormParams>(MAT_DIALOG_DATA);

  protected readonly title = this.params.agencyOrgId
    ? $localize`:@@agency_lib.event_form.edit:Event`
    : $localize`:@@agency_lib.event_form.new:New event`;
  protected readonly labels = {
    withoutOrganiser,
    approve: $localize`:@@org_admin.vendor_form.approve:Approve`,
    open: $localize`:@@feature_agency_lib.org_form_view_model.goto_button_go_text:Open event`,
    unpublished: $localize`:@@agency_lib.event_form.unpublished:Whoever you invite sees the event and its programme, published or not. To keep people out until it is ready, set when it opens: in the event, under “General”, “Access”. Once it is published, others who have its address can read its name, dates and place, and open its ticket shop, if it has one.`,
    saveAndOpen: $localize`:@@feature_agency_lib.org_form_view_model.goto_button_save_text:Save & open event`,
  };
  protected readonly versions = this.viewModel.versions;
  protected readonly form = this.versions.form;
  /**
   * Starts as LOADING, so the template has a state to show before the view model has emitted
   * anything.
   */
  protected readonly view = toSignal(this.viewModel.view, { initialValue: { absence: 'LOADING' } as const });
  protected readonly segments = segmentsOf(this.versions);
  protected readonly templates = viewChildren(CardFieldDirective);
  /**
   * Undefined while the view is absent, and also for a new event, where the view is there but has
   * no event in it. Whoever uses this has to reckon with both.
   */
  protected readonly event = computed(() => {
    const view = this.view();
    return view.absence ? undefined : view.event;
  });
  protected readonly orgId = this.params.agencyOrgId?.orgId ?? '';
  /**
   * Goes by the stored organisers. Somebody who has just added themselves in the form does not
   * count until that is saved.
   */
  protected readonly isOrganiser = computed(() => !!this.event()?.admins.includes(this.ownId));

  /**
   * The edits must emit as soon as they are subscribed to; with requireSync, toSignal throws an
   * error otherwise. In return the signal has no undefined to deal with.
   */
  private readonly values = toSignal(this.versions.edits, { requireSync: true });
  /**
   * Follows what is typed, in the user's language, with the event's locales to choose from. It is
   * empty as long as there is no name.
   */
  protected readonly name = computed(() => this.values().name?.forReader(this.userLocale, this.event()?.locales ?? []) ?? '');
  /**
   * The event's own time zone comes first, then the agency's, which is also what a new event gets.
   * Empty until the view has loaded.
   */
  protected readonly timezone = computed(() => {
    const view = this.view();
    return view.absence ? '' : view.event?.timezone || view.agency.timezone;
  });
  /** Events take place after they have opened to participants. */
  protected readonly firstDay = computed(() => {
    // A time of 0 or an invalid date counts as no opening at all, so it does not limit the days
    // that can be chosen.
    const opening = this.event()?.openingDate.general;
    return opening?.getTime() ? opening : undefined;
  });
  /** The way into the event, for its organisers. Changes that somebody has proposed are not approved in passing. */
  protected readonly opener = computed(() => {
    const values = this.values();
    const { isDirty } = this.versions;
    // The user has to be an organiser both in the stored event and in the form. A missing event is
    // skipped, so for a new one the form alone decides. Those who take themselves off the list
    // lose the button at once, and those who add themselves get it only after saving.
    const isOrganiser = [this.event(), values].every((it) => !it || it.admins.includes(this.ownId));
    // With changes it is shown unless saving them would approve a proposal. Without changes there
    // has to be a stored event, so an untouched new one has no button.
    const isShown = isOrganiser && (isDirty ? !this.versions.isApproval() : !!this.event());
    // isPending tells that there is something to save before the event can be opened.
    return isShown ? { isPending: isDirty } : undefined;
  });
  /**
   * Follows the form, saved or not. areOrganisersSaved compares it with the stored list as joined
   * text, so the same accounts in another order count as not saved, and so does any list of a new
   * event.
   */
  protected readonly organisers = computed(() => this.values().admins);
  /** Whoever sends the edit link needs none. */
  protected readonly recipients = computed(() => this.organisers().filter((it) => it !== this.ownId));
  /** The edit link goes to those who are stored. */
  protected readonly areOrganisersSaved = computed(() => this.organisers().join() === this.event()?.admins.join());
  /**
   * Set by open() and read after the dialog has closed.
   */
  private opensEvent = false;

  constructor() {
    // The view model learns only here which event it is about.
    this.viewModel.params.set(this.params);
    this.dialog.afterClosed().subscribe(async () => {
      // A new event has no id in the params, so the one from saving comes first. If nothing was
      // saved, the id of the event that was opened remains.
      const orgId = this.viewModel.saved ?? this.params.agencyOrgId?.orgId;
      // Waits for the navigation to end, so that followMove does not run in the middle of it.
      if (this.opensEvent && orgId) await this.routes.goto(orgId);
      this.viewModel.followMove();
    });
  }

  /**
   * An arrow function, so it keeps its this when it is handed on as a callback.
   */
  protected readonly save = (): Observable<Outcome> => this.viewModel.save();
  /** Something was typed in the other version. */
  protected readonly hasMore = () => this.versions.isDirty;

  protected open(form: SegmentedFormComponent): void {
    if (this.versions.isDirty) {
      // The form does the submitting, and the wish is noted only if saving brought no error and
      // the other version holds nothing unsaved. After a failed attempt the flag is false again,
      // so closing the dialog later does not lead into the event.
      void form.submit(() => this.save().pipe(tap((error) => (this.opensEvent = !error && !this.hasMore()))));
    } else {
      // Nothing is left to save, so the dialog can close right away.
      this.opensEvent = true;
      this.dialog.close(false);
    }
  }

  protected readonly reject = () => this.viewModel.reject();

  /** The form stays open if something else was typed. */
  protected close(): void {
    if (!this.versions.isDirty) this.dialog.close(true);
  }

  protected retry(): void {
    this.viewModel.retry();
  }

  protected sendForm({ isFormInvitationSent }: AgencyEventModel): void {
    // Taken before the question opens, so the link goes to those who were listed when it was
    // asked.
    const recipients = this.recipients();
    this.dialogs
      .open({
        title: $localize`:@@agency_lib.event_form.send.title:Send an edit link to the organisers?`,
        text: isFormInvitationSent
          ? $localize`:@@agency_lib.event_form.send.once_more:An edit link was already sent for this event. Everybody else who is an organiser gets one now, even if they already have one.`
          : $localize`:@@agency_lib.event_form.send.text:They get an email with a link that lets them edit this event.`,
        cancelButton: { label: $localize`:@@cancel:Cancel` },
        submitButton: {
          label: $localize`:@@org_admin.send:Send`,
          action: 'SENT',
          run: () => this.viewModel.sendForm(recipients),
          refused: refusedChange,
          unsure: unsureEmail,
        },
      })
      .subscribe((end) => {
        // Any other end, such as cancelling, passes without a message.
        if (end === 'SENT')
          void this.toasts.simple($localize`:@@agency_lib.event_form.send.done:The organisers have been sent the edit link`);
      });
  }

  protected async remove({ name }: AgencyEventModel): Promise<void> {
    // The text is handed over as a promise, so counting the losses does not delay the call.
    const isDeleted = await this.deletion.ask({
      title: $localize`:@@agency_lib.event_form.delete.title:Delete ${name}:name:?`,
      text: this.lossOfDeletion(),
      run: () => this.viewModel.remove(),
      refused: refusedChange,
    });
    // If the deletion was cancelled or refused, the form stays open with what was typed.
    if (isDeleted) this.dialog.close(true);
  }

  private async lossOfDeletion(): Promise<string> {
    const text = $localize`:@@agency_lib.event_form.delete.text:The event disappears for everybody, with its programme and its participants. This cannot be undone.`;
    // Only organisers can count them.
    const counted = this.isOrganiser() && (await this.losses.ofEvent(this.orgId));
    // For anybody but an organiser counted is false, and filter drops it together with empty
    // texts, so no stray words or blanks get into the message.
    return [counted, text, mailText(false)].filter(Boolean).join(' ');
  }
}
