/*
 * Registers the calls with which organisers list, read, change and remove the registrations of an
 * event. Each handler checks for an organiser before it looks up a record, then reads from the
 * caller's world and saves or removes through the backend. An update that moves a registration to
 * INVITED also mails a link to the person registered.
 */
import { bookingApi, type BookingJson } from '../../../src/repositories/booking/booking.api';
import { CustomEmail } from '../../../src/repositories/custom-email/custom-email.api';
import { pageOf, readEach, recordIn, recordsIn } from '../../records/entities';
import { changed } from '../../records/present';
import { type Caller, on, refuse } from '../../server/protocol';
import { normalizedEmail } from '../accounts/accounts';
import { eventEmail } from '../emails/event-email';
import { checkOrganiser, findEvent } from '../../records/event-access';
import type { Registration } from './registrations.data';

const listFields = ['bookingId', 'mtime', 'completeTime', 'firstName', 'lastName', 'email', 'category', 'ticket', 'inviteState'] as const;

function listed(registration: Registration): BookingJson {
  return Object.fromEntries(listFields.map((field) => [field, registration[field]])) as unknown as BookingJson;
}

/**
 * Drops the two keys that Registration adds to BookingJson, so they are not part of the answer.
 */
function whole({ id: _, orgId: __, ...booking }: Registration): BookingJson {
  return booking;
}

on(bookingApi.list, ['LOGIN'], ({ orgId, ...request }, caller) => {
  checkOrganiser(caller, orgId);
  const { page, rest } = pageOf(recordsIn(caller.world.booking, orgId), request);
  return { bookings: page.map(listed), ...rest };
});

on(bookingApi.read, ['LOGIN'], ({ orgId, bookingIdList }, caller) => {
  checkOrganiser(caller, orgId);
  return { bookingById: readEach(bookingIdList, (id) => whole(recordIn(caller.world.booking, orgId, id))) };
});

on(bookingApi.update, ['LOGIN'], ({ orgId, bookingId, ...fields }, caller) => {
  checkOrganiser(caller, orgId);
  const before = recordIn(caller.world.booking, orgId, bookingId);
  const { categories = [], tickets = [] } = findEvent(caller, orgId);
  // An empty or missing value passes, so a choice can be cleared or left alone. Any other must be
  // in the event's list. The defaults above cover only undefined, and a null list offers nothing.
  const isOffered = (value: string | null | undefined, all: readonly string[] | null) => !value || !!all?.includes(value);
  if (!isOffered(fields.category, categories) || !isOffered(fields.ticket, tickets)) return refuse('BAD_REQUEST');
  const registration = changed(before, fields);
  caller.backend.save('booking', registration);
  // Compares with the record before the change, so saving an already invited registration again
  // sends no second mail.
  const isApproved = registration.inviteState === 'INVITED' && before.inviteState !== 'INVITED';
  if (isApproved) invite(caller, registration);
  return { booking: whole(registration) };
});

/**
 * Without a locale the mail is in English. The normalised address is both the recipient and the
 * ownerEmail of the link, so the two agree.
 */
function invite({ backend, world }: Caller, { orgId, email, firstName, lastName, locale = 'EN_US' }: Registration): void {
  const to = normalizedEmail(email ?? '');
  const mail = eventEmail(world, orgId, CustomEmail.ORG_INVITATION, locale, { name: `${firstName} ${lastName}` });
  backend.sendLink({ to, ...mail }, { actionType: 'ORG_INVITE', orgId, ownerEmail: to, interactive: false });
}

on(bookingApi.remove, ['LOGIN'], ({ orgId, bookingId }, caller) => {
  checkOrganiser(caller, orgId);
  caller.backend.remove('booking', recordIn(caller.world.booking, orgId, bookingId));
  return {};
});
