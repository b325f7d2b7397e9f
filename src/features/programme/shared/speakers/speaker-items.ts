/*
 * Turns the speaker ids of a session and the profiles read for them into display items, ordered
 * and grouped by role. Sorting comes first and grouping second, so the configured order survives
 * within each role. Nothing here loads data or keeps state.
 */
import type { OrgProfileId } from '@core/ids/org-ids';
import { SpeakerRole } from '@repositories/lecture/read-lecture';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { byPersonSortKey } from '@repositories/org-profile/person';
import { SpeakerSortOrder } from '@repositories/organization/lecture-config';

/** Who speaks in a session. */
export interface SpeakerData extends Pick<LectureModel, 'speakers' | 'speakerRoles'> {
  readonly orgId: string;
}

/**
 * Holds what the speaker components display, so that they need neither the profile nor the
 * session.
 */
export interface SpeakerItem {
  readonly orgProfileId: OrgProfileId;
  readonly role: SpeakerRole;
  readonly name: string;
  /** Job and company. */
  readonly secondLine: string;
  readonly photo: string;
}

export interface SpeakerRoleSection {
  readonly role: SpeakerRole;
  readonly speakers: readonly SpeakerItem[];
}

export interface SpeakerClickEvent {
  readonly type: 'SPEAKER_CLICK';
  readonly orgProfileId: OrgProfileId;
}

/** Speakers, then moderators, each in the event's configured order. Profiles that could not be read are left out. */
export function sortSpeakerItems(
  order: SpeakerSortOrder,
  { speakers, speakerRoles }: Pick<SpeakerData, 'speakers' | 'speakerRoles'>,
  profiles: readonly (OrgProfileProjection | undefined)[],
): readonly SpeakerItem[] {
  // Goes through the ids and not the profiles, which keeps the order of the session whatever order
  // the profiles come in. An id without a normal profile yields an empty array, which `flatMap`
  // drops.
  const known = speakers.flatMap((id) => profiles.find((profile) => profile?.isNormal() && profile.profileId === id) ?? []);
  // Sorts in place, which is harmless to the caller because `flatMap` has made a new array. In any
  // other order setting the session's own sequence stays.
  if (order === SpeakerSortOrder.ALPHABETIC) known.sort(byPersonSortKey);
  const items = known.map(({ orgProfileId, profileId, fullName, secondLine, photo }) => ({
    orgProfileId,
    role: speakerRoles.getRole(profileId),
    name: fullName,
    secondLine,
    photo,
  }));
  // Flattening the sections puts the moderators last: A (moderator), B, C (moderator), D becomes
  // B, D, A, C.
  return makeSpeakerRoleList(items).flatMap((section) => section.speakers);
}

/** One section for each role that has at least one person. */
export function makeSpeakerRoleList(items: readonly SpeakerItem[]): readonly SpeakerRoleSection[] {
  // This array sets the order of the sections. An item whose role is not listed here would appear
  // in none of them.
  return [SpeakerRole.NONE, SpeakerRole.MODERATOR]
    .map((role) => ({ role, speakers: items.filter((item) => item.role === role) }))
    .filter(({ speakers }) => speakers.length);
}
