/*
 * Turns the hand-written session rows of four events into full lecture records, placed relative to
 * the `now` of the caller. Rows with an offset slot follow the clock, the others keep a day and an
 * hour. `makeSessions` computes the anchor time and the night flag once for all events, then
 * passes each row through `atNight` if needed, fills in defaults, and lets `withProfiles` put the
 * row's own fields on top. The rows are copied, not changed.
 */
import { addMinutes, subDays } from 'date-fns';
import type { LectureJson } from '../../../src/repositories/lecture/lecture.api';
import type { EntityRecord } from '../../records/entities';
import { coverUrl } from '../../world/pictures/covers';
import { texts, type Texts, topics } from '../../world/words';
import { firstDays, type OrgId } from '../events/organizations.data';
import { nightRooms } from './rooms.data';
import type { SessionRow } from './session-row';
import { depotSessions, forumSessions, summitSessions } from './sessions.rows';
import { profileIdOf } from '../../records/event-access';

export type Session = EntityRecord<LectureJson> & {
  /** When the session is full, participants can join a waiting list. */
  readonly hasWaitlist?: boolean;
  /** That of the request that has created it. */
  readonly progressId?: string;
};

/**
 * Returns epoch milliseconds, as the result is compared with `soon`. Day 0 is the one whose hours
 * decide about the night.
 */
type Time = (day: number, hour: number, minute?: number) => number;

const FIVE_MINUTES = 300_000;

const nightNote = texts(
  'The halls in Bremen are closed at this hour. This session is streamed for participants in other time zones.',
  'Die Hallen in Bremen sind um diese Zeit geschlossen. Diese Session wird für Teilnehmende in anderen Zeitzonen übertragen.',
);

/** The sessions of all events. */
export function makeSessions(expoSessions: Readonly<Record<string, SessionRow>>, time: Time, now: number): readonly Session[] {
  // The next five-minute mark that is at least four and less than nine minutes away: 10:00 gives
  // 10:05, but 10:02 gives 10:10, as 0.4 + 0.8 passes the next whole step.
  const soon = Math.ceil(now / FIVE_MINUTES + 0.8) * FIVE_MINUTES;
  const isNight = soon < time(0, 8, 45) || soon > time(0, 20);

  const programme = (orgId: OrgId, rows: Readonly<Record<string, SessionRow>>) =>
    Object.entries(rows).map(([eventId, row], i): Session => {
      // Only rows with an offset can drift into the night; those at fixed hours keep their room.
      // `own` holds whatever else the row sets.
      const { slot, room, course, format, topic, title, about, ...own } = isNight && 'offset' in row.slot ? atNight(row) : row;
      // `slot.day` counts from 1, so day 1 falls on `firstDays[orgId]` itself.
      const start =
        'offset' in slot ? addMinutes(soon, slot.offset).getTime() : time(firstDays[orgId] + slot.day - 1, slot.hour, slot.minute);
      // `own` has to come last, so that a row can override a default: `session30` keeps its
      // `lectureVideo` of `NONE` although it is online. The creator stays an account name, since
      // `withProfiles` doesn't convert it.
      return {
        id: eventId,
        eventId,
        orgId,
        mtime: 0,
        ctime: subDays(start, 14).getTime(),
        // Participants propose meet-ups themselves.
        creator: (format === 'meet-up' && own.speakers?.[0]) || 'olga',
        nameSource: title,
        descriptionSource: about,
        descriptionIsMarkdown: true,
        backgroundImage: coverUrl(topics.find(({ id }) => id === topic)!.scene, i),
        period: { start, end: addMinutes(start, slot.minutes).getTime() },
        orgRoomId: room,
        course,
        lectureVideo: course === 'ONLINE' || room === 'room0' ? 'ROOM_STREAM' : 'NONE',
        orgFormat: format,
        orgTopics: [topic],
        orgLanguages: ['ENG'],
        orgIsPublished: true,
        orgIsPublic: true,
        commentChat: true,
        chatEngagement: 'ASK_SPEAKER',
        showAttendeeList: true,
        ...withProfiles(own),
      };
    });

  return [
    ...programme('expo', expoSessions),
    ...programme('summit', summitSessions),
    ...programme('closed', depotSessions),
    ...programme('forum', forumSessions),
  ];
}

/** The rows name the speakers by their accounts. */
function withProfiles<R extends Pick<Partial<Session>, 'speakers' | 'moderators' | 'partCollection'>>(row: R): R {
  const { speakers, moderators, partCollection } = row;
  // Absent fields stay absent. A `partCollection` with just a deck, as in `session1`, keeps it and
  // gets undefined `parts`.
  return {
    ...row,
    ...(speakers && { speakers: speakers.map(profileIdOf) }),
    ...(moderators && { moderators: moderators.map(profileIdOf) }),
    ...(partCollection && {
      partCollection: { ...partCollection, parts: partCollection.parts?.map((it) => ({ ...it, speakers: it.speakers?.map(profileIdOf) })) },
    }),
  };
}

/** While the halls are closed, a session takes place online, and its text explains why. */
function atNight(row: SessionRow): SessionRow {
  const noted = (language: keyof Texts) => `${row.about[language]}\n\n${nightNote[language]}`;
  // A room without a night counterpart is kept. `ONLINE` also makes `makeSessions` choose
  // `ROOM_STREAM`, unless the row sets `lectureVideo`.
  return { ...row, room: (row.room && nightRooms[row.room]) ?? row.room, course: 'ONLINE', about: texts(noted('EN_US'), noted('DE_DE')) };
}
