import { ChatId } from '@core/ids/chat-id';
import { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import type { ChatModel } from '@repositories/chat/chat-model';
import { accessTo, type ChatAccess } from './conversation.view-model';

const group = ChatId.fromGroupId('harbour');
const session = ChatId.fromOrgEventId(OrgEventId.make('expo', 'talk'));
const visitorChat = ChatId.fromOrgVendorSessionId(OrgVendorId.make('expo', 'quayline'), 'visit');

type Special = 'PERMISSION' | 'EXISTS' | 'NETWORK';
const chat = (iAmMemberOrEnrolled: boolean, special?: Special) =>
  ({
    iAmMemberOrEnrolled,
    isNormal: () => !special,
    isSpecialPermission: () => special === 'PERMISSION',
    isSpecialExists: () => special === 'EXISTS',
  }) as ChatModel;

it.each<[string, ChatId, ChatModel | undefined, ChatAccess, { readonly isVisitor?: boolean }?]>([
  ['a member', group, chat(true), 'WRITE'],
  ['somebody who has left the group', group, chat(false), 'READ'],
  ['somebody without a seat in the session', session, chat(false), 'WRITE'],
  ['a user whose chat is not loaded yet', group, undefined, 'WRITE'],
  ['a user without a connection', group, chat(false, 'NETWORK'), 'WRITE'],
  ['somebody who may not read the chat', group, chat(false, 'PERMISSION'), 'NONE'],
  ['a user whose chat is gone', group, chat(false, 'EXISTS'), 'NONE'],
  ['a visitor', session, chat(false), 'LOGIN', { isVisitor: true }],
  ["a visitor in an exhibitor's chat", visitorChat, chat(false), 'WRITE', { isVisitor: true }],
])('decides what %s can do', (_, chatId, model, access, { isVisitor = false } = {}) => {
  expect(accessTo(chatId, model, !isVisitor)).toBe(access);
});
