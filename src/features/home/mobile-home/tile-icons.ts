import ballot from '@material-symbols/svg-400/rounded/ballot-fill.svg';
import help from '@material-symbols/svg-400/rounded/help-fill.svg';
import link from '@material-symbols/svg-400/rounded/link.svg';
import person from '@material-symbols/svg-400/rounded/person-fill.svg';
import photo_library from '@material-symbols/svg-400/rounded/photo_library-fill.svg';
import public_icon from '@material-symbols/svg-400/rounded/public-fill.svg';
import search from '@material-symbols/svg-400/rounded/search.svg';
import view_list from '@material-symbols/svg-400/rounded/view_list-fill.svg';
import article from '@material-symbols/svg-400/rounded/article-fill.svg' with { loader: 'text' };
import diversity_3 from '@material-symbols/svg-400/rounded/diversity_3-fill.svg' with { loader: 'text' };
import forum from '@material-symbols/svg-400/rounded/forum-fill.svg' with { loader: 'text' };
import groups from '@material-symbols/svg-400/rounded/groups-fill.svg' with { loader: 'text' };
import handshake from '@material-symbols/svg-400/rounded/handshake-fill.svg' with { loader: 'text' };
import info from '@material-symbols/svg-400/rounded/info-fill.svg' with { loader: 'text' };
import inventory_2 from '@material-symbols/svg-400/rounded/inventory_2-fill.svg' with { loader: 'text' };
import map from '@material-symbols/svg-400/rounded/map-fill.svg' with { loader: 'text' };
import present_to_all from '@material-symbols/svg-400/rounded/present_to_all-fill.svg' with { loader: 'text' };
import schedule from '@material-symbols/svg-400/rounded/schedule-fill.svg' with { loader: 'text' };
import storefront from '@material-symbols/svg-400/rounded/storefront-fill.svg' with { loader: 'text' };
import { inject } from '@angular/core';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { IconRegistryService } from '@ui-kit/icons/icon-registry.service';

const icons = {
  'kiv-mobile-home-agenda': schedule,
  'kiv-mobile-home-exhibitors': storefront,
  'kiv-mobile-home-info': info,
  'kiv-mobile-home-maps': map,
  'kiv-mobile-home-participants': groups,
  'kiv-mobile-home-posts': article,
  'kiv-mobile-home-products': inventory_2,
  'kiv-mobile-home-proposals': present_to_all,
  'kiv-mobile-home-sponsors': handshake,
  'kiv-mobile-home-tables': diversity_3,
  'kiv-mobile-home-unconference': forum,
  // Those that only some events have are files.
  'kiv-mobile-home-contact': person,
  'kiv-mobile-home-help': help,
  'kiv-mobile-home-links': link,
  'kiv-mobile-home-listing': view_list,
  'kiv-mobile-home-media': photo_library,
  'kiv-mobile-home-poll': ballot,
  'kiv-mobile-home-search': search,
  'kiv-mobile-home-web': public_icon,
};

const iconOf: Partial<Record<OrgMenuState, keyof typeof icons>> = {
  [OrgMenuState.LECTURES]: 'kiv-mobile-home-agenda',
  [OrgMenuState.UNCONFERENCE]: 'kiv-mobile-home-unconference',
  [OrgMenuState.PHONE_UNCONFERENCE]: 'kiv-mobile-home-unconference',
  [OrgMenuState.MAP]: 'kiv-mobile-home-maps',
  [OrgMenuState.PARTICIPANTS]: 'kiv-mobile-home-participants',
  [OrgMenuState.SPONSORS]: 'kiv-mobile-home-sponsors',
  [OrgMenuState.VENDORS]: 'kiv-mobile-home-exhibitors',
  [OrgMenuState.PRODUCT]: 'kiv-mobile-home-products',
  [OrgMenuState.PROPOSALS]: 'kiv-mobile-home-proposals',
  [OrgMenuState.POST]: 'kiv-mobile-home-posts',
  [OrgMenuState.VIP_SPOT]: 'kiv-mobile-home-tables',
};

/** The icons that organisers choose for a tab with info pages. */
const iconOfPages: Readonly<Record<string, keyof typeof icons>> = {
  PAGE_MAP: 'kiv-mobile-home-maps',
  PAGE_POLL: 'kiv-mobile-home-poll',
  PAGE_CONTACT: 'kiv-mobile-home-contact',
  PAGE_HELP: 'kiv-mobile-home-help',
  PAGE_SEARCH: 'kiv-mobile-home-search',
  PAGE_LINKS: 'kiv-mobile-home-links',
  PAGE_LISTING: 'kiv-mobile-home-listing',
  PAGE_SOCIALWALL: 'kiv-mobile-home-unconference',
  PAGE_MEDIAFILES: 'kiv-mobile-home-media',
  CUSTOM_URL: 'kiv-mobile-home-web',
};

export function tileIcon(orgMenu: OrgMenuState, pageIcon = ''): string {
  return iconOf[orgMenu] ?? iconOfPages[pageIcon] ?? 'kiv-mobile-home-info';
}

/** Gives the tiles their icons as markup, so that they show without a request for each. Needs an injection context. */
export function registerTileIcons(): void {
  inject(IconRegistryService).registerAllIconUrls(Object.entries(icons));
}
