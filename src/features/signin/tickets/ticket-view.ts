import { OrgTicketId } from '@core/ids/org-ids';
import { openDates } from '@repositories/organization/event-dates';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { OrgAccess, TicketFindResult } from '@repositories/ticket/ticket-access.api';
import type { TicketJson } from '@repositories/ticket/ticket.api';

/** Access to an event: a ticket, or the event's general access code. */
export interface FoundAccess {
  readonly orgId: string;
  readonly orgAccess: OrgAccess;
  readonly orgTicketId?: OrgTicketId;
  readonly ticket?: TicketJson;
}

/** What a search has found, in the order of the backend: the next event first. */
export function foundAccess(result: TicketFindResult): readonly FoundAccess[] {
  switch (result.resultType) {
    case 'TICKET_LIST':
      return result.tickets.map((ticket) => {
        const orgTicketId = OrgTicketId.make(ticket.orgId, ticket.provider, ticket.ticketId);
        return { orgId: ticket.orgId, orgAccess: { accessType: 'TICKET', orgTicketId: `${orgTicketId}` }, orgTicketId, ticket };
      });
    case 'CONFERENCE_CODE': {
      const { orgId, conferenceCode } = result;
      return [{ orgId, orgAccess: { accessType: 'CONFERENCE_CODE', conferenceCode } }];
    }
    case 'TICKET_COUNT':
      return [];
  }
}

/** What a card shows. */
export interface TicketView {
  /** The name of the event, or the number of the ticket when the event cannot be read. */
  readonly title: string;
  readonly photo?: string;
  readonly dates?: string;
  /** The names of the ticket's kinds and of the participant's category. */
  readonly categories: readonly string[];
  /** Name and e-mail address, a line each. */
  readonly issuedFor?: string;
  readonly isUsed: boolean;
  /** How many such tickets there are, if there are several. */
  readonly count?: number;
}

export function ticketView(ticket: Partial<TicketJson>, organization: OrganizationModel | undefined, locale: string): TicketView {
  const { ticketId = '', tickets = [], category, firstName, lastName, email, isUsed = false } = ticket;
  const event = organization?.isNormal() ? organization : undefined;
  const name = [firstName, lastName].filter(Boolean).join(' ');
  const labels = [...tickets.map((it) => event?.ticketLabels.get(it)), event?.categoryLabels.get(category ?? '')];
  return {
    title: event?.name ?? ticketId,
    photo: event?.photo,
    dates: event && openDates(event, locale),
    categories: labels.filter((label) => label !== undefined),
    issuedFor: [name, email].filter(Boolean).join('\n') || undefined,
    isUsed,
  };
}

/** Of what was typed where an e-mail address or the number of a ticket is asked for. */
export function isTicketNumber(text: string): boolean {
  return !!text && !text.includes('@');
}

/** To a user who is logged in, a search shows only the tickets for the addresses of the account. */
export function codeNotFoundToUserText(code: string): string {
  return $localize`:@@access.code_not_found_to_user:There is no event with the code “${code}:code:”, and no ticket of yours with this number. If the ticket is for another email address, log in with that address, or add it to your account in the settings.`;
}

export function codeNotFoundText(code: string): string {
  return $localize`:@@access.code_not_found:There is no event with the code “${code}:code:”. Please check it, or ask the organisers.`;
}
