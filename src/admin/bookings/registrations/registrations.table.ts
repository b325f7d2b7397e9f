/*
 * Builds the declaration of the registrations table: its row key, its sorting and its columns.
 * Small accessors over the event and the clock turn a booking into words, and the state, category
 * and ticket columns hand the same accessor to their filter, so that a filter names a value just
 * as the cell does. The wording of the states stands in one record, where the type demands an
 * entry for every state, so that a new state does not compile until it has its texts.
 */
import type { Clock } from '@core/time/clock';
import { BookingInviteState } from '@repositories/booking/booking.api';
import type { BookingProjection } from '@repositories/booking/booking.service';
import { categoryLabel } from '@repositories/organization/category-label';
import type { EventSource } from '../../frame/console-page';
import { type AdminTable, timeWidth } from '../../table/admin-table';
import type { ReviewState } from '../../card/dialog-form.component';

/** What the tables say of the decision on a registration; `sentence` is for its dialog. */
export const registrationStates: Readonly<Record<BookingInviteState, ReviewState & { readonly sentence: string }>> = {
  [BookingInviteState.NEW]: {
    label: $localize`:@@org_admin.bookings.in_review:In review`,
    sentence: $localize`:@@org_admin.bookings.in_review.sentence:Booking is in review`,
    tone: 'warning',
  },
  [BookingInviteState.INVITED]: {
    label: $localize`:@@org_admin.bookings.approved:Approved`,
    sentence: $localize`:@@org_admin.bookings.approved.sentence:Booking has been approved`,
    tone: 'success',
  },
  [BookingInviteState.REJECTED]: {
    label: $localize`:@@org_admin.bookings.rejected:Rejected`,
    sentence: $localize`:@@org_admin.bookings.rejected.sentence:Booking has been rejected`,
    tone: 'error',
  },
};

type Event = Pick<EventSource, 'ticketLabels' | 'categoryLabels' | 'categoryShortLabels'>;

export function registrationsTable(event: Event, clock: Clock) {
  const stateOf = ({ inviteState }: BookingProjection) => registrationStates[inviteState].label;
  // Only a missing label falls back to the raw category here, whereas the ticket below also falls
  // back when its label is empty. A ticket `day` without a label shows as `day`.
  const categoryOf = ({ category = '' }: BookingProjection) => categoryLabel(event, category) ?? category;
  const ticketOf = ({ ticket = '' }: BookingProjection) => event.ticketLabels.get(ticket) || ticket;
  // `satisfies` checks the object against the table type but leaves the return type as narrow as
  // the literal.
  return {
    key: 'BOOKING',
    rowId: ({ orgBookingId }) => orgBookingId.bookingId,
    // Those that wait for the organisers come first.
    order: [
      { field: 'inviteState', dir: 'asc' },
      { field: 'completeTime', dir: 'desc' },
    ],
    columns: [
      {
        id: 'name',
        title: $localize`:@@org_admin.rooms.name:Name`,
        width: 240,
        isTitle: true,
        // An empty name gives way to the e-mail address, so that the title cell still identifies
        // the row.
        value: ({ fullName, email }) => fullName || email,
        filter: { kind: 'TEXT' },
      },
      {
        id: 'inviteState',
        title: $localize`:@@org_admin.bookings.state:State`,
        width: 120,
        // The value is the position in `BookingInviteState.values`, not the label, so the order of
        // states does not shift with the language. A state outside that list would give -1.
        value: ({ inviteState }) => BookingInviteState.values.indexOf(inviteState),
        text: stateOf,
        filter: { kind: 'LABEL', label: stateOf },
      },
      {
        id: 'email',
        title: $localize`:@@org_admin.tickets.email:Email`,
        width: 190,
        value: ({ email }) => email,
        filter: { kind: 'TEXT' },
      },
      {
        id: 'completeTime',
        title: $localize`:@@org_admin.bookings.date:Booking date`,
        width: timeWidth(clock),
        value: ({ completeTime }) => completeTime,
        // Only the shown text goes through the clock; `value` keeps the time itself.
        text: ({ completeTime }) => clock.dateTimeAndZone(completeTime),
        filter: { kind: 'DATE' },
      },
      {
        id: 'category',
        title: $localize`:@@participant_lib.hint.category:Category`,
        width: 140,
        value: categoryOf,
        filter: { kind: 'LABEL', label: categoryOf },
      },
      {
        id: 'ticket',
        title: $localize`:@@org_admin.tickets.ticket:Ticket`,
        width: 140,
        value: ticketOf,
        filter: { kind: 'LABEL', label: ticketOf },
      },
    ],
  } satisfies AdminTable<BookingProjection>;
}
