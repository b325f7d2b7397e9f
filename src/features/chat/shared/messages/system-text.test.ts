/*
 * Checks the sentences that systemText makes of reports, using three known people and a fixed
 * clock. Beside the HTML, a result says whether all names were known and which action a click has.
 * The last test goes through every blurb type, so a new one without a sentence is noticed.
 */
import { ChatId } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import { Clock } from '@core/time/clock';
import type { BlurbModel } from '@repositories/chat/blurb-model';
import { BlurbType } from '@repositories/chat/blurb-type';
import { MeetingReply } from '@repositories/event/read-meeting';
import { EventType } from '@repositories/organization/event-type';
import { accountsOf, type Contacts, systemText } from './system-text';

const clock = new Clock('Europe/Berlin', 'en-US');
const names = { anna: 'Anna', ben: 'Ben <b>', sam: 'Sam & Co' };
/**
 * Only anna is the user. That is why her missed call reads as unanswered, while the same report
 * from sam reads as missed.
 */
const contacts = new Map(Object.entries(names).map(([id, nameOrEmail]) => [id, { nameOrEmail, isMyself: id === 'anna' }]));
/**
 * The fields come last and can replace the chat or the author. The cast is needed because a test
 * gives only the fields that its sentence reads.
 */
const blurb = (blurbType: BlurbType, fields: object = {}) =>
  ({ chatId: ChatId.fromEventId('meeting'), blurbId: 'b', accountId: 'anna', blurbType, ...fields }) as BlurbModel;
const members = (added: readonly string[], removed: readonly string[]) => blurb(BlurbType.SYS_CHANGE_MEMBERS, { added, removed });
/**
 * Months count from 0, so this is 12 March.
 */
const newStartTime = new Date(2026, 2, 12, 9, 30);
/** Without what keeps the names apart from the rest. */
const textOf = (blurb: BlurbModel, known: Contacts = contacts) => {
  const text = systemText(blurb, known, clock);
  return { ...text, html: text.html.replace(/<\/?bdi>/g, '') };
};

// Some types have several sentences, depending on their fields. Someone who removes only
// themselves has left the chat, and a moved meeting is told with a date for FULL_DAY, with date
// and time for TIME, and with neither when the new start is missing.
it.each([
  [
    blurb(BlurbType.SYS_KICK_EVENT, { userId: 'ben', name: 'A < B' }),
    'Anna removed <b>Ben &lt;b&gt;</b> from <em>meeting</em> <b>A &lt; B</b>',
  ],
  [blurb(BlurbType.SYS_KICK_GROUP, { userId: 'ben', name: 'Night' }), 'Anna removed <b>Ben &lt;b&gt;</b> from <em>group</em> <b>Night</b>'],
  [members(['ben', 'sam'], []), 'Anna added <b>Ben &lt;b&gt;, Sam &amp; Co</b>.'],
  [members([], ['sam']), 'Anna removed <b>Sam &amp; Co</b>.'],
  [members([], ['anna']), 'Anna left the chat.'],
  [members(['ben'], ['sam']), 'Anna added <b>Ben &lt;b&gt;</b> and removed <b>Sam &amp; Co</b>.'],
  [blurb(BlurbType.SYS_PHONE_MISSED), 'Unanswered video call from Anna'],
  [blurb(BlurbType.SYS_PHONE_MISSED, { accountId: 'sam' }), 'Missed video call from Sam &amp; Co'],
  [blurb(BlurbType.PHONE_USER, { phoneId: 'p' }), '<b>Anna</b> has created an instant video call'],
  [blurb(BlurbType.PHONE_ANON, { accountId: 'anonymous', phoneId: 'p' }), '<b>Chat participant</b> has created an instant video call'],
  [blurb(BlurbType.SYS_EVENT_RSVP, { reply: MeetingReply.MAYBE }), 'Anna might participate.'],
  [blurb(BlurbType.PAIR_EVENT_RSVP), 'Anna answered the <em>invitation</em>.'],
  [blurb(BlurbType.SYS_PERIOD_MOVE, { newStartTime, periodType: 'FULL_DAY' }), 'Anna moved the <em>meeting</em> to 12 Mar 2026.'],
  [
    blurb(BlurbType.SYS_PERIOD_MOVE, { newStartTime, periodType: 'TIME' }),
    expect.stringMatching(/^Anna moved the <em>meeting<\/em>\. New start time: 12 Mar 2026, 9:30\sAM\.$/),
  ],
  [blurb(BlurbType.SYS_PERIOD_MOVE, { periodType: 'TIME' }), 'Anna moved the scheduled date.'],
  [blurb(BlurbType.PAIR_EVENT_COUNTER_PROPOSAL, { isPoll: true }), 'Anna proposed other times for the <em>meeting</em>.'],
  [blurb(BlurbType.SYS_EVENT_STARTED, { eventType: EventType.PHONE_MEET }), '<em>Video call meeting</em> has started.'],
])('tells of $blurbType', (message, html) => expect(textOf(message)).toMatchObject({ html, isComplete: true }));

it('keeps a name from turning the sentence round', () => {
  // U+202E makes the text after it run from right to left. The bdi element confines that to the
  // name.
  const reversed = new Map([['anna', { nameOrEmail: '\u202Eanna', isMyself: false }]]);
  // Calls systemText directly, because textOf would remove the very tags that this is about.
  expect(systemText(blurb(BlurbType.SYS_PHONE_DECLINED), reversed, clock).html).toBe('Rejected video call from <bdi>\u202Eanna</bdi>');
});

it('waits for the names, and of several people names those who are known', () => {
  // Leaves out sam, so each report below has at least one name that is not known yet.
  const some = new Map([...contacts].filter(([id]) => id !== 'sam'));
  expect(textOf(members(['ben', 'sam'], []), some)).toMatchObject({
    html: 'Anna added <b>Ben &lt;b&gt;</b>.',
    isComplete: false,
  });
  // With nobody left to name there is no sentence at all, whereas above ben was enough for one. In
  // both cases isComplete stays false.
  expect(systemText(members(['sam'], []), some, clock)).toMatchObject({ html: '', isComplete: false });
  expect(systemText(blurb(BlurbType.SYS_KICK_GROUP, { userId: 'sam', name: '' }), some, clock)).toMatchObject({
    html: '',
    isComplete: false,
  });
  // The author comes first, then those added, then those removed.
  expect(accountsOf(members(['ben'], ['sam']))).toEqual(['anna', 'ben', 'sam']);
});

it('opens the meeting that it tells of', () => {
  // The eventId is the one from which blurb() makes its chat id.
  const open = { type: 'OPEN_EVENT', eventId: 'meeting' };
  expect(systemText(blurb(BlurbType.SYS_EVENT_RSVP, { reply: MeetingReply.YES }), contacts, clock).action).toEqual(open);
  // The chat belongs to the meeting here as well, so it is the type of the report that decides
  // against an action.
  expect(systemText(members(['ben'], []), contacts, clock).action).toBeUndefined();
  expect(systemText(blurb(BlurbType.SYS_PHONE_MISSED), contacts, clock).action).toBeUndefined();
  // A chat between two people belongs to no meeting.
  const cancelled = blurb(BlurbType.SYS_CANCEL_EVENT, { chatId: ChatId.fromPairId('anna', 'ben') });
  expect(systemText(cancelled, contacts, clock).action).toBeUndefined();
});

it('has a sentence for every report, also between two people', () => {
  // Enough fields for any type to be read without failing, with empty values where possible: a
  // sentence has to come out even then.
  const fields = {
    chatId: ChatId.fromPairId('anna', 'ben'),
    userId: '',
    name: '',
    added: [],
    removed: [],
    periodType: '',
    reply: MeetingReply.NONE,
  };
  const warn = vi.spyOn(log, 'warn').mockReturnValue();
  // Keeps the order of BlurbType.values, which the list below has to follow because toEqual
  // compares positions.
  const silent = BlurbType.values.filter((type) => !systemText(blurb(type, fields), contacts, clock).html);
  const { NONE, UNKNOWN, TEXT, LINK, EMAIL, IMAGE, VIDEO, FILE, EVENT_INVITATION, PAIR_EVENT_INVITATION } = BlurbType;
  expect(silent).toEqual([NONE, UNKNOWN, TEXT, LINK, EMAIL, IMAGE, VIDEO, FILE, EVENT_INVITATION, PAIR_EVENT_INVITATION]);
  // One warning for each silent type and none for the others.
  expect(warn).toHaveBeenCalledTimes(silent.length);
});
