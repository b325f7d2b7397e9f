/*
 * Holds the words for each booking status and the column that shows them, shared so that the
 * tables of meetings name a status alike.
 */
import type { BookingStatus } from '@repositories/event/meeting-status';

/**
 * The `Record` type makes a status without a label a compile error.
 */
export const bookingStatusLabels: Readonly<Record<BookingStatus, string>> = {
  CONFIRMED: $localize`:@@org_admin.partner_meetings.confirmed:Confirmed`,
  UNCONFIRMED: $localize`:@@org_admin.partner_meetings.unconfirmed:Unconfirmed`,
  CANCELED: $localize`:@@org_admin.partner_meetings.cancelled:Cancelled`,
  PAST: $localize`:@@org_admin.partner_meetings.past:Past`,
};

/** For the tables of meetings, which draw it as a `mv-booking-status`. */
export const statusColumn = {
  id: 'status',
  title: $localize`:@@org_admin.partner_meetings.status:Status`,
  width: 130,
  // Asks only for a `status`, so the column fits rows of different types.
  value: ({ status }: { readonly status: BookingStatus }) => bookingStatusLabels[status],
};
