import { RegistrationOption } from '@core/session/claims.api';
import type { OrgAnonConfigId } from '@core/ids/org-ids';
import { ParticipantListFilter } from '@navigation/screens/participant-lib-route.service';
import type { OrgAnonConfigModel } from '@repositories/anon-config/anon-config.service';
import type { OrganizationModel } from '@repositories/organization/organization.service';

export interface OfferedList {
  readonly filter: ParticipantListFilter;
  readonly label: string;
  /** A visitor without an account has to register to see this list. */
  readonly registration?: OrgAnonConfigId;
}

type Organization = Pick<OrganizationModel, 'isParticipantsEnabled' | 'isMatchesEnabled' | 'menuConfig' | 'participantsTab' | 'matchesTab'>;

/** The lists of people that an event has for the user. Visitors see the speakers, and the others only if they can register. */
export function offeredLists(organization: Organization, visitor: OrgAnonConfigModel | false): readonly OfferedList[] {
  const { isParticipantsEnabled, isMatchesEnabled, menuConfig, participantsTab, matchesTab } = organization;
  const registration = visitor ? visitor.getId() : undefined;
  const areOthersOpen = !visitor || visitor.registrationOption !== RegistrationOption.NONE;
  const { ALL, BEST_MATCHES, SPEAKERS_MODERATORS } = ParticipantListFilter;
  const lists: readonly (OfferedList | false)[] = [
    isParticipantsEnabled &&
      areOthersOpen && { filter: ALL, label: participantsTab || $localize`:@@participant_lib.list.all:All participants`, registration },
    isMatchesEnabled &&
      areOthersOpen && { filter: BEST_MATCHES, label: matchesTab || $localize`:@@screens.best_matches:Best matches`, registration },
    menuConfig.isSpeakersEnabled && {
      filter: SPEAKERS_MODERATORS,
      label: menuConfig.speakersTab || $localize`:@@screens.speakers:Speakers`,
    },
  ];
  return lists.filter((it) => !!it);
}
