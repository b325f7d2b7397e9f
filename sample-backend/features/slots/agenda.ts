import { type PeriodJson, TimedPeriod } from '../../../src/core/time/period.api';
import type { World } from '../../world';
import { zoneOf } from '../accounts/own-account';
import { takesPlace } from '../meetings/meeting-state';
import type { Meeting } from '../meetings/meetings.data';
import { seatId } from '../seats/seats';
import { profileIdOf } from '../../records/event-access';
import { rangeOf } from '../../records/period-range';

interface Entry {
  readonly eventId: string;
  readonly range: TimedPeriod;
}

/** What keeps somebody from meeting others: their meetings, and the sessions in which they have a seat or speak. */
export function agendaOf(world: World, accountId: string): readonly Entry[] {
  const profileId = profileIdOf(accountId);
  const zone = zoneOf(world.account.get(accountId));
  const meetings = [...world.meeting.values()].filter((it) => accountId in it.rsvp && it.rsvp[accountId] !== 'NO' && takesPlace(it));
  const sessions = [...world.session.values()].filter(
    ({ eventId, eventState, isMeetBlocker, speakers }) =>
      isMeetBlocker !== false &&
      eventState !== 'CANCELED' &&
      (speakers?.includes(profileId) || world.seat.get(seatId(eventId, profileId))?.state === 'ENROLLED'),
  );
  return [
    ...meetings.flatMap((meeting) => {
      const time = timeOf(meeting);
      return time ? { eventId: meeting.eventId, range: rangeOf(time, zone) } : [];
    }),
    ...sessions.map(({ eventId, period }) => ({ eventId, range: TimedPeriod.fromJson(period) })),
  ];
}

/** The meetings in which some of that time is spent, except one that moves. */
export function meetingsAt(world: World, range: TimedPeriod, exceptEventId?: string): readonly Meeting[] {
  return [...world.meeting.values()].filter((it) => {
    const time = timeOf(it);
    return it.eventId !== exceptEventId && takesPlace(it) && !!time && rangeOf(time, 'UTC').overlaps(range);
  });
}

/** The time that a meeting keeps, also before an exhibitor has confirmed it. The options of a vote keep none. */
function timeOf({ period, periodCollection }: Meeting): PeriodJson | undefined {
  const [proposed, ...others] = periodCollection?.periods ?? [];
  return period ?? (others.length ? undefined : proposed);
}
