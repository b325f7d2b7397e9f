import article from '@material-symbols/svg-400/rounded/article-fill.svg' with { loader: 'text' };
import diversity_3 from '@material-symbols/svg-400/rounded/diversity_3-fill.svg' with { loader: 'text' };
import forum from '@material-symbols/svg-400/rounded/forum-fill.svg' with { loader: 'text' };
import groups from '@material-symbols/svg-400/rounded/groups-fill.svg' with { loader: 'text' };
import handshake from '@material-symbols/svg-400/rounded/handshake-fill.svg' with { loader: 'text' };
import info from '@material-symbols/svg-400/rounded/info-fill.svg' with { loader: 'text' };
import inventory_2 from '@material-symbols/svg-400/rounded/inventory_2-fill.svg' with { loader: 'text' };
import map from '@material-symbols/svg-400/rounded/map-fill.svg' with { loader: 'text' };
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
  'kiv-mobile-home-sponsors': handshake,
  'kiv-mobile-home-tables': diversity_3,
  'kiv-mobile-home-unconference': forum,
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
  [OrgMenuState.POST]: 'kiv-mobile-home-posts',
  [OrgMenuState.VIP_SPOT]: 'kiv-mobile-home-tables',
};

export function tileIcon(orgMenu: OrgMenuState): string {
  return iconOf[orgMenu] ?? 'kiv-mobile-home-info';
}

/** Gives the tiles their icons as markup, so that they show without a request for each. Needs an injection context. */
export function registerTileIcons(): void {
  inject(IconRegistryService).registerAllIconUrls(Object.entries(icons));
}
