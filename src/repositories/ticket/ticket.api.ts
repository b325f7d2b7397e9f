import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { PeriodJson } from '@core/time/period.api';
import type { GridState } from '../grid/grid-state.api';
import type { OrgProfileJson } from '../org-profile/org-profile.api';
import type { Course } from '../organization/course';

export interface TicketIdJson {
  readonly orgId: string;
  readonly provider: string;
  readonly ticketId: string;
}

export interface TicketJson extends TicketIdJson {
  /** The kinds of the ticket, and the category of the participant; the event has their names. */
  readonly tickets?: readonly string[];
  readonly category?: string | null;
  /** Absent on a ticket that any holder can use. */
  readonly email?: string | null;
  readonly firstName?: string | null;
  readonly lastName?: string | null;
  /** The e-mail address is not verified yet, so it and the names are partly masked. */
  readonly isMasked?: boolean;
  /** Somebody has joined the event or was let in with it. */
  readonly isUsed: boolean;
  readonly mtime?: number;
  readonly invoiceNumber?: string | null;
  readonly course?: ReturnType<typeof Course.toJson>;
  /** The sessions and the exhibitors that the ticket is for. */
  readonly eventIds?: readonly string[];
  readonly vendorIds?: readonly string[];
  readonly companyName?: string | null;
  readonly jobTitle?: string | null;
  /** Its holder takes part in the event. */
  readonly isJoined?: boolean;
  /** The times at which it was let in at the entrance. */
  readonly checkIns?: readonly number[];
  /** The participant who holds it. */
  readonly profileId?: string;
}

/** A ticket to let in at the entrance: the one that somebody shows, or one from the list. */
export type TicketCheckInRequest = { readonly orgId: string; readonly code: string } | { readonly orgTicketId: string };

/** The message that every organiser gets. `dailyCount` says how often the ticket has been let in today. */
export interface TicketCheckInMessage {
  readonly orgTicketId: string;
  readonly profileId?: string;
  readonly checkInCount: number;
  readonly dailyCount: number;
}

export interface TicketSearchQuery {
  readonly text: string;
  /** Only tickets for people who attend on site. */
  readonly isLocal?: boolean | null;
  readonly limit?: number;
}

interface TicketPage {
  readonly orgTickets: readonly TicketJson[];
  readonly more: boolean;
}

/** By which the backend sorts and filters tickets. */
export type TicketColumn =
  | 'isUsed'
  | 'isJoined'
  | 'isCheckedIn'
  | 'invoiceNumber'
  | 'ticketId'
  | 'firstName'
  | 'lastName'
  | 'email'
  | 'ticket'
  | 'category'
  | 'course'
  | 'companyName'
  | 'jobTitle'
  | 'eventIds'
  | 'vendorIds'
  | 'provider';

/** A ticket's id as a text is its event, its provider and its number: "expo-MIVORA-4711". All but `read` is for organisers. */
export const ticketApi = {
  names: { id: 'ticketId', within: 'provider', byId: 'ticketById', many: 'orgTickets' },
  read: call<{ readonly orgTicketIdList: readonly TicketIdJson[] }, { readonly ticketById: ById<TicketJson> }>()({
    url: '/api/v1/org/ticket/read',
    log: 'Read tickets',
    reasonEnum: reasonEnum('ReadOrgTicketReason'),
    payload: ['ticketById'],
  }),
  list: call<
    { readonly orgId: string; readonly limit: number; readonly cursor: string | null },
    TicketPage & { readonly cursor?: string }
  >()({
    url: '/api/v1/org/ticket/list',
    log: 'List tickets',
    reasonEnum: reasonEnum('ListOrgTicketReason'),
    payload: ['orgTickets'],
  }),
  /** A page of their table. */
  grid: call<{ readonly orgId: string; readonly state: GridState }, TicketPage & { readonly total: number }>()({
    url: '/api/v1/org/ticket/grid',
    log: 'Backend grid for org tickets',
    reasonEnum: reasonEnum('GridOrgTicketReason'),
    isBackground: true,
    payload: ['orgTickets', 'total'],
  }),
  search: call<
    Required<TicketSearchQuery> & { readonly orgId: string; readonly cursor: string | null },
    TicketPage & { readonly cursor?: string }
  >()({
    url: '/api/v1/org/ticket/search',
    log: 'Search tickets',
    reasonEnum: reasonEnum('SearchOrgTicketReason'),
    payload: ['orgTickets'],
  }),
  checkIn: call<TicketCheckInRequest, { readonly ticket: TicketJson; readonly profile?: OrgProfileJson; readonly dailyCount?: number }>()({
    url: '/api/v1/org/ticket/check-in',
    log: 'Check in ticket',
    reasonEnum: reasonEnum('OrgTicketCheckInReason', ['CODE_EXPIRED']),
    skipRetry: true,
    isBackground: true,
    payload: ['ticket'],
  }),
  /** How many tickets were let in during a period, and how many participants there are. */
  checkInCount: call<
    { readonly orgId: string; readonly period: PeriodJson },
    { readonly checkIns: number; readonly participants: number }
  >()({
    url: '/api/v1/org/ticket/check-in/count',
    log: 'Get count of ticket check-ins',
    reasonEnum: reasonEnum('ReadOrgTicketCheckInCountReason'),
    payload: ['checkIns', 'participants'],
  }),
};
