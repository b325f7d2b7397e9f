import { inject, Injectable, Injector } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { OrgEventId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import type { Period } from '@core/time/period.api';
import { EventType } from '@repositories/organization/event-type';
import { orgRouteState, plainArguments } from '../states/route-kind';
import { OrgEventRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

/** `eventType` is the kind of meeting to book, as in "SPOT". For the VIP meetings of an exhibitor, `vendorId` names it. */
class PairFinderRouteState extends orgRouteState(plainArguments('orgId', 'profileId', 'eventType', 'vendorId'), {}) {}

/** Only dialogs have `onBehalfOf`, the profile id of the guest, and `period`, the time to begin with as JSON. */
class BoothFinderRouteState extends orgRouteState(plainArguments('orgId', 'vendorId', 'eventType', 'onBehalfOf', 'period'), {}) {}

const finder = { ...inOrg, title: $localize`:@@screens.pair_finder:Find a time to meet` };

export const pairFinderScreens = {
  create: new Screen(PairFinderRouteState, 'pair-finder-lib.create', '/pair-finder/participant/:profileId/:eventType?vendorId', finder),
  reschedule: new Screen(OrgEventRouteState, 'pair-finder-lib.reschedule', '/pair-finder/reschedule/:eventId', finder),
  booth: new Screen(BoothFinderRouteState, 'pair-finder-lib.booth', '/pair-finder/booth/:vendorId/:eventType?onBehalfOf&period', finder),
};

@Injectable({ providedIn: 'root' })
export class PairFinderLibRouteService {
  private readonly screens = inject(ScreenService);
  private readonly device = inject(DeviceDetectService);
  private readonly injector = inject(Injector);

  gotoPairFinderCreate({ orgId, profileId }: OrgProfileId, eventType: EventType): Promise<void> {
    return this.screens.open(pairFinderScreens.create, orgId, profileId, EventType.toJson(eventType), '');
  }

  /** Books a meeting with one of an exhibitor's staff, who answers for its networking table. It takes place online. */
  gotoVipPairFinder({ orgId, profileId }: OrgProfileId, { vendorId }: OrgVendorId): Promise<void> {
    return this.screens.open(pairFinderScreens.create, orgId, profileId, EventType.toJson(EventType.PHONE_VIP_SPOT), vendorId);
  }

  /** Where the user has not said whether to meet on site or online. */
  async gotoMostAppropriatePairFinderCreate(orgProfileId: OrgProfileId): Promise<void> {
    const { PairFinderMostAppropriateEventTypeService } = await import('./most-appropriate-event-type');
    return this.gotoPairFinderCreate(orgProfileId, await this.injector.get(PairFinderMostAppropriateEventTypeService).for(orgProfileId));
  }

  gotoPairFinderReschedule({ orgId, eventId }: OrgEventId): Promise<void> {
    return this.screens.open(pairFinderScreens.reschedule, orgId, eventId);
  }

  gotoBoothFinder({ orgId, vendorId }: OrgVendorId, eventType: EventType, onBehalfOf?: OrgProfileId, period?: Period): Promise<void> {
    if (onBehalfOf && this.device.isPhone) throw new Error('onBehalfOf not supported on mobile');
    const time = period ? JSON.stringify(period.toJson()) : '';
    return this.screens.open(pairFinderScreens.booth, orgId, vendorId, EventType.toJson(eventType), onBehalfOf?.profileId ?? '', time);
  }
}
