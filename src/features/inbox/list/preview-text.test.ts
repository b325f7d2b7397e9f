/*
 * Checks the lines of `previewHtml` and the ids of `previewAccounts`. `latest` makes a message
 * from its kind and a few changes, and the tables set it against the expected HTML, read by the
 * user, by somebody else or with names missing.
 */
import { ChatId } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import { BlurbType } from '@repositories/chat/blurb-type';
import type { BlurbPreviewModel } from '@repositories/chat/chat-model';
import { EventType } from '@repositories/organization/event-type';
import { previewAccounts, previewHtml } from './preview-text';

/**
 * Three kinds of names: a plain one, one with markup that has to come out escaped, and one without
 * a first name, where the address steps in.
 */
const contacts = new Map([
  ['me', { firstName: 'Anna', nameOrEmail: 'Anna Brandt' }],
  ['ben', { firstName: 'Ben', nameOrEmail: 'Ben <i>Kern</i>' }],
  ['kim', { firstName: '', nameOrEmail: 'kim@sample.test' }],
]);
/**
 * The same text 'Yes' from ben has no prefix in the pair chat, but 'Ben: ' in the group.
 */
const pair = ChatId.fromPairId('ben', 'me');
const group = ChatId.fromGroupId('g');

/**
 * Unless changed, ben writes to the user in the pair chat, without text, members or an event type.
 * `changes` are spread last and win.
 */
function latest(blurbType: BlurbType, changes: Partial<BlurbPreviewModel> = {}): BlurbPreviewModel {
  return { blurbType, accountId: 'ben', preview: '', time: new Date(), chatId: pair, added: [], removed: [], isPoll: false, ...changes };
}

// Members without a contact are dropped from a list of names: of 'nobody' and 'kim', one name is
// left, without a comma. As somebody was added, the removed ben is not mentioned. A kick whose
// removed person is unknown gives an empty line instead of a sentence with a gap.
it.each<[string, BlurbPreviewModel, string]>([
  ['a text', latest(BlurbType.TEXT, { preview: '*See* <you>\n- at noon' }), 'See &lt;you&gt; at noon'],
  ['an own text', latest(BlurbType.TEXT, { preview: 'Yes', accountId: 'me' }), 'You: Yes'],
  ['a text in a group', latest(BlurbType.TEXT, { preview: 'Yes', chatId: group }), 'Ben: Yes'],
  [
    'a text by somebody without a name',
    latest(BlurbType.LINK, { preview: 'Yes', accountId: 'kim', chatId: group }),
    'kim@sample.test: Yes',
  ],
  ['an e-mail', latest(BlurbType.EMAIL, { preview: '<p>Dear <b>Anna</b></p><p>1 &lt; 2</p>' }), 'Dear Anna 1 &lt; 2'],
  ['a missed call', latest(BlurbType.SYS_PHONE_MISSED), 'Missed call from <b>Ben &lt;i&gt;Kern&lt;/i&gt;</b>'],
  ['an own call that was missed', latest(BlurbType.SYS_PHONE_MISSED, { accountId: 'me' }), 'Your call was not answered'],
  ['a photo', latest(BlurbType.IMAGE), 'Sent a photo'],
  ['no message', latest(BlurbType.NONE), ''],
  ['a kind of a newer version', latest(BlurbType.UNKNOWN, { preview: '?' }), 'New message'],
  ['a poll without a name', latest(BlurbType.SYS_CREATE_EVENT), '<b>Ben &lt;i&gt;Kern&lt;/i&gt;</b> started a meeting poll'],
  [
    'a poll with a name',
    latest(BlurbType.SYS_CREATE_EVENT, { accountId: 'kim', preview: 'R&D' }),
    '<b>kim@sample.test</b> started a meeting poll · R&amp;D',
  ],
  [
    'new members, of whom one is unknown',
    latest(BlurbType.SYS_CHANGE_MEMBERS, { accountId: 'me', added: ['nobody', 'kim'], removed: ['ben'] }),
    'You added kim@sample.test',
  ],
  [
    'somebody who has left',
    latest(BlurbType.SYS_CHANGE_MEMBERS, { accountId: 'kim', removed: ['kim'] }),
    '<b>kim@sample.test</b> left the chat',
  ],
  [
    'a removed member',
    latest(BlurbType.SYS_KICK_GROUP, { accountId: 'me', preview: 'kim' }),
    'You removed <b>kim@sample.test</b> from a group',
  ],
  ['an own answer', latest(BlurbType.PAIR_EVENT_RSVP, { accountId: 'me' }), 'You answered an invitation'],
  [
    'an own poll with a name',
    latest(BlurbType.SYS_CREATE_EVENT, { accountId: 'me', preview: 'R&D' }),
    'You started a meeting poll · R&amp;D',
  ],
  ['what happens to own meetings', latest(BlurbType.PAIR_EVENT_CANCEL, { accountId: 'me' }), 'Meeting cancelled'],
  ['a removed member who is unknown', latest(BlurbType.SYS_KICK_EVENT, { preview: 'nobody' }), ''],
  ['a session', latest(BlurbType.SYS_EVENT_STARTED, { chatId: ChatId.parse('LECTURE-expo-talk') }), 'Session started'],
  ['a meeting that cannot be read', latest(BlurbType.PAIR_EVENT_REMINDER, { eventId: 'e' }), ''],
])('previews %s', (_, preview, expected) => {
  // Removed tags and line breaks can leave several blanks in a row, which HTML shows as one; they
  // are folded so that the table need not count them.
  expect(previewHtml(preview, { contacts, ownId: 'me' }).replace(/\s+/g, ' ')).toBe(expected);
});

it("tells the user's own messages from those of others while the names are missing", () => {
  // 'You' needs no contact, and the other person in a pair chat gets no prefix, so both lines are
  // complete before the names arrive.
  const lines = ['me', 'ben'].map((accountId) =>
    previewHtml(latest(BlurbType.TEXT, { accountId, preview: 'Yes' }), { contacts: new Map(), ownId: 'me' }),
  );
  expect(lines).toEqual(['You: Yes', 'Yes']);
});

it.each([
  [EventType.GENERIC, 'Meeting started'],
  [EventType.PHONE_SPOT, 'Video call started'],
])('reminds of a meeting: %s', (eventType, expected) => {
  // The same message without `event` gives an empty line in the table above.
  expect(previewHtml(latest(BlurbType.PAIR_EVENT_REMINDER, { eventId: 'e' }), { contacts, event: { eventType } })).toBe(expected);
});

/**
 * The kind of message decides between the wordings, not the chat: all rows below use the pair chat
 * of `latest`. A GENERIC poll is a 'meeting poll' for this kind and a 'meeting request' for the
 * other.
 */
const inGroup = BlurbType.EVENT_INVITATION;
const toOne = BlurbType.PAIR_EVENT_INVITATION;

it.each<[BlurbType, EventType, isPoll: boolean, string]>([
  [inGroup, EventType.GENERIC, true, '<b>kim@sample.test</b> started a meeting poll'],
  [inGroup, EventType.GENERIC, false, '<b>kim@sample.test</b> created an event'],
  [inGroup, EventType.VIDEOCALL, true, '<b>kim@sample.test</b> started a video call poll'],
  [inGroup, EventType.VIDEOCALL, false, '<b>kim@sample.test</b> created a video call'],
  [toOne, EventType.GENERIC, true, '<b>kim@sample.test</b> started a meeting request'],
  [toOne, EventType.VIDEOCALL, true, '<b>kim@sample.test</b> started a video call request'],
  [toOne, EventType.VIDEOCALL, false, '<b>kim@sample.test</b> sent an invitation'],
  [toOne, EventType.SPOT, true, '<b>kim@sample.test</b> started a meeting request'],
  [inGroup, EventType.PHONE_VIP_SPOT, true, '★ <b>kim@sample.test</b> applied'],
  [toOne, EventType.BOOTH, false, '★ <b>kim@sample.test</b> booked a meeting'],
])('previews an invitation: %s, %s, poll %s', (blurbType, eventType, isPoll, expected) => {
  const preview = latest(blurbType, { accountId: 'kim', eventType, isPoll });
  expect(previewHtml(preview, { contacts })).toBe(expected);
  // The sender's own line comes from another function, `ownInvitation`. This keeps the two in
  // step: they may differ in nothing but the bold name, which becomes 'You'.
  expect(previewHtml(preview, { contacts, ownId: 'kim' })).toBe(expected.replace('<b>kim@sample.test</b>', 'You'));
});

it('shows an invitation to an unforeseen kind of meeting, and logs neither names nor texts', () => {
  // Replaced by a function that does nothing, so that the expected error does not appear in the
  // test output.
  const logged = vi.spyOn(log, 'error').mockImplementation(() => undefined);
  const preview = latest(toOne, { accountId: 'kim', eventType: EventType.INTERVIEW, preview: 'secret' });
  expect(previewHtml(preview, { contacts })).toBe('<b>kim@sample.test</b> sent an invitation');
  // The whole argument list is compared, so logging the name or the text 'secret' as one more
  // argument would fail.
  expect(logged.mock.calls).toEqual([[expect.any(String), EventType.INTERVIEW, `${pair}`]]);
});

it('has a line for every kind of message', () => {
  // The text 'kim' is also a known account id, which the kicks need for their line. The reminder
  // stays silent as no `event` is given. A new kind without a line would turn up here.
  const silent = BlurbType.values.filter((blurbType) => !previewHtml(latest(blurbType, { preview: 'kim' }), { contacts }));
  expect(silent).toEqual([BlurbType.NONE, BlurbType.PAIR_EVENT_REMINDER]);
});

it('needs the names of those who are mentioned, but not of visitors without an account', () => {
  // Author first, then added, then removed. The same text 'kim' counts as an account in a kick,
  // but not in a TEXT.
  expect(previewAccounts(latest(BlurbType.SYS_CHANGE_MEMBERS, { added: ['a'], removed: ['b'] }))).toEqual(['ben', 'a', 'b']);
  expect(previewAccounts(latest(BlurbType.SYS_KICK_EVENT, { preview: 'kim' }))).toEqual(['ben', 'kim']);
  expect(previewAccounts(latest(BlurbType.TEXT, { preview: 'kim', accountId: 'anonymous' }))).toEqual([]);
});
