import { ChatId, ChatType } from '@core/ids/chat-id';
import { EntityModel, type Special } from '@core/store/model';
import { EnrollmentState } from '../enrollment/enrollment.api';
import { previewFromJson, timeOf } from './blurb-json';
import { BlurbType } from './blurb-type';
import type { ChatModel, ChatProjectionModel } from './chat-model';
import type { ChatJson, ChatListJson, ChatMutationJson } from './chat.api';

type Fields<M> = Omit<M, keyof EntityModel>;

/** A chat as the list of chats brings it, or as a message about a change does. */
export function listedFromJson(json: ChatListJson | ChatMutationJson, atime: number): ChatProjectionModel {
  const chatId = ChatId.parse(json.chatId);
  return make(chatId, atime, json, { ...readListed(json, chatId, atime), iAmMemberOrEnrolled: chatId.chatType !== ChatType.ORGA });
}

export function chatFromJson(json: ChatJson, atime: number, ownAccountId: string | undefined): ChatModel {
  const chatId = ChatId.parse(json.chatId);
  const members = json.members ?? [];
  const iAmMember = !!ownAccountId && members.includes(ownAccountId);
  const enrollmentState = EnrollmentState.fromJson(json.enrollmentState);
  return make(chatId, atime, json, {
    ...readListed(json, chatId, atime),
    ...membership(members, iAmMember, enrollmentState),
    readUntilTime: timeOf(json.readUntilTime),
    supersededBy: json.supersededBy ? ChatId.parse(json.supersededBy) : undefined,
    phoneId: json.phoneId || undefined,
  });
}

/** Stands for a chat that cannot be read. It keeps what is known of it. */
export function chatPlaceholder(chatId: ChatId, special: Special, known?: ChatProjectionModel): ChatModel {
  const none = readListed({ chatId: chatId.toString(), newsCount: 0, newsTime: 0, sortTime: 0, isVisible: false }, chatId, 0);
  const { newsCount, newsTime, sortTime, latest, isVisible, isEmpty } = known ?? none;
  const iAmMemberOrEnrolled = known?.iAmMemberOrEnrolled ?? false;
  return Object.assign(new EntityModel(chatId, known?.mtime ?? new Date(0), { atime: 0, isFromCache: false }, special), {
    ...none,
    ...{ newsCount, newsTime, sortTime, latest, isVisible, isEmpty },
    ...membership([], false, EnrollmentState.NONE),
    iAmMemberOrEnrolled,
    readUntilTime: new Date(0),
  });
}

/** The chat with some fields changed. */
export function changed<M extends ChatProjectionModel>(chat: M, changes: Partial<Fields<ChatModel>> & { readonly mtime?: Date }): M {
  return Object.assign(Object.create(EntityModel.prototype), chat, changes);
}

/** The fields that every list and every message about a change bring anew. */
export function readListed(json: Partial<ChatListJson>, chatId: ChatId, atime: number) {
  const latest = previewFromJson(json.latest, chatId);
  return {
    ...{ chatId, latest, atime: new Date(atime), newsCount: json.newsCount ?? 0, isVisible: !!json.isVisible },
    ...{ newsTime: timeOf(json.newsTime), sortTime: timeOf(json.sortTime) },
    isEmpty: latest.blurbType === BlurbType.NONE,
  };
}

/** A chat that was read, with the newer state that a list or a message has brought meanwhile. */
export function withListed(chat: ChatModel, listed: ChatProjectionModel): ChatModel {
  const { atime, mtime, newsCount, newsTime, sortTime, latest, isVisible, isEmpty } = listed;
  return changed(chat, { atime, mtime, newsCount, newsTime, sortTime, latest, isVisible, isEmpty });
}

/** Whether nothing has changed but the time of the answer. */
export function isSameChat(a: ChatModel, b: ChatModel): boolean {
  const contentOf = (chat: ChatModel) => JSON.stringify({ ...chat, atime: 0, meta: 0 });
  return contentOf(a) === contentOf(b);
}

export function membership(members: readonly string[], iAmMember: boolean, enrollmentState: EnrollmentState) {
  const isSubscribed = enrollmentState === EnrollmentState.ENROLLED;
  return { members, iAmMember, enrollmentState, isSubscribed, iAmMemberOrEnrolled: iAmMember || isSubscribed };
}

/** When the chat was last changed. */
export function changeTime({ time, mtime }: { readonly time?: number; readonly mtime?: number }): Date {
  return timeOf(time ?? mtime);
}

function make<F extends object>(chatId: ChatId, atime: number, json: ChatListJson | ChatMutationJson, fields: F): EntityModel<ChatId> & F {
  return Object.assign(new EntityModel(chatId, changeTime(json), { atime, isFromCache: false }), fields);
}
