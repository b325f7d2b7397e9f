import { inject, Injectable } from '@angular/core';
import { FeatureService } from '@core/features/feature.service';
import { LoginService } from '@core/session/login.service';
import { MenuFacade } from '@navigation/menu/menu.facade';
import { OrgAdminMenuLibRouteService } from '@navigation/screens/org-admin-menu-lib-route.service';
import type { OrgAdminMenuItem } from '@navigation/states/org-admin-menu-item';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, filter, map, type Observable, startWith } from 'rxjs';
import { adminOrgId } from './admin-org-id';
import { consoleAreas } from './console-areas';
import { consoleMenu, type ConsoleMenu } from './console-menu';
import type { ConsoleArea } from './console-page';

/** The sidebar, the bar of pages, and the phone's list of areas show parts of the same view. */
@Injectable()
export class ConsoleMenuViewModel {
  private readonly orgId = adminOrgId();
  private readonly features = inject(FeatureService);
  private readonly login = inject(LoginService);
  private readonly routes = inject(OrgAdminMenuLibRouteService);

  readonly view: Observable<ConsoleMenu> = combineLatest([
    inject(MenuFacade).routeInstance.pipe(
      map((route) => route?.state.config.orgAdminMenuItem ?? 'NONE'),
      filter((item) => item !== 'NONE'), // the menus stay as they are while the user leaves the console
    ),
    inject(OrganizationService).organizationSource(this.orgId, true).pipe(startWith(undefined)),
    this.features.flagChange,
  ]).pipe(
    map(([item, event]) => {
      const rights = { event: event?.isNormal() ? event : undefined, features: this.features, isPlatformAdmin: this.login.isAdmin() };
      // While the event loads, the open area counts as shown: the bar of its pages would otherwise come late, and push the page down.
      const isOpen = ({ pages }: ConsoleArea) => pages.some((page) => page.item === item);
      const areas = rights.event ? consoleAreas : consoleAreas.map((area) => (isOpen(area) ? { ...area, isShown: undefined } : area));
      const menu = consoleMenu(areas, rights, item);
      return { ...menu, isUnused: !!rights.event && !!menu.title && !menu.pages.some(({ isActive }) => isActive) };
    }),
  );

  async handle(item: OrgAdminMenuItem): Promise<void> {
    return this.routes.gotoAdmin(this.orgId, item);
  }
}
