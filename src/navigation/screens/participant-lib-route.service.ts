import { inject, Injectable } from '@angular/core';
import type { OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { OrgMenuState } from '@repositories/organization/org-menu-state';
import { SubmenuState } from '../states/route-enums';
import { OrgEventParamRouteState, OrgProfileRouteState, OrgRouteState } from '../states/route-states';
import { inOrg, Screen } from './screen';
import { ScreenService } from './screen.service';

export const ParticipantListFilter = stringEnum('ParticipantListFilter', ['ALL', 'BEST_MATCHES', 'SPEAKERS_MODERATORS']);
export type ParticipantListFilter = EnumValue<typeof ParticipantListFilter>;

const inParticipants = { ...inOrg, orgMenuState: OrgMenuState.PARTICIPANTS, title: $localize`:@@screens.participants:Participants` };

export const participantScreens = {
  all: new Screen(OrgRouteState, 'participant-lib.list.participants', '/participants/list/participants', {
    ...inParticipants,
    submenuState: SubmenuState.PARTICIPANT_LIST_PARTICIPANTS,
  }),
  bestMatches: new Screen(OrgRouteState, 'participant-lib.list.favorites', '/participants/list/favorites', {
    ...inParticipants,
    submenuState: SubmenuState.PARTICIPANT_LIST_FAVORITES,
    title: $localize`:@@screens.best_matches:Best matches`,
  }),
  speakers: new Screen(OrgRouteState, 'participant-lib.list.speakers', '/participants/list/speakers', {
    ...inParticipants,
    submenuState: SubmenuState.PARTICIPANT_LIST_SPEAKERS,
    title: $localize`:@@screens.speakers:Speakers`,
  }),
  detail: new Screen(OrgProfileRouteState, 'participant-lib.detail', '/participants/participant/:profileId', {
    ...inParticipants,
    phoneUrl: '/participants/pid/:profileId',
    follows: ['profileId'],
  }),
  attendeeSelect: new Screen(
    OrgEventParamRouteState,
    'participant-lib.attendee-select',
    '/participants/select/:orgId/:eventId/:stringParam',
    inParticipants,
  ),
};

@Injectable({ providedIn: 'root' })
export class ParticipantLibRouteService {
  private readonly screens = inject(ScreenService);

  gotoList(orgId: string, filter: ParticipantListFilter): Promise<void> {
    switch (filter) {
      case ParticipantListFilter.ALL:
        return this.screens.open(participantScreens.all, orgId);
      case ParticipantListFilter.BEST_MATCHES:
        return this.screens.open(participantScreens.bestMatches, orgId);
      case ParticipantListFilter.SPEAKERS_MODERATORS:
        return this.screens.open(participantScreens.speakers, orgId);
    }
  }

  /** The first list that the event has. */
  async gotoListDefault(orgId: string): Promise<void> {
    const organization = await this.screens.organization(orgId);
    const { isParticipantsEnabled, isMatchesEnabled, menuConfig } = organization;
    if (isParticipantsEnabled) return this.gotoList(orgId, ParticipantListFilter.ALL);
    if (isMatchesEnabled) return this.gotoList(orgId, ParticipantListFilter.BEST_MATCHES);
    if (menuConfig.isSpeakersEnabled) return this.gotoList(orgId, ParticipantListFilter.SPEAKERS_MODERATORS);
    throw new Error('all participant filter menu states are disabled');
  }

  gotoDetail({ orgId, profileId }: OrgProfileId): Promise<void> {
    return this.screens.open(participantScreens.detail, orgId, profileId);
  }

  /** `stringParam` "local" selects the attendees on site, any other the remote ones. */
  gotoAttendeeSelect({ orgId, eventId }: OrgEventId, stringParam: string): Promise<void> {
    return this.screens.go(participantScreens.attendeeSelect.phone, orgId, eventId, stringParam);
  }
}
