import { Locale } from '../../../src/core/locale/locale.api';
import { TranslatedText, type TranslatedTextJson } from '../../../src/core/locale/translated-text.api';
import { changed } from '../../records/present';
import type { Caller } from '../../server/protocol';
import { texts } from '../../world/words';
import type { Invite } from './invitations.data';
import { letIn } from './registering';

const subjects = {
  SUCCESS: texts('You are invited to {event}', 'Einladung: {event}'),
  REMINDED: texts('We look forward to seeing you at {event}', 'Wir freuen uns auf Sie: {event}'),
};
const greeting = texts('Hello {name},', 'Guten Tag {name},');
const invitation = texts('this link leads you into the event.', 'mit diesem Link kommen Sie in die Veranstaltung.');
const ticket = texts('Your ticket: {ticket}.', 'Ihr Ticket: {ticket}.');

/**
 * Sends an invitation or a reminder, in the language of the invited person. Its link lets only them into the event. E-mails to addresses
 * that end with ".invalid" bounce.
 */
export function sendInvitation(caller: Caller, inviteId: string, status: keyof typeof subjects): void {
  const { backend, world } = caller;
  const invite = world.invite.get(inviteId);
  const event = world.event.get(invite?.orgId ?? '');
  if (!invite || !event) return;
  const locale = Locale.fromJson(invite.locale);
  const say = (text?: TranslatedTextJson | null) => TranslatedText.fromJson(text ?? {}).getTranslation(locale);
  const { email, firstName, lastName } = invite;
  if (email.endsWith('.invalid')) {
    const error = { errorType: 'BOUNCE_ERROR', type: 'PERMANENT', subtype: 'NO_SUCH_ADDRESS', diagnosticCode: null };
    world.invite.set(inviteId, changed(invite, { status: 'ERROR', error }) as Invite);
    return;
  }
  const ticketName = world.inviteConfig.get(event.id)?.isTicketEmbedded && say(event.ticketLabelsSource?.[invite.ticket ?? '']);
  const lines = [
    say(greeting).replace('{name}', `${firstName} ${lastName}`.trim() || email),
    say(invitation),
    ...(ticketName ? [say(ticket).replace('{ticket}', ticketName)] : []),
  ];
  backend.sendLink(
    { to: email, subject: say(subjects[status]).replace('{event}', say(event.nameSource)), text: lines.join(' ') },
    { actionType: 'ORG_INVITE', orgId: event.id, ownerEmail: email, interactive: false },
  );
  const sent = changed(invite, { status, error: null }) as Invite;
  world.invite.set(inviteId, sent);
  if (event.ticketingConfig?.isForceJoinEnabled) letIn(caller, sent);
}
