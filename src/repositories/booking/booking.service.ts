/*
 * Turns the JSON of registrations into two shapes: a projection, for which a list entry is enough,
 * and a model with the details that a single read brings. Changes reported by the backend lead to
 * a reload of the list.
 */
import { inject, Injectable } from '@angular/core';
import { OrgBookingId } from '@core/ids/org-ids';
import { Locale } from '@core/locale/locale.api';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { fullName } from '../org-profile/person';
import { Course } from '../organization/course';
import { CustomDataCollection } from '../organization/custom-field/custom-data';
import { bookingApi, BookingInviteState } from './booking.api';

/** The registrations that came in by an event's booking form, the newest first. For organisers. */
@Injectable({ providedIn: 'root' })
export class BookingService extends entityService({
  name: 'booking',
  id: OrgBookingId,
  api: bookingApi,
  empty: { bookingId: '', mtime: 0, completeTime: 0, inviteState: 'NEW', isPaid: false },
  // Null and missing names both become empty strings. Category and ticket use `||`, so that an
  // empty string counts as none, too.
  projection: (json, orgBookingId) => ({
    orgBookingId,
    firstName: json.firstName ?? '',
    lastName: json.lastName ?? '',
    fullName: fullName(json.firstName ?? '', json.lastName ?? ''),
    email: json.email ?? '',
    completeTime: new Date(json.completeTime),
    category: json.category || undefined,
    ticket: json.ticket || undefined,
    inviteState: BookingInviteState.fromJson(json.inviteState),
  }),
  // Undefined means that the JSON came from a list and the registration must still be read. The
  // comparison has to be with undefined: an unpaid registration has `isPaid: false` and is
  // complete.
  model: (json) =>
    json.isPaid === undefined
      ? undefined
      : {
          locale: Locale.fromJson(json.locale),
          course: Course.fromJsonOr(json.course, Course.HYBRID),
          isCompleted: json.isCompleted ?? false,
          isAcceptTnC: json.isAcceptTnC ?? false,
          isPaid: json.isPaid,
          isDisabled: json.isDisabled ?? false,
          /** The answers to the organisers' own questions; `customFields` of the event has these. */
          customData: CustomDataCollection.fromJson(json.customData),
        },
  // Reads have no second level.
  readRequest: (bookingIdList) => ({ bookingIdList }),
  request: () => (orgId) => ({ orgId }),
  // For times 3 and 1 this gives 1 - 3 = -2, which puts 3, the later one, first.
  sort: (a, b) => b.completeTime.getTime() - a.completeTime.getTime(),
  pageSize: 100,
}) {
  constructor() {
    super();
    // What the message carries is ignored: the list is reloaded whichever registration changed.
    inject(IncomingMessageService).on(MessageType.BOOKING_CHANGE, () => this.reloadList());
  }
}

export type BookingProjection = ModelOf<BookingService, 'projection'>;
export type BookingModel = ModelOf<BookingService>;
