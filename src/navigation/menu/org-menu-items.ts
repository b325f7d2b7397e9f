import type { FormatModel } from '@repositories/format/format.service';
import { LectureCreationMode } from '@repositories/format/format.api';
import type { OrgMenuItemRef } from '@repositories/organization/org-menu-item-ref';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { canSeeMap } from '@repositories/organization/can-see-map';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { VendorRole } from '@repositories/organization/vendor-role';
import {
  MapNetworkMenuState,
  type OrgBaseNetworkMenuState,
  OrgNetworkMenuState,
  PageNetworkMenuState,
  ProductNetworkMenuState,
  UnconferenceNetworkMenuState,
} from '../states/network-menu-state';

const {
  ADMIN,
  HOME,
  INFO,
  LECTURES,
  NOW_LIVE,
  PARTICIPANTS,
  PHONE_UNCONFERENCE,
  POST,
  PRODUCT,
  PROPOSALS,
  SPONSORS,
  UNCONFERENCE,
  VENDORS,
  VIP_SPOT,
} = OrgMenuState;

/** One tab of an event. */
export interface OrgMenuItem {
  readonly networkMenu: OrgBaseNetworkMenuState;
  readonly label: string;
  readonly color?: string;
  /** That of a tab with info pages, as the organisers have chosen it. */
  readonly icon?: string;
  /** Not in the menu, but links open it. */
  readonly isHidden: boolean;
  /** Visitors without an account have to register first. */
  readonly isOrgAnonBlocked?: boolean;
  /** Has something that the user has not seen. */
  readonly isNew?: boolean;
}

export interface OrgMenuCircumstances {
  readonly isPhone: boolean;
  /** The home tab replaces the tab of the live sessions. */
  readonly isHomeShown: boolean;
  readonly isNowLive: boolean;
  /** There are posts that the user has not seen. */
  readonly hasNews: boolean;
  readonly formats: readonly FormatModel[];
  /** A visitor without an account, who cannot register either. */
  readonly cannotRegister: boolean;
}

/** The organisers' label for each tab, or else the default label. */
export const orgMenuLabels = {
  lectures: (org: OrganizationModel) => org.lecturesTab || $localize`:@@screens.program:Programme`,
  phoneUnconference: (org: OrganizationModel) => org.lectures.phoneUnconference.tab || $localize`:@@screens.unconference:Discussions`,
  participants: (org: OrganizationModel) => org.participantsTab || $localize`:@@screens.participants:Participants`,
  partner: (org: OrganizationModel) => org.vendorTab || $localize`:@@org_menu.partners:Partners`,
  sponsor: (org: OrganizationModel) => org.sponsorTab || $localize`:@@screens.sponsors:Sponsors`,
  exhibitor: (org: OrganizationModel) => org.vendorTab || org.vendorConfig.vendorLabel || $localize`:@@screens.exhibitors:Exhibitors`,
  posts: (org: OrganizationModel) => org.posts.tab || $localize`:@@screens.news:News`,
};

/** The tabs of an event for one user: first in the organisers' order, then the remaining ones in the default order. */
export function makeOrgMenuItems(org: OrganizationModel, circumstances: OrgMenuCircumstances): readonly OrgMenuItem[] {
  const { order, items } = org.menuConfig;
  const place = ({ networkMenu }: OrgMenuItem) => {
    const index = order.findIndex((ref) => isTabOf(ref, networkMenu));
    return index < 0 ? order.length : index;
  };
  return allItems(org, circumstances)
    .flatMap((item): OrgMenuItem[] => {
      const settings = items.find(({ ref }) => isTabOf(ref, item.networkMenu));
      const { color, isHidden, isOrgAnonBlocked } = settings ?? {};
      if (isOrgAnonBlocked && circumstances.cannotRegister) return [];
      return [{ ...item, color, isOrgAnonBlocked, isHidden: !!item.isHidden || !!isHidden }];
    })
    .sort((a, b) => place(a) - place(b));
}

export function isTabOf(ref: OrgMenuItemRef, menu: OrgBaseNetworkMenuState): boolean {
  switch (ref.orgMenu) {
    case VENDORS:
      return menu.orgMenu === tabOfRole(ref.vendorRole);
    case PRODUCT:
      return menu instanceof ProductNetworkMenuState && menu.orgCatalogId.catalogId === ref.catalogId;
    case INFO:
      return menu instanceof PageNetworkMenuState && menu.pageItemId === ref.pageMenuId;
    case UNCONFERENCE:
      return menu instanceof UnconferenceNetworkMenuState && menu.orgFormatId.formatId === ref.formatId;
    default:
      return menu.orgMenu === ref.orgMenu;
  }
}

function tabOfRole(role: VendorRole): OrgMenuState {
  switch (role) {
    case VendorRole.EXHIBITOR:
      return VENDORS;
    case VendorRole.SPONSOR:
      return SPONSORS;
    case VendorRole.NETWORKING_TABLE:
      return VIP_SPOT;
  }
}

type Tab = Pick<OrgMenuItem, 'networkMenu' | 'label'> & Partial<OrgMenuItem>;

function allItems(org: OrganizationModel, { isPhone, isHomeShown, isNowLive, hasNews, formats }: OrgMenuCircumstances): readonly Tab[] {
  const { orgId, isVendorEnabled, isSponsorEnabled, isVendorSponsorCombined } = org;
  const { initialLayerId, mapTab } = org.mapConfig;
  const tab = (orgMenu: OrgMenuState, label: string): Tab => ({ networkMenu: new OrgNetworkMenuState(orgId, orgMenu), label });

  const hasLectures = org.isLecturesEnabled && !org.isTeam;
  const hasParticipants = org.isParticipantsEnabled || org.isMatchesEnabled || org.menuConfig.isSpeakersEnabled;
  const isCombined = isVendorEnabled && isVendorSponsorCombined;

  return [
    hasLectures && isNowLive && !isHomeShown && !isPhone && tab(NOW_LIVE, $localize`:@@screens.now_live:Now live`),
    { ...tab(HOME, $localize`:@@screens.home:Home`), isHidden: !isHomeShown || isPhone },
    hasLectures && tab(LECTURES, orgMenuLabels.lectures(org)),
    ...formats
      .filter(({ lectureCreationMode }) => lectureCreationMode === LectureCreationMode.UNCONFERENCE)
      .map((format) => ({ networkMenu: new UnconferenceNetworkMenuState(format.getId()), label: format.name })),
    org.lectures.phoneUnconference.isEnabled && tab(PHONE_UNCONFERENCE, orgMenuLabels.phoneUnconference(org)),
    canSeeMap(org) &&
      initialLayerId && { networkMenu: new MapNetworkMenuState(initialLayerId), label: mapTab || $localize`:@@screens.map:Map` },
    hasParticipants && tab(PARTICIPANTS, orgMenuLabels.participants(org)),
    isSponsorEnabled && !isCombined && tab(SPONSORS, orgMenuLabels.sponsor(org)),
    isVendorEnabled && tab(VENDORS, isCombined ? orgMenuLabels.partner(org) : orgMenuLabels.exhibitor(org)),
    ...(org.products.isEnabled ? org.products.catalogs : []).map(({ orgCatalogId, name }, _, { length }) => ({
      networkMenu: new ProductNetworkMenuState(orgCatalogId),
      label: (length === 1 && org.products.tab) || name,
    })),
    org.posts.isEnabled && { ...tab(POST, orgMenuLabels.posts(org)), isNew: hasNews },
    org.isVipSpotEnabled && tab(VIP_SPOT, org.vipSpotTab || $localize`:@@screens.networking_tables:Networking tables`),
    org.isProposalEnabled && tab(PROPOSALS, org.proposalTab || $localize`:@@screens.proposals:Proposals`),
    ...org.pageMenu.menu.map(({ id, label, icon }) => ({ networkMenu: new PageNetworkMenuState(orgId, id), label, icon })),
    org.iAmAdmin && !isPhone && tab(ADMIN, $localize`:@@screens.admin:Administration`),
  ].filter((item) => !!item);
}
