/*
 * Sends the e-mail for one invitation and records the outcome on it. The kind of e-mail follows
 * from the requested status and from whether the event embeds tickets; a ticket record is made
 * first if the text speaks of one. Afterwards the new status is stored, and events that force
 * joining let the person in at once.
 */
import { CustomEmail } from '../../../src/repositories/custom-email/custom-email.api';
import { recordsIn } from '../../records/entities';
import { changed } from '../../records/present';
import { clock } from '../../server/clock';
import type { Caller } from '../../server/protocol';
import { eventEmail } from '../emails/event-email';
import { newTicket } from '../tickets/tickets.data';
import type { Invite } from './invitations.data';
import { letIn } from './registering';

/**
 * Sends an invitation or a reminder, in the language of the invited person. Its link lets only them into the event. E-mails to addresses
 * that end with ".invalid" bounce.
 */
export function sendInvitation(caller: Caller, inviteId: string, status: 'SUCCESS' | 'REMINDED'): void {
  const { backend, world } = caller;
  const invite = world.invite.get(inviteId);
  const event = world.event.get(invite?.orgId ?? '');
  // Sending can wait in a queue, so the invitation may be gone by now. Nothing is sent then.
  if (!invite || !event) return;
  const { email, firstName, lastName } = invite;
  // This path ends before a ticket, a link or joining comes into play; the invitation only gets
  // the status ERROR.
  if (email.endsWith('.invalid')) {
    const error = { errorType: 'BOUNCE_ERROR', type: 'PERMANENT', subtype: 'NO_SUCH_ADDRESS', diagnosticCode: null };
    world.invite.set(inviteId, changed(invite, { status: 'ERROR', error }) as Invite);
    return;
  }
  const ticket = world.inviteConfig.get(event.id)?.isTicketEmbedded ? event.ticketLabelsSource?.[invite.ticket ?? ''] : undefined;
  const invitation = ticket ? CustomEmail.ORG_INVITATION_WITH_TICKET : CustomEmail.ORG_INVITATION;
  // A reminder takes precedence over the embedded ticket, so REMINDED never leads to giveTicket.
  const kind = status === 'REMINDED' ? CustomEmail.ORG_INVITATION_REMINDER : invitation;
  if (kind === CustomEmail.ORG_INVITATION_WITH_TICKET) giveTicket(caller, invite);
  // Without any name, the trimmed text is empty and the address serves as the name.
  const name = `${firstName} ${lastName}`.trim() || email;
  backend.sendLink(
    { to: email, ...eventEmail(world, event.id, kind, invite.locale ?? 'EN_US', { name, ticket }) },
    { actionType: 'ORG_INVITE', orgId: event.id, ownerEmail: email, interactive: false },
  );
  // Clears the error of an earlier attempt. The record is stored before letIn gets it, so letIn
  // works on the state after sending.
  const sent = changed(invite, { status, error: null }) as Invite;
  world.invite.set(inviteId, sent);
  if (event.ticketingConfig?.isForceJoinEnabled) letIn(caller, sent);
}

/** Whoever reads of a ticket has one: the door finds them, also before they join. */
function giveTicket({ world }: Caller, { orgId, email, ticket, ...invite }: Invite): void {
  // One ticket for each address and event: sending the same invitation twice adds no second one.
  if (recordsIn(world.ticket, orgId).some((it) => it.email === email)) return;
  const { firstName, lastName, companyName, jobTitle, category, course } = invite;
  const person = { email, firstName, lastName, companyName, jobTitle, category };
  const given = newTicket({ orgId, ticketId: `T${1001 + world.ticket.size}`, tickets: [ticket!], course, mtime: clock.now(), ...person });
  world.ticket.set(given.id, given);
}
