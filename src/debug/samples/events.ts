/*
 * Builds sample meetings around today and offers at, from which other samples take their dates
 * too. meeting fills in defaults that the caller's fields replace, and withGuest and emptyBallotOf
 * derive new records from a finished meeting without changing it. The dates are fixed when the
 * module loads, so after midnight they still count from the day before.
 */
import type { ById } from '@core/requests/call';
import { Day } from '@core/time/day.api';
import type { PeriodJson } from '@core/time/period.api';
import { MINUTE } from '@core/time/time-units';
import type { BallotJson } from '@repositories/ballot/ballot.api';
import type { ContactJson } from '@repositories/contact/contact.api';
import type { EventJson } from '@repositories/event/event.api';
import type { GroupJson } from '@repositories/group/group.api';
import { people } from './people';

const { host, companion, guest, assistant, opponent, officer, bystander } = people;

/**
 * Callers also pass negative counts, for days gone by.
 */
const inDays = (days: number) => Day.makeFutureDay(Day.today(), days);

/**
 * Gives milliseconds since the epoch. The time of day is passed on as minutes after midnight:
 * at(1) uses 60 × 10 + 30 = 630, which is tomorrow at 10:30.
 */
export function at(days: number, hours = 10, minutes = 30): number {
  return inDays(days)
    .instantAt(60 * hours + minutes)
    .getTime();
}

/**
 * A length of 0 is allowed and makes start and end equal, as in the last candidate.
 */
function timed(start: number, minutes = 45): PeriodJson {
  return { start, end: start + minutes * MINUTE };
}

/**
 * A single day has the same startDay and endDay, so days(10, 16) covers seven days.
 */
function days(first: number, last = first): PeriodJson {
  return { startDay: inDays(first).toJson(), endDay: inDays(last).toJson() };
}

/** One of each kind. */
const candidates = [days(10, 16), days(11), timed(at(12)), timed(at(13), 0)];

/** The first of the people is the host. */
function meeting(eventId: string, [creator, ...others]: readonly [ContactJson, ...ContactJson[]], fields: Partial<EventJson>): EventJson {
  // This account is creator, sole admin and the one YES; the others start with NONE. The fields
  // are spread last and win over the defaults, but whole: a given rsvp would replace the one built
  // here, not merge with it.
  const { accountId } = creator;
  return {
    ...{
      eventId,
      mtime: 1,
      eventType: 'GENERIC',
      eventState: 'SCHEDULED',
      name: 'Two empty depots',
      creator: accountId,
      admins: [accountId],
    },
    ...{ ctime: at(-3), dueDate: at(3), nextTime: at(3), invitation: { preview: 'I will bring the route maps. Who has the keys?' } },
    rsvp: Object.fromEntries([[accountId, 'YES'], ...others.map((it) => [it.accountId, 'NONE'])]),
    ...fields,
  };
}

/**
 * Stands above events because the group meeting builds its origin from this id, giving
 * GROUP-debugGroup.
 */
export const group: GroupJson = { groupId: 'debugGroup', mtime: 1, name: 'Night shift', admins: [host.accountId] };

/**
 * Spread where a meeting has both; the group meeting takes the place without the address.
 */
const place = { place: 'Meeting point 4, Hall 1', address: 'Harbour Road 12' };

/**
 * Polls have a periodCollection and no period, and the others the reverse. withGuest and the
 * sample messages tell them apart by the missing period, so a meeting here shouldn't have both.
 * ageRunning began 15 minutes before loading and lasts 45, so its period ends half an hour later,
 * while its state stays RUNNING.
 */
export const events = {
  pollEvent: meeting('debugPollEvent', [host, guest, assistant], {
    ...{ eventState: 'VOTING', periodCollection: { periods: candidates }, ...place },
    backgroundImage: '/sample/media/photos/depot.jpg',
  }),
  scheduledGroupEvent: meeting('debugScheduledGroupEvent', [opponent, officer, bystander], {
    ...{ period: days(13, 16), origin: `GROUP-${group.groupId}`, place: place.place },
  }),
  scheduledTimedEvent: meeting('debugScheduledTimedEvent', [host, companion], { period: timed(at(12)), ...place }),
  videoPollEvent: meeting('debugVideoPollEvent', [opponent, officer], {
    ...{ eventType: 'VIDEOCALL', eventState: 'VOTING_TWO', name: 'The night timetable', periodCollection: { periods: candidates } },
  }),
  // One meeting at each age.
  ageVoting: meeting('eventAgeVoting', [host, guest, companion], { eventState: 'VOTING', periodCollection: { periods: candidates } }),
  ageScheduled: meeting('eventAgeScheduled', [host, guest], { period: timed(at(12)) }),
  ageRunning: meeting('eventAgeRunning', [host, guest], { eventState: 'RUNNING', period: timed(Date.now() - 15 * MINUTE) }),
  agePast: meeting('eventAgePast', [host, guest], { eventState: 'PAST', period: timed(at(-1)) }),
  ageCanceled: meeting('eventAgeCanceled', [host, guest], { eventState: 'CANCELED', period: timed(at(12)) }),
};

/** Meetings that the user may not see, or that the backend has failed to read. */
export const unreadableEvents: ById<EventJson> = {
  eventAgeNoNetwork: { success: false, reason: 'INTERNAL' },
  eventAgeNoPermission: { success: false, reason: 'FORBIDDEN' },
};

/** The same meeting, to which somebody else is invited, too. They have said yes once the time was fixed. */
export function withGuest(event: EventJson, accountId: string): EventJson {
  // Copies the meeting and its rsvp, since the samples are shared. An account that is already
  // listed gets the new answer: on a poll, even the creator's YES would become NONE.
  return { ...event, rsvp: { ...event.rsvp, [accountId]: event.period ? 'YES' : 'NONE' } };
}

/** Nobody has voted. */
export function emptyBallotOf({ eventId, periodCollection }: EventJson): BallotJson {
  // Each candidate gets its own empty object at the same index, so the four periods of a sample
  // poll give four. Without a periodCollection both arrays are empty.
  const roaster = periodCollection?.periods ?? [];
  return { eventId, mtime: 1, ballotType: 'PERIOD', isOpen: true, roaster, votes: roaster.map(() => ({})) };
}
