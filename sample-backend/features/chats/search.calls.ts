import { escapeHtml, unescapeHtml } from '../../../src/core/values/escape-html';
import { matchRuns, searchText, searchWords } from '../../../src/core/values/search-text';
import { messageMarkup } from '../../../src/repositories/chat/message-markup';
import { type ChatHitJson, chatSearchApi } from '../../../src/repositories/chat-search/chat-search.api';
import { pageOf } from '../../records/entities';
import { on, refuse } from '../../server/protocol';
import { findChat, findMessage, ownChats, receivedBy } from './chat-access';
import type { Message } from './chats.data';
import { showMessage } from './show-chat';

const PAGE = 20;
/** How many messages stand before a found one, and how many after it. */
const NEIGHBOURS = 12;
/** The length of a snippet, and how much of it comes before the match. */
const [SNIPPET, BEFORE] = [160, 40];

/** The latest come first. A message is found if it has all words of the query, in any order. */
on(chatSearchApi.search, ['LOGIN'], ({ chatId, query, cursor }, caller) => {
  const { account } = caller;
  const words = searchWords(query);
  if (!words.length) return refuse('BAD_REQUEST');
  const hits = (chatId ? [findChat(caller, chatId)] : ownChats(caller).filter((it) => !it.supersededBy)).flatMap((chat) =>
    receivedBy(account.id, chat).flatMap((message): ChatHitJson | readonly [] => {
      const text = message.isDeleted ? '' : textOf(message);
      const compared = searchText(text);
      if (!words.every((word) => compared.includes(word))) return [];
      const { accountId, blurbId, time } = message;
      const snippets = snippetsOf(text, words);
      const blurbType = message.blurbType as ChatHitJson['blurbType'];
      return { chatId: chat.id, blurbId, accountId, blurbType, time, preview: text.slice(0, SNIPPET), snippet: snippets[0]!, snippets };
    }),
  );
  const { page, rest } = pageOf(
    hits.sort((a, b) => b.time - a.time),
    { limit: PAGE, cursor },
  );
  return { blurbs: page, cursor: rest.more ? rest.cursor : null };
});

on(chatSearchApi.context, ['LOGIN'], ({ chatId, blurbId }, caller) => {
  const chat = findChat(caller, chatId);
  const found = findMessage(caller, chat, blurbId);
  if (found.isDeleted) return refuse('NOT_FOUND');
  const readable = receivedBy(caller.account.id, chat).filter((it) => !it.isDeleted);
  const index = readable.indexOf(found);
  const blurbs = readable
    .slice(Math.max(0, index - NEIGHBOURS), index + NEIGHBOURS + 1)
    .map((it) => showMessage(caller.account.id, it, false));
  return { blurbs, numFound: blurbs.length };
});

/** Everything that can be read in a message, on one line and without markup. */
function textOf({ subject, text = '', caption, filename }: Message): string {
  const plain = unescapeHtml(
    messageMarkup(text)
      .replace(/<\/?(?:b|i|u|s|kiv-chat-\w+)\b[^>]*>/g, '')
      .replace(/<[^>]*>/g, ' '),
  );
  return [subject, plain, caption, filename].filter(Boolean).join(' · ').replace(/\s+/g, ' ').trim();
}

/** The parts of a text that begin shortly before a match. */
function snippetsOf(text: string, words: readonly string[]): readonly string[] {
  const snippets: string[] = [];
  let at = 0;
  let end = 0;
  for (const run of matchRuns(text, words)) {
    if (run.isMatch && (at >= end || !snippets.length)) {
      const start = at > BEFORE ? Math.min(at, text.indexOf(' ', at - BEFORE) + 1) : 0;
      end = start + SNIPPET;
      const marked = matchRuns(text.slice(start, end), words).map((it) =>
        it.isMatch ? `<b>${escapeHtml(it.text)}</b>` : escapeHtml(it.text),
      );
      snippets.push(`<span>${start ? '…' : ''}${marked.join('')}${end < text.length ? '…' : ''}</span>`);
    }
    at += run.text.length;
  }
  return snippets;
}
