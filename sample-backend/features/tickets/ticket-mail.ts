import { HOUR } from '../../../src/core/time/time-units';
import { localeOf } from '../../records/present';
import { clock } from '../../server/clock';
import type { Caller } from '../../server/protocol';
import { ownerOfEmail } from '../accounts/accounts';
import { mailIn, systemMails } from '../emails/system-mails';

/** Sends a link that shows the tickets of an e-mail address, or those for one event. */
export function sendTickets(caller: Caller, email: string, orgId?: string): object {
  const { backend } = caller;
  const mail = { to: email, ...mailIn(ownerOfEmail(backend, email)?.locale ?? localeOf(caller), systemMails.tickets) };
  backend.sendLink(mail, { actionType: 'TICKET_SEARCH', email, orgId }, { expires: clock.now() + 72 * HOUR });
  return {};
}
