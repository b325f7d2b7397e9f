import { inject, Injectable } from '@angular/core';
import type { OrgProfileId } from '@core/ids/org-ids';
import { WidgetParams } from '@core/view-model/widget-params';
import { ParticipantLibRouteService, ParticipantListFilter } from '@navigation/screens/participant-lib-route.service';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { SpeakerService } from '@repositories/org-profile/speaker.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { combineLatest, map, type Observable, switchMap } from 'rxjs';

export interface SpeakersView {
  readonly topSpeakersLabel: string;
  readonly speakers: readonly OrgProfileProjection[];
  readonly isLoading: boolean;
  /** The event has a list of all its speakers. */
  readonly hasList: boolean;
}

export type SpeakersEvent = { readonly type: 'SPEAKER_CLICK'; readonly orgProfileId: OrgProfileId } | { readonly type: 'VIEW_ALL_CLICK' };

@Injectable()
export class SpeakersViewModel {
  private readonly organizations = inject(OrganizationService);
  private readonly speakers = inject(SpeakerService);
  private readonly routes = inject(ParticipantLibRouteService);

  readonly params = new WidgetParams<{ readonly orgId: string }>();
  readonly view: Observable<SpeakersView> = this.params.changes.pipe(
    switchMap(({ orgId }) => combineLatest([this.organizations.organizationModel(orgId, true), this.speakers.highlights(orgId)])),
    map(([org, { array, isStatusInitial }]) => ({
      topSpeakersLabel: org?.topSpeakersLabel || $localize`:@@home_lib.top_speakers:Top speakers`,
      speakers: array,
      isLoading: isStatusInitial,
      hasList: !!org?.menuConfig.isSpeakersEnabled,
    })),
  );

  handle(event: SpeakersEvent): Promise<void> {
    switch (event.type) {
      case 'SPEAKER_CLICK':
        return this.routes.gotoDetail(event.orgProfileId);
      case 'VIEW_ALL_CLICK':
        return this.routes.gotoList(this.params.value.orgId, ParticipantListFilter.SPEAKERS_MODERATORS);
    }
  }
}
