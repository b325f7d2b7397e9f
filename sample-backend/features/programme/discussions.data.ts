import { addHours } from 'date-fns';
import { DAY, MINUTE } from '../../../src/core/time/time-units';
import { list, texts, type Texts } from '../../world/words';
import type { PhoneCall } from '../calls/calls.data';
import type { Session } from './sessions.data';
import { profileIdOf } from '../../records/event-access';

/** The tag of discussions, which keeps them out of the programme. */
export const discussionTag = { id: 'discussion', en: 'Discussion', de: 'Diskussion' };

/** What all discussions have in common: everybody can read their chat and join their video call. */
export const discussionFields = {
  course: 'ONLINE',
  phoneType: 'JITSI',
  phone: 'EVERYONE',
  orgIsPublished: true,
  commentChat: true,
  chatEngagement: 'PARTICIPANTS',
  orgTags: [discussionTag.id],
} as const;

/** The account that has started a discussion, and waits for others to come. Other sessions have none. */
export function hostsOf({ phone, speakers, creator }: Partial<Pick<Session, 'phone' | 'speakers' | 'creator'>> = {}): readonly string[] {
  return phone === 'EVERYONE' && creator && speakers?.includes(profileIdOf(creator)) ? [creator] : [];
}

interface DiscussionRow {
  readonly creator: string;
  readonly title: Texts;
  /** How many minutes before the start of the backend it was started. */
  readonly age: number;
  /** Who talks there now. */
  readonly members?: readonly string[];
}

const rows: readonly DiscussionRow[] = [
  {
    creator: 'person30',
    title: texts('Bread at five, quiet until seven: how do you do it?', 'Brot um fünf, Ruhe bis sieben: Wie machen Sie das?'),
    age: 34,
    members: ['person30', 'person37', 'person48', 'person49'],
  },
  {
    creator: 'person54',
    title: texts('What did you not dare to say on stage?', 'Was haben Sie auf der Bühne lieber nicht gesagt?'),
    age: 52,
    // As many as fit into a room.
    members: ['person54', ...list(24, (i) => `person${i + 5}`)],
  },
  {
    creator: 'person53',
    title: texts('Fog on the quay: when do you stop unloading?', 'Nebel am Kai: Ab wann entladen Sie nicht mehr?'),
    age: 11,
    members: ['person53', 'person38', 'person31', 'person41', 'person47', 'person45', 'person44', 'person46', 'person50', 'person34'],
  },
  {
    creator: 'person36',
    title: texts('Would you lend a cargo bike to a competitor?', 'Würden Sie der Konkurrenz ein Lastenrad leihen?'),
    age: 26,
  },
  {
    creator: 'person30',
    title: texts(
      'Is there a box that keeps rolls crisp for an hour?',
      'Gibt es eine Kiste, in der Brötchen eine Stunde lang knusprig bleiben?',
    ),
    age: 8,
  },
  {
    creator: 'person43',
    title: texts('Customs forms that nobody reads. Show me yours', 'Zollformulare, die niemand liest. Zeigen Sie mir Ihres'),
    age: 95,
  },
];

/** The discussions that participants of the Sample Expo have started, with the calls that run there. */
export function makeDiscussions(now: number) {
  const orgId = 'expo';
  const discussions = rows.map((row, i) => ({ ...row, eventId: `discussion${i}`, start: now - row.age * MINUTE }));
  const sessions = discussions.map(({ eventId, creator, title, start }): Session => {
    const period = { start, end: addHours(start, 1).getTime() };
    return {
      id: eventId,
      eventId,
      orgId,
      mtime: 0,
      ctime: start,
      creator,
      speakers: [profileIdOf(creator)],
      nameSource: title,
      period,
      ...discussionFields,
    };
  });
  const calls = discussions.flatMap(({ eventId, creator: creatorId, start, members }): readonly PhoneCall[] => {
    if (!members) return [];
    const id = `call-${eventId}`;
    const call = { id, chatId: `LECTURE-${orgId}-${eventId}`, eventId, creatorId, ctime: start, mtime: start, room: id };
    // Nobody reports that they are still there, so they were last heard of in the future.
    const lastHeard = Object.fromEntries(members.map((it) => [it, now + 365 * DAY]));
    return [{ ...call, phoneType: 'JITSI', called: [], ringsUntil: 0, isWaiting: false, members: lastHeard }];
  });
  return { sessions, calls };
}
