import { EventType, isVideocall } from '../../../src/repositories/organization/event-type';
import { recordIn } from '../../records/entities';
import { memberId, profileIdOf } from '../../records/event-access';
import { timeIn, translate } from '../../records/present';
import type { Backend } from '../../server/backend';
import type { Caller } from '../../server/protocol';
import type { World } from '../../world';
import { addressOf, newsAddress } from '../accounts/accounts';
import { asRead, blockersOf } from '../accounts/blocks';
import { zoneOf } from '../accounts/own-account';
import { contactId } from '../contacts/contacts.data';
import { mailIn, systemMails, videocall } from '../emails/system-mails';
import type { Exhibitor } from '../exhibitors/exhibitors.data';
import { findFellow } from '../people/people-access';
import { isAtBooth, isVoting } from './meeting-state';
import type { Meeting } from './meetings.data';

/** What becomes of a meeting. */
type News = 'meetingMoved' | 'meetingProposed' | 'meetingSettled' | 'meetingCancelled' | 'meetingWithoutSpot' | 'meetingWithoutStaff';

/** Sends the invitation by e-mail as well. */
export function inviteByEmail(caller: Caller, meeting: Meeting, accountIds: readonly string[]): void {
  const { account, backend, world } = caller;
  const { eventId, nameSource } = meeting;
  for (const id of accountIds) {
    const guest = world.account.get(id);
    const entered = world.contact.get(contactId(account.id, id))?.email;
    const to = guest ? newsAddress(guest) : (entered ?? findFellow(caller, profileIdOf(id))?.email);
    const { locale = 'EN_US' } = guest ?? account;
    const facts = whenAndWhere(world, meeting, locale, zoneOf(guest ?? account));
    const mail = mailIn(locale, systemMails.meeting(account.name, translate(caller)(nameSource), isVoting(meeting), facts));
    if (to && id !== account.id) backend.sendLink({ to, ...mail }, { actionType: 'EVENT', eventId, actionTarget: 'INVITATION' });
  }
}

/**
 * Tells by e-mail what `by` has done with a meeting: those who take part, and those who answer for the exhibitor, unless one of them has done
 * it. `informed` are accounts that hear of it otherwise.
 */
export function tellByEmail(
  backend: Backend,
  meeting: Meeting,
  news: News,
  by?: string,
  informed: readonly (string | undefined)[] = [],
): void {
  const { creator, rsvp } = meeting;
  // Whoever has no time at what the others have settled on reads so.
  const members = Object.keys(rsvp).filter((id) => rsvp[id] !== 'NO' || news === 'meetingSettled');
  const hosts = hostsOf(backend.world, meeting);
  const isByHost = !by || !(by in rsvp) || (by !== creator && hosts.includes(by));
  const others = [by, ...informed, ...(by ? blockersOf(backend.world, by) : [])];
  const readers = [...members, ...(isByHost ? [] : hosts)].filter((id) => !others.includes(id));
  write(backend, meeting, news, readers);
}

/** Asks those who answer for the exhibitor to find somebody else, as the staff member `by` does not come. */
export function askForStaff(backend: Backend, meeting: Meeting, by: string): void {
  const readers = hostsOf(backend.world, meeting).filter((id) => id !== by);
  write(backend, meeting, 'meetingWithoutStaff', readers);
}

function write(backend: Backend, meeting: Meeting, news: News, readers: readonly string[]): void {
  const { world } = backend;
  const { eventId, orgId, period, rsvp } = meeting;
  for (const id of new Set(readers)) {
    const account = world.account.get(id);
    const to = account ? newsAddress(account) : (addressOf(backend, id) ?? world.person.get(memberId(orgId, id))?.email);
    if (!to) continue;
    const { locale = 'EN_US' } = account ?? {};
    const name = translate({ world, language: locale }, orgId)(asRead(id, meeting).nameSource);
    const facts = period ? whenAndWhere(world, meeting, locale, zoneOf(account)) : '';
    const mail = mailIn(locale, systemMails[news](name, facts));
    backend.sendLink({ to, ...mail }, { actionType: 'EVENT', eventId, actionTarget: id in rsvp ? 'INVITATION' : 'EDIT_BOOTH' });
  }
}

/** Those who answer for the exhibitor that the meeting is with. */
function hostsOf(world: World, meeting: Meeting): readonly string[] {
  const exhibitor = isAtBooth(meeting) ? world.exhibitor.get(meeting.orgVendorId ?? '') : undefined;
  return exhibitor ? answeringFor(world, exhibitor) : [];
}

/** The exhibitor's admins. Where there are none, the event's organisers. */
export function answeringFor({ event }: World, { admins, orgId }: Exhibitor): readonly string[] {
  return admins?.length ? admins : (recordIn(event, orgId, orgId).admins ?? []);
}

/** As far as that is settled. The full stop of its sentence follows, also after "31. Okt." */
function whenAndWhere(world: World, meeting: Meeting, locale: string, zoneOfReader: string): string {
  const { eventType, orgId, orgSpotId, period, placeSource, place, address } = meeting;
  const call = isVideocall(EventType.fromJson(eventType)) && mailIn(locale, { subject: videocall, text: videocall }).text;
  if (!period) return call || '';
  const say = translate({ world, language: locale }, orgId);
  const spot = world.spot.get(orgSpotId ?? '');
  return [timeIn(world, orgId, locale, period, zoneOfReader), call, say(spot?.nameSource ?? placeSource), place, address]
    .filter(Boolean)
    .join(', ')
    .replace(/\.$/, '');
}
