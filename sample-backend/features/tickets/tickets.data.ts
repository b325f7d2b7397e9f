import { DAY, MINUTE } from '../../../src/core/time/time-units';
import type { TicketJson } from '../../../src/repositories/ticket/ticket.api';
import type { Person } from '../people/people.data';
import { guestRows } from './tickets.rows';
import { profileIdOf } from '../../records/event-access';

export type Ticket = TicketJson & {
  readonly id: string;
  /** Its code opens no door after that. */
  readonly validUntil?: number;
};

export function forOrganisers({ id: _, validUntil: __, ...ticket }: Ticket): TicketJson {
  return ticket;
}

/** The number of a day ticket for a day that is over. */
export const expiredTicket = 'T1100';

export function newTicket(fields: Omit<TicketJson, 'provider' | 'isUsed'> & Partial<Ticket>): Ticket {
  return { id: `${fields.orgId}-MIVORA-${fields.ticketId}`, provider: 'MIVORA', isUsed: false, course: 'ON_PREMISE', ...fields };
}

const anna = { email: 'anna@sample.test', firstName: 'Anna', lastName: 'Wintermoor' };
const nina = { email: 'nina@sample.test', firstName: 'Nina', lastName: 'Caruana' };
const paul = { email: 'paul@sample.test', firstName: 'Paul', lastName: 'Okonjo' };
const ben = { email: 'ben@sample.test', firstName: 'Ben', lastName: 'Adeyami' };
const tessa = { email: 'tessa@sample.test', firstName: 'Tessa', lastName: 'Lindqvist' };

/** There are 120 for the Sample Expo. Tessa and Paul have no account, and the ticket without a name is for whoever has it. */
export function makeTickets(
  people: readonly Person[],
  time: (day: number, hour: number, minute?: number) => number,
  now: number,
): Ticket[] {
  const [visitor, business] = [{ tickets: ['visitor'] }, { tickets: ['business'] }];
  const mtime = now - 20 * DAY;
  const justNow = Math.max(time(0, 0), now - 20 * MINUTE);
  const first = [
    {
      orgId: 'expo',
      ticketId: 'T1001',
      ...visitor,
      ...anna,
      profileId: profileIdOf('anna'),
      isUsed: true,
      isJoined: true,
      checkIns: [justNow],
    },
    { orgId: 'expo', ticketId: 'T1002', ...business, ...nina },
    { orgId: 'forum', ticketId: 'T1003', ...visitor, ...tessa, isUsed: true },
    { orgId: 'summit', ticketId: 'T1004', ...business, ...tessa },
    { orgId: 'expo', ticketId: 'T1005', ...visitor, ...tessa },
    { orgId: 'expo', ticketId: 'T1006', ...visitor, ...paul },
    { orgId: 'expo', ticketId: 'T1007', ...visitor },
    { orgId: 'summit', ticketId: 'T1008', ...business, ...ben },
  ].map((it) => newTicket({ mtime, ...it }));

  const holders = people
    .filter((it) => it.orgId === 'expo' && it.isParticipant && it.accountId !== 'anna')
    .slice(0, 115 - guestRows.length);
  const joined = holders.map((person, i) => {
    const isLocal = person.isLocalWhenHybrid;
    const arrivals = [-1, 0].filter((day) => (i + day) % 4).map((day) => time(day, 8, 30) + ((i * 37) % 150) * MINUTE);
    return {
      ...{ tickets: person.tickets ?? [], category: person.category, profileId: person.profileId, isUsed: true, isJoined: true },
      ...{ email: person.email, firstName: person.firstName, lastName: person.lastName },
      ...{ companyName: person.companyNameSource?.['EN_US'], jobTitle: person.jobTitleSource?.['EN_US'] },
      course: isLocal ? ('ON_PREMISE' as const) : ('ONLINE' as const),
      checkIns: isLocal ? arrivals.filter((it) => it < now) : [],
    };
  });
  const guests = guestRows.map(([name, jobTitle, companyName, category], i) => {
    const [firstName = '', lastName = ''] = name.split(' ');
    const email = `${firstName}.${lastName}@sample.test`
      .toLowerCase()
      .normalize('NFD')
      .replace(/[^a-z.@]/g, '');
    return { ...(i % 3 ? visitor : business), category, email, firstName, lastName, companyName, jobTitle };
  });
  const others = [...joined, ...guests].map((it, i) => {
    const ticketId = `T${1009 + i}`;
    const validUntil = ticketId === expiredTicket ? time(0, 0) : undefined;
    // Colleagues are on one invoice.
    const invoiceNumber = `SE-${String(2001 + Math.floor(i / 2))}`;
    return newTicket({ orgId: 'expo', ticketId, invoiceNumber, mtime: now - (90 - (i % 80)) * DAY + i * 13 * MINUTE, validUntil, ...it });
  });
  return [...first, ...others];
}
