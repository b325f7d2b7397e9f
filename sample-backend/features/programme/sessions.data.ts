import { addMinutes } from 'date-fns';
import type { LectureJson } from '../../../src/repositories/lecture/lecture.api';
import type { EntityRecord } from '../../records/entities';
import * as words from '../../world/words';
import { list, pick } from '../../world/words';

export type Session = EntityRecord<LectureJson> & {
  /** Who finds it full can wait for a seat. */
  readonly hasWaitlist?: boolean;
};

type Time = (day: number, hour: number, minute?: number) => number;

const at = (start: number) => ({ start, end: addMinutes(start, 45).getTime() });

/** One session of each kind, from `session0` on. Most are tomorrow, whatever the hour is now. */
function special(time: Time, soon: number): readonly Partial<Session>[] {
  const tomorrow = (hour: number, minute = 0) => ({ period: at(time(1, hour, minute)) });
  return [
    // 0: runs until the next one begins, has a poll, and is streamed, as are the others on this stage.
    {
      period: at(soon - 2_700_000),
      speakers: ['sam', 'person0'],
      moderators: ['sam'],
      lectureVideo: 'ROOM_STREAM',
      orgIsHighlight: true,
      orgSurveyUrl: '/sample/polls',
      partCollection: {
        parts: [
          { partId: 'opening', speakers: ['sam'], nameSource: { EN_US: 'Opening', DE_DE: 'Eröffnung' } },
          { partId: 'figures', speakers: ['person0'], nameSource: { EN_US: 'What the meters say', DE_DE: 'Was die Zähler sagen' } },
        ],
      },
    },
    // 1: begins in four to nine minutes.
    { period: at(soon), lectureVideo: 'ROOM_STREAM', phone: 'ENROLLED' },
    // 2: is over, and can be watched.
    {
      period: at(time(-1, 16)),
      backgroundImage: '/sample/pictures/1/cover.svg',
      lectureVideo: 'LECTURE_VOD',
      video: { kind: 'EMBED', url: '', urlSource: { EN_US: '/sample/terms', DE_DE: '/sample/terms' } },
    },
    // 3: is cancelled.
    { ...tomorrow(9), eventState: 'CANCELED' },
    // 4: by invitation.
    { ...tomorrow(10), isInviteRequired: true, orgRoomId: 'room4' },
    // 5 and 6: are full.
    { ...tomorrow(11), capacity: 3, hasWaitlist: true },
    { ...tomorrow(12), capacity: 3 },
    // 7 and 8: overlap.
    { ...tomorrow(13), course: 'ON_PREMISE' },
    { ...tomorrow(13, 30), orgRoomId: 'room3', course: 'ONLINE', lectureVideo: 'ROOM_STREAM' },
    // 9: not for visitors.
    { ...tomorrow(14, 30), excludeTickets: ['visitor'] },
    // 10: only for those whom the organisers have given a seat.
    { ...tomorrow(15, 30), enrollment: 'VISIBLE_IF_ASSIGNED' },
    // 11: is still a draft.
    { ...tomorrow(16, 30), orgIsPublished: false },
    // 12: proposed by Ben, and takes place if three people enrol.
    {
      ...tomorrow(17),
      orgFormat: 'meet-up',
      creator: 'ben',
      speakers: ['ben'],
      orgIsPublished: false,
      autoPublish: { mode: 'ATTENDEES_CREATOR', limit: 3 },
    },
    // 13: a new partner to talk to every five minutes.
    { ...tomorrow(17, 15), orgRoomId: 'room2', speedDate: { isEnabled: true, duration: 5 } },
  ];
}

/** Whatever the hour is now, two more sessions run and two more follow: their minutes from the start of `session1`. */
const aroundNow: Readonly<Record<string, { readonly minutes: number; readonly orgRoomId: string }>> = {
  session21: { minutes: -30, orgRoomId: 'room1' },
  session22: { minutes: -15, orgRoomId: 'room2' },
  session23: { minutes: 30, orgRoomId: 'room1' },
  session24: { minutes: 60, orgRoomId: 'room2' },
};

/** After the special ones, those of three days with twelve slots each, in as many rooms as it takes. */
export function makeSessions(count: number, time: Time, now: number): readonly Session[] {
  const soon = Math.ceil(now / 300_000 + 0.8) * 300_000;
  const first = special(time, soon);
  return list(count, (i) => {
    const eventId = `session${i}`;
    const next = Math.max(0, i - first.length);
    const near = aroundNow[eventId];
    return {
      id: eventId,
      eventId,
      orgId: 'expo',
      mtime: 0,
      ctime: 0,
      creator: 'olga',
      nameSource: title(i),
      descriptionSource: pick(descriptions, i),
      period: at(time((next % 3) - 1, 9, 45 * (Math.floor(next / 3) % 12))),
      orgFormat: pick(words.formats.slice(0, -1), i).id,
      orgTopics: [pick(words.topics, i).id],
      orgTags: i % 4 ? [pick(words.tags, i).id] : [],
      orgLanguages: [i % 3 ? 'ENG' : 'DEU'],
      orgRoomId: first[i] ? 'room0' : `room${1 + (Math.floor(next / 36) % 3)}`,
      speakers: i % 8 === 0 ? ['sam', `person${i % 40}`] : [`person${i % 40}`],
      vendors: i % 5 === 0 ? [`exhibitor${i % 40}`] : [],
      orgIsPublished: true,
      orgIsPublic: true,
      commentChat: true,
      showAttendeeList: true,
      ...first[i],
      ...(near && { period: at(addMinutes(soon, near.minutes).getTime()), orgRoomId: near.orgRoomId }),
    };
  });
}

function title(i: number) {
  const round = Math.floor(i / words.titles.length);
  const { en, de } = pick(words.titles, i);
  if (!round) return { EN_US: en, DE_DE: de };
  const [angle, town] = [pick(words.angles, Math.floor(round / words.towns.length)), pick(words.towns, round)];
  return { EN_US: `${en}: ${angle.en} ${town}`, DE_DE: `${de}: ${angle.de} ${town}` };
}

const descriptions = [
  {
    EN_US: '<p>Three cities tried it, two kept it. We look at what made the difference, and at the bill.</p>',
    DE_DE: '<p>Drei Städte haben es versucht, zwei sind dabei geblieben. Wir sehen uns an, woran es lag und was es gekostet hat.</p>',
  },
  {
    EN_US: '<p>Bring a street that you know. You leave with a plan for it, and with the names of those who have to agree.</p>',
    DE_DE:
      '<p>Bringen Sie eine Straße mit, die Sie kennen. Sie gehen mit einem Plan dafür, und mit den Namen derer, die zustimmen müssen.</p>',
  },
  {
    EN_US: '<p>Short talks from people who work at night, and plenty of time for your questions.</p>',
    DE_DE: '<p>Kurze Vorträge von Menschen, die nachts arbeiten, und viel Zeit für Ihre Fragen.</p>',
  },
];
