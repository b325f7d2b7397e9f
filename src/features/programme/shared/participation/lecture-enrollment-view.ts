import type { OrgAnonConfigId, OrgEventId } from '@core/ids/org-ids';
import type { Grace, ReferenceDate } from '@core/time/reference-date';
import { MINUTE } from '@core/time/time-units';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { EventState } from '@repositories/event/event-readers';
import { LectureInviteReply } from '@repositories/lecture-invite/lecture-invite.api';
import { constrainedCourse, isDiscussion, LectureEnrollmentMode, LecturePhone } from '@repositories/lecture/read-lecture';
import type { LectureModel } from '@repositories/lecture/lecture.service';
import type { OrgProfileModel } from '@repositories/org-profile/org-profile.service';
import { Course } from '@repositories/organization/course';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { ProgramData, ProgramItem } from '@repositories/program/lecture-program-data.service';
import type { PhoneCallEvent } from './lecture-action-event';

/** When a session's video call is open: earlier and longer for its staff. */
const staffGrace: Grace = { graceBefore: 60 * MINUTE, graceAfter: 60 * MINUTE };
const attendeeGrace: Grace = { graceBefore: 10 * MINUTE, graceAfter: 10 * MINUTE };

export interface LectureEnrollmentViewOptions {
  readonly hideICalButton?: boolean;
  readonly hideCancelButton?: boolean;
  readonly hideSurveyButton?: boolean;
}

/** What the participate button does: open the registration for a visitor, ask for the attendance mode, or run the only option. */
export type ParticipateView =
  | { readonly visibility: 'HIDDEN' }
  | { readonly visibility: 'ORG_ANON'; readonly orgAnonConfigId: OrgAnonConfigId }
  | {
      readonly visibility: 'OPEN_OVERLAY';
      readonly joinOnPremise: boolean;
      readonly joinOnline: boolean;
      readonly notAttending: boolean;
      readonly isInvite: boolean;
    }
  | {
      readonly visibility: 'DIRECT_ACTION';
      readonly isLocal: boolean;
      readonly isInvite: boolean;
      /** The user cannot come, and can only decline the invitation. */
      readonly notAttending: boolean;
    };

/** The user's status in a session, where the user cannot change it. */
export interface StatusBadge {
  readonly label: string;
  readonly icon: string;
  readonly tone?: 'tint' | 'warning';
}

/** Which controls a session offers the user. */
export interface LectureEnrollmentView {
  readonly orgEventId: OrgEventId;
  readonly enrollmentState: EnrollmentState;
  /** The label for the user's seat or place on the waiting list. */
  readonly enrollmentLabel: string;
  readonly isLocal: boolean;
  /** The backend has not yet responded to the user's last action. */
  readonly isInProgress: boolean;
  readonly showPersonalInvitation: boolean;
  readonly isDeclined: boolean;
  readonly participate: ParticipateView;
  readonly statusBadge?: StatusBadge;
  /** Gives up a seat. Invited users do so by declining the invitation, also while on the waiting list. */
  readonly remove: { readonly showButton: boolean; readonly isInvite: boolean };
  /** Shows the button to leave the waiting list. */
  readonly showCancelButton: boolean;
  /** Enters the session's video call, while that is open. */
  readonly phoneCall?: PhoneCallEvent;
  readonly showICalButton: boolean;
  readonly surveyButton?: SurveyView;
}

export interface SurveyView {
  readonly surveyUrl: string;
  readonly label: string;
}

/** What the controls of all sessions of a programme depend on. */
export type ProgramContext = Pick<ProgramData, 'org' | 'referenceDate' | 'ownProfile' | 'orgAccessPermissions'>;

export function makeLectureEnrollmentView(
  item: ProgramItem,
  context: ProgramContext,
  { hideICalButton, hideCancelButton, hideSurveyButton }: LectureEnrollmentViewOptions = {},
): LectureEnrollmentView {
  const { enrollment, invite, lecture } = item;
  const { org, ownProfile, referenceDate } = context;
  const { orgEventId } = lecture;
  const { state = EnrollmentState.NONE, isLocal = false } = enrollment ?? {};
  const isEnrolled = state === EnrollmentState.ENROLLED;
  const isWaiting = isWaitingState(state);
  const isInProgress = state === EnrollmentState.PENDING || state === EnrollmentState.REMOVING;
  const isInvited = !!invite?.isNormal();
  // Calls are for accounts only.
  const isPhoneShown = !context.orgAccessPermissions?.isAnonymous && isPhoneCallShown(state, org, lecture, referenceDate);
  const isCancelled = lecture.eventState === EventState.CANCELED;
  const isOpen = !isCancelled && !referenceDate.isPast(lecture.period.end);
  const isEnrolling = state === EnrollmentState.NONE && isOpen && !isAssigned(lecture) && !lecture.iAmSpeaker;
  const canParticipate = isEnrolling && !isPhoneShown;
  // A seat in a cancelled session means nothing, unless it binds credits.
  const hasSeat = !isCancelled || !!enrollment?.cost;
  // Once a session is over, its seats tell who was there.
  const canLeave = hasSeat && (isOpen || isCancelled) && !isAssigned(lecture) && !hideCancelButton;
  const label = enrollmentLabel(state, !isLocal && constrainedCourse(lecture, org.course) === Course.HYBRID);

  return {
    orgEventId,
    enrollmentState: state,
    enrollmentLabel: label,
    isLocal,
    isInProgress,
    showPersonalInvitation: lecture.isInviteRequired && !isInProgress,
    isDeclined: lecture.isInviteRequired && isInvited && invite?.reply === LectureInviteReply.NO && !isInProgress,
    participate: canParticipate ? makeParticipateView(item, context) : { visibility: 'HIDDEN' },
    statusBadge: speakerBadge(lecture, ownProfile) ?? (canLeave || !hasSeat ? undefined : seatBadge(state, label, lecture)),
    remove: { showButton: canLeave && (isEnrolled || (isWaiting && isInvited)), isInvite: isInvited },
    showCancelButton: canLeave && isWaiting && !isInvited,
    // Nobody gives up a session for a chat in a discussion.
    phoneCall: isPhoneShown
      ? { type: 'PHONE_CALL', orgEventId, phoneType: lecture.phoneType, isEnrolling: isEnrolling && !isDiscussion(lecture) }
      : undefined,
    showICalButton: isEnrolled && !isCancelled && !hideICalButton,
    surveyButton: hideSurveyButton ? undefined : surveyView(lecture, referenceDate),
  };
}

function makeParticipateView(
  { invite, lecture }: ProgramItem,
  { org, orgAccessPermissions: access, ownProfile }: ProgramContext,
): ParticipateView {
  if (!access?.isVisible) return { visibility: 'HIDDEN' };
  if (access.isAnonymous) {
    const { orgAnonConfigId, isRegistrationEnabled } = access;
    return orgAnonConfigId && isRegistrationEnabled ? { visibility: 'ORG_ANON', orgAnonConfigId } : { visibility: 'HIDDEN' };
  }

  const course = constrainedCourse(lecture, org.course);
  const isInvite = !!invite?.isNormal();
  const joinOnPremise = course !== Course.ONLINE && !!ownProfile && ownProfile.isLocal(org.course);
  const joinOnline = course !== Course.ON_PREMISE;
  const notAttending = isInvite && invite?.reply !== LectureInviteReply.NO;
  const count = [joinOnPremise, joinOnline, notAttending].filter(Boolean).length;
  if (count > 1) return { visibility: 'OPEN_OVERLAY', joinOnPremise, joinOnline, notAttending, isInvite };
  return count ? { visibility: 'DIRECT_ACTION', isLocal: joinOnPremise, isInvite, notAttending } : { visibility: 'HIDDEN' };
}

/** Whether the session's video call is open to the user now. That of a discussion has a button of its own, which also says why it is closed. */
export function isPhoneCallShown(
  state: EnrollmentState,
  { lectures, iAmAdmin }: OrganizationModel,
  lecture: LectureModel,
  referenceDate: ReferenceDate,
): boolean {
  const { phone, period, eventState, iAmSpeaker } = lecture;
  if (eventState === EventState.CANCELED) return false;
  if (isDiscussion(lecture)) return true;
  if (!lectures.isPhoneEnabled || phone === LecturePhone.NONE) return false;
  if (iAmSpeaker || iAmAdmin) return referenceDate.isBetweenGrace(period.start, period.end, staffGrace);
  const isAllowed = phone === LecturePhone.EVERYONE || (phone === LecturePhone.ENROLLED && state === EnrollmentState.ENROLLED);
  return isAllowed && referenceDate.isBetweenGrace(period.start, period.end, attendeeGrace);
}

/** The outside tool of the session's audience. It is open from the start, but nobody can answer a survey about a session before that begins. */
export function surveyView({ orgSurveyUrl: surveyUrl, period }: LectureModel, now: ReferenceDate): SurveyView | undefined {
  if (!surveyUrl) return undefined;
  const label = liveToolLabel(surveyUrl);
  if (label) return { surveyUrl, label };
  if (now.isFuture(period.start)) return undefined;
  return { surveyUrl, label: $localize`:@@lecture_participant_lib.survey_button.answer_survey:Answer survey` };
}

function liveToolLabel(address: string): string | undefined {
  if (address.includes('/questions')) return $localize`:@@lecture_participant_lib.survey_button.speaker_qa:Speaker Q&A`;
  if (address.includes('/polls')) return $localize`:@@lecture_participant_lib.survey_button.live_poll:Live poll`;
  if (address.includes('/ideas')) return $localize`:@@lecture_participant_lib.survey_button.ideas:Ideas`;
  return undefined;
}

export function isWaitingState(state: EnrollmentState): boolean {
  return state === EnrollmentState.WAITLIST || state === EnrollmentState.CONFLICT;
}

function isAssigned({ enrollment }: LectureModel): boolean {
  return enrollment === LectureEnrollmentMode.ASSIGNED || enrollment === LectureEnrollmentMode.VISIBLE_IF_ASSIGNED;
}

function enrollmentLabel(state: EnrollmentState, hasChosenOnline: boolean): string {
  if (isWaitingState(state)) return $localize`:@@lecture_participant_lib.status.waiting:On waitlist`;
  return hasChosenOnline
    ? $localize`:@@lecture_participant_lib.status.enrolled_online:Joining online`
    : $localize`:@@lecture_participant_lib.status.enrolled:Participating`;
}

function speakerBadge({ iAmSpeaker, moderators }: LectureModel, ownProfile?: OrgProfileModel | false): StatusBadge | undefined {
  if (!iAmSpeaker) return undefined;
  const label =
    ownProfile && moderators.includes(ownProfile.profileId)
      ? $localize`:@@lecture_participant_lib.status.moderator:You are a moderator`
      : $localize`:@@lecture_participant_lib.status.speaker:You are a speaker`;
  return { label, icon: 'kiv-speaker', tone: 'tint' };
}

function seatBadge(state: EnrollmentState, label: string, lecture: LectureModel): StatusBadge | undefined {
  if (state === EnrollmentState.ENROLLED) return { label, icon: 'kiv-check', tone: 'tint' };
  if (isWaitingState(state)) return { label, icon: 'kiv-waiting-list', tone: 'warning' };
  if (!isAssigned(lecture)) return undefined;
  return { label: $localize`:@@lecture_participant_lib.status.assigned:Assigned seats`, icon: 'kiv-preferences-permissions' };
}
