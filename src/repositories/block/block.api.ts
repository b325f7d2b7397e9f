/*
 * Declares the calls that list and change whom the user has blocked, and the one that reports
 * spam. Accounts and profiles stay in separate lists, both in a change and in a page. The list and
 * the answer to an update share the shape of a page, so either may hold only a part of all blocks.
 */
import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

/** Whom to block, and whom no longer. */
export interface BlockMutation {
  readonly blockAccounts: readonly string[];
  readonly unblockAccounts: readonly string[];
  readonly blockProfiles: readonly string[];
  readonly unblockProfiles: readonly string[];
}

export interface BlockedAccountJson {
  readonly accountId: string;
  /**
   * The service counts only accounts with true here as blocked; profiles have no such flag.
   */
  readonly isBlocked: boolean;
}

export interface BlockedProfileJson {
  readonly profileId: string;
}

/** The blocked people, page by page. */
export interface BlockPageJson {
  readonly accounts: readonly BlockedAccountJson[];
  readonly profiles: readonly BlockedProfileJson[];
  /**
   * Goes into the request for the next page. Without it the service stops reading, even if more is
   * true.
   */
  readonly cursor?: string | null;
  readonly more: boolean;
}

export type SpammerJson = { readonly accountId: string } | { readonly profileId: string };

export const blockApi = {
  list: call<{ readonly cursor: string | null; readonly limit: number }, BlockPageJson>()({
    url: '/api/v1/block/list',
    log: 'List blocks',
    reasonEnum: reasonEnum('ListBlockReason'),
    payload: ['accounts', 'profiles'],
  }),
  /** Answers with the first page of the new list. */
  update: call<BlockMutation, BlockPageJson & { readonly blocked: BlockMutation }>()({
    url: '/api/v1/block/update',
    log: 'Block users',
    reasonEnum: reasonEnum('UpdateBlockReason'),
    payload: ['accounts', 'profiles'],
  }),
  /** Reports somebody as a sender of spam. */
  markSpam: call<SpammerJson>()({
    url: '/api/v1/spam/mark',
    log: 'Mark as spam',
    reasonEnum: reasonEnum('MarkSpamReason'),
  }),
};
