import type { OrgCatalogId, OrgFormatId, OrgMapLayerId } from '@core/ids/org-ids';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import type { AgencyMenuItem } from './route-enums';

/** The network that the user is in, and the selected entry of its menu. */
export abstract class NetworkMenuState {
  equals(other: NetworkMenuState): boolean {
    // Equal ids are the same object, so `===` is enough.
    const hasSame = ([key, value]: [string, unknown]) => value === other[key as keyof NetworkMenuState];
    return this.constructor === other.constructor && Object.entries(this).every(hasSame);
  }
}

/** No network at all. While `isLoading`, the first one is still to be chosen. */
export class EmptyNetworkMenuState extends NetworkMenuState {
  constructor(readonly isLoading: boolean) {
    super();
  }
}

export class AgencyNetworkMenuState extends NetworkMenuState {
  constructor(
    readonly agencyId: string,
    readonly orgId: string | undefined,
    readonly agencyMenuItem: AgencyMenuItem,
  ) {
    super();
  }
}

export abstract class OrgBaseNetworkMenuState extends NetworkMenuState {
  constructor(
    readonly orgId: string,
    readonly orgMenu: OrgMenuState,
  ) {
    super();
  }
}

export class OrgNetworkMenuState extends OrgBaseNetworkMenuState {
  /** The excluded tabs need a second id besides the organisation's, and have their own classes below. */
  static isAllowedOrgMenu(tab: OrgMenuState): boolean {
    const { PRODUCT, INFO, MAP, UNCONFERENCE } = OrgMenuState;
    return ![PRODUCT, INFO, MAP, UNCONFERENCE].some((it) => it === tab);
  }
}

export class ProductNetworkMenuState extends OrgBaseNetworkMenuState {
  constructor(readonly orgCatalogId: OrgCatalogId) {
    super(orgCatalogId.orgId, OrgMenuState.PRODUCT);
  }
}

export class PageNetworkMenuState extends OrgBaseNetworkMenuState {
  constructor(
    orgId: string,
    readonly pageItemId: string,
  ) {
    super(orgId, OrgMenuState.INFO);
  }
}

export class MapNetworkMenuState extends OrgBaseNetworkMenuState {
  constructor(readonly orgMapLayerId: OrgMapLayerId) {
    super(orgMapLayerId.orgId, OrgMenuState.MAP);
  }
}

export class UnconferenceNetworkMenuState extends OrgBaseNetworkMenuState {
  constructor(readonly orgFormatId: OrgFormatId) {
    super(orgFormatId.orgId, OrgMenuState.UNCONFERENCE);
  }
}
