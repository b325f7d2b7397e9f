import type { Format, Tag, Texts, Topic } from '../../world/words';
import type { RoomId } from './rooms.data';
import type { Session } from './sessions.data';

/** A time on the first, second or third day of the event, or a number of minutes after `session1` begins. */
type Start = { readonly day: number; readonly hour: number; readonly minute: number } | { readonly offset: number };
export type Slot = Start & { readonly minutes: number };

interface Details extends Partial<Omit<Session, 'course' | 'period' | 'orgRoomId'>> {
  readonly title: Texts;
  /** Plain text; an empty line separates paragraphs. */
  readonly about: Texts;
  readonly orgTags?: readonly Tag[];
}

export type SessionRow = ReturnType<typeof session>;

export function session(
  slot: Slot,
  /** Absent for a session that takes place elsewhere. */
  room: RoomId | undefined,
  course: 'ON_PREMISE' | 'ONLINE' | 'HYBRID',
  format: Format,
  topic: Topic,
  details: Details,
) {
  return { slot, room, course, format, topic, ...details };
}

/** `day(3, '14:30', 45)`: on the third day, for 45 minutes. */
export function day(day: number, time: `${string}:${string}`, minutes: number): Slot {
  const [hour = 0, minute = 0] = time.split(':').map(Number);
  return { day, hour, minute, minutes };
}

/** `soon(0, 45)` begins four to nine minutes after the backend has started, `soon(-30, 45)` half an hour before that. */
export function soon(offset: number, minutes: number): Slot {
  return { offset, minutes };
}
