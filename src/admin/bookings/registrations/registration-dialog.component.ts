/*
 * Lets organisers look at one registration, change it, decide on it or delete it. The booking is
 * read from the service by its id and stays live: title, state, decisions and facts are all
 * derived from the stored record, and the form is told about each new version. As long as there is
 * no usable record, the absence view takes the place of the form and offers a retry. Plain saves
 * and decisions go through the same save function, so both end in one kind of update.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { RecordForm } from '@core/forms/record-form';
import type { OrgBookingId } from '@core/ids/org-ids';
import { LocaleNameService } from '@core/locale/locale-name.service';
import { absenceOf } from '@core/store/absence';
import { ClockService } from '@core/time/clock.service';
import { type BookingFields, BookingInviteState } from '@repositories/booking/booking.api';
import { BookingService } from '@repositories/booking/booking.service';
import { answersTo } from '@ui-kit/custom-fields/answers';
import { DeletionService, noOrYes } from '@ui-kit/dialogs/deletion.service';
import { type Fact, FactsComponent } from '@ui-kit/layout/facts.component';
import { FormAbsenceComponent } from '../../card/form-absence.component';
import { refusedChange } from '../../card/refused-change';
import type { EventSource } from '../../frame/console-page';
import { type Decision, DialogFormComponent } from '../../card/dialog-form.component';
import { registrationFields } from './registration-fields';
import { registrationStates } from './registrations.table';

/**
 * The opener supplies the event as a plain value, so the dialog keeps this one for as long as it
 * is open. The booking comes as an id only and is loaded here.
 */
export interface RegistrationDialogData {
  readonly event: EventSource;
  readonly orgBookingId: OrgBookingId;
}

/** Reviews a registration: organisers approve or reject it, change it, or delete it. */
@Component({
  selector: 'mv-registration-dialog',
  imports: [FactsComponent, FormAbsenceComponent, MatButton, DialogFormComponent],
  template: `
    @if (booking(); as booking) {
      <mv-dialog-form [label]="booking.fullName || booking.email" [state]="state()" [decisions]="decisions()" [form]="form" [save]="save">
        <mv-facts [facts]="facts()" />
        <button dialogAction matButton class="delete" type="button" (click)="remove()" i18n="@@delete">Delete</button>
      </mv-dialog-form>
    } @else {
      <mv-form-absence
        label="Registration"
        i18n-label="@@org_admin.bookings.registration"
        failed="The registration could not be loaded."
        i18n-failed="@@org_admin.bookings.failed"
        missing="This registration no longer exists, or you do not have permission to see it."
        i18n-missing="@@org_admin.bookings.missing"
        [absence]="absence()"
        (retry)="bookings.reload([data.orgBookingId])"
      />
    }
  `,
  styles: `
    .delete {
      --mat-button-text-label-text-color: var(--mv-error);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegistrationDialogComponent {
  /**
   * Has to stay above the fields that read it, since initialisers run from top to bottom and the
   * clock, the record and the form all depend on it.
   */
  protected readonly data = inject<RegistrationDialogData>(MAT_DIALOG_DATA);
  protected readonly bookings = inject(BookingService);
  private readonly dialog = inject<MatDialogRef<unknown>>(MatDialogRef);
  private readonly deletion = inject(DeletionService);
  private readonly localeNames = inject(LocaleNameService);
  private readonly clock = inject(ClockService).of(this.data.event);

  /**
   * Undefined until the service emits for the first time; after that it holds a record or a marker
   * for its absence.
   */
  private readonly stored = toSignal(this.bookings.bookingModel(this.data.orgBookingId, true));
  /**
   * Lets through normal records only. The template therefore needs no further check before it
   * reads the name or the address.
   */
  protected readonly booking = computed(() => (this.stored()?.isNormal() ? this.stored() : undefined));
  /**
   * Derived from the same signal as booking, so the view of the absence and the form cannot come
   * from different versions of the record.
   */
  protected readonly absence = computed(() => absenceOf(this.stored()));
  /**
   * Built once, from the event and without the booking, whose values come in through the effect in
   * the constructor.
   */
  protected readonly form = new RecordForm(registrationFields(this.data.event));

  /**
   * Falls back to NEW without a booking. That value is not seen in the form, which is rendered
   * only when there is a booking.
   */
  private readonly inviteState = computed(() => this.booking()?.inviteState ?? BookingInviteState.NEW);
  /**
   * Takes the sentence and not the short label that the table uses for its tags.
   */
  protected readonly state = computed(() => {
    const { sentence, tone } = registrationStates[this.inviteState()];
    return { label: sentence, tone };
  });
  /** Somebody who is invited stays so. */
  protected readonly decisions = computed((): readonly Decision<Partial<BookingFields>>[] => {
    // Gives a function that saves the pending changes and the decision in one update. For
    // decide('INVITED') with { isPaid: true }, the update is { isPaid: true, inviteState:
    // 'INVITED' }. The state is spread last, so it wins over one in the changes.
    const decide = (inviteState: BookingFields['inviteState']) => (changes: Partial<BookingFields>) =>
      this.save({ ...changes, inviteState });
    const reject = { label: $localize`:@@org_admin.bookings.reject:Reject`, isApproval: false, run: decide('REJECTED') };
    const approve = { label: $localize`:@@org_admin.bookings.approve:Approve`, isApproval: true, run: decide('INVITED') };
    // A new registration can go either way, and a rejected one can still be approved. An invited
    // one gets no buttons, so a rejection after the invitation is not possible here.
    switch (this.inviteState()) {
      case BookingInviteState.NEW:
        return [reject, approve];
      case BookingInviteState.REJECTED:
        return [approve];
      case BookingInviteState.INVITED:
        return [];
    }
  });
  protected readonly facts = computed((): readonly Fact[] => {
    const booking = this.booking();
    if (!booking) return [];
    // These are stored values. Choosing another category or kind of attendance in the form changes
    // the list of answers below only after it has been saved.
    const { email, completeTime, locale, customData, category, course } = booking;
    return [
      { label: $localize`:@@org_admin.tickets.email:Email`, text: email, url: `mailto:${email}` },
      { label: $localize`:@@org_admin.bookings.date:Booking date`, text: this.clock.dateTimeAndZone(completeTime) },
      { label: $localize`:@@org_admin.bookings.language:Language`, text: this.localeNames.translated(locale) },
      ...answersTo(this.data.event.customFields.filtered('booking', { category, course }), customData),
    ];
  });

  constructor() {
    // Runs again with every new version of the record, such as the one after a save. If the record
    // goes away, the form is left as it is, because the template has already switched to the
    // absence view.
    effect(() => {
      const booking = this.booking();
      if (booking) this.form.follow(booking);
    });
  }

  /**
   * A field and not a method, because the template passes it on as a value and it must keep its
   * receiver. The decisions above are assigned earlier but call it only on a click, when it
   * exists.
   */
  protected readonly save = (changes: Partial<BookingFields>) => this.bookings.update(this.data.orgBookingId, changes);

  protected async remove(): Promise<void> {
    // What the deletion means for the person depends on the state. A rejected person loses nothing
    // further, so there is just the general warning.
    const losses = {
      [BookingInviteState.NEW]: $localize`:@@org_admin.bookings.delete.waiting:This person is still waiting for an answer.`,
      [BookingInviteState.INVITED]: $localize`:@@org_admin.bookings.delete.still_invited:The invitation that this person has got stays valid, until you remove it under “Invitations”.`,
      [BookingInviteState.REJECTED]: '',
    };
    const isDeleted = await this.deletion.ask({
      title: $localize`:@@org_admin.bookings.delete.title:Are you sure you want to delete the booking?`,
      text: `${losses[this.inviteState()]} ${$localize`:@@org_admin.vendor_form.delete.text:Warning: This cannot be undone.`}`,
      // Passed as a function, so nothing is removed before the deletion service calls it.
      run: () => this.bookings.remove(this.data.orgBookingId),
      refused: refusedChange,
      answers: noOrYes,
    });
    // When the deletion was declined or did not succeed, the dialog stays open, together with any
    // changes that are not saved yet.
    if (isDeleted) this.dialog.close();
  }
}
