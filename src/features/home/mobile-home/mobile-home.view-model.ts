import { inject, Injectable } from '@angular/core';
import type { OrgAnonConfigId } from '@core/ids/org-ids';
import { SECOND } from '@core/time/time-units';
import { isHexColor, isLightColor } from '@core/values/colors';
import { AvailableOrgMenuService } from '@navigation/menu/available-org-menu.service';
import type { OrgMenuItem } from '@navigation/menu/org-menu-items';
import { OrgMenuRouteService } from '@navigation/menu/org-menu-route.service';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { homeScreens } from '@navigation/screens/home-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import type { OrgBaseNetworkMenuState } from '@navigation/states/network-menu-state';
import { OrgAccessPermissionsService } from '@repositories/org-access/org-access-permissions.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, map, type Observable, of, startWith } from 'rxjs';
import { AppStoreReviewNagDialogService } from '@features/nag/shared/app-store-review-nag-dialog.service';
import { whyMissing } from '../why-missing';
import { tileIcon } from './tile-icons';

export type MobileHomeView = Content & { readonly header: MobileHeader };

type Content =
  | { readonly status: 'LOADING' }
  | { readonly status: 'MISSING'; readonly why: string }
  | {
      readonly status: 'READY';
      readonly orgId: string;
      readonly hasProgramme: boolean;
      readonly orgMenu: readonly MobileOrgMenuItemView[];
    };

export interface MobileOrgMenuItemView {
  readonly text: string;
  readonly iconName: string;
  /** The organisers' colour for the badge, and a contrasting colour for its content. */
  readonly backgroundColor?: string;
  readonly iconColor?: string;
  /** Has something that the user has not seen. */
  readonly isNew?: boolean;
  readonly event: MobileHomeEvent;
}

export type MobileHomeEvent =
  | { readonly type: 'NETWORK_MENU_CLICK'; readonly networkMenu: OrgBaseNetworkMenuState }
  | { readonly type: 'REGISTRATION_CLICK'; readonly orgAnonConfigId: OrgAnonConfigId; readonly networkMenu: OrgBaseNetworkMenuState };

const header: MobileHeader = { showUserProfileButton: true, showNetworkSwitcher: true, backgroundStyle: 'FIELD' };

@Injectable()
export class MobileHomeViewModel {
  private readonly routes = inject(OrgMenuRouteService);
  private readonly registration = inject(OrgAnonRegistrationService);
  private readonly orgId = injectScreen(homeScreens.home).params.orgId;

  readonly view: Observable<MobileHomeView> = combineLatest([
    inject(OrganizationService).organizationModel(this.orgId, true),
    inject(AvailableOrgMenuService).orgMenuFor(of(this.orgId)),
    of(this.orgId).pipe(inject(OrgAccessPermissionsService).orgAnonConfigOrFalse()),
  ]).pipe(
    map(([org, menu, wayIn]): Content => {
      if (!org) return { status: 'LOADING' };
      if (!org.isNormal()) return { status: 'MISSING', why: whyMissing(org) };
      const orgMenu = menu.array.map((item) => tile(item, wayIn ? wayIn.getId() : undefined));
      return { status: 'READY', orgId: this.orgId, hasProgramme: org.isLecturesEnabled && !org.isTeam, orgMenu };
    }),
    startWith({ status: 'LOADING' } as const),
    map((content) => ({ ...content, header })),
  );

  constructor() {
    void inject(AppStoreReviewNagDialogService).maybeOpen(2 * SECOND);
  }

  async handle(event: MobileHomeEvent): Promise<void> {
    switch (event.type) {
      case 'NETWORK_MENU_CLICK':
        return this.routes.gotoNetworkMenu(event.networkMenu);
      case 'REGISTRATION_CLICK':
        return this.registration.handleRegistrationOption(event.orgAnonConfigId, await this.routes.addressOf(event.networkMenu));
    }
  }
}

/** `orgAnonConfigId` identifies the access configuration of a visitor without an account. */
function tile(
  { label, networkMenu, color = '', icon, isOrgAnonBlocked, isNew }: OrgMenuItem,
  orgAnonConfigId?: OrgAnonConfigId,
): MobileOrgMenuItemView {
  return {
    text: label,
    isNew,
    iconName: tileIcon(networkMenu.orgMenu, icon),
    ...(isHexColor(color) && { backgroundColor: color, iconColor: isLightColor(color) ? 'var(--mv-field)' : 'var(--mv-on-field)' }),
    event:
      isOrgAnonBlocked && orgAnonConfigId
        ? { type: 'REGISTRATION_CLICK', orgAnonConfigId, networkMenu }
        : { type: 'NETWORK_MENU_CLICK', networkMenu },
  };
}
