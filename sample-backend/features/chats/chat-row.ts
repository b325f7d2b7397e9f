import type { ChatId } from '../../../src/core/ids/chat-id';
import { Period } from '../../../src/core/time/period.api';
import { DAY, MINUTE, SECOND } from '../../../src/core/time/time-units';
import { membersOf } from './chat-members';
import { type Chat, fileFields, type Memberships, type Message, type ReadState, readStateId } from './chats.data';
import { linkPreview } from './link-previews';
import { newsFor } from './show-chat';
import type { StoredFile } from '../../records/files';

type Time = (day: number, hour: number, minute?: number) => number;
type Content = Partial<Message>;
type Line = Content & Pick<Message, 'accountId'>;

interface Exchange {
  readonly start: (time: Time, now: number) => number;
  readonly lines: readonly Line[];
}

interface Details {
  /** How many of the last messages are new to these accounts. The others have read everything. */
  readonly unread?: Readonly<Record<string, number>>;
  /** The accounts that have silenced it. */
  readonly silentFor?: readonly string[];
  readonly supersededBy?: ChatId;
}

export type ChatRow = ReturnType<typeof chat>;

export function chat(chatId: ChatId, exchanges: readonly Exchange[], details: Details = {}) {
  return { chatId: `${chatId}`, exchanges, ...details };
}

/** What people write at one time, a message per row: `anna: See you there.` What is longer than a row, or no text, is put in with `${…}`. */
function linesOf(texts: TemplateStringsArray, contents: readonly (string | Content)[]): readonly Line[] {
  const rows = texts.raw.map((text, i) => text + (i < contents.length ? `\0${i}\0` : '')).join('');
  return [...rows.matchAll(/^ *(\w+): (.+)$/gm)].map(([, accountId = '', text = '']) => {
    const content = contents[Number(/^\0(\d+)\0$/.exec(text)?.[1] ?? NaN)];
    return { accountId, ...(typeof content === 'object' ? content : { text: content ?? text }) };
  });
}

/** `` at(-1, '17:40')`anna: …` `` begins yesterday at 17:40. */
export function at(day: number, start: `${string}:${string}`) {
  const [hour = 0, minute = 0] = start.split(':').map(Number);
  return (texts: TemplateStringsArray, ...contents: readonly (string | Content)[]): Exchange => ({
    start: (time) => time(day, hour, minute),
    lines: linesOf(texts, contents),
  });
}

/** `` ago(20)`anna: …` `` begins twenty minutes before the backend has started. */
export function ago(minutes: number) {
  return (texts: TemplateStringsArray, ...contents: readonly (string | Content)[]): Exchange => ({
    start: (_, now) => now - minutes * MINUTE,
    lines: linesOf(texts, contents),
  });
}

export function picture({ id }: StoredFile, caption = ''): Content {
  const sizes = { mobileWidth: 600, mobileHeight: 400, desktopWidth: 1200, desktopHeight: 800 };
  return { blurbType: 'IMAGE', fileId: id, caption, ...sizes };
}

export function video({ id }: StoredFile, caption = ''): Content {
  return { blurbType: 'VIDEO', fileId: id, caption };
}

export function document(file: StoredFile, caption = ''): Content {
  return { blurbType: 'FILE', fileId: file.id, caption, ...fileFields(file) };
}

/** `page` is what its sender has designed. Pictures that stand in it are no attachments to its readers. */
export function email(subject: string, text: string, files: readonly StoredFile[] = [], page?: string): Content {
  const attachments = files.map(({ id }) => id);
  const hasAttachments = attachments.some((id) => !page?.includes(`cid:${id}`));
  return { blurbType: 'EMAIL', subject, text, isReply: false, hasAttachments, attachments, page };
}

/** A message about a meeting. */
export function meeting(blurbType: string, eventId: string, details: Content = {}): Content {
  return { blurbType, eventType: 'GENERIC', linkId: { idType: 'EVENT', identifier: eventId }, isPoll: false, ...details };
}

/** The chats with their messages. Each comes some time after the one before, as long as it takes to read and write. */
export function makeChats(
  rows: readonly ChatRow[],
  world: Pick<Memberships, 'exhibitor' | 'meeting'>,
  time: Time,
  now: number,
): readonly Chat[] {
  return rows.map(({ chatId: id, exchanges, supersededBy }) => {
    const messages: Message[] = [];
    for (const { start, lines } of exchanges) {
      let next = Math.max(start(time, now), (messages.at(-1)?.time ?? 0) + MINUTE);
      for (const line of lines) {
        const { text = '' } = line;
        const preview = line.blurbType ? undefined : linkPreview(world, text);
        const isAnswer = line.accountId !== messages.at(-1)?.accountId;
        if (messages.length) next += (isAnswer ? 25 + ((messages.length * 37) % 60) : 8) * SECOND + Math.min(text.length, 300) * 120;
        const period = line.blurbType === 'SYS_PERIOD_MOVE' && world.meeting.get(id.split('-')[1]!)?.period;
        messages.push({
          ...{ blurbType: preview ? 'LINK' : 'TEXT', blurbId: `message${messages.length}`, time: next },
          ...preview,
          ...line,
          ...(period && { newStartTime: Period.fromJson(period).start.getTime() }),
        });
      }
    }
    const opened = now - 3 * DAY; // without a message
    const times = { ctime: messages[0]?.time ?? opened, mtime: messages.at(-1)?.time ?? opened };
    return { id, ...times, messages, ...(supersededBy && { supersededBy: `${supersededBy}` }) };
  });
}

/** Everybody has read everything but what the rows say. A post has no members; those whom its row names have opened it. */
export function makeReadStates(chats: readonly Chat[], rows: readonly ChatRow[], world: Memberships): readonly ReadState[] {
  return chats.flatMap((held, i) => {
    const { id: chatId, messages, mtime } = held;
    const { unread = {}, silentFor = [] } = rows[i] ?? {};
    return [...new Set([...membersOf(world, chatId), ...Object.keys(unread)])].map((accountId) => ({
      id: readStateId(accountId, chatId),
      chatId,
      accountId,
      count: newsFor(accountId, held).length - (unread[accountId] ?? 0),
      time: mtime,
      isVisible: null,
      isSilent: silentFor.includes(accountId),
      sortTimeIf: null,
      sortTimeThen: null,
      isRepliedTo: messages.some((it) => it.accountId === accountId),
    }));
  });
}
