/*
 * Translates the end of a session check-in into the title, tone and person that the organiser
 * sees. Errors are dealt with first and name no person object; an answered check-in gets its
 * heading from the resolution and its person from the profile. Only those answered with something
 * other than a success can be forced. The functions keep no state and request nothing, so the
 * caller has to supply lecture and count.
 */
import { CheckInResolution, enrollmentApi } from '@repositories/enrollment/enrollment.api';
import type { LectureCheckInCount } from '@repositories/enrollment/lecture-check-in.service';
import { SpeakerRole } from '@repositories/lecture/read-lecture';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import type { OrgProfileProjection } from '@repositories/org-profile/org-profile.service';
import { type CheckInResult, type Ended, refused, unanswered } from './check-in-result';

type Outcome = Ended<{ readonly orgProfile: OrgProfileProjection; readonly resolution: CheckInResolution }>;

/**
 * Both may be missing. Without the lecture no role is shown, and without the count the title has
 * no numbers.
 */
interface Session {
  readonly lecture?: Pick<LectureModel, 'speakers' | 'speakerRoles'>;
  readonly count?: Pick<LectureCheckInCount, 'checkIns' | 'capacity'>;
}

/** How a check-in to a session ended. `chosenName` is that of a person chosen from a list; others have shown a code. */
export function attendeeResult(outcome: Outcome, { lecture, count }: Session, chosenName?: string): CheckInResult {
  if (outcome.status === 'ERROR') {
    // Has to come before the other cases, which take the error for a refusal.
    if (!outcome.reason) return unanswered(outcome, chosenName);
    if (!chosenName)
      return { ...refused, title: $localize`:@@check_in_lib.attendee_popup.invalid:Not a valid code`, reason: unknownHolder(outcome) };
    const reason = $localize`:@@program_lib.attendee.check_in.error:${chosenName}:NAME: could not be checked in.`;
    return { ...refused, title: $localize`:@@check_in_lib.not_checked_in:Not checked in`, reason };
  }
  const { orgProfile, resolution } = outcome.model;
  const { profileId, fullName, jobTitle, companyName } = orgProfile;
  const photo = orgProfile.isDefaultPhoto ? undefined : orgProfile.photo;
  // The list of speakers decides first, so participants get no label.
  const speakerRole = lecture?.speakers.includes(profileId) ? roleLabel(lecture.speakerRoles.getRole(profileId)) : undefined;
  return { ...headOf(resolution, count), person: { photo, fullName, speakerRole, lines: [jobTitle, companyName] } };
}

/** Sessions know participants, while the entrance lets everybody in who has a ticket. */
function unknownHolder({ reason }: { readonly reason?: string }): string | undefined {
  return reason === enrollmentApi.checkIn.reasonEnum.NOT_FOUND
    ? $localize`:@@check_in_lib.attendee_popup.unknown_holder:No participant has this ticket. Its holder may not have joined the event in the app yet.`
    : undefined;
}

/**
 * `staysOpen` is missing for a success, the one result here that may close by itself.
 */
function headOf(resolution: CheckInResolution, count: Session['count']): Omit<CheckInResult, 'person'> {
  switch (resolution) {
    case CheckInResolution.CHECKED_IN:
      return { tone: 'success', icon: 'kiv-check-circle-solid', title: $localize`:@@check_in_lib.attendee_popup.success:Success` };
    case CheckInResolution.WAITLISTED: {
      const title = $localize`:@@check_in_lib.attendee_popup.waitlist:On waitlist`;
      return { tone: 'warning', icon: 'kiv-waiting-list', title, staysOpen: true, canForce: true };
    }
    case CheckInResolution.NOT_ENROLLED:
      return { ...refused, title: $localize`:@@check_in_lib.attendee_popup.not_registered:Not registered`, canForce: true };
    case CheckInResolution.OVER_CAPACITY: {
      // With 24 check-ins and a capacity of 24 this gives "24 / 24"; if one number is unknown, the
      // other stands alone. A zero is kept, as only undefined is filtered out. If both are unknown
      // the text is empty, and the plain title is used.
      const numbers = count && [count.checkIns, count.capacity].filter((it) => it !== undefined).join(' / ');
      const title = numbers
        ? $localize`:@@check_in_lib.attendee_popup.over_cap_count:Session beyond capacity: ${numbers}:COUNT:`
        : $localize`:@@check_in_lib.attendee_popup.over_cap:Session beyond capacity`;
      return { ...refused, title, canForce: true };
    }
  }
}

/**
 * Anything but a moderator counts as a speaker, even `NONE`, because the caller asks only about
 * people in the list of speakers.
 */
function roleLabel(role: SpeakerRole): string {
  return role === SpeakerRole.MODERATOR ? $localize`:@@moderator:Moderator` : $localize`:@@lecture_participant_lib.role.speaker:Speaker`;
}
