/*
 * Gives starred items of several kinds one common id and describes the calls that read and change
 * the notes on them. `OrgFavoriteId.of` maps the id of an item to a type and an own id, which
 * `key` joins with a colon. `partsOfKey` takes such a key apart again, so the two must agree on
 * the format.
 */
import { compositeId } from '@core/ids/composite-id';
import type { OrgEventId, OrgPageId, OrgProductId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { type ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';

export type FavoriteType = 'PROFILE' | 'LECTURE' | 'PAGE' | 'VENDOR' | 'PRODUCT';

/** Whatever can be marked with a star. */
export type MarkableId = OrgEventId | OrgPageId | OrgProductId | OrgProfileId | OrgVendorId;

/**
 * The key leaves out `orgId`, so it tells favourites apart within one organisation but not across
 * several.
 */
export class OrgFavoriteId extends compositeId('OrgFavoriteId', 'orgId', 'favoriteType', 'favoriteId') {
  /** Names it among those of all types. */
  readonly key = `${this.favoriteType}:${this.favoriteId}`;

  /**
   * The cases return without a default, so under strict type checks a kind added to `MarkableId`
   * needs its own case here. A product needs its catalogue too: catalogue c1 and product p7 give
   * the own id c1:p7 and the key PRODUCT:c1:p7.
   */
  static of(id: MarkableId): OrgFavoriteId {
    const make = (type: FavoriteType, favoriteId: string) => OrgFavoriteId.make(id.orgId, type, favoriteId);
    switch (id.kind) {
      case 'OrgProfileId':
        return make('PROFILE', id.profileId);
      case 'OrgEventId':
        return make('LECTURE', id.eventId);
      case 'OrgPageId':
        return make('PAGE', id.pageId);
      case 'OrgVendorId':
        return make('VENDOR', id.vendorId);
      case 'OrgProductId':
        return make('PRODUCT', `${id.catalogId}:${id.productId}`);
    }
  }
}

/** What users note down for themselves about a favourite. */
export interface FavoriteNoteFields {
  readonly isVisited: boolean;
  readonly note: string;
}

export type FavoriteNoteJson = FavoriteNoteFields & {
  readonly favoriteType: FavoriteType;
  readonly favoriteId: string;
  readonly mtime: number;
};

/**
 * An update may carry one of the note's fields without the other, while its reply is typed as the
 * whole note.
 */
export const favoriteNoteApi = {
  names: { id: 'favoriteId', within: 'favoriteType', byId: 'favoriteByKey', one: 'favorite' } as const,
  /** The types are in the order of the ids. */
  read: call<
    { readonly favoriteTypes: readonly FavoriteType[]; readonly favoriteIds: readonly string[] },
    { readonly favoriteByKey: ById<FavoriteNoteJson> }
  >()({
    url: '/api/v2/favorite/org/read',
    log: 'Read single org favorite',
    reasonEnum: reasonEnum('ReadOrgFavoritesReason'),
    payload: ['favoriteByKey'],
  }),
  update: call<
    { readonly orgId: string; readonly favoriteType: FavoriteType; readonly favoriteId: string } & Partial<FavoriteNoteFields>,
    { readonly favorite: FavoriteNoteJson }
  >()({
    url: '/api/v2/favorite/org/update',
    log: 'Update org favorites',
    reasonEnum: reasonEnum('UpdateOrgFavoritesReason'),
    payload: ['favorite'],
  }),
};

/** The type and the own id that a key is made of. */
export function partsOfKey(key: string): readonly [FavoriteType, string] {
  // Splits at the first colon, since the own id of a product contains another: PRODUCT:c1:p7 gives
  // PRODUCT and c1:p7. The key must contain a colon, and its type is cast without a check.
  const end = key.indexOf(':');
  return [key.slice(0, end) as FavoriteType, key.slice(end + 1)];
}
