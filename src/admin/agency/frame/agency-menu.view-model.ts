/*
 * Combines the current menu item with the feature flags into the menu to be shown, and sends
 * chosen items to the router. Each component that provides it has its own instance, but all read
 * the same services.
 */
import { inject, Injectable } from '@angular/core';
import { FeatureService } from '@core/features/feature.service';
import { MenuService } from '@navigation/menu/menu.service';
import { AgencyAdminMenuLibRouteService } from '@navigation/screens/agency-admin-menu-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import type { AgencyMenuItem } from '@navigation/states/route-enums';
import { combineLatest, filter, map, type Observable } from 'rxjs';
import { consoleMenu, type ConsoleMenu } from '../../frame/console-menu';
import { agencyAreas } from './agency-areas';

/** The sidebar and the bar of pages show parts of the same view. */
@Injectable()
export class AgencyMenuViewModel {
  private readonly params = injectScreen().params;
  private readonly features = inject(FeatureService);
  private readonly routes = inject(AgencyAdminMenuLibRouteService);

  readonly view: Observable<ConsoleMenu<AgencyMenuItem>> = combineLatest([
    inject(MenuService).agencyMenu.pipe(filter((menu) => !!menu)), // the menus stay as they are while the user leaves the agency
    this.features.flagChange,
  ]).pipe(map(([{ agencyMenuItem }]) => consoleMenu(agencyAreas, { features: this.features }, agencyMenuItem)));

  handle(item: AgencyMenuItem): Promise<void> {
    // Read at the time of the click, so the target is the agency then open.
    const { agencyId = '', orgId } = this.params;
    return this.routes.gotoAdmin(agencyId, orgId, item);
  }
}
