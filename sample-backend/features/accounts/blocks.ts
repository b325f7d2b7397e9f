import type { World } from '../../world';

/** What a blocked person writes, or invites to, does not reach the owner of the block. */
export interface Block {
  readonly id: string;
  readonly ownerId: string;
  /** An account, or the profile of somebody. The profile of an account has the account's id. */
  readonly blocked: string;
  readonly isProfile: boolean;
}

/** The accounts that want to hear nothing from this one. It does not learn that. */
export function blockersOf({ block }: Pick<World, 'block'>, accountId: string): readonly string[] {
  return [...block.values()].flatMap(({ ownerId, blocked }) => (blocked === accountId ? ownerId : []));
}
