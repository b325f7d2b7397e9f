import { favoriteApi, FavoriteIds, FavoritesJson, noFavorites, withChanges } from '../../../src/repositories/favorite/favorite.api';
import { favoriteRecordApi, FavoriteRecordJson } from '../../../src/repositories/favorite/favorite-record.api';
import { pageOf, readEach } from '../../records/entities';
import { checkKeys } from '../../records/requests';
import { findEvent } from '../events/event-access';
import { Caller, on, refuse } from '../../server/protocol';
import { clock } from '../../server/clock';

/** Favourites are stored per account and event. The event must be open to the caller. */
function idOf(caller: Caller, orgId: string): string {
  return `${findEvent(caller, orgId).id}-${caller.account.id}`;
}

/** A page has up to `limit` ids of each kind. */
function page(orgId: string, ids: FavoriteIds, limit: number, cursor: string | null): FavoritesJson {
  const start = Number(cursor ?? 0);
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
  world.favorites.set(id, { ...world.favorites.get(id), id, ids });
  backend.channels.tell(account.id, { type: 'FAVORITE_CHANGE', data: { orgId } });
  return page(orgId, ids, limit, null);
});

const listOf = { PROFILE: 'profiles', LECTURE: 'lectures', PAGE: 'pages', VENDOR: 'vendors', PRODUCT: 'products' } as const;

/** The favourites as individual records, plus the entries that only have a note or a visit. */
function recordsOf(caller: Caller, id: string): readonly FavoriteRecordJson[] {
  const { ids = noFavorites, details = {} } = caller.world.favorites.get(id) ?? {};
  const marked = Object.entries(listOf).flatMap(([type, list]) => ids[list].map((it) => [type, it].flat().join(':')));
  const keys = new Set([...marked, ...Object.keys(details)]);
  return [...keys].map((key) => ({ ...details[key], key, mtime: clock.now(), isFavorite: marked.includes(key) }));
}

on(favoriteRecordApi.list, ['LOGIN'], (request, caller) => {
  checkKeys(request, ['orgId', 'limit', 'cursor']);
  const { page, rest } = pageOf(recordsOf(caller, idOf(caller, request.orgId)), request);
  return { favorites: page, ...rest };
});

on(favoriteRecordApi.read, ['LOGIN'], (request, caller) => {
  checkKeys(request, ['favoriteTypes', 'favoriteIds']);
  const own = [...caller.world.event.keys()].flatMap((orgId) => recordsOf(caller, `${orgId}-${caller.account.id}`));
  const keys = request.favoriteTypes.map((type, i) => `${type}:${request.favoriteIds[i]}`);
  const favoriteById = readEach(keys, (key) => {
    const record = own.find((it) => it.key === key);
    if (!record) throw refuse('NOT_FOUND');
    return record;
  });
  return { favoriteById };
});

on(favoriteRecordApi.change, ['LOGIN'], (request, caller) => {
  checkKeys(request, ['orgId', 'favoriteType', 'favoriteId'], ['isFavorite', 'isVisited', 'note']);
  const { orgId, favoriteType, favoriteId, isFavorite, ...changes } = request;
  const list = listOf[favoriteType];
  if (!list) return refuse('BAD_REQUEST');
  const [id, key] = [idOf(caller, orgId), `${favoriteType}:${favoriteId}`];
  const { ids = noFavorites, details } = caller.world.favorites.get(id) ?? {};
  const others = ids[list].filter((it) => [it].flat().join(':') !== favoriteId);
  const marked = isFavorite ? [...others, favoriteType === 'PRODUCT' ? favoriteId.split(':') : favoriteId] : others;
  caller.world.favorites.set(id, {
    id,
    ids: isFavorite === undefined ? ids : { ...ids, [list]: marked },
    details: { ...details, [key]: { ...details?.[key], ...changes } },
  });
  caller.backend.channels.tell(caller.account.id, { type: 'FAVORITE_CHANGE', data: { orgId } });
  return { favorite: recordsOf(caller, id).find((it) => it.key === key)! };
});
