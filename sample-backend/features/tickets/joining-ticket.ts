import { recordsIn } from '../../records/entities';
import { type Caller, refuse } from '../../server/protocol';
import { emailsOf } from '../accounts/accounts';
import type { Ticket } from './tickets.data';
import { profileIdOf } from '../../records/event-access';

/** The ticket with which the caller may join the event, or has joined it: that of the link, or one of their own. */
export function ticketOf({ backend, claims, world }: Caller, orgId: string, hyperlink?: string): Ticket | undefined {
  const account = world.account.get(claims?.accountId ?? '');
  const isFree = ({ profileId }: Ticket) => !profileId || profileId === profileIdOf(account?.id ?? '');
  const ofLink = hyperlink && world.ticket.get(backend.links.read(hyperlink, 'ORG_INVITE').options.ticket ?? '');
  if (ofLink && !isFree(ofLink)) throw refuse('FORBIDDEN');
  if (ofLink) return ofLink;
  return account && recordsIn(world.ticket, orgId).find((it) => emailsOf(account).includes(it.email ?? '') && isFree(it));
}
