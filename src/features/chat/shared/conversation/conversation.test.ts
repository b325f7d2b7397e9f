/*
 * Checks `accessTo` with a table of cases: each row names a user, a chat id, the chat model as far
 * as it is loaded, and the expected access. The models are small fakes, and a logged-in user is
 * assumed unless a row says otherwise.
 */
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import type { ChatModel } from '@repositories/chat/chat-model';
import { accessTo, type ChatAccess } from './conversation.view-model';

const group = ChatId.fromGroupId('harbour');
const session = ChatId.fromOrgEventId(OrgEventId.make('expo', 'talk'));
const visitorChat = ChatId.fromOrgVendorSessionId(OrgVendorId.make('expo', 'quayline'), 'visit');

type Special = 'PERMISSION' | 'EXISTS' | 'NETWORK';
/**
 * The cast hides that only these four members exist. Should `accessTo`, or the `isClosed` that it
 * calls, come to read another one, it has to be added here.
 */
const chat = (chatId: ChatId, iAmMemberOrEnrolled: boolean, special?: Special) =>
  ({
    chatId,
    iAmMemberOrEnrolled,
    // Without a special state the chat counts as loaded normally; each of the three states makes
    // it not normal, and only NETWORK stands for a lost connection.
    isNormal: () => !special,
    isSpecialNetwork: () => special === 'NETWORK',
  }) as ChatModel;

it.each<[string, ChatId, ChatModel | undefined, ChatAccess, { readonly isVisitor?: boolean }?]>([
  ['a member', group, chat(group, true), 'WRITE'],
  ['somebody who was taken out of the group', group, chat(group, false), 'NONE'],
  ['somebody without a seat in the session', session, chat(session, false), 'WRITE'],
  ['a user whose chat is not loaded yet', group, undefined, 'WRITE'],
  ['a user without a connection', group, chat(group, false, 'NETWORK'), 'WRITE'],
  ['somebody who may not read the chat', group, chat(group, false, 'PERMISSION'), 'NONE'],
  ['a user whose chat is gone', group, chat(group, false, 'EXISTS'), 'NONE'],
  ['a visitor', session, chat(session, false), 'LOGIN', { isVisitor: true }],
  ["a visitor in an exhibitor's chat", visitorChat, chat(visitorChat, false), 'WRITE', { isVisitor: true }],
])('decides what %s can do', (_, chatId, model, access, { isVisitor = false } = {}) => {
  // The flag is inverted: a row with `isVisitor` passes false for `isLoggedIn`.
  expect(accessTo(chatId, model, !isVisitor)).toBe(access);
});
