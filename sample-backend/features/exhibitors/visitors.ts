/*
 * Works out what an exhibitor learns about its audience: leads from chats and lead lists, counts
 * of views, and visitors one by one or day by day. The results are computed afresh from the world
 * on each call, and nothing is written back. Figures about views go through viewsByOthers, which
 * takes out the exhibitor's own people, and those about visitors then through visitsOf, which
 * settles who counts as one visitor.
 */
import { ChatType } from '../../../src/core/ids/chat-id';
import { Day } from '../../../src/core/time/day.api';
import { EventType } from '../../../src/repositories/organization/event-type';
import type { VendorFigures, VendorVisitorJson } from '../../../src/repositories/vendor/vendor-analytics.api';
import { partsOf } from '../chats/chat-members';
import { takesPlace } from '../meetings/meeting-state';
import type { Meeting } from '../meetings/meetings.data';
import { accountIdOf, memberId, profileIdOf } from '../../records/event-access';
import type { Chat } from '../chats/chats.data';
import { list } from '../../world/words';
import type { World } from '../../world';
import type { Exhibitor } from './exhibitors.data';
import { type View, viewsOf } from './views.data';

/** The chats in which visitors have written to the exhibitor. */
function chatsOf({ chat }: World, { vendorId }: Exhibitor): readonly Chat[] {
  // Typed to admit undefined so that includes accepts whatever type partsOf returns.
  const kinds: readonly (ChatType | undefined)[] = [ChatType.VENDOR_USER, ChatType.VENDOR_ANON];
  return [...chat.values()].filter(({ id, messages }) => {
    const { type, ids } = partsOf(id);
    return kinds.includes(type) && ids[1] === vendorId && messages.length;
  });
}

/** The profiles of visitors who have written to the exhibitor, and got an answer by the given member of its staff, or by anybody. */
export function chatLeadsOf(world: World, exhibitor: Exhibitor, profileId?: string | null): readonly string[] {
  return chatsOf(world, exhibitor).flatMap(({ id, messages }) => {
    const visitorId = partsOf(id).ids[2] ?? '';
    const authors = messages.map(({ accountId }) => accountId);
    const isWritten = authors.includes(visitorId);
    // Messages carry account ids, so the staff member's profile id is converted first. Without a
    // profileId, any author other than the visitor counts as an answer.
    const isAnswered = profileId ? authors.includes(accountIdOf(profileId)) : authors.some((id) => id !== visitorId);
    // The visitor must also be a person in the exhibitor's event; the empty array makes flatMap
    // drop the chat.
    return isWritten && isAnswered && world.person.has(memberId(exhibitor.orgId, visitorId)) ? profileIdOf(visitorId) : [];
  });
}

/** The profiles of those who want to hear from the exhibitor. */
export function leadsOf({ visits = {} }: Exhibitor): readonly string[] {
  return Object.entries(visits).flatMap(([profileId, { isInLeadList }]) => (isInLeadList ? profileId : []));
}

/** What others than its own people have looked at. */
function viewsByOthers(world: World, exhibitor: Exhibitor): readonly View[] {
  // Admins are converted to profile ids, as views are compared by profile; staff are in that form
  // already. Views without a profile are kept below.
  const own = [...(exhibitor.admins ?? []).map(profileIdOf), ...(exhibitor.staff ?? [])];
  return viewsOf(world, exhibitor).filter(({ profileId }) => !profileId || !own.includes(profileId));
}

/** A visitor is who has looked at the exhibitor's page. */
function visitsOf(world: World, exhibitor: Exhibitor) {
  const visits = viewsByOthers(world, exhibitor).filter(({ kind }) => kind === 'PAGE');
  // Views of one profile, or else of one session, belong to one visitor. A view with neither falls
  // back on its own id and so counts as a visitor by itself.
  return visits.map((it) => ({ ...it, visitor: it.profileId ?? it.sessionId ?? it.id }));
}

export function figuresOf(world: World, exhibitor: Exhibitor): VendorFigures {
  const views = viewsByOthers(world, exhibitor);
  const count = (kind: View['kind']) => views.filter((it) => it.kind === kind).length;
  const productViews: Record<string, number> = {};
  for (const { catalogId } of views) if (catalogId) productViews[catalogId] = (productViews[catalogId] ?? 0) + 1;
  // A set, so a profile that has looked at three sessions counts once, while the counts below are
  // of views.
  const visitors = new Set(views.flatMap(({ kind, profileId }) => (kind === 'SESSION' ? profileId : [])));
  const isOnlineSpot = (meeting: Meeting) =>
    EventType.fromJson(meeting.eventType) === EventType.PHONE_BOOTH && meeting.orgVendorId === exhibitor.vendorId && takesPlace(meeting);
  return {
    sessionVisitors: visitors.size,
    onlineSpots: [...world.meeting.values()].filter(isOnlineSpot).length,
    chatLeads: chatLeadsOf(world, exhibitor).length,
    profileLeads: leadsOf(exhibitor).length,
    fileDownloads: count('FILE'),
    imageViews: count('IMAGE'),
    videoViews: count('VIDEO'),
    productViews,
  };
}

/** The latest first. */
export function visitorsOf(world: World, exhibitor: Exhibitor): readonly VendorVisitorJson[] {
  const visitors = new Map<string, VendorVisitorJson>();
  for (const { visitor, profileId, time, duration } of visitsOf(world, exhibitor)) {
    // Visits are folded into one entry per visitor: one at 100 lasting 20 and one at 50 lasting 10
    // give lastSeen 120 and totalDuration 30, in whatever order they come.
    const { lastSeen = 0, totalDuration = 0 } = visitors.get(visitor) ?? {};
    visitors.set(visitor, {
      userType: profileId ? 'PROFILE' : 'ANONYMOUS',
      profileId,
      lastSeen: Math.max(lastSeen, time + duration),
      totalDuration: totalDuration + duration,
    });
  }
  return [...visitors.values()].sort((a, b) => b.lastSeen - a.lastSeen);
}

/** How many there were on each day from the first visit to the last. */
export function visitorsByDay(world: World, exhibitor: Exhibitor): readonly { readonly day: Day; readonly visitors: number }[] {
  // The time zone decides on which day a visit near midnight falls.
  const timeZone = world.event.get(exhibitor.orgId)?.timezone ?? 'UTC';
  const visits = visitsOf(world, exhibitor).map(({ visitor, time }) => ({ visitor, day: Day.fromDate(new Date(time), timeZone) }));
  const [first, ...others] = visits.map(({ day }) => day).sort(Day.chronologicalCmp);
  if (!first) return [];
  // Both ends count: from the 3rd to the 5th is 2 days apart, so 3 entries. With a single visit
  // the first day is also the last, which gives 1. Days without visits are listed with 0.
  return list((others.at(-1) ?? first).daysSince(first) + 1, (i) => {
    const day = Day.makeFutureDay(first, i);
    return { day, visitors: new Set(visits.flatMap((it) => (it.day.equals(day) ? it.visitor : []))).size };
  });
}
