import type { OrgAnonConfigId, OrgVendorId } from '@core/ids/org-ids';
import type { VendorRole } from '@repositories/organization/vendor-role';
import type { CurrentNetwork } from '../menu/current-network.service';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import type { OrgMenuItem } from '../menu/org-menu-items';
import { MapNetworkMenuState, type NetworkMenuState, type OrgBaseNetworkMenuState } from '../states/network-menu-state';
import type { UserMenuState } from '../states/route-enums';
import type { MenuBarItem } from './menu-bar.component';

/** The header at the top of the desktop's screens. */
export interface HeaderView {
  /** Missing for visitors who shall see at most the event's tabs. They still need a way to end their visit. */
  readonly bar?: HeaderBar;
  /** Missing while the event is loaded. */
  readonly tabs?: readonly MenuBarItem<HeaderEvent>[];
}

export interface HeaderBar {
  readonly network?: CurrentNetwork;
  readonly isNetworkAtEnd: boolean;
  /** Only to look at: it offers neither languages nor the login. */
  readonly isPreview?: boolean;
  /** The user has no event yet. */
  readonly canJoin: boolean;
  /** Only for accounts. */
  readonly user?: HeaderUser;
  /** Where a visitor without an account can register. */
  readonly registration?: OrgAnonConfigId;
}

export interface HeaderUser {
  readonly photo: string;
  /** Which of the user's personal areas is open. */
  readonly menu: UserMenuState;
  /** The networks that the user visited recently. */
  readonly networks: readonly Shortcut[];
  /** The user's own pages in this event. */
  readonly pages: readonly Shortcut[];
}

export interface Shortcut {
  readonly key: string;
  readonly name: string;
  readonly text?: string;
  readonly image?: string;
  readonly event: HeaderEvent;
  /** The event that removes the shortcut. */
  readonly removal?: HeaderEvent;
  /** There are more agencies than this one. */
  readonly hasOthers?: boolean;
}

export type HeaderEvent =
  | { readonly type: 'OPEN_TAB'; readonly networkMenu: OrgBaseNetworkMenuState }
  | { readonly type: 'CHOOSE_NETWORK' }
  /** Opens the list beside the element. */
  | { readonly type: 'LIST_NETWORKS'; readonly element: HTMLElement; readonly networks: 'ORG' | 'AGENCY' }
  | { readonly type: 'SWITCH_TO_ORG'; readonly orgId: string }
  | { readonly type: 'SWITCH_TO_AGENCY'; readonly agencyId: string; readonly orgId?: string }
  | { readonly type: 'REMOVE_ORG'; readonly orgId: string }
  | { readonly type: 'EDIT_PROFILE'; readonly orgId: string }
  | { readonly type: 'OPEN_EXHIBITOR'; readonly orgVendorId: OrgVendorId; readonly role: VendorRole }
  | { readonly type: 'JOIN' }
  /** `networkMenu` is the tab that opens then, if one was pressed. */
  | { readonly type: 'REGISTER'; readonly orgAnonConfigId: OrgAnonConfigId; readonly networkMenu?: OrgBaseNetworkMenuState }
  | { readonly type: 'LOG_IN' };

/** `wayIn` identifies the access configuration of a visitor without an account. Tabs that are closed to them open the registration. */
export function tabsOf(
  items: readonly OrgMenuItem[],
  current: NetworkMenuState | undefined,
  wayIn?: OrgAnonConfigId,
): NonNullable<HeaderView['tabs']> {
  return items.map(({ label, networkMenu, isNew, isOrgAnonBlocked }) => ({
    label,
    isNew,
    isKept: networkMenu.orgMenu === OrgMenuState.ADMIN, // organisers work there all day
    isActive: !!current && isIn(networkMenu, current),
    event: isOrgAnonBlocked && wayIn ? { type: 'REGISTER', orgAnonConfigId: wayIn, networkMenu } : { type: 'OPEN_TAB', networkMenu },
  }));
}

/** The map tab is active for every layer of the map. */
function isIn(tab: OrgBaseNetworkMenuState, current: NetworkMenuState): boolean {
  return current.equals(tab) || (tab instanceof MapNetworkMenuState && current instanceof MapNetworkMenuState);
}
