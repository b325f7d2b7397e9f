import { Period } from '../../../src/core/time/period.api';
import { MINUTE } from '../../../src/core/time/time-units';
import { recordIn, recordsIn } from '../../records/entities';
import { type Caller, refuse } from '../../server/protocol';
import { clock } from '../../server/clock';
import { emailsOf, normalizedEmail } from '../accounts/accounts';
import { saveWithPeople } from '../exhibitors/exhibitor-changes';
import { discussionTag, hostsOf } from '../programme/discussions.data';
import type { Session } from '../programme/sessions.data';
import { leave } from '../seats/enrolling';
import { hasSeat } from '../seats/seats';
import type { Person } from './people.data';

/**
 * Somebody is no longer in the event: their seats are passed on to others, sessions go on without them, except for the discussions that they have
 * started, and exhibitors no longer have them on their staff, nor the chats with visitors. Who has organised the event no longer does. Who is an
 * exhibitor's admin stays one, as admins need not take part. Their tickets can be used again, their invitation cannot.
 */
export function removePerson(caller: Caller, person: Person): object {
  const { backend, world } = caller;
  const { orgId, profileId, accountId } = person;
  stopOrganising(caller, person);
  for (const session of recordsIn(world.session, orgId)) {
    if (hasSeat(world, session.eventId, profileId)) leave(caller, session, profileId);
    if (session.speakers?.includes(profileId)) backend.save('session', withoutSpeaker(ended(session, accountId), profileId));
  }
  leaveStaff(caller, person);
  for (const it of recordsIn(world.ticket, orgId))
    if (it.profileId === profileId) world.ticket.set(it.id, { ...it, isJoined: false, profileId: undefined });
  backend.remove('person', person);
  const account = world.account.get(accountId ?? '');
  const addresses = account ? emailsOf(account) : person.email ? [normalizedEmail(person.email)] : [];
  for (const it of recordsIn(world.invite, orgId)) if (addresses.includes(it.email)) world.invite.delete(it.id);
  backend.links.withdraw(orgId, addresses);
  if (account) {
    const [joined, switched] = [account.lastJoinedOrgId, account.lastSwitchedOrgId].map((it) => (it === orgId ? undefined : it));
    world.account.set(account.id, { ...account, lastJoinedOrgId: joined, lastSwitchedOrgId: switched });
    backend.channels.tell(account.id, { type: 'FILOFAX_CHANGE', data: {} });
  } else world.formerPerson.set(person.id, person);
  return {};
}

/** Without an organiser, nobody could let others in again. */
function stopOrganising({ backend, world }: Caller, { orgId, accountId }: Person): void {
  const event = recordIn(world.event, orgId, orgId);
  if (!accountId || !event.admins?.includes(accountId)) return;
  const admins = event.admins.filter((it) => it !== accountId);
  if (!admins.length) throw refuse('FORBIDDEN');
  backend.save('event', { ...event, admins });
}

function without(ids: readonly string[] | null | undefined, id?: string | null) {
  return ids?.filter((it) => it !== id);
}

/**
 * Nobody would be called when others come into a discussion whose host has left, so it is over. Who talks there can go on. Apps look at the time
 * once a minute, and find this end in the past at once.
 */
function ended(session: Session, accountId: Person['accountId']): Session {
  const { start, end } = Period.fromJson(session.period);
  const isDiscussion = session.orgTags?.includes(discussionTag.id);
  const isOpen = isDiscussion && hostsOf(session).includes(accountId ?? '') && start.getTime() < clock.now() && clock.now() < end.getTime();
  if (!isOpen) return session;
  return { ...session, period: { start: start.getTime(), end: Math.max(start.getTime() + 1, clock.now() - MINUTE) } };
}

function withoutSpeaker({ speakers, moderators, partCollection, ...session }: Session, profileId: string): Session {
  const parts = partCollection?.parts?.map((part) => ({ ...part, speakers: without(part.speakers, profileId) }));
  return {
    ...session,
    mtime: clock.now(),
    speakers: without(speakers, profileId),
    moderators: without(moderators, profileId),
    ...(partCollection && { partCollection: { ...partCollection, parts } }),
  };
}

/** Also of the products and pages that name the person as a contact. */
function leaveStaff(caller: Caller, { orgId, profileId, accountId }: Person): void {
  const { backend, world } = caller;
  const mtime = clock.now();
  for (const exhibitor of recordsIn(world.exhibitor, orgId)) {
    const { staff, staffPending, staffToConfirm } = exhibitor;
    if (!staff?.includes(profileId) && !staffPending?.includes(accountId ?? '')) continue;
    saveWithPeople(caller, {
      ...exhibitor,
      staff: without(staff, profileId),
      staffPending: without(staffPending, accountId),
      staffToConfirm: without(staffToConfirm, accountId),
      mtime,
    });
  }
  for (const it of recordsIn(world.product, orgId))
    if (it.staff?.includes(profileId)) backend.save('product', { ...it, staff: without(it.staff, profileId) ?? [], mtime });
  for (const it of recordsIn(world.page, orgId))
    if (it.staff?.includes(profileId)) backend.save('page', { ...it, staff: without(it.staff, profileId) ?? [], mtime });
}
