import { InjectionToken, signal } from '@angular/core';
import type { OrgAnonConfigId, OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import { RegistrationOption } from '@core/session/claims.api';
import type { PeriodCollection } from '@core/time/period.api';
import { type ChatCallStatus, chatCallLabel } from '@features/chat/shared/actions/chat-call-status';
import type { OrgAnonConfigModel } from '@repositories/anon-config/anon-config.service';
import type { OrgProfileModel } from '@repositories/org-profile/org-profile.service';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { icons } from '@ui-kit/icons/icons';

/** What a contact button does. `OrgProfileContactActionService.handle` carries it out. */
export type ContactAction =
  | { readonly type: 'CHAT' | 'MEET_ON_PREMISE' | 'MEET_ONLINE' | 'NOTES' | 'EDIT_PROFILE'; readonly orgProfileId: OrgProfileId }
  /** These work outside of events, too. */
  | { readonly type: 'WRITE' | 'CALL'; readonly profileId: string }
  | { readonly type: 'CHECK_IN'; readonly orgProfileId: OrgProfileId; readonly fullName: string; readonly orgEventId: OrgEventId }
  | { readonly type: 'REGISTER_ANON'; readonly orgAnonConfigId: OrgAnonConfigId };

/** The action whose button shows that it waits for the backend. */
export const AWAITED_ACTION = new InjectionToken('awaited contact action', { factory: () => signal<object | undefined>(undefined) });

export interface ContactButton<A = ContactAction> {
  readonly label: string;
  readonly icon: keyof typeof icons;
  readonly action: A;
  readonly isDisabled?: boolean;
}

type Person = Pick<OrgProfileModel, 'orgProfileId' | 'fullName' | 'isMyself' | 'isRegistered' | 'isPhony' | 'isLocal'>;
type Organization = Pick<OrganizationModel, 'course' | 'iAmAdmin' | 'isSpotEnabled' | 'isPhoneSpotEnabled' | 'networking'> & {
  readonly phones: Pick<OrganizationModel['phones'], 'networking'>;
};

/** The user's profile in the event. Undefined while it is loading, and for users who have none. */
export type OwnProfile = Pick<OrgProfileModel, 'isLocal' | 'isNormal' | 'isVip' | 'category' | 'categories'> | false | undefined;

export interface Viewer {
  readonly own: OwnProfile;
  readonly organization: Organization | undefined;
  /** A visitor's way into the event, false for users with an account; see `OrgAccessPermissionsService.orgAnonConfigOrFalse`. */
  readonly anon: Pick<OrgAnonConfigModel, 'getId' | 'registrationOption'> | false | undefined;
  readonly now: Date;
}

export interface ContactInput extends Viewer {
  readonly profile: Person & Pick<OrgProfileModel, 'isVip'>;
  /** Undefined for somebody who cannot be called now. */
  readonly call?: ChatCallStatus;
  /** False for somebody who wants no chats with people they do not know, such as the user. */
  readonly isOpenToChat?: boolean;
  /** The session whose attendees are shown, where organisers let people in. */
  readonly checkInTo?: OrgEventId;
}

/**
 * The buttons with which the user contacts a person, in their order. On the user's own profile they edit it and open the personal notes.
 * Those of a visitor without an account lead to the registration.
 */
export function contactButtons(input: ContactInput): readonly ContactButton[] {
  const { profile, own, organization, checkInTo, call, isOpenToChat = true } = input;
  const { orgProfileId, fullName, isMyself } = profile;
  const isPermitted = !profile.isVip || (!!own && own.isVip);
  const toOthers = buttonsToOthers(profile, input, { chat: isPermitted, meet: isPermitted });
  return [
    ...toOthers.flatMap((it) =>
      it.action.type === 'CHAT' ? [...(isOpenToChat ? [it] : []), ...(call ? [callButton(orgProfileId.profileId, call)] : [])] : [it],
    ),
    ...(isMyself
      ? [
          button($localize`:@@participant_lib.contact.edit:Edit profile`, 'kiv-edit-profile', { type: 'EDIT_PROFILE', orgProfileId }),
          button($localize`:@@participant_lib.contact.notes:Notes`, 'kiv-personal-notes', { type: 'NOTES', orgProfileId }),
        ]
      : []),
    ...(checkInTo && organization?.iAmAdmin
      ? [
          button($localize`:@@participant_lib.contact.check_in:Check in`, 'kiv-checkin-circle', {
            type: 'CHECK_IN',
            orgProfileId,
            fullName,
            orgEventId: checkInTo,
          }),
        ]
      : []),
  ];
}

export function callButton(profileId: string, call: ChatCallStatus): ContactButton {
  return { ...button(chatCallLabel(call), 'kiv-videocam', { type: 'CALL', profileId }), isDisabled: call === 'BUSY' };
}

/** Chat and meetings, which are offered with everybody else who has an account, as far as they are `allowed`. */
export function buttonsToOthers(
  profile: Person,
  { own, organization, anon, now }: Viewer,
  allowed: { readonly chat: boolean; readonly meet: boolean },
): readonly ContactButton[] {
  const { orgProfileId, isMyself, isRegistered, isPhony } = profile;
  const canRegister = anon === false || (!!anon && anon.registrationOption !== RegistrationOption.NONE);
  if (!canRegister || isMyself || !isRegistered || isPhony) return [];
  const meetings = profileNetworkingAvailability(profile, anon ? false : own || undefined, organization, now);
  const actionOf = (type: 'CHAT' | 'MEET_ON_PREMISE' | 'MEET_ONLINE'): ContactAction =>
    anon ? { type: 'REGISTER_ANON', orgAnonConfigId: anon.getId() } : { type, orgProfileId };
  return [
    ...(allowed.chat ? [button($localize`:@@participant_lib.contact.chat:Chat`, 'kiv-chat-cloud', actionOf('CHAT'))] : []),
    ...(allowed.meet && meetings.onPremise
      ? [button($localize`:@@participant_lib.contact.meet_on_site:Meet on site`, 'kiv-meeting', actionOf('MEET_ON_PREMISE'))]
      : []),
    ...(allowed.meet && meetings.online
      ? [button($localize`:@@participant_lib.contact.meet_online:Meet online`, 'kiv-videocam-circle', actionOf('MEET_ONLINE'))]
      : []),
  ];
}

function button(label: string, icon: ContactButton['icon'], action: ContactAction): ContactButton {
  return { label, icon, action };
}

/**
 * Whether the user can ask a person for a meeting: only until the event's networking times are over, and on site only if both are there.
 * `own` is false for a visitor without an account.
 */
export function profileNetworkingAvailability(
  other: Pick<OrgProfileModel, 'isLocal'>,
  own: OwnProfile,
  organization: Omit<Organization, 'iAmAdmin'> | undefined,
  now: Date,
): { readonly onPremise: boolean; readonly online: boolean } {
  if (!organization || (own !== false && !own?.isNormal())) return { onPremise: false, online: false };
  const { course, isSpotEnabled, networking, isPhoneSpotEnabled, phones } = organization;
  const areBothLocal = other.isLocal(course) && (!own || own.isLocal(course));
  return {
    onPremise: isSpotEnabled && !isOver(networking, now) && areBothLocal,
    online: isPhoneSpotEnabled && !isOver(phones.networking, now),
  };
}

function isOver({ periods }: PeriodCollection, now: Date): boolean {
  return periods.every(({ end }) => end < now);
}
