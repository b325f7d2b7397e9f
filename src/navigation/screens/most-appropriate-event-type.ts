import { inject, Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { log } from '@core/log/logger';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { ReferenceDate } from '@core/time/reference-date';
import { type OrgProfileModel, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { EventType } from '@repositories/organization/event-type';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { filter, firstValueFrom, type Observable } from 'rxjs';

type Organization = Pick<OrganizationModel, 'isSpotEnabled' | 'isPhoneSpotEnabled' | 'networking' | 'course'>;
type Participant = Pick<OrgProfileModel, 'isNormal' | 'isLocal'>;

/** Decides how two people of an event should meet when the user has not said it: on site wherever both can. */
@Injectable({ providedIn: 'root' })
export class PairFinderMostAppropriateEventTypeService {
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);
  private readonly time = inject(CurrentTimeFacade);

  /** Rejects if the event offers no meetings between participants. */
  async for(orgProfileId: OrgProfileId): Promise<EventType> {
    const { orgId } = orgProfileId;
    const [organization, partner, own, now] = await Promise.all([
      loaded(this.organizations.organizationModel(orgId, true)),
      loaded(this.profiles.orgProfileModel(orgProfileId, true)),
      loaded(this.profiles.ownProfileModel(orgId, true)),
      firstValueFrom(this.time.referenceDate),
    ]);
    return mostAppropriateEventType(organization, partner, own, now);
  }
}

export function mostAppropriateEventType(
  organization: Organization,
  partner: Participant,
  own: Participant,
  now: ReferenceDate,
): EventType {
  const { isSpotEnabled, isPhoneSpotEnabled, course } = organization;
  if (!isSpotEnabled && !isPhoneSpotEnabled) throw new Error('meeting spots are not enabled');
  if (!isSpotEnabled) {
    log.debug('only video calls are enabled for meetings');
    return EventType.PHONE_SPOT;
  }
  if (!isPhoneSpotEnabled) {
    log.debug('only on-premise meetings are enabled');
    return EventType.SPOT;
  }
  if (isOnPremiseNetworkingOver(organization, now)) {
    log.debug('only on-premise meeting times are over');
    return EventType.PHONE_SPOT;
  }
  const [isPartnerLocal, isUserLocal] = [partner, own].map((it) => it.isNormal() && it.isLocal(course));
  if (isPartnerLocal && isUserLocal) return EventType.SPOT;
  log.debug('one of the meeting participants is not local:', isPartnerLocal, isUserLocal);
  return EventType.PHONE_SPOT;
}

function isOnPremiseNetworkingOver({ networking }: Pick<Organization, 'networking'>, now: ReferenceDate): boolean {
  return networking.periods.every(({ end }) => now.isPast(end));
}

function loaded<T>(model: Observable<T | undefined>): Promise<T> {
  return firstValueFrom(model.pipe(filter((it): it is T => !!it)));
}
