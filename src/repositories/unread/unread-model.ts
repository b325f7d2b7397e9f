import { ChatId } from '@core/ids/chat-id';
import type { ChatProjectionModel } from '../chat/chat-model';
import type { UnreadJson } from './unread.api';

type Chat<K extends keyof ChatProjectionModel> = Pick<ChatProjectionModel, K>;

/** What the user has seen of a chat, and how the chat stands in the user's list. */
export class UnreadModel {
  /** How many of the chat's news the user has seen; below 0 if the chat was never opened. */
  readonly count: number;
  /** The user has silenced the chat. */
  readonly isSilent: boolean;
  /** The user has answered in the chat. */
  readonly isRepliedTo: boolean;

  constructor(
    readonly json: UnreadJson,
    private readonly isKnown = true,
  ) {
    this.count = json.count;
    this.isSilent = json.isSilent;
    this.isRepliedTo = json.isRepliedTo;
  }

  /** Throws for a kind of chat that only a newer version of the app knows; lists can have such states. */
  get chatId(): ChatId {
    return ChatId.parse(this.json.chatId);
  }

  /** False for the placeholder of a state that could not be read. It counts nothing as unread. */
  isNormal(): boolean {
    return this.isKnown;
  }

  get isNeverSeen(): boolean {
    return this.count < 0;
  }

  unreadCount(chat: Chat<'newsCount' | 'iAmMemberOrEnrolled'>): number {
    return this.isKnown && chat.iAmMemberOrEnrolled ? Math.max(0, chat.newsCount - Math.max(0, this.count)) : 0;
  }

  /** A silenced chat keeps its count, but is never unread. */
  isUnread(chat: Chat<'newsCount' | 'iAmMemberOrEnrolled'>): boolean {
    return !this.isSilent && this.unreadCount(chat) > 0;
  }

  /** Whether the chat belongs into the inbox. */
  overrideIsVisible(chat: Chat<'isVisible'>): boolean {
    return this.json.isVisible ?? chat.isVisible;
  }

  /** The time by which the inbox sorts the chat. */
  overrideSortTime(chat: Chat<'sortTime'>): Date {
    const { sortTimeIf, sortTimeThen } = this.json;
    return sortTimeThen !== null && sortTimeIf === chat.sortTime.getTime() ? new Date(sortTimeThen) : chat.sortTime;
  }

  /** The count only ever grows. */
  withCount(count: number): UnreadModel {
    return this.isKnown && count > this.count ? new UnreadModel({ ...this.json, count }) : this;
  }
}
