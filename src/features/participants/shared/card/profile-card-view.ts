/*
 * Turns what is known of a person into the flat data that a card draws, without services or state
 * of its own. There is a builder for a loaded participant, for a list entry, for a profile outside
 * of events and for a contact. The participant's card starts as the list entry's card and replaces
 * parts of it, so a change to the latter reaches both. Optional fields are left undefined when
 * there is nothing to show for them.
 */
import type { Deployment } from '@core/config/deployment.api';
import type { OrgProfileId } from '@core/ids/org-ids';
import { type Country, countryName } from '@core/values/country';
import type { ChatCallStatus } from '@features/chat/shared/actions/chat-call-status';
import type { ContactModel } from '@repositories/contact/contact.service';
import type { FullProfileModel } from '@repositories/full-profile/full-profile.service';
import type { OrgProfileModel, OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { categoryLabel } from '@repositories/organization/category-label';
import { Course } from '@repositories/organization/course';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { PersonBadge } from '@ui-kit/people/person.component';
import { callButton, type ContactButton, contactButtons, type ContactInput } from '../contact/contact-buttons';
import type { KeywordTag } from '../matching/keyword-tag';
import { ProfileInterestMatcher } from '../matching/profile-interest-matcher';

export interface ProfileCardView {
  /** What leads to the whole profile. Missing for somebody without one. */
  readonly cardId?: OrgProfileId | string;
  readonly photo: string;
  readonly fullName: string;
  /** Job, company, category; those that are known. */
  readonly lines: readonly string[];
  readonly isSpeaker: boolean;
  readonly place: string;
  /** How the person attends, if an event has more than one way. */
  readonly attendance?: PersonBadge;
  /**
   * The score can come without keywords: they stay empty until the user's own profile is there and
   * normal.
   */
  readonly match?: { readonly score: number; readonly keywords: readonly KeywordTag[] };
  /** Missing while it is not known, and for visitors without an account. */
  readonly favorite?: { readonly orgProfileId: OrgProfileId; readonly isActive: boolean };
  readonly buttons: readonly ContactButton[];
}

/**
 * Narrows `own` to a full model or undefined, without the false that `ContactInput` allows,
 * because the matcher compares two whole profiles.
 */
export interface ParticipantCardInput extends ContactInput {
  readonly profile: OrgProfileModel;
  readonly own: OrgProfileModel | undefined;
  readonly organization: OrganizationModel | undefined;
  /**
   * Undefined leaves `favorite` out of the card, while false gives one that is not active.
   */
  readonly isFavorite: boolean | undefined;
  readonly deployment: Pick<Deployment, 'keywordCounterparts'>;
  readonly locale: string;
}

const onSite: PersonBadge = { icon: 'kiv-onsite-participant', label: $localize`:@@onsite_participant:On-site participant` };
const virtual: PersonBadge = { icon: 'kiv-videocam', label: $localize`:@@virtual_participant:Virtual participant` };

/** Somebody in an event. */
export function participantCard(input: ParticipantCardInput): ProfileCardView {
  const { profile, own, organization, deployment } = input;
  const { isMyself, score } = profile;
  const { isMatchesEnabled, course } = organization ?? {};
  // The spread has to come first, since `listedCard` also sets `place` and `buttons`, which the
  // keys below replace. Without an organization there is neither attendance nor match. A score of
  // 0 gives no match, and neither does the user's own profile.
  return {
    ...listedCard(profile, input),
    place: placeOf(profile, input.locale),
    attendance: course === Course.HYBRID ? (profile.isLocal(course) ? onSite : virtual) : undefined,
    match:
      organization && isMatchesEnabled && !isMyself && score > 0
        ? { score, keywords: own?.isNormal() ? new ProfileInterestMatcher(profile, own, organization, deployment).combinedMatches : [] }
        : undefined,
    buttons: contactButtons(input),
  };
}

/** Somebody in an event, as far as lists tell. */
export function listedCard(
  { orgProfileId, photo, fullName, jobTitle, companyName, category, isSpeaker }: OrgProfileProjection,
  { organization, isFavorite }: Pick<ParticipantCardInput, 'organization' | 'isFavorite'>,
): ProfileCardView {
  return {
    cardId: orgProfileId,
    photo,
    fullName,
    lines: known(jobTitle, companyName, categoryLabel(organization, category)),
    isSpeaker,
    place: '',
    favorite: isFavorite === undefined ? undefined : { orgProfileId, isActive: isFavorite },
    buttons: [],
  };
}

/** Somebody outside of events. */
export function plainCard(profile: FullProfileModel, locale: string, call?: ChatCallStatus): ProfileCardView {
  const { profileId, photo, fullName, jobTitle, companyName, isMyself, isReachableChat } = profile;
  const write: ContactButton = {
    label: $localize`:@@write_message:Write Message`,
    icon: 'kiv-chat-cloud',
    action: { type: 'WRITE', profileId },
  };
  // The two buttons are independent: somebody who cannot be reached by chat but has a call status
  // gets the call button alone.
  return {
    cardId: profileId,
    photo,
    fullName,
    lines: known(jobTitle, companyName),
    isSpeaker: false,
    place: placeOf(profile, locale),
    buttons: [...(isReachableChat && !isMyself ? [write] : []), ...(call ? [callButton(profileId, call)] : [])],
  };
}

/** Somebody who has not signed up yet. */
export function contactCard({ photo, nameOrEmail, secondLine }: ContactModel): ProfileCardView {
  // There is no `cardId`, so the profile screen prints these lines instead of the detail view.
  return { photo, fullName: nameOrEmail, lines: known(secondLine), isSpeaker: false, place: '', buttons: [] };
}

/** "Porto, Portugal" */
function placeOf({ location, country }: { readonly location: string; readonly country?: Country }, locale: string): string {
  // A missing part takes its comma with it: a location of Porto without a country gives "Porto".
  return known(location, country && countryName(country, locale)).join(', ');
}

/**
 * `flatMap` flattens the empty array to nothing, which drops undefined and empty texts:
 * `known('Engineer', undefined)` gives `['Engineer']`.
 */
function known(...texts: readonly (string | undefined)[]): readonly string[] {
  return texts.flatMap((text) => text || []);
}
