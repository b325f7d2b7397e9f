/*
 * Describes the requests that read, list and change favourites as single records. Records are
 * found by one key that joins type and id, while the requests to read and change name the two
 * parts apart, so callers pass keys through `decodeIdAndType` before they send them.
 */
import { ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import { favoriteApi } from './favorite.api';

export type FavoriteType = 'PROFILE' | 'LECTURE' | 'PAGE' | 'VENDOR' | 'PRODUCT';

/**
 * A change names just the fields it alters. In a record that is read, an absent field stands for
 * false or an empty note.
 */
export interface FavoriteRecordChanges {
  readonly isFavorite?: boolean;
  readonly isVisited?: boolean;
  readonly note?: string;
}

export interface FavoriteRecordJson extends FavoriteRecordChanges {
  /** The kind and the id, as in "VENDOR:quayline" or "PRODUCT:<catalogId>:<productId>". */
  readonly key: string;
  readonly mtime: number;
}

/** The two parts of a key, as requests name them. */
export function decodeIdAndType(key: string): { readonly favoriteType: FavoriteType; readonly favoriteId: string } {
  // Only the first colon separates, because the id of a product has one itself:
  // "PRODUCT:tools:saw" gives the type "PRODUCT" and the id "tools:saw".
  const [type, ...parts] = key.split(':');
  // The type is cast and not checked, so the key has to be well formed.
  return { favoriteType: type as FavoriteType, favoriteId: parts.join(':') };
}

export const favoriteRecordApi = {
  names: { id: 'key', byId: 'favoriteById', many: 'favorites' },
  /** The two lists are in the same order. The results are indexed by key. */
  read: call<
    { readonly favoriteTypes: readonly FavoriteType[]; readonly favoriteIds: readonly string[] },
    { readonly favoriteById: ById<FavoriteRecordJson> }
  >()({
    url: '/api/v2/favorite/org/read',
    log: 'Read single org favorite',
    reasonEnum: favoriteApi.read.reasonEnum,
    payload: ['favoriteById'],
  }),
  list: call<
    { readonly orgId: string; readonly limit: number; readonly cursor: string | null },
    { readonly favorites: readonly FavoriteRecordJson[]; readonly more: boolean; readonly cursor?: string }
  >()({
    url: '/api/v1/favorite/org/list',
    log: 'List org favorites',
    reasonEnum: reasonEnum('ListOrgFavoritesReason'),
    payload: ['favorites'],
  }),
  change: call<
    { readonly orgId: string } & ReturnType<typeof decodeIdAndType> & FavoriteRecordChanges,
    { readonly favorite: FavoriteRecordJson }
  >()({
    url: '/api/v2/favorite/org/update',
    log: 'Update org favorites',
    reasonEnum: favoriteApi.update.reasonEnum,
    payload: ['favorite'],
  }),
};
