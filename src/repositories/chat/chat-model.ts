import { type ChatId, ChatType } from '@core/ids/chat-id';
import type { Model } from '@core/store/model';
import type { EnrollmentState } from '../enrollment/enrollment.api';
import type { EventType } from '../organization/event-type';
import type { BlurbType } from './blurb-type';

/** The latest message of a chat. */
export interface BlurbPreviewModel {
  readonly blurbType: BlurbType;
  readonly accountId: string;
  readonly preview: string;
  readonly time: Date;
  readonly chatId: ChatId;
  /** Of SYS_CHANGE_MEMBERS: account ids. */
  readonly added: readonly string[];
  readonly removed: readonly string[];
  /** Of messages about meetings. */
  readonly eventType?: EventType;
  readonly eventId?: string;
  readonly isPoll: boolean;
}

interface ChatProjectionFields {
  readonly chatId: ChatId;
  /** When the backend sent this state. */
  readonly atime: Date;
  readonly sortTime: Date;
  /** How many messages that count as news the chat has had. */
  readonly newsCount: number;
  readonly newsTime: Date;
  readonly latest: BlurbPreviewModel;
  /** Belongs into the inbox. */
  readonly isVisible: boolean;
  readonly isEmpty: boolean;
  readonly iAmMemberOrEnrolled: boolean;
}

interface ChatFields extends ChatProjectionFields {
  /** Account ids. */
  readonly members: readonly string[];
  readonly iAmMember: boolean;
  readonly enrollmentState: EnrollmentState;
  readonly isSubscribed: boolean;
  /** Until when the other members have read. */
  readonly readUntilTime: Date;
  /** The chat that has replaced this one: a chat between two profiles becomes one between their accounts. */
  readonly supersededBy?: ChatId;
  /** The call that runs in the chat. */
  readonly phoneId?: string;
}

/** A chat as lists bring it. */
export type ChatProjectionModel = Model<ChatId, ChatProjectionFields>;

/** A chat that was opened. `isNormal()` is false if it could not be read. */
export type ChatModel = Model<ChatId, ChatFields>;

/** Only their members can read them. */
const chatTypesOfMembers: readonly ChatType[] = [ChatType.GROUP, ChatType.EVENT, ChatType.MEET];

/** Whether the chat is gone, or the user may not read it. Somebody who was just taken out of it still has what was read before. */
export function isClosed(chat: ChatProjectionModel): boolean {
  if (!chat.isNormal()) return !chat.isSpecialNetwork();
  return chatTypesOfMembers.includes(chat.chatId.chatType) && !chat.iAmMemberOrEnrolled;
}

/** A listed chat that was read since. */
export function isWhole(chat: ChatProjectionModel): chat is ChatModel {
  return 'readUntilTime' in chat;
}
