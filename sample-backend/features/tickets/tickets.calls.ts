import { Day } from '../../../src/core/time/day.api';
import { PeriodCollection } from '../../../src/core/time/period.api';
import { eventToday } from '../../../src/repositories/organization/event-days';
import {
  ticketApi,
  type TicketCheckInMessage,
  type TicketCheckInRequest,
  type TicketColumn,
} from '../../../src/repositories/ticket/ticket.api';
import { pageOf, recordsIn } from '../../records/entities';
import { type GridFields, gridPageOf } from '../../records/grid';
import { search } from '../../records/search';
import { clock } from '../../server/clock';
import { type Caller, on, refuse } from '../../server/protocol';
import { ownerOfEmail } from '../accounts/accounts';
import { checkOrganiser, personId, profileIdOf } from '../../records/event-access';
import { labelFields } from '../events/event-labels';
import { showPerson } from '../people/people-access';
import { forOrganisers, type Ticket } from './tickets.data';

on(ticketApi.list, ['LOGIN'], ({ orgId, limit, cursor }, caller) => {
  checkOrganiser(caller, orgId);
  const { page, rest } = pageOf(recordsIn(caller.world.ticket, orgId), { limit, cursor });
  return { orgTickets: page.map(forOrganisers), ...rest };
});

const fields: GridFields<Ticket, TicketColumn> = {
  isUsed: (it) => it.isUsed,
  isJoined: (it) => !!it.isJoined,
  isCheckedIn: (it) => !!it.checkIns?.length,
  invoiceNumber: (it) => it.invoiceNumber,
  ticketId: (it) => it.ticketId,
  firstName: (it) => it.firstName,
  lastName: (it) => it.lastName,
  email: (it) => it.email,
  ticket: (it) => it.tickets,
  category: (it) => it.category,
  course: (it) => it.course,
  companyName: (it) => it.companyName,
  jobTitle: (it) => it.jobTitle,
  eventIds: (it) => it.eventIds,
  vendorIds: (it) => it.vendorIds,
  provider: (it) => it.provider,
};

on(ticketApi.grid, ['LOGIN'], ({ orgId, state }, caller) => {
  checkOrganiser(caller, orgId);
  const { page, rest } = gridPageOf(recordsIn(caller.world.ticket, orgId), state, fields, labelFields(caller, orgId));
  return { orgTickets: page.map(forOrganisers), ...rest };
});

on(ticketApi.search, ['LOGIN'], ({ orgId, text, isLocal, limit, cursor }, caller) => {
  checkOrganiser(caller, orgId);
  const tickets = recordsIn(caller.world.ticket, orgId).filter((it) => isLocal === null || isLocal === isOnSite(it));
  const query = { text, limit, cursor, trivialOrder: 'ALPHABETIC' as const };
  const { page, rest } = search<Ticket & { readonly ctime?: number }>(
    caller,
    tickets,
    query,
    ({ firstName, lastName, email, companyName, ticketId }) => ({
      name: `${lastName ?? ''} ${firstName ?? ''}`,
      email,
      ticketId,
      companyName,
    }),
  );
  return { orgTickets: page.map(({ record }) => forOrganisers(record)), ...rest };
});

function isOnSite({ course }: Ticket): boolean {
  return course !== 'ONLINE';
}

/** Codes of other events are unknown here. */
function findTicket({ world }: Caller, request: TicketCheckInRequest): Ticket {
  const tickets = 'code' in request ? recordsIn(world.ticket, request.orgId) : [...world.ticket.values()];
  const ticket = tickets.find((it) => ('code' in request ? it.ticketId === request.code.toUpperCase() : it.id === request.orgTicketId));
  if (!ticket) throw refuse('NOT_FOUND');
  return ticket;
}

on(ticketApi.checkIn, ['LOGIN'], (request, caller) => {
  const { world, backend } = caller;
  if ('code' in request) checkOrganiser(caller, request.orgId);
  const found = findTicket(caller, request);
  const { orgId, email, validUntil = Infinity } = found;
  checkOrganiser(caller, orgId);
  if (validUntil < clock.now()) return refuse('CODE_EXPIRED');

  const checkIns = [...(found.checkIns ?? []), clock.now()];
  const ticket: Ticket = { ...found, checkIns, isUsed: true, mtime: clock.now() };
  world.ticket.set(ticket.id, ticket);
  const today = dayIn(caller, orgId, clock.now());
  const dailyCount = checkIns.filter((time) => dayIn(caller, orgId, time).equals(today)).length;

  const profileId = ticket.profileId ?? profileIdOf((email && ownerOfEmail(backend, email)?.id) || '');
  const person = world.person.get(personId(orgId, profileId));
  const data: TicketCheckInMessage = { orgTicketId: ticket.id, profileId: person?.profileId, checkInCount: checkIns.length, dailyCount };
  const listeners = new Set([...(world.event.get(orgId)?.admins ?? []), caller.account.id]);
  for (const admin of listeners) backend.channels.tell(admin, { type: 'CHECK_IN', data });
  return { ticket: forOrganisers(ticket), ...(person && { profile: showPerson(caller, person, 'page') }), dailyCount };
});

function dayIn({ world }: Caller, orgId: string, time: number): Day {
  const { occurs, timezone } = world.event.get(orgId) ?? {};
  return eventToday({ occurs: PeriodCollection.fromJson(occurs), timezone: timezone ?? 'UTC' }, new Date(time));
}

on(ticketApi.checkInCount, ['LOGIN'], ({ orgId, period }, caller) => {
  checkOrganiser(caller, orgId);
  const isWithin = (time: number) => {
    if ('start' in period) return period.start <= time && time < period.end;
    const day = dayIn(caller, orgId, time);
    return !day.isEarlierThan(Day.fromJson(period.startDay)) && !day.isLaterThan(Day.fromJson(period.endDay));
  };
  const tickets = recordsIn(caller.world.ticket, orgId).filter(isOnSite);
  return { checkIns: tickets.filter((it) => it.checkIns?.some(isWithin)).length, participants: tickets.length };
});
