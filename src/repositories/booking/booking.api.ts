/*
 * Describes registrations as they travel between the app and the backend, with the calls that
 * read, list, change and delete them. One JSON type serves lists and single reads alike, so what a
 * list leaves out is optional, and a reader has to tell the two apart by what is present.
 * `BookingFields` is the base of both that JSON and the update request, so a field added there
 * appears in both.
 */
import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import type { Course } from '../organization/course';
import type { CustomData } from '../organization/custom-field/custom-field.api';

/** What the organisers have decided: NEW waits for them, INVITED is approved. */
export const BookingInviteState = stringEnum('BookingInviteState', ['NEW', 'INVITED', 'REJECTED']);
/**
 * Shares its name with the constant, so one import serves as value and as type.
 */
export type BookingInviteState = EnumValue<typeof BookingInviteState>;

/** What organisers can change of a registration. */
export interface BookingFields {
  /**
   * `BookingService` takes a missing `isPaid` as the sign of a list entry, so a single read has to
   * bring it even when it is false.
   */
  readonly isPaid: boolean;
  /** INVITED sends the person an invitation. */
  readonly inviteState: ReturnType<typeof BookingInviteState.toJson>;
  /**
   * Null is a value of its own in an update: `{ category: null }` carries the field, `{}` leaves
   * it out.
   */
  readonly category: string | null;
  readonly ticket: string | null;
  readonly course: ReturnType<typeof Course.toJson>;
}

/** A registration by the event's booking form. */
export interface BookingJson extends Partial<Omit<BookingFields, 'inviteState'>> {
  /**
   * Left out of the `Partial` above and declared again, because lists have to bring the state too.
   */
  readonly inviteState: BookingFields['inviteState'];
  readonly bookingId: string;
  readonly mtime: number;
  /** When the form was sent. */
  readonly completeTime: number;
  readonly firstName?: string | null;
  readonly lastName?: string | null;
  readonly email?: string | null;
  /** Like `isPaid` and `course`, these are not in lists. */
  readonly locale?: string;
  readonly isCompleted?: boolean;
  readonly isAcceptTnC?: boolean;
  readonly isDisabled?: boolean;
  readonly customData?: readonly CustomData[];
}

interface OneBooking {
  readonly orgId: string;
  readonly bookingId: string;
}

export const bookingApi = {
  names: { id: 'bookingId', byId: 'bookingById', one: 'booking', many: 'bookings' },
  read: call<{ readonly orgId: string; readonly bookingIdList: readonly string[] }, { readonly bookingById: ById<BookingJson> }>()({
    url: '/api/v1/org/booking/read',
    log: 'Read bookings',
    reasonEnum: reasonEnum('ReadBookingReason'),
    payload: ['bookingById'],
  }),
  list: call<
    { readonly orgId: string; readonly limit: number; readonly cursor: string | null },
    { readonly bookings: readonly BookingJson[]; readonly more: boolean; readonly cursor?: string }
  >()({
    url: '/api/v1/org/booking/list',
    log: 'List bookings',
    reasonEnum: reasonEnum('ListBookingReason'),
    payload: ['bookings'],
  }),
  /** An approval sends an e-mail. */
  update: call<OneBooking & Partial<BookingFields>, { readonly booking: BookingJson }>()({
    url: '/api/v1/org/booking/update',
    log: 'Update booking',
    reasonEnum: reasonEnum('UpdateBookingReason'),
    skipRetry: true,
    payload: ['booking'],
  }),
  remove: call<OneBooking>()({
    url: '/api/v1/org/booking/delete',
    log: 'Delete booking',
    reasonEnum: reasonEnum('DeleteBookingReason'),
    doneReasons: ['NOT_FOUND'],
  }),
};
