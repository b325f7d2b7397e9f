/*
 * Finds tickets by e-mail address or number, turns a ticket or a code into a hyperlink for joining
 * an event, and mails tickets or invitations again. What a caller learns depends on the addresses
 * in `provedEmails`: with proof come whole tickets, without it a bare count or a masked address.
 * Somebody without an account gets proof by mail: `sendListEmail` writes to the address, and the
 * token from that mail comes back as `authLink`. The calls with and without login share their
 * handlers, which tell the two apart by the caller's claims.
 */
import { PeriodCollection } from '../../../src/core/time/period.api';
import {
  ticketAccessApi as api,
  type CreateHyperlinkRequest,
  type FindRequest,
  type TicketFindResult,
} from '../../../src/repositories/ticket/ticket-access.api';
import { ticketApi, type TicketJson } from '../../../src/repositories/ticket/ticket.api';
import { emailsOf, normalizedEmail, ownerOfEmail } from '../accounts/accounts';
import { isOpenToAll, memberId, rightsOf } from '../../records/event-access';
import { pageOf, readEach, recordsIn } from '../../records/entities';
import { type Caller, on, refuse } from '../../server/protocol';
import { clock } from '../../server/clock';
import { sendInvitation } from '../invitations/invitation-mail';
import type { Invite } from '../invitations/invitations.data';
import { sendTickets } from './ticket-mail';
import { forOrganisers, type Ticket } from './tickets.data';

/**
 * Both the default size of a page and the highest count that is told.
 */
const maxCount = 50;

/** The caller's verified e-mail addresses: those of the account, and the one that `authLink` was sent to. */
function provedEmails({ claims, world, backend }: Caller, authLink?: string | null): ReadonlySet<string | undefined> {
  // A forged link makes the whole call fail with `HYPERLINK_INVALID`; it is not treated as a
  // missing proof.
  const linked = authLink ? backend.links.read(authLink).options.to : undefined;
  const account = world.account.get(claims?.accountId ?? '');
  // Without a link, the set contains `undefined`. Check that a ticket has an address before
  // looking it up here, as `show` does.
  return new Set([...(account ? emailsOf(account) : []), linked]);
}

/** What is sent to others than organisers. Hides the ticket's owner from a caller who only knows its number. */
function show({ orgId, provider, ticketId, ...ticket }: Ticket, proved: ReadonlySet<string | undefined>): TicketJson {
  // Picked one by one, so that a field added to `Ticket` is not sent before somebody lists it
  // here.
  const { tickets, category, isUsed, isJoined, email, firstName, lastName } = ticket;
  const shown = { orgId, provider, ticketId, tickets, category, isUsed, isJoined };
  // A ticket without an address has no owner to hide.
  if (!email || proved.has(email)) return { ...shown, email, firstName, lastName };
  return { ...shown, email: masked(email), firstName: null, lastName: null, isMasked: true };
}

/** Tells its owner which address it is, and nobody else. */
function masked(email: string): string {
  return email.replace(/^(.).*@/, '$1***@');
}

function findTicket({ world }: Caller, orgTicketId: string) {
  const ticket = world.ticket.get(orgTicketId);
  if (!ticket) throw refuse('NOT_FOUND');
  return ticket;
}

on(ticketApi.read, ['NONE'], ({ orgTicketIdList }, caller) => {
  const ids = orgTicketIdList.map(({ orgId, provider, ticketId }) => `${orgId}-${provider}-${ticketId}`);
  return {
    ticketById: readEach(ids, (id) => {
      const ticket = findTicket(caller, id);
      // Rights are looked up for each ticket, since one request may name tickets of several
      // events.
      return rightsOf(caller, ticket.orgId).isOrganiser ? forOrganisers(ticket) : show(ticket, provedEmails(caller));
    }),
  };
});

on(api.findOwn, ['LOGIN'], find);
on(api.findAuth, ['LOGIN'], find);
on(api.findNoAuth, ['NONE'], find);

/** Events without dates, such as communities, never end. */
function timeOf({ world }: Caller, { orgId }: { readonly orgId: string }) {
  const occurs = PeriodCollection.fromJson(world.event.get(orgId)?.occurs);
  // The high start also sorts tickets of such events behind those with dates.
  return occurs.isEmpty() ? { start: Number.MAX_VALUE, end: Number.MAX_VALUE } : occurs;
}

/** What was sent to the address and not taken up yet, for events that are not over. */
function openInvitations(caller: Caller, email: string): readonly Invite[] {
  // An invitation in another state, such as `NOT_SEND` or `REGISTERED`, does not count.
  return [...caller.world.invite.values()]
    .filter((it) => it.email === email && (it.status === 'SUCCESS' || it.status === 'REMINDED'))
    .filter((it) => +timeOf(caller, it).end > clock.now());
}

function find(request: FindRequest, caller: Caller): TicketFindResult {
  const { text, orgId, authLink, onlyValidated, limit = maxCount, cursor } = request;
  const { ticket } = caller.world;
  // The same text is tried as an address and as a number; upper case lets `t1006` find `T1006`.
  const [email, number] = [normalizedEmail(text), text.trim().toUpperCase()];
  const isTicketRequired = !orgId || !mayEnterWithoutTicket(caller, orgId, email);
  const code = joinCode(caller, number);
  // A code comes before tickets, but only in a search across events.
  if (code && !orgId) return { resultType: 'CONFERENCE_CODE', isTicketRequired, orgId: code.orgId, conferenceCode: number };

  const proved = provedEmails(caller, authLink);
  // An empty text asks for the tickets of all proved addresses. `onlyValidated` drops tickets of
  // unproved addresses but keeps those that have none.
  const tickets = (orgId ? recordsIn(ticket, orgId) : [...ticket.values()])
    .filter((it) => (text ? it.email === email || it.ticketId === number : proved.has(it.email ?? '')))
    .filter((it) => !onlyValidated || !it.email || proved.has(it.email))
    .filter((it) => +timeOf(caller, it).end > clock.now())
    .sort((a, b) => +timeOf(caller, a).start - +timeOf(caller, b).start);
  // Concerns only tickets found by address. One found by its number is still listed, and `show`
  // masks it.
  const isProofMissing = tickets.some((it) => it.email === email) && !proved.has(email);
  if (isProofMissing || !tickets.length) {
    // Invitations count only if there is no ticket and no event was named. With 60 matches, the
    // reply says 50.
    const count = tickets.length || (orgId ? 0 : openInvitations(caller, email).length);
    return { resultType: 'TICKET_COUNT', isTicketRequired, nTickets: Math.min(count, maxCount) };
  }
  const { page, rest } = pageOf(tickets, { limit, cursor });
  return { resultType: 'TICKET_LIST', isTicketRequired, tickets: page.map((it) => show(it, proved)), ...rest };
}

/** The event that a code leads to: its own, or the personal one of somebody who is invited. */
function joinCode({ world }: Caller, code: string): { readonly orgId: string; readonly invite?: string } | undefined {
  const invite = [...world.invite.values()].find(({ personalCode }) => personalCode === code);
  // The event's own code wins over an equal personal one. Only a personal code yields an
  // invitation id, which ties the link to that invitation.
  return world.conferenceCode.get(code) ?? (invite && { orgId: invite.orgId, invite: invite.id });
}

/** Whether the event is open to everybody, or the e-mail address belongs to one of its participants. */
function mayEnterWithoutTicket({ world, backend }: Caller, orgId: string, email: string): boolean {
  const account = ownerOfEmail(backend, email);
  return isOpenToAll(world, orgId) || (!!account && world.person.has(memberId(orgId, account.id)));
}

on(api.createHyperlinkAuth, ['LOGIN'], createHyperlink);
on(api.createHyperlinkNoAuth, ['NONE'], createHyperlink);

function createHyperlink({ orgId, orgAccess, authLink }: CreateHyperlinkRequest, caller: Caller) {
  const { claims, backend } = caller;
  const invite = { actionType: 'ORG_INVITE', orgId, interactive: false } as const;
  if (orgAccess.accessType === 'CONFERENCE_CODE') {
    const code = joinCode(caller, orgAccess.conferenceCode);
    // A code of another event gets the same refusal as an unknown one.
    return code?.orgId === orgId ? { hyperlink: backend.links.make(invite, { invite: code.invite }) } : refuse('NOT_FOUND');
  }
  const { id: ticket, email, orgId: held } = findTicket(caller, orgAccess.orgTicketId);
  if (held !== orgId) return refuse('NOT_FOUND');
  // With no address on the ticket there is nothing to prove: knowing its number is enough.
  if (!email) return { hyperlink: backend.links.make(invite, { ticket }) };
  if (!provedEmails(caller, authLink).has(email)) return refuse('FORBIDDEN');
  // A logged-in caller joins with that account, even if the ticket is for another of their e-mail addresses.
  const ownerEmail = claims?.accountId ? undefined : email;
  // `to` keeps the address even when `ownerEmail` is left out, so `readHyperlink` can still show
  // whose ticket it is.
  return { hyperlink: backend.links.make({ ...invite, ownerEmail }, { to: email, ticket }) };
}

on(api.readHyperlink, ['NONE'], ({ hyperlink }, caller) => {
  const { action, options } = caller.backend.links.read(hyperlink, 'ORG_INVITE');
  const { orgId, ownerEmail = options.to } = action;
  const { ticket: tickets } = caller.world;
  // The ticket named in the link comes first, then one of the same event with the owner's address.
  // `email &&` keeps a ticket without an address from matching a link without an owner.
  const ticket = tickets.get(options.ticket ?? '') ?? recordsIn(tickets, orgId).find(({ email }) => email && email === ownerEmail);
  const invite = caller.world.invite.get(options.invite ?? '');
  // The link itself is passed as proof: one made for Nina's ticket shows her address in full. A
  // link from a personal code shows just the masked address of the invitation.
  return {
    orgId,
    ...(ticket && { ticket: show(ticket, provedEmails(caller, hyperlink)) }),
    ...(invite && { invite: { email: masked(invite.email) } }),
  };
});

on(api.sendListEmail, ['NONE'], ({ email, orgId }, caller) => {
  const to = normalizedEmail(email);
  const tickets = orgId ? recordsIn(caller.world.ticket, orgId) : [...caller.world.ticket.values()];
  if (tickets.some((it) => it.email === to)) return sendTickets(caller, to, orgId);
  const invitations = orgId ? [] : openInvitations(caller, to);
  // `openInvitations` lets only these two states through, so each invitation is passed on with the
  // state it has.
  for (const { id, status } of invitations) sendInvitation(caller, id, status === 'REMINDED' ? status : 'SUCCESS');
  return invitations.length ? {} : refuse('NOT_FOUND');
});

on(api.sendValidationEmail, ['NONE'], ({ orgTicketId }, caller) => {
  const { email } = findTicket(caller, orgTicketId);
  // The mail goes to the stored address, which the caller is not told.
  return email ? sendTickets(caller, email) : refuse('BAD_REQUEST');
});
