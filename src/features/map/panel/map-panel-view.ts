import type { OrgVendorId } from '@core/ids/org-ids';
import type { MapEntity } from '@navigation/states/map-route';

/** The exhibitor or the room in the map's panel. */
export interface MapPanelView {
  readonly entity: MapEntity;
  /** Empty while it is loading, and when it cannot be shown. */
  readonly name: string;
  /** Why it cannot be shown, in words. */
  readonly absence?: string;
  /** These are known of exhibitors only. */
  readonly logo?: string;
  readonly place?: string;
  readonly isFavorite?: boolean;
  /** The user may edit the exhibitor. */
  readonly isEditable: boolean;
}

export type MapPanelEvent = { readonly type: 'CLOSE' } | MapPanelAction;

/** What `MapPanelService` carries out. */
export type MapPanelAction =
  | { readonly type: 'FAVORITE'; readonly orgVendorId: OrgVendorId; readonly isFavorite: boolean }
  | { readonly type: 'EDIT' | 'DETAIL'; readonly orgVendorId: OrgVendorId };
