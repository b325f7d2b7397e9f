/*
 * Checks that the generated world does not contradict itself, whatever the time of day it is
 * created at. The tests build their own worlds and collect the offenders in a list that has to be
 * empty, so that a failure names the records at fault.
 */
import { expect, test } from '@playwright/test';
import { Day } from '../src/core/time/day.api';
import { personId } from './records/event-access';
import { hostsOf } from './features/programme/discussions.data';
import { createWorld } from './world';

for (const time of ['00:05', '03:30', '08:50', '11:10', '14:20', '16:30', '19:50', '23:58'])
  test(`started at ${time}, a session runs, and no room or speaker is needed twice at once`, () => {
    // The offset is that of Berlin in June, so `time` is the local time by which the world counts
    // its days.
    const now = Date.parse(`2026-06-17T${time}+02:00`);
    // Discussions and outings have no room, and the test yard has space for two groups.
    const sessions = [...createWorld('small', now).session.values()].filter(({ orgRoomId }) => orgRoomId);
    const running = sessions.filter(({ period }) => period.start <= now && now < period.end);
    expect(running).not.toEqual([]);
    // `every` is true for an empty list, so the check above has to come first. Times with leading
    // zeros compare correctly as text.
    expect(running.every(({ course }) => course === 'ONLINE')).toBe(time < '08:00' || time > '21:00');

    // `slice(i + 1)` yields each pair once. Sessions that merely touch, one ending as the other
    // starts, do not overlap.
    const clashes = sessions.flatMap((a, i) =>
      sessions
        .slice(i + 1)
        .filter((b) => a.period.start < b.period.end && b.period.start < a.period.end)
        .filter((b) => (a.orgRoomId === b.orgRoomId && a.orgRoomId !== 'room6') || a.speakers?.some((id) => b.speakers?.includes(id)))
        .map((b) => `${a.id} and ${b.id}`),
    );
    expect(clashes).toEqual([]);
  });

for (const size of ['small', 'large'] as const)
  test(`in the ${size} world, sessions and products name only records of their own event`, () => {
    const world = createWorld(size);
    // An id that is not found counts as missing too, since undefined differs from `orgId`. Having
    // no room or no vendors is fine.
    const missing = [
      ...[...world.session.values()].filter(
        ({ orgId, orgRoomId, speakers }) =>
          (orgRoomId && world.room.get(orgRoomId)?.orgId !== orgId) || speakers?.some((id) => !world.person.has(personId(orgId, id))),
      ),
      ...[...world.session.values(), ...world.product.values()].filter(({ orgId, vendors }) =>
        vendors?.some((id) => world.exhibitor.get(id)?.orgId !== orgId),
      ),
    ];
    expect(missing.map(({ id }) => id)).toEqual([]);
  });

test('whoever speaks is at the event on that day', () => {
  const { session, person } = createWorld('small');
  const isThere = (id: string, day: Day) => person.get(id)?.visitDays?.some((it) => Day.fromJson(it).key === day.key);
  // Discussions are online.
  const onStage = [...session.values()].filter((it) => !hostsOf(it).length);
  const absent = onStage.flatMap(({ id, orgId, period, speakers }) => {
    // The day has to be taken in Berlin: a session at 00:30 there in summer still falls on the day
    // before in UTC.
    const day = Day.fromDate(new Date(period.start), 'Europe/Berlin');
    return (speakers ?? []).flatMap((speaker) => (isThere(personId(orgId, speaker), day) ? [] : `${speaker} in ${id}`));
  });
  expect(absent).toEqual([]);
});
