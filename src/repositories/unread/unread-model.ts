import { ChatId } from '@core/ids/chat-id';
import type { ChatProjectionModel } from '../chat/chat-model';
import type { UnreadJson } from './unread.api';

type Chat<K extends keyof ChatProjectionModel> = Pick<ChatProjectionModel, K>;

/** What the user has seen of a chat, and how the chat stands in the user's list. */
export class UnreadModel {
  readonly chatId: ChatId;
  readonly time: Date;
  /** Overrides the chat's own visibility. */
  readonly isVisible?: boolean;
  /** The user has silenced the chat. */
  readonly isSilent: boolean;
  readonly sortTimeIf?: Date;
  readonly sortTimeThen?: Date;
  /** The user has answered in the chat. */
  readonly isRepliedTo: boolean;

  private constructor(
    json: UnreadJson,
    /** How many of the chat's news the user has seen; below 0 if the chat was never opened. */
    readonly count: number,
    private readonly isKnown: boolean,
  ) {
    this.chatId = ChatId.parse(json.chatId);
    this.time = new Date(json.time);
    this.isVisible = json.isVisible ?? undefined;
    this.isSilent = json.isSilent;
    this.sortTimeIf = dateOf(json.sortTimeIf);
    this.sortTimeThen = dateOf(json.sortTimeThen);
    this.isRepliedTo = json.isRepliedTo;
  }

  static fromJson(json: UnreadJson): UnreadModel {
    return new UnreadModel(json, json.count, true);
  }

  /** Stands for a state that could not be read: nothing counts as unread, and nothing is overridden. */
  static placeholder(chatId: ChatId): UnreadModel {
    return new UnreadModel({ ...unseen, chatId: `${chatId}` }, 0, false);
  }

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

  overrideIsVisible(chat: Chat<'isVisible'>): boolean {
    return this.isVisible ?? chat.isVisible;
  }

  overrideSortTime(chat: Chat<'sortTime'>): Date {
    const { sortTimeIf, sortTimeThen } = this;
    return sortTimeThen && sortTimeIf?.getTime() === chat.sortTime.getTime() ? sortTimeThen : chat.sortTime;
  }
}

/** A chat that the user has never opened. */
export const unseen: UnreadJson = {
  chatId: '',
  count: -1,
  time: 0,
  isVisible: null,
  isSilent: false,
  sortTimeIf: null,
  sortTimeThen: null,
  isRepliedTo: false,
};

function dateOf(time: number | null): Date | undefined {
  return time === null ? undefined : new Date(time);
}
