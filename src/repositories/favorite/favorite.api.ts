import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

/** What somebody has marked as a favourite in one event. A product is named together with its catalogue. */
export interface FavoriteIds {
  readonly profiles: readonly string[];
  /** By their event ids. */
  readonly lectures: readonly string[];
  readonly vendors: readonly string[];
  readonly pages: readonly string[];
  readonly products: readonly (readonly [catalogId: string, productId: string])[];
}

type Changes<K extends keyof FavoriteIds> = { readonly [P in K as `${'add' | 'remove'}${Capitalize<P>}`]: FavoriteIds[P] };
export type FavoriteChanges = Changes<keyof FavoriteIds>;

/** One page of favourites. */
export interface FavoritesJson extends FavoriteIds {
  readonly orgId: string;
  /** Where the next page begins. */
  readonly cursor: string | null;
  readonly more: boolean;
}

interface InOrg {
  readonly orgId: string;
  readonly limit: number;
}

const lists = ['profiles', 'lectures', 'vendors', 'pages', 'products'] as const;

export const favoriteApi = {
  read: call<InOrg & { readonly cursor: string | null }, FavoritesJson>()({
    url: '/api/v1/favorite/org/read',
    log: 'Read org favorites',
    reasonEnum: reasonEnum('ReadOrgFavoritesReason'),
    payload: lists,
  }),
  /** Returns the first page of the favourites after the change. */
  update: call<InOrg & FavoriteChanges, FavoritesJson>()({
    url: '/api/v1/favorite/org/update',
    log: 'Update org favorites',
    reasonEnum: reasonEnum('UpdateOrgFavoritesReason'),
    payload: lists,
  }),
};

export const noFavorites: FavoriteIds = { profiles: [], lectures: [], vendors: [], pages: [], products: [] };

export const noChanges: FavoriteChanges = {
  addProfiles: [],
  removeProfiles: [],
  addLectures: [],
  removeLectures: [],
  addVendors: [],
  removeVendors: [],
  addPages: [],
  removePages: [],
  addProducts: [],
  removeProducts: [],
};

/** An id that is both added and removed ends up as a favourite. */
export function withChanges(held: FavoriteIds, changes: Partial<FavoriteChanges>): FavoriteIds {
  return {
    profiles: changed(held.profiles, changes.addProfiles, changes.removeProfiles),
    lectures: changed(held.lectures, changes.addLectures, changes.removeLectures),
    vendors: changed(held.vendors, changes.addVendors, changes.removeVendors),
    pages: changed(held.pages, changes.addPages, changes.removePages),
    products: changed(held.products, changes.addProducts, changes.removeProducts),
  };
}

function changed<Id>(held: readonly Id[], add: readonly Id[] = [], remove: readonly Id[] = []): readonly Id[] {
  const byKey = new Map(held.map((id) => [`${id}`, id]));
  for (const id of remove) byKey.delete(`${id}`);
  for (const id of add) byKey.set(`${id}`, id);
  return [...byKey.values()];
}
