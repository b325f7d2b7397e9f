/*
 * Draws a chart of active users for an organiser from invented figures: the number of the event's
 * people, scaled by two waves over time. The waves depend on the time alone, so a point gets the
 * same count in each request as long as the number of people stays the same.
 */
import { ActiveUserInterval, type ActiveUserPoint, activeUsers } from '../../../src/repositories/active-users/active-users.api';
import { on } from '../../server/protocol';
import { clock } from '../../server/clock';
import { checkOrganiser } from '../../records/event-access';

const MINUTE = 60_000;
const lengths = { DAY: 24 * 60 * MINUTE, HOUR: 60 * MINUTE, MINUTE };

/** More points than this would not be seen. */
const MOST = 1500;

/** Invented: most people come in the daytime, and more on some days than on others. */
on(activeUsers, ['LOGIN'], ({ orgId, interval, after, before }, caller) => {
  checkOrganiser(caller, orgId);
  const length = lengths[ActiveUserInterval.getName(ActiveUserInterval.fromJson(interval))];
  const end = Math.min(before ?? Infinity, clock.now());
  // A range that is too long loses its beginning, not its end, so the latest points stay. Without
  // a start, this limit is the start.
  const start = Math.max(after ?? -Infinity, end - MOST * length);
  const people = [...caller.world.person.values()].filter((it) => it.orgId === orgId).length;
  const points: ActiveUserPoint[] = [];
  // The first point is rounded up to a multiple of the interval, so overlapping requests share
  // their points: with HOUR, a start at 10:20 gives 11:00 first.
  for (let time = Math.ceil(start / length) * length; time <= end; time += length) {
    const hour = (time / lengths.HOUR) % 24;
    const byDay = 0.55 + 0.3 * Math.sin((time / lengths.DAY) * 1.7);
    // The sine is above zero between hours 5 and 20 and highest at 12.5. At night it would make
    // counts negative, so the floor of 0.03 takes over.
    const byHour = interval === 'DAY' ? 1 : Math.max(0.03, Math.sin(((hour - 5) / 15) * Math.PI));
    points.push({ time, count: Math.round(people * byDay * byHour) });
  }
  return { points };
});
