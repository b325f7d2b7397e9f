import { HOUR } from '../../../src/core/time/time-units';
import type { Backend } from '../../server/backend';
import { clock } from '../../server/clock';

/** Sends a link that shows the tickets of an e-mail address, or those for one event. */
export function sendTickets(backend: Backend, email: string, orgId?: string): object {
  const mail = { to: email, subject: 'Your tickets', text: 'This link shows your tickets, and leads into the event.' };
  backend.sendLink(mail, { actionType: 'TICKET_SEARCH', email, orgId }, { expires: clock.now() + 72 * HOUR });
  return {};
}
