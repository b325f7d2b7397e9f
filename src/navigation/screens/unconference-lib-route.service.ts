import { inject, Injectable } from '@angular/core';
import type { OrgFormatId } from '@core/ids/org-ids';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { orgRouteState, plainArguments } from '../states/route-kind';
import { OrgRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

class OrgFormatRouteState extends orgRouteState(plainArguments('orgId', 'formatId'), { tabs: [OrgMenuState.UNCONFERENCE] }) {}

const title = $localize`:@@screens.unconference:Discussions`;

export const unconferenceScreens = {
  immediate: new Screen(OrgRouteState, 'unconference-lib.immediate', '/unconference/now', {
    ...inOrg,
    orgMenuState: OrgMenuState.PHONE_UNCONFERENCE,
    title,
  }),
  schedule: new Screen(OrgFormatRouteState, 'unconference-lib.schedule', '/unconference/schedule/:formatId', {
    ...inOrg,
    orgMenuState: OrgMenuState.UNCONFERENCE,
    title,
  }),
};

@Injectable({ providedIn: 'root' })
export class UnconferenceLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoImmediate(orgId: string): Promise<void> {
    return this.screens.open(unconferenceScreens.immediate, orgId);
  }

  gotoSchedule({ orgId, formatId }: OrgFormatId): Promise<void> {
    return this.screens.open(unconferenceScreens.schedule, orgId, formatId);
  }
}
