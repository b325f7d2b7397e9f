import { inject, Injectable } from '@angular/core';
import type { OrgEventId } from '@core/ids/org-ids';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { OrgEventRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

export const speedDateScreens = {
  detail: new Screen(OrgEventRouteState, 'speed-date-lib.detail', '/speed-date/:eventId', {
    ...inOrg,
    orgMenuState: OrgMenuState.LECTURES,
    title: $localize`:@@screens.speed_date:Speed date`,
  }),
};

@Injectable({ providedIn: 'root' })
export class SpeedDateLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoDetail({ orgId, eventId }: OrgEventId): Promise<void> {
    return this.screens.open(speedDateScreens.detail, orgId, eventId);
  }
}
