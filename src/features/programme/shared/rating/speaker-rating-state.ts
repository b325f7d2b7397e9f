import type { OrgAnonConfigId, OrgProfileId } from '@core/ids/org-ids';
import { RegistrationOption } from '@core/session/claims.api';
import type { OrgAnonConfigModel } from '@repositories/anon-config/anon-config.service';
import type { OrgProfileModel } from '@repositories/org-profile/org-profile.service';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { maxStars } from '@ui-kit/rating/star-choices';

/** What the user sees of the rating of one speaker, and may do about it. */
export interface SpeakerRatingState {
  readonly orgProfileId: OrgProfileId;
  readonly canRate: boolean;
  /** The user's stars; 0 until they have given some. */
  readonly own: number;
  /** The average of all ratings, if the event shows it. */
  readonly pub?: { readonly stars: number; readonly count: number };
  /** The user is a visitor, who has to register first. */
  readonly orgAnonConfigId?: OrgAnonConfigId;
}

export type SpeakerRatingEvent =
  | { readonly type: 'RATE_SPEAKER'; readonly orgProfileId: OrgProfileId; readonly stars: number }
  | { readonly type: 'REGISTER_ANON'; readonly orgAnonConfigId: OrgAnonConfigId };

/** Undefined if no rating is shown or requested. */
export function makeSpeakerRatingState(
  { orgProfileId, isMyself, isSpeaker, rating }: OrgProfileModel,
  { isSpeakerRatingEnabled, isSpeakerRatingPublic }: OrganizationModel,
  visitor: OrgAnonConfigModel | false,
): SpeakerRatingState | undefined {
  if (!isSpeakerRatingEnabled || !(isSpeaker || isMyself)) return undefined;
  const canRate = !isMyself && !(visitor && visitor.registrationOption === RegistrationOption.NONE);
  const pub = isSpeakerRatingPublic && rating.pub ? { stars: rating.pub.score * maxStars, count: rating.pub.count } : undefined;
  if (!canRate && !pub) return undefined;
  const own = Math.round((rating.own?.score ?? 0) * maxStars);
  return { orgProfileId, canRate, own, pub, orgAnonConfigId: visitor ? visitor.getId() : undefined };
}
