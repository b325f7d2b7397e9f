import type { ChatId } from '../../../src/core/ids/chat-id';
import { MINUTE, SECOND } from '../../../src/core/time/time-units';
import { Chat, Message, ReadState, readStateId } from './chats.data';
import { newsFor } from './show-chat';

/** Who writes, and the text or what else the message is. */
type Line = readonly [accountId: string, content: string | Partial<Message>];

type Time = (day: number, hour: number, minute?: number) => number;

interface Exchange {
  readonly start: (time: Time, now: number) => number;
  readonly lines: readonly Line[];
}

interface Details {
  /** The accounts that have not read everything, and how many of the last messages are new to them. */
  readonly unread?: Readonly<Record<string, number>>;
  readonly silentFor?: readonly string[];
  readonly supersededBy?: ChatId;
}

export type ChatRow = ReturnType<typeof chat>;

export function chat(chatId: ChatId, exchanges: readonly Exchange[], details: Details = {}) {
  return { chatId, exchanges, ...details };
}

/** `at(-1, '17:40', […])` begins yesterday at 17:40. */
export function at(day: number, time: `${string}:${string}`, lines: readonly Line[]): Exchange {
  const [hour = 0, minute = 0] = time.split(':').map(Number);
  return { start: (timeOf) => timeOf(day, hour, minute), lines };
}

/** `ago(20, […])` begins twenty minutes before the backend has started. */
export function ago(minutes: number, lines: readonly Line[]): Exchange {
  return { start: (_, now) => now - minutes * MINUTE, lines };
}

/** The chats with their messages, each some time after the one before, as long as it takes to write it. */
export function makeChats(rows: readonly ChatRow[], time: Time, now: number): readonly Chat[] {
  return rows.map(({ chatId, exchanges, supersededBy }) => {
    const messages: Message[] = [];
    for (const { start, lines } of exchanges) {
      let next = Math.max(start(time, now), (messages.at(-1)?.time ?? 0) + MINUTE);
      for (const [accountId, content] of lines) {
        const own = typeof content === 'string' ? { text: content } : content;
        messages.push({ blurbType: 'TEXT', ...own, blurbId: `message${messages.length}`, accountId, time: next });
        next += 15 * SECOND + (own.text?.length ?? 40) * 250;
      }
    }
    const [ctime, mtime] = [messages[0]?.time ?? now, messages.at(-1)?.time ?? now];
    return { id: chatId.toString(), ctime, mtime, messages, ...(supersededBy && { supersededBy: supersededBy.toString() }) };
  });
}

/** Everybody has read everything but what the rows say. */
export function makeReadStates(rows: readonly ChatRow[], chats: readonly Chat[]): readonly ReadState[] {
  return rows.flatMap(({ unread = {}, silentFor = [] }, i) => {
    const { id: chatId, messages, mtime } = chats[i]!;
    const readers = new Set([...messages.map((it) => it.accountId), ...Object.keys(unread), ...silentFor, 'anna', 'ben']);
    return [...readers].map((accountId) => ({
      id: readStateId(accountId, chatId),
      chatId,
      accountId,
      count: newsFor(accountId, chats[i]!).length - (unread[accountId] ?? 0),
      time: mtime,
      isVisible: null,
      isSilent: silentFor.includes(accountId),
      sortTimeIf: null,
      sortTimeThen: null,
      isRepliedTo: messages.some((it) => it.accountId === accountId),
    }));
  });
}
