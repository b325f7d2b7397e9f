/*
 * Makes references to menu tabs, either in code through the factories or from JSON through
 * `orgMenuItemRef`, which calls the same factories. They all end in `intern`, which keeps one
 * object for each distinct reference in a map shared by the whole module, so references can be
 * compared with `===`. An object literal of the same shape bypasses the map and is not identical
 * to its equal.
 */
import { OrgMenuState } from './org-menu-state';
import { VendorRole } from './vendor-role';

const { INFO, PRODUCT, UNCONFERENCE, VENDORS } = OrgMenuState;
type SimpleTab = Exclude<OrgMenuState, typeof INFO | typeof PRODUCT | typeof UNCONFERENCE | typeof VENDORS>;

/** How organisers refer to a tab of the menu. Equal references are the same object. */
export type OrgMenuItemRef =
  | { readonly orgMenu: SimpleTab }
  | { readonly orgMenu: typeof VENDORS; readonly vendorRole: VendorRole }
  | { readonly orgMenu: typeof PRODUCT; readonly catalogId: string }
  | { readonly orgMenu: typeof INFO; readonly pageMenuId: string }
  | { readonly orgMenu: typeof UNCONFERENCE; readonly formatId: string };

/**
 * Entries are not removed, so a reference keeps its identity as long as the module lives.
 */
const refs = new Map<string, OrgMenuItemRef>();

function intern(ref: OrgMenuItemRef): OrgMenuItemRef {
  // The tab comes first and its parameter second, as in `OrgMenuState.PRODUCT:x`. The order of
  // properties in the factories is thus part of the key.
  const key = Object.values(ref).join(':');
  const known = refs.get(key) ?? ref;
  refs.set(key, known);
  return known;
}

export const SimpleOrgMenuItemRef = {
  make(orgMenu: OrgMenuState): OrgMenuItemRef {
    // Besides refusing tabs that need a parameter, this narrows the type to `SimpleTab`, which
    // `intern` requires.
    if (orgMenu === INFO || orgMenu === PRODUCT || orgMenu === UNCONFERENCE || orgMenu === VENDORS)
      throw new Error(`org menu not simple: ${orgMenu}`);
    return intern({ orgMenu });
  },
};
export const VendorOrgMenuItemRef = { make: (vendorRole: VendorRole) => intern({ orgMenu: VENDORS, vendorRole }) };
export const ProductOrgMenuItemRef = { make: (catalogId: string) => intern({ orgMenu: PRODUCT, catalogId }) };
export const PageOrgMenuItemRef = { make: (pageMenuId: string) => intern({ orgMenu: INFO, pageMenuId }) };
export const UnconferenceOrgMenuItemRef = { make: (formatId: string) => intern({ orgMenu: UNCONFERENCE, formatId }) };

export interface OrgMenuItemRefJson {
  readonly orgMenu: string;
  readonly vendorRole?: string;
  readonly catalogId?: string;
  readonly pageMenuId?: string;
  readonly formatId?: string;
}

/** Undefined for a tab that this version does not know. */
export function orgMenuItemRef(json?: OrgMenuItemRefJson): OrgMenuItemRef | undefined {
  const orgMenu = OrgMenuState.getValueOrUndefined(json?.orgMenu);
  if (!json || !orgMenu) return undefined;
  const { catalogId, pageMenuId, formatId } = json;
  const vendorRole = VendorRole.getValueOrUndefined(json.vendorRole);
  switch (orgMenu) {
    case VENDORS:
      return vendorRole && VendorOrgMenuItemRef.make(vendorRole);
    case PRODUCT:
      // An empty id counts as a missing one, here and in the two cases below.
      return catalogId ? ProductOrgMenuItemRef.make(catalogId) : undefined;
    case INFO:
      return pageMenuId ? PageOrgMenuItemRef.make(pageMenuId) : undefined;
    case UNCONFERENCE:
      return formatId ? UnconferenceOrgMenuItemRef.make(formatId) : undefined;
    default:
      // The tabs with a parameter are handled above, so `make` does not throw here.
      return SimpleOrgMenuItemRef.make(orgMenu);
  }
}
