/*
 * Answers the calls by which an account lists and changes its blocks and reports spam. All blocks
 * share one map, keyed by owner and blocked id, so one can be set or removed without a search. An
 * update checks the ids to block, writes, and then answers with the same listing as the list call.
 */
import { blockApi, type BlockMutation } from '../../../src/repositories/block/block.api';
import { pageOf } from '../../records/entities';
import { type Caller, on, refuse } from '../../server/protocol';
import { accountIdOf, personId, profileIdOf } from '../../records/event-access';

const PAGE = 100;

function listOf({ account, world }: Caller, page: { readonly cursor: string | null; readonly limit: number }) {
  const own = [...world.block.values()].filter(({ ownerId }) => ownerId === account.id);
  // The page is cut before the split, so the limit counts accounts and profiles together.
  const { page: blocks, rest } = pageOf(own, page);
  return {
    accounts: blocks.flatMap((it) => (it.isProfile ? [] : { accountId: it.blocked, isBlocked: true })),
    profiles: blocks.flatMap((it) => (it.isProfile ? { profileId: it.blocked } : [])),
    ...rest,
  };
}

/** Also true for somebody whom the caller does not know: strangers can write too. */
function isSomebodyElse({ account, world }: Caller, profileId: string): boolean {
  // A function, so the events are only searched if no account matches.
  const isPerson = () => [...world.event.keys()].some((orgId) => world.person.has(personId(orgId, profileId)));
  return profileId !== profileIdOf(account.id) && (world.account.has(accountIdOf(profileId)) || isPerson());
}

on(blockApi.list, ['LOGIN'], (request, caller) => listOf(caller, request));

on(blockApi.update, ['LOGIN'], (mutation, caller) => {
  const { blockAccounts, unblockAccounts, blockProfiles, unblockProfiles } = mutation satisfies BlockMutation;
  const { account, world } = caller;
  // Checked before any write, so one bad id leaves all blocks unchanged.
  if (![...blockAccounts.map(profileIdOf), ...blockProfiles].every((id) => isSomebodyElse(caller, id))) return refuse('NOT_FOUND');
  // For anna: 'anna-nina' for an account, 'anna-profile-person50Prf' for a profile.
  const idOf = (blocked: string, isProfile: boolean) => `${account.id}-${isProfile ? 'profile-' : ''}${blocked}`;
  const change = (added: readonly string[], removed: readonly string[], isProfile: boolean) => {
    for (const blocked of added) {
      const id = idOf(blocked, isProfile);
      world.block.set(id, { id, ownerId: account.id, blocked, isProfile });
    }
    // Removing comes last, so an id in both lists ends up unblocked.
    for (const blocked of removed) world.block.delete(idOf(blocked, isProfile));
  };
  change(blockAccounts, unblockAccounts, false);
  change(blockProfiles, unblockProfiles, true);
  return { ...listOf(caller, { cursor: null, limit: PAGE }), blocked: mutation };
});

/** The reports are only recorded in the list of calls. */
on(blockApi.markSpam, ['LOGIN'], (reported, caller) =>
  isSomebodyElse(caller, 'accountId' in reported ? profileIdOf(reported.accountId) : reported.profileId) ? {} : refuse('NOT_FOUND'),
);
