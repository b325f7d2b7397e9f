import { inject, Injectable } from '@angular/core';
import type { OrgPageId } from '@core/ids/org-ids';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { orgRouteState, plainArguments } from '../states/route-kind';
import { OrgPageRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

class OrgPageListRouteState extends orgRouteState(plainArguments('orgId', 'pageMenuId'), { tabs: [OrgMenuState.INFO] }) {}

const inInfo = { ...inOrg, orgMenuState: OrgMenuState.INFO, title: $localize`:@@screens.info:Info` };

export const pageScreens = {
  list: new Screen(OrgPageListRouteState, 'page-lib.list', '/info/:pageMenuId', inInfo),
  detail: new Screen(OrgPageRouteState, 'page-lib.detail', '/info/:pageMenuId/:pageId', { ...inInfo, follows: ['pageId'] }),
};

@Injectable({ providedIn: 'root' })
export class PageLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoList(orgId: string, pageMenuId: string): Promise<void> {
    return this.screens.open(pageScreens.list, orgId, pageMenuId);
  }

  gotoDetail({ orgId, pageId }: OrgPageId, pageMenuId: string): Promise<void> {
    return this.screens.open(pageScreens.detail, orgId, pageMenuId, pageId);
  }
}
