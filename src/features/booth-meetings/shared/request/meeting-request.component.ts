/*
 * Passes the exhibitor and the simulated mode to a view model of its own, and keeps the view that
 * comes back as a signal for the template. Bookings go the other way: the card's kind and person,
 * with a time if one was chosen, become an event for the view model. Apart from holding a press
 * back while the guest select is unsettled, it decides nothing itself.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { OrgVendorId } from '@core/ids/org-ids';
import type { Period } from '@core/time/period.api';
import { EventStatusBadgeComponent } from '@features/agenda/shared/event-status-badge.component';
import type { EventStatusBadgeView } from '@features/agenda/shared/status-badge';
import { ProfileSingleSelectComponent } from '@features/participants/shared/select/profile-single-select.component';
import { CardTitleComponent } from '@ui-kit/layout/card-title.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { EventZoneComponent } from '../event-zone.component';
import type { MeetingCardView, TimeSlotView } from './meeting-request-view';
import { MeetingRequestViewModel } from './meeting-request.view-model';

/**
 * Partial on purpose: AVAILABLE and OVER have no entry, so looking them up gives undefined and
 * there is no badge to show.
 */
const badges: Readonly<Partial<Record<TimeSlotView['status'], EventStatusBadgeView>>> = {
  CONFIRMED: { message: $localize`:@@vendor_visitor_lib.time_slot.confirmed:Confirmed`, tone: 'success', icon: 'kiv-check' },
  UNCONFIRMED: { message: $localize`:@@vendor_visitor_lib.time_slot.unconfirmed:Not confirmed yet`, tone: 'warning' },
  DECLINED: { message: $localize`:@@vendor_visitor_lib.time_slot.declined:Declined`, tone: 'error' },
  CANCELLED: { message: $localize`:@@org_admin.partner_meetings.cancelled:Cancelled`, tone: 'error' },
};

/**
 * Lets the user book a meeting with an exhibitor, at its booth or as a video call, and shows those that the user has booked. Organisers can
 * book for others. Takes no space where there is nothing to book.
 */
@Component({
  selector: 'kiv-vendor-visitor-lib-meeting-request',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ButtonToggleModule,
    CardTitleComponent,
    EventStatusBadgeComponent,
    EventZoneComponent,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    NgTemplateOutlet,
    ProfileSingleSelectComponent,
  ],
  providers: [MeetingRequestViewModel],
  templateUrl: './meeting-request.component.html',
  styleUrl: './meeting-request.component.scss',
})
export class MeetingRequestComponent {
  readonly orgVendorId = input.required<OrgVendorId>();
  /** An admin sees the page as a participant does. */
  readonly isSimulated = input(false);

  protected readonly viewModel = inject(MeetingRequestViewModel);
  /**
   * Undefined until the view model has sent its first view, as no initial value is given.
   */
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly badges = badges;

  /**
   * Undefined while the template renders no element named guest, so readers have to allow for
   * that.
   */
  private readonly guest = viewChild<ProfileSingleSelectComponent>('guest');

  constructor() {
    // The inputs are read inside the function, not in the constructor itself: a required input has
    // no value yet at that point, and reading it would throw.
    this.viewModel.params.bind(() => ({ orgVendorId: this.orgVendorId(), isSimulated: this.isSimulated() }));
  }

  protected book({ eventType: meetingType, onBehalfOf }: MeetingCardView, period?: Period): void {
    // Compares with false because the select may be absent. Then the optional call gives
    // undefined, and the booking goes on; a plain negation would block it.
    if (this.guest()?.isSettled() === false) return;
    this.viewModel.handle({ type: 'BOOK_TIME_SLOT', meetingType, onBehalfOf, period });
  }
}
