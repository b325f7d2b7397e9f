import { ById, call } from '@core/requests/call';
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
  /** Somebody has joined the event with it. */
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

/** What lets somebody into an event. */
export type OrgAccess =
  | { readonly accessType: 'TICKET'; readonly orgTicketId: string }
  | { readonly accessType: 'CONFERENCE_CODE'; readonly conferenceCode: string };

export interface FindRequest {
  /** An e-mail address, the number of a ticket, or an event's join code. If it is empty, the caller's own tickets are meant. */
  readonly text: string;
  /** Finds only tickets for this event. */
  readonly orgId?: string;
  /** The token of a link that verifies the e-mail address. */
  readonly authLink?: string;
  /** Finds only tickets that the caller can use at once, without verifying an e-mail address. */
  readonly onlyValidated?: boolean;
  readonly limit?: number;
  readonly cursor?: string;
}

export type TicketFindResult = {
  /** False if the event of the request is open to the e-mail address without a ticket, so that a login is enough. */
  readonly isTicketRequired: boolean;
} &
  /** The next event first; past events are left out. */
  (
    | { readonly resultType: 'TICKET_LIST'; readonly tickets: readonly TicketJson[]; readonly more: boolean; readonly cursor?: string }
    /** There are tickets, but the caller has not verified the e-mail address. 50 stands for 50 or more. */
    | { readonly resultType: 'TICKET_COUNT'; readonly nTickets: number }
    | { readonly resultType: 'CONFERENCE_CODE'; readonly orgId: string; readonly conferenceCode: string }
  );

export interface CreateHyperlinkRequest {
  readonly orgId: string;
  readonly orgAccess: OrgAccess;
  readonly authLink?: string;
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

const linkReasons = ['HYPERLINK_EXPIRED', 'HYPERLINK_INVALID'] as const;

function find(path: string) {
  return call<FindRequest, TicketFindResult>()({
    url: `/api/v1/org/ticket/${path}`,
    log: 'Find tickets',
    reasonEnum: reasonEnum('FindOrgTicketReason', linkReasons),
    payload: ['resultType'],
  });
}

/** Returns an invitation link to the event. */
function createHyperlink(path: string) {
  return call<CreateHyperlinkRequest, { readonly hyperlink: string }>()({
    url: `/api/v1/org/ticket/hyperlink/${path}`,
    log: 'Create hyperlink of a ticket',
    reasonEnum: reasonEnum('CreateOrgTicketHyperlinkReason', linkReasons),
    payload: ['hyperlink'],
  });
}

/**
 * A ticket's id as a text is its event, its provider and its number: "expo-MIVORA-4711". The `…Auth` calls are for users who are
 * logged in, the `…NoAuth` calls for everybody else, and `findOwn` for a logged-in user's own tickets.
 */
export const ticketApi = {
  names: { id: 'ticketId', within: 'provider', byId: 'ticketById', many: 'orgTickets' },
  read: call<{ readonly orgTicketIdList: readonly TicketIdJson[] }, { readonly ticketById: ById<TicketJson> }>()({
    url: '/api/v1/org/ticket/read',
    log: 'Read tickets',
    reasonEnum: reasonEnum('ReadOrgTicketReason'),
    payload: ['ticketById'],
  }),
  /** The tickets of an event, for its organisers. */
  list: call<
    { readonly orgId: string; readonly limit: number; readonly cursor: string | null },
    TicketPage & { readonly cursor?: string }
  >()({
    url: '/api/v1/org/ticket/list',
    log: 'List tickets',
    reasonEnum: reasonEnum('ListOrgTicketReason'),
    payload: ['orgTickets'],
  }),
  /** A page of the organisers' table. */
  grid: call<{ readonly orgId: string; readonly state: GridState }, TicketPage & { readonly total: number }>()({
    url: '/api/v1/org/ticket/grid',
    log: 'Backend grid for org tickets',
    reasonEnum: reasonEnum('GridOrgTicketReason'),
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
  findOwn: find('find-own'),
  findAuth: find('find-auth'),
  findNoAuth: find('find-no-auth'),
  createHyperlinkAuth: createHyperlink('create'),
  createHyperlinkNoAuth: createHyperlink('create-no-auth'),
  /** Returns the ticket that an invitation link belongs to, if any. */
  readHyperlink: call<{ readonly hyperlink: string }, { readonly orgId: string; readonly ticket?: TicketJson }>()({
    url: '/api/v1/org/ticket/hyperlink/read',
    log: 'Read hyperlink of a ticket',
    reasonEnum: reasonEnum('ReadOrgTicketHyperlinkReason', linkReasons),
    payload: ['orgId'],
  }),
  /** Sends a link that shows the tickets of the e-mail address, or those for one event. */
  sendListEmail: call<{ readonly email: string; readonly orgId?: string }>()({
    url: '/api/v1/org/ticket/send-list',
    log: 'Send ticket list',
    reasonEnum: reasonEnum('SendTicketListReason'),
    skipRetry: true,
  }),
  /** Sends such a link to the ticket's e-mail address, which only the backend knows in full. */
  sendValidationEmail: call<{ readonly orgTicketId: string }>()({
    url: '/api/v1/org/ticket/send-validation',
    log: 'Send ticket validation',
    reasonEnum: reasonEnum('SendTicketValidationReason'),
    skipRetry: true,
  }),
};
