import { inject, Injectable } from '@angular/core';
import { OrgEventId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { OrgEventRouteState, OrgProfileRouteState, OrgVendorRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

const finder = { ...inOrg, title: $localize`:@@screens.pair_finder:Find a time to meet` };

export const pairFinderScreens = {
  create: new Screen(OrgProfileRouteState, 'pair-finder-lib.create', '/pair-finder/participant/:profileId', finder),
  reschedule: new Screen(OrgEventRouteState, 'pair-finder-lib.reschedule', '/pair-finder/reschedule/:eventId', finder),
  booth: new Screen(OrgVendorRouteState, 'pair-finder-lib.booth', '/pair-finder/booth/:vendorId', finder),
};

@Injectable({ providedIn: 'root' })
export class PairFinderLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoPairFinderCreate({ orgId, profileId }: OrgProfileId): Promise<void> {
    return this.screens.open(pairFinderScreens.create, orgId, profileId);
  }

  gotoPairFinderReschedule({ orgId, eventId }: OrgEventId): Promise<void> {
    return this.screens.open(pairFinderScreens.reschedule, orgId, eventId);
  }

  gotoBoothFinder({ orgId, vendorId }: OrgVendorId): Promise<void> {
    return this.screens.open(pairFinderScreens.booth, orgId, vendorId);
  }
}
