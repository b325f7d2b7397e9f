/*
 * Serves an account's favourites for one event in pages and applies changes to them. Both calls
 * get their storage id by way of the event lookup, so access is checked before anything is read or
 * stored. An update then tells the account's channels.
 */
import {
  favoriteApi,
  type FavoriteIds,
  type FavoritesJson,
  noFavorites,
  withChanges,
} from '../../../src/repositories/favorite/favorite.api';
import { findEvent } from '../../records/event-access';
import { type Caller, on } from '../../server/protocol';

/** Favourites are stored per account and event. The event must be open to the caller. */
function idOf(caller: Caller, orgId: string): string {
  return `${findEvent(caller, orgId).id}-${caller.account.id}`;
}

/** A page has up to `limit` ids of each kind. */
function page(orgId: string, ids: FavoriteIds, limit: number, cursor: string | null): FavoritesJson {
  const start = Number(cursor ?? 0);
  // One offset serves all kinds. With limit 10 and lists of 12 and 3 ids, the first page has 10
  // and 3 and the cursor '10', the second has 2 and 0 and no cursor.
  const end = start + limit;
  const part = Object.fromEntries(Object.entries(ids).map(([kind, all]) => [kind, all.slice(start, end)])) as unknown as FavoriteIds;
  const more = Object.values(ids).some((all) => all.length > end);
  return { orgId, ...part, cursor: more ? String(end) : null, more };
}

function idsOf({ world }: Caller, id: string): FavoriteIds {
  return world.favorites.get(id)?.ids ?? noFavorites;
}

on(favoriteApi.read, ['LOGIN'], ({ orgId, limit, cursor }, caller) => page(orgId, idsOf(caller, idOf(caller, orgId)), limit, cursor));

on(favoriteApi.update, ['LOGIN'], ({ orgId, limit, ...changes }, caller) => {
  const { account, backend, world } = caller;
  const id = idOf(caller, orgId);
  const ids = withChanges(idsOf(caller, id), changes);
  world.favorites.set(id, { id, ids });
  backend.channels.tell(account.id, { type: 'FAVORITE_CHANGE', data: { orgId } });
  return page(orgId, ids, limit, null);
});
