import { unreadApi, UnreadJson } from '../../../src/repositories/unread/unread.api';
import { pageOf, readEach } from '../../records/entities';
import { clock } from '../../server/clock';
import { Caller, on } from '../../server/protocol';
import { findChat, readStateOf } from './chat-access';
import type { ReadState } from './chats.data';

const PAGE = 200;

function show({ id: _, accountId: __, ...state }: ReadState): UnreadJson {
  return state;
}

function save({ account, world }: Caller, chatId: string, changes: Partial<ReadState>): { readonly unread: UnreadJson } {
  const saved = { ...readStateOf(world, account.id, chatId), ...changes, time: clock.now() };
  world.readState.set(saved.id, saved);
  return { unread: show(saved) };
}

on(unreadApi.list, ['LOGIN'], ({ cursor }, { account, world }) => {
  const own = [...world.readState.values()].filter((it) => it.accountId === account.id);
  const { page, rest } = pageOf(own, { limit: PAGE, cursor });
  return { unread: page.map(show), ...rest };
});

on(unreadApi.read, ['LOGIN'], ({ chatIdList }, caller) => ({
  unreadById: readEach(chatIdList, (chatId) => show(readStateOf(caller.world, caller.account.id, findChat(caller, chatId).id))),
}));

on(unreadApi.write, ['LOGIN'], ({ chatId, count, isVisible, sortTimeIf, sortTimeThen }, caller) => {
  const held = readStateOf(caller.world, caller.account.id, findChat(caller, chatId).id);
  return save(caller, chatId, { count: Math.max(count, held.count), isVisible, sortTimeIf, sortTimeThen });
});

on(unreadApi.update, ['LOGIN'], ({ chatId, isSilent }, caller) => save(caller, findChat(caller, chatId).id, { isSilent }));
