/*
 * Answers the calls with which an account lists, reads and changes its read states. Both changes
 * go through saveReadState, which also tells the listeners, and every answer passes through show,
 * which drops the record's own keys.
 */
import { unreadApi, type UnreadJson } from '../../../src/repositories/unread/unread.api';
import { pageOf, readEach } from '../../records/entities';
import { on } from '../../server/protocol';
import { findChat } from './chat-access';
import type { ReadState } from './chats.data';
import { saveReadState } from './sending';
import { newsFor, readStateOf } from './show-chat';

const PAGE = 200;

function show({ id: _, accountId: __, ...state }: ReadState): UnreadJson {
  return state;
}

on(unreadApi.list, ['LOGIN'], ({ cursor }, { account, world }) => {
  // Filtered before paging, so that a page counts only the caller's own states.
  const own = [...world.readState.values()].filter((it) => it.accountId === account.id);
  const { page, rest } = pageOf(own, { limit: PAGE, cursor });
  return { unread: page.map(show), ...rest };
});

on(unreadApi.read, ['LOGIN'], ({ chatIdList }, caller) => ({
  unreadById: readEach(chatIdList, (id) => show(readStateOf(caller.world, caller.account.id, findChat(caller, id).id))),
}));

/** Nobody has seen more than there is, and what was seen stays seen. */
on(unreadApi.write, ['LOGIN'], ({ chatId, count, ...overrides }, caller) => {
  const { account, world } = caller;
  const chat = findChat(caller, chatId);
  // With 8 news and 5 seen, a count of 10 becomes 8, and a count of 3 stays 5.
  const seen = Math.max(readStateOf(world, account.id, chatId).count, Math.min(count, newsFor(account.id, chat).length));
  const { isVisible, sortTimeIf, sortTimeThen } = overrides;
  return { unread: show(saveReadState(caller, chatId, { count: seen, isVisible, sortTimeIf, sortTimeThen })) };
});

// The count is left alone, so a chat without a read state keeps its -1.
on(unreadApi.update, ['LOGIN'], ({ chatId, isSilent }, caller) => ({ unread: show(saveReadState(caller, chatId, { isSilent })) }));
