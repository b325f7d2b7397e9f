import { chatApi } from '../../../src/repositories/chat/chat.api';
import { pageOf } from '../../records/entities';
import { on, refuse } from '../../server/protocol';
import { findChat, membersOf, readerOf, receivedBy, showChat, showListed } from './chat-access';
import { send } from './sending';
import { showMessage } from './show-message';

const LONGEST_TEXT = 20_000;

on(chatApi.list, ['LOGIN'], ({ cursor, since, limit }, { account, world }) => {
  const own = [...world.chat.values()].filter((it) => it.mtime > (since ?? -1) && membersOf(world, it.id).includes(account.id));
  const listed = own.map((it) => showListed(world, account.id, it)).sort((a, b) => b.sortTime - a.sortTime);
  const { page, rest } = pageOf(listed, { limit, cursor });
  return { chats: page, cursor: rest.more ? rest.cursor : null };
});

on(chatApi.blurbs, ['LOGIN', 'ORG_ANON'], ({ chatId, cursor, blurbType, limit }, caller) => {
  const reader = readerOf(caller);
  const chat = findChat(caller, chatId);
  const before = Number(cursor ?? Infinity);
  const found = receivedBy(reader, chat).filter((it) => !it.isDeleted && it.time < before && (!blurbType || it.blurbType === blurbType));
  const page = found.slice(-limit);
  const more = page.length < found.length;
  return {
    chat: {
      ...showChat(caller.world, reader, chat),
      more,
      cursor: more ? `${page[0]!.time}` : null,
      blurbs: page.map((it) => showMessage(it, true)),
    },
  };
});

on(chatApi.readBlurb, ['LOGIN', 'ORG_ANON'], ({ chatId, blurbId }, caller) => {
  const message = receivedBy(readerOf(caller), findChat(caller, chatId)).find((it) => it.blurbId === blurbId && !it.isDeleted);
  return message ? { blurb: showMessage(message, false) } : refuse('NOT_FOUND');
});

on(chatApi.addBlurb, ['LOGIN', 'ORG_ANON'], ({ chatId, progressId, blurb: { preview } }, caller) => {
  if (!preview.trim() || preview.length > LONGEST_TEXT) return refuse('BAD_REQUEST');
  return { channel: send(caller, chatId, progressId, [{ blurbType: 'TEXT', text: preview }]) };
});
