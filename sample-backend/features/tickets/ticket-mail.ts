import { HOUR } from '../../../src/core/time/time-units';
import { localeOf, translate } from '../../records/present';
import { clock } from '../../server/clock';
import type { Caller } from '../../server/protocol';
import { ownerOfEmail } from '../accounts/accounts';
import { mailIn, systemMails } from '../emails/system-mails';

/** Sends a link that shows the tickets of an e-mail address, or those for one event. */
export function sendTickets(caller: Caller, email: string, orgId?: string): object {
  const { backend, world } = caller;
  const language = ownerOfEmail(backend, email)?.locale ?? localeOf(caller);
  const event = orgId && translate({ world, language }, orgId)(world.event.get(orgId)?.nameSource);
  const mail = { to: email, ...mailIn(language, systemMails.tickets(event)) };
  backend.sendLink(mail, { actionType: 'TICKET_SEARCH', email, orgId }, { expires: clock.now() + 72 * HOUR });
  return {};
}
