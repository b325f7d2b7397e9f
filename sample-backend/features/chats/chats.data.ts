import type { BlurbJson } from '../../../src/repositories/chat/chat.api';

/** A message as it is kept. Its text is whole; readers get the start of a long one and its markup. */
export interface Message extends Omit<BlurbJson, 'blurbType' | 'preview' | 'fulltext' | 'markup' | 'fontSize'> {
  readonly blurbType: string;
  readonly text?: string;
  /** Of pictures, videos and files. */
  readonly fileId?: string;
  /** The id that the sender's app has given it. A message that is sent again has the same. */
  readonly progressId?: string;
  /** The accounts that had blocked the sender. */
  readonly hiddenFrom?: readonly string[];
  /** It still counts, so that the number of a chat's messages never falls. */
  readonly isDeleted?: boolean;
}

/** A chat with all its messages, oldest first. Chats that nobody has written in yet need no record. */
export interface Chat {
  /** As `ChatId` writes it. */
  readonly id: string;
  readonly ctime: number;
  /** When its messages or members last changed. */
  readonly mtime: number;
  readonly messages: readonly Message[];
  readonly supersededBy?: string;
  readonly phoneId?: string;
}

/** What an account has seen of a chat. */
export interface ReadState {
  /** As `readStateId` makes it. */
  readonly id: string;
  readonly chatId: string;
  readonly accountId: string;
  readonly count: number;
  readonly time: number;
  readonly isVisible: boolean | null;
  readonly isSilent: boolean;
  readonly sortTimeIf: number | null;
  readonly sortTimeThen: number | null;
  readonly isRepliedTo: boolean;
}

export function readStateId(accountId: string, chatId: string): string {
  return `${accountId} ${chatId}`;
}
