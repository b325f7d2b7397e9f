import { blockApi } from '../../../src/repositories/block/block.api';
import { on, refuse } from '../../server/protocol';

on(blockApi.update, ['LOGIN'], ({ blockAccounts, ...rest }, { account, world }) => {
  if (!blockAccounts.every((id) => id !== account.id && world.account.has(id))) return refuse('NOT_FOUND');
  for (const blocked of blockAccounts) world.block.set(`${account.id}-${blocked}`, { id: `${account.id}-${blocked}`, blocked });
  return { accounts: [], profiles: [], more: false, blocked: { blockAccounts, ...rest } };
});
