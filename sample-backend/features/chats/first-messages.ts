import { ChatType } from '../../../src/core/ids/chat-id';
import { recordsIn } from '../../records/entities';
import { accountIdOf, memberId, profileIdOf } from '../../records/event-access';
import type { Caller } from '../../server/protocol';
import { isSeenByOwn } from '../exhibitors/exhibitor-access';
import { findInEvents } from '../people/people-access';
import type { Person } from '../people/people.data';
import { hasPerk, isAcquainted, isReachable, readerOf } from './chat-access';
import { partsOf } from './chat-members';

/** Whether the caller may be the first to write in a chat. */
export function mayBegin(caller: Caller, chatId: string): boolean {
  const { type, ids } = partsOf(chatId);
  const reader = readerOf(caller);
  if (type === ChatType.VENDOR_USER) return ids[2] !== reader || hasPerk(caller.world, ids[1], 'vendorChat');
  if (type !== ChatType.PAIR && type !== ChatType.PROFILE) return true;
  const people = ids.slice(0, 2).map((id) => (type === ChatType.PAIR ? id : accountIdOf(id)));
  return people.every((id) => id === reader || isOpenTo(caller, id));
}

/** VIPs let only other VIPs write to them, and those who know them. */
function isOpenTo(caller: Caller, accountId: string): boolean {
  const { world } = caller;
  if (!isReachable(caller, accountId)) return false;
  if (isAcquainted(caller, accountId)) return true;
  return findInEvents(caller, profileIdOf(accountId)).some(
    (it) => !it.isVip || world.person.get(memberId(it.orgId, readerOf(caller)))?.isVip || isInCharge(caller, it),
  );
}

/** Also VIPs are there for those who read of them as the person to turn to, and for exhibitors that they have visited. */
function isInCharge(caller: Caller, { orgId, profileId }: Person): boolean {
  const { exhibitor, page, product, proposal } = caller.world;
  return (
    recordsIn(exhibitor, orgId).some((it) => it.isPublished && it.staffCanChat && it.staff?.includes(profileId)) ||
    [page, product].some((records) => recordsIn<InEvent>(records, orgId).some((it) => it.staff?.includes(profileId))) ||
    recordsIn(proposal, orgId).some((it) => profileIdOf(it.accountId) === profileId) ||
    isSeenByOwn(caller, orgId, profileId)
  );
}

interface InEvent {
  readonly orgId: string;
  readonly staff?: readonly string[] | null;
}
