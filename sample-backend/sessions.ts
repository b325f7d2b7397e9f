/*
 * Generates sample sessions from their index alone, apart from the times, so the same index gives
 * the same rooms, speakers and titles.
 */
import { addMinutes } from 'date-fns';
import type { LectureJson } from '../src/repositories/lecture/lecture.api';
import type { EntityRecord } from './entities';
import * as words from './words';
import { list, pick } from './words';

export type Session = EntityRecord<LectureJson>;

/** Three days of twelve slots each, in as many rooms as it takes. The first session runs now, whatever the hour. */
export function makeSessions(count: number, time: (day: number, hour: number, minute?: number) => number, now: number): readonly Session[] {
  return list(count, (i) => {
    const eventId = `session${i}`;
    // The first start is rounded down to the half hour, so 45 minutes still cover `now`: 10:47
    // gives 10:30. Session 40 falls on day 0 in slot 1, at 9:45, in `room1` if there are that many
    // rooms.
    const start = i === 0 ? now - (now % 1_800_000) : time((i % 3) - 1, 9, 45 * (Math.floor(i / 3) % 12));
    return {
      id: eventId,
      eventId,
      orgId: 'expo',
      mtime: 0,
      nameSource: { EN_US: title(i) },
      period: { start, end: addMinutes(start, 45).getTime() },
      orgFormat: pick(words.formats, i).id,
      orgRoomId: `room${Math.floor(i / 36) % words.rooms.length}`,
      speakers: i % 8 === 0 ? ['sam', `person${i % 40}`] : [`person${i % 40}`],
      orgIsPublished: true,
    };
  });
}

function title(i: number): string {
  // Round 0 uses the bare titles; later rounds append an angle and a town to tell repeats apart.
  const round = Math.floor(i / words.titles.length);
  if (!round) return pick(words.titles, i);
  return `${pick(words.titles, i)}: ${pick(words.angles, Math.floor(round / words.towns.length))} ${pick(words.towns, round)}`;
}
