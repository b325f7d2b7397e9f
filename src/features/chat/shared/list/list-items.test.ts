import { ChatId } from '@core/ids/chat-id';
import { Clock } from '@core/time/clock';
import { testStart } from '@core/time/test-start.testing';
import { DAY, HOUR, MINUTE } from '@core/time/time-units';
import type { BlurbModel } from '@repositories/chat/blurb-model';
import { BlurbType } from '@repositories/chat/blurb-type';
import type { ContactModel } from '@repositories/contact/contact.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { findUnread, incomingSince, latestAnswers, type ListData, type ListItem, ListItems } from './list-items';

const chatId = ChatId.fromPairId('anna', 'ben');
const contacts = new Map(
  ['anna', 'ben'].map((id) => [id, { nameOrEmail: id, photo: `${id}.jpg`, isMyself: id === 'anna' } as ContactModel]),
);

/** "a1" is a message of anna, "b2" one of ben. */
function message(id: string, minutesAgo: number, more: object = {}): BlurbModel {
  const isMyself = id.startsWith('a');
  const time = new Date(testStart - minutesAgo * MINUTE);
  const accountId = isMyself ? 'anna' : 'ben';
  return {
    chatId,
    blurbId: id,
    trackBy: id,
    accountId,
    isMyself,
    time,
    blurbType: BlurbType.TEXT,
    isComplete: true,
    ...more,
  } as BlurbModel;
}

const clock = new Clock('Europe/Berlin', 'en-US');

function data(blurbs: readonly BlurbModel[], more: Partial<ListData> = {}): ListData {
  return { blurbs, isComplete: true, contacts, options: { displayStyle: 'WIDE', direction: 'BOTTOM_UP' }, ...more };
}

/** As they stand on the screen, from top to bottom. */
function onScreen(blurbs: readonly BlurbModel[], more: Partial<ListData> = {}): readonly string[] {
  const items = new ListItems(clock).of(data(blurbs, more)).map(show);
  return more.options?.direction === 'TOP_DOWN' ? items : items.reverse();
}

function show(item: ListItem): string {
  switch (item.modelType) {
    case 'STREAK':
      return item.blurbs.map(({ blurbId }) => blurbId).join(' ');
    case 'TIME_HEADER':
      return `${item.day}`;
    case 'UNREAD_MARKER':
      return `${item.count} new`;
    case 'SIMPLE_SYS':
      return item.html;
    default:
      return `${item.modelType} ${item.trackBy}`;
  }
}

const unread = { since: new Date(testStart - 3 * MINUTE), count: 2 };
const [day, yesterday] = ['2026-06-17', '2026-06-16'];

it.each<[string, readonly BlurbModel[], Partial<ListData>, readonly string[]]>([
  ['one person in a row', [message('b3', 1), message('b2', 2), message('b1', 3)], {}, [day, 'b1 b2 b3']],
  ['two people', [message('a3', 1), message('b2', 2), message('b1', 3)], {}, [day, 'b1 b2', 'a3']],
  ['a long pause', [message('b3', 1), message('b2', 2), message('b1', 30)], {}, [day, 'b1', 'b2 b3']],
  ['a found message', [message('b3', 1), message('b2', 2), message('b1', 3)], { found: 'b2' }, [day, 'b1', 'b2', 'b3']],
  ['midnight', [message('b2', 11 * 60 + 9), message('b1', 11 * 60 + 11)], {}, [yesterday, 'b1', day, 'b2']],
  ['unread messages', [message('b3', 2), message('b2', 3), message('b1', 4)], { unread }, [day, 'b1', '2 new', 'b2 b3']],
  [
    'unread messages after one that is not shown',
    [message('b3', 3), message('b2', 4, { blurbType: BlurbType.NONE })],
    { unread, isComplete: false },
    [day, '2 new', 'b3'],
  ],
  ['only unread messages', [message('b2', 2), message('b1', 3)], { unread }, [day, '2 new', 'b1 b2']],
  ['unread messages, with older ones to load', [message('b2', 2), message('b1', 3)], { unread, isComplete: false }, [day, 'b1 b2']],
  [
    'unread messages since yesterday',
    [message('b2', 1), message('b1', 24 * 60)],
    { unread: { since: new Date(testStart - HOUR), count: 1 } },
    [yesterday, 'b1', day, '1 new', 'b2'],
  ],
  [
    'messages that are not shown',
    [message('b4', 1, { blurbType: BlurbType.NONE }), message('b3', 2), message('a2', 3, { blurbType: BlurbType.NONE }), message('b1', 4)],
    {},
    [day, 'b1 b3'],
  ],
  [
    'other kinds',
    [
      message('b6', 1),
      message('b5', 2, { blurbType: BlurbType.UNKNOWN }),
      message('b4', 3, { blurbType: BlurbType.PAIR_EVENT_INVITATION }),
      message('b3', 4, { blurbType: BlurbType.EMAIL }),
      message('a2', 5, { blurbType: BlurbType.FILE, files: {} }),
      message('b1', 6, { blurbType: BlurbType.SYS_PHONE_MISSED }),
    ],
    {},
    [day, 'Missed video call from <bdi>ben</bdi>', 'UPLOAD_PROGRESS a2', 'EMAIL b3', 'EVENT_INVITATION b4', 'FUTURE b5', 'b6'],
  ],
  [
    'the newest at the top',
    [message('b4', 1.1), message('b3', 1.9), message('b2', 2.1), message('b1', 24 * 60)],
    { options: { displayStyle: 'COMMENT', direction: 'TOP_DOWN' } },
    [day, 'b3 b4', 'b2', yesterday, 'b1'],
  ],
  ['no message', [], { unread }, []],
])('arranges %s', (_, blurbs, more, expected) => {
  expect(onScreen(blurbs, more)).toEqual(expected);
});

it('divides very long streaks, and keeps the full parts when messages come at either end', () => {
  const all = Array.from({ length: 100 }, (_, index) => message(`b${index}`, index / 10));
  const list = new ListItems(clock);
  const parts = (from: number, to: number) =>
    list.of(data(all.slice(from, to))).flatMap((item) => (item.modelType === 'STREAK' ? [[item.trackBy, item.blurbs.length]] : []));
  expect(parts(50, 70)).toEqual([['b69', 20]]);
  expect(parts(49, 70)).toEqual([
    ['b49', 1],
    ['b69', 20],
  ]);
  expect(parts(47, 75)).toEqual([
    ['b49', 3],
    ['b69', 20],
    ['b74', 5],
  ]);
  expect(parts(47, 100)).toEqual([
    ['b49', 3],
    ['b69', 20],
    ['b89', 20],
    ['b99', 10],
  ]);
});

it('tells what has become of own messages', () => {
  const sending = { progress: { progressId: '1', status: 'SENDING' } };
  const failed = { progress: { progressId: '2', status: 'FAILED' } };
  const blurbs = [message('a5', 0, sending), message('a4', 20, failed), message('a3', 40), message('a2', 60), message('b1', 80)];
  const items = new ListItems(clock).of(data(blurbs, { readUntil: new Date(testStart - 50 * MINUTE) }));
  expect(items.flatMap((item) => ('delivery' in item ? item.delivery : []))).toEqual(['SENDING', 'FAILED', 'SENT', 'READ', 'NONE']);
});

it('keeps the items that a new message, an older page or a name does not change', () => {
  const list = new ListItems(clock);
  const [b4, a3, b2, b1] = [message('b4', 1), message('a3', 2), message('b2', 3), message('b1', DAY / MINUTE)];
  const before = list.of(data([a3, b2]));
  expect(list.of(data([a3, b2]))).toBe(before);

  const [newest, ...rest] = list.of(data([b4, a3, b2]));
  expect(show(newest!)).toBe('b4');
  expect(rest.map((item, index) => item === before[index])).toEqual([true, true, true]);

  const withOlder = list.of(data([b4, a3, b2, b1]));
  expect(withOlder.slice(0, 4)).toEqual([newest, ...rest]);
  expect(withOlder.slice(0, 4).every((item, index) => item === [newest, ...rest][index])).toBe(true);

  const renamed = new Map(contacts).set('ben', { ...contacts.get('ben')!, nameOrEmail: 'Benjamin' } as ContactModel);
  const changed = list.of(data([b4, a3, b2, b1], { contacts: renamed })).filter((item) => !withOlder.includes(item));
  expect(changed.map(show)).toEqual(['b4', 'b2', 'b1']);
});

it('says what somebody has answered to an invitation, unless they or other times have changed that', () => {
  const about = (id: string, minutesAgo: number, eventId: string, blurbType: BlurbType = BlurbType.PAIR_EVENT_RSVP) =>
    message(id, minutesAgo, { blurbType, eventId });
  const blurbs = [
    ...[about('b6', 1, 'lunch'), about('a5', 2, 'lunch'), about('b4', 3, 'lunch')],
    ...[about('b3', 4, 'walk'), about('a2', 5, 'walk', BlurbType.PAIR_EVENT_COUNTER_PROPOSAL), about('b1', 6, 'walk')],
  ];
  const answers = latestAnswers(blurbs).map(({ blurbId }) => blurbId);
  expect(answers).toEqual(['b6', 'a5', 'b3']);
  const list = new ListItems(clock);
  const latest = (replies?: ListData['replies']) => show(list.of(data(blurbs, { replies }))[0]!);
  expect(latest()).toBe('<bdi>ben</bdi> answered the <em>invitation</em>.');
  expect(latest(new Map([['b6', { reply: MeetingReply.NO, meeting: 'A & B' }]]))).toBe(
    '<bdi>ben</bdi> will not participate in <em><bdi>A &amp; B</bdi></em>.',
  );
});

it.each<[string, readonly string[], number, boolean, ReturnType<typeof findUnread>]>([
  ['the newest ones', ['b3', 'b2', 'a1'], 1, false, { isKnown: true, unread: { since: new Date(testStart), count: 1 } }],
  ['more than are loaded', ['b3', 'b2'], 5, false, { isKnown: false, unread: undefined }],
  ['more than there are', ['b3', 'b2'], 5, true, { isKnown: true, unread: { since: new Date(testStart - MINUTE), count: 2 } }],
  ['as many as are loaded', ['b3', 'b2'], 2, false, { isKnown: false, unread: undefined }],
  [
    'one that the user has answered unread',
    ['a3', 'b2', 'b1'],
    1,
    false,
    { isKnown: true, unread: { since: new Date(testStart - MINUTE), count: 1 } },
  ],
  [
    'a booking that was confirmed',
    ['b4', 'a3 yes', 'b2', 'b1'],
    2,
    false,
    { isKnown: true, unread: { since: new Date(testStart - 2 * MINUTE), count: 2 } },
  ],
])('finds unread messages: %s', (_, ids, count, isComplete, expected) => {
  const blurbs = ids.map((id, index) => message(id, index, id.endsWith('yes') ? { blurbType: BlurbType.SYS_EVENT_RSVP } : {}));
  expect(findUnread(blurbs, count, isComplete)).toEqual(expected);
});

it('finds what others have written since a moment', () => {
  const items = new ListItems(clock).of(data([message('b5', 1), message('a4', 2), message('b3', 3), message('b2', 4), message('b1', 5)]));
  const incoming = incomingSince(items, new Date(testStart - 4 * MINUTE));
  expect(incoming.map(({ blurb }) => blurb.blurbId)).toEqual(['b5', 'b3']);
});
