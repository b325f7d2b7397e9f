import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { TicketJson } from './ticket.api';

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
 * Tickets as the way into events. The `…Auth` calls are for users who are logged in, the `…NoAuth` calls for everybody else, and `findOwn`
 * for a logged-in user's own tickets.
 */
export const ticketAccessApi = {
  findOwn: find('find-own'),
  findAuth: find('find-auth'),
  findNoAuth: find('find-no-auth'),
  createHyperlinkAuth: createHyperlink('create'),
  createHyperlinkNoAuth: createHyperlink('create-no-auth'),
  /** Returns the ticket that an invitation link belongs to, if any, or the invitation whose personal code has led to it. */
  readHyperlink: call<
    { readonly hyperlink: string },
    { readonly orgId: string; readonly ticket?: TicketJson; readonly invite?: { readonly email?: string } }
  >()({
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
    isEmailToUser: true,
  }),
  /** Sends such a link to the ticket's e-mail address, which only the backend knows in full. */
  sendValidationEmail: call<{ readonly orgTicketId: string }>()({
    url: '/api/v1/org/ticket/send-validation',
    log: 'Send ticket validation',
    reasonEnum: reasonEnum('SendTicketValidationReason'),
    skipRetry: true,
    isEmailToUser: true,
  }),
};
