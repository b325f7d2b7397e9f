/*
 * Shows the pending staff of an exhibitor and passes on the organiser's answers. The vendor input
 * becomes a stream, from which the pending ids are taken; accounts and participants are looked up
 * for those ids and joined into the list that the template shows. An answer goes straight to
 * StaffAnswerService with the exhibitor's id and does not touch the list here.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { pendingViews } from '@features/exhibitors/shared/profile/account-views';
import { PendingStaffComponent } from '@features/exhibitors/shared/profile/cards/pending-staff.component';
import { StaffAnswerService } from '@features/exhibitors/shared/profile/cards/staff-answer.service';
import { ofVendor } from '@features/exhibitors/shared/profile/vendor-content.service';
import { ContactService } from '@repositories/contact/contact.service';
import { ParticipantsService } from '@repositories/contact/participants.service';
import type { VendorSource } from '@repositories/vendor/vendor.service';
import { combineLatest, map } from 'rxjs';

/** Whom participants do not see on the staff of an exhibitor yet. An answer takes effect at once, without the rest of the form. */
@Component({
  selector: 'mv-vendor-pending-staff',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [PendingStaffComponent],
  template: `<mv-pending-staff [people]="people()" (answer)="answers.answer(vendor().orgVendorId, $event)" />`,
})
export class VendorPendingStaffComponent {
  readonly vendor = input.required<VendorSource>();

  private readonly contacts = inject(ContactService);
  private readonly participants = inject(ParticipantsService);
  protected readonly answers = inject(StaffAnswerService);

  /**
   * Has to stay a field initialiser below vendor and the services, as toObservable and toSignal
   * need an injection context. The list is empty until both lookups have emitted for the first
   * time, since combineLatest waits for the two.
   */
  protected readonly people = toSignal(
    ofVendor(
      toObservable(this.vendor),
      ({ staffPending }) => staffPending,
      (ids) =>
        combineLatest([this.contacts.contactMap(ids, true), this.participants.participants(this.vendor().orgVendorId.orgId, ids)]).pipe(
          map(([accounts, participants]) => pendingViews(ids, accounts, participants)),
        ),
    ),
    { initialValue: [] },
  );
}
