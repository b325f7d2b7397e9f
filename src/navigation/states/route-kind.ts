import type { ChatId } from '@core/ids/chat-id';
import { OrgCatalogId, OrgFormatId, OrgMapLayerId } from '@core/ids/org-ids';
import { AuthScope } from '@core/session/claims.api';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import {
  MapNetworkMenuState,
  type NetworkMenuState,
  OrgNetworkMenuState,
  PageNetworkMenuState,
  ProductNetworkMenuState,
  UnconferenceNetworkMenuState,
} from './network-menu-state';
import { NetworkState } from './route-enums';
import { type LoggedInUser, type RouteParams, RouteState, type RouteStateConfig } from './route-state';

/** Converts a screen's arguments to URL parameters, and back. */
interface Address<A extends readonly unknown[], P extends RouteParams> {
  params(...args: A): P;
  args(params: P): [...A];
}

type Texts<K extends readonly string[]> = { [I in keyof K]: string };

/** Arguments that are written into the URL unchanged. */
export function plainArguments<const K extends readonly string[]>(...keys: K): Address<Texts<K>, Readonly<Record<K[number], string>>> {
  return {
    params: (...args) => Object.fromEntries(keys.map((key, i) => [key, args[i]])) as Record<K[number], string>,
    args: (params) => keys.map((key: K[number]) => params[key]) as [...Texts<K>],
  };
}

interface Kind<P extends RouteParams> {
  readonly defaults?: RouteStateConfig;
  /** The tabs of the organisation's menu that screens of this kind can select (with `orgMenuState`). */
  readonly tabs?: readonly OrgMenuState[];
  readonly chatId?: (params: P, user: LoggedInUser) => ChatId | undefined;
}

/** Creates the base class for route states with the same parameters and the same ids derived from them. */
export function routeState<A extends readonly unknown[], P extends RouteParams>(address: Address<A, P>, kind: Kind<P> = {}) {
  return class extends RouteState {
    override params(...args: A): P {
      return address.params(...args);
    }

    override args(params: P): A {
      return address.args(params);
    }

    override configDefaults(): RouteStateConfig {
      return kind.defaults ?? {};
    }

    override chatId(user: LoggedInUser, params: P): ChatId | undefined {
      return kind.chatId?.(params, user);
    }

    override networkMenu(params: P): NetworkMenuState | undefined {
      const tab = this.config.orgMenuState;
      return tab && kind.tabs?.includes(tab) ? orgNetworkMenu(tab, params) : undefined;
    }
  };
}

/** As `routeState`, for the screens of an organisation, which its anonymous visitors may enter. */
export function orgRouteState<A extends readonly unknown[], P extends RouteParams>(address: Address<A, P>, kind: Kind<P>) {
  const defaults = { networkState: NetworkState.ORG, sufficientScope: [AuthScope.LOGIN, AuthScope.ORG_ANON] };
  return routeState(address, { defaults, ...kind });
}

/** The network menu of a tab, if the route has the ids that it needs. */
function orgNetworkMenu(tab: OrgMenuState, params: RouteParams): NetworkMenuState | undefined {
  const { orgId, catalogId, formatId, pageMenuId, mapLayerId } = params;
  if (!orgId) return undefined;
  switch (tab) {
    case OrgMenuState.PRODUCT:
      return catalogId ? new ProductNetworkMenuState(OrgCatalogId.make(orgId, catalogId)) : undefined;
    case OrgMenuState.INFO:
      return pageMenuId ? new PageNetworkMenuState(orgId, pageMenuId) : undefined;
    case OrgMenuState.MAP:
      return mapLayerId ? new MapNetworkMenuState(OrgMapLayerId.make(orgId, mapLayerId)) : undefined;
    case OrgMenuState.UNCONFERENCE:
      return formatId ? new UnconferenceNetworkMenuState(OrgFormatId.make(orgId, formatId)) : undefined;
    default:
      return OrgNetworkMenuState.isAllowedOrgMenu(tab) ? new OrgNetworkMenuState(orgId, tab) : undefined;
  }
}
