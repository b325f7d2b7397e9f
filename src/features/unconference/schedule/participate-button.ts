import { log } from '@core/log/logger';
import type { LectureActionEvent } from '@features/programme/shared/participation/lecture-action-event';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import { EventState } from '@repositories/event/event-readers';
import { LectureEnrollmentMode } from '@repositories/lecture/read-lecture';
import type { ProgramData, ProgramItem } from '@repositories/program/lecture-program-data.service';

/** The button by which the user takes part in a session, and leaves it. */
export interface ParticipateButton {
  readonly label: string;
  /** The user takes part, or waits for a seat. */
  readonly isOn?: boolean;
  /** The backend has not responded yet. */
  readonly isInProgress?: boolean;
  /** Without one, the button is disabled. */
  readonly event?: LectureActionEvent;
}

type Context = Pick<ProgramData, 'org' | 'ownProfile' | 'orgAccessPermissions'>;

/** Undefined for a session in which the user cannot take part. */
export function participateButton(item: ProgramItem, context: Context): ParticipateButton | undefined {
  return whenOpened(item) ?? whenEnrolled(item) ?? whenFree(item, context);
}

/** Once a session runs, or is cancelled, nobody enrols or leaves any more. */
function whenOpened({ lecture }: ProgramItem): ParticipateButton | undefined {
  switch (lecture.eventState) {
    case EventState.RUNNING:
      return { label: $localize`:@@unconference_lib.participate.running:Running...` };
    case EventState.CANCELED:
      return { label: $localize`:@@unconference_lib.participate.canceled:Canceled` };
    case EventState.PAST:
      return { label: $localize`:@@unconference_lib.participate.finished:Finished` };
    default:
      return undefined;
  }
}

function whenEnrolled({ lecture: { orgEventId }, enrollment, invite }: ProgramItem): ParticipateButton | undefined {
  // Who was invited leaves by declining.
  const event: LectureActionEvent = invite?.isNormal()
    ? { type: 'DECLINE_INVITE', orgEventId, isLocal: !!enrollment?.isLocal }
    : { type: 'UNENROLL', orgEventId };
  switch (enrollment?.state) {
    case undefined:
    case EnrollmentState.NONE:
      return undefined;
    case EnrollmentState.ENROLLED:
      return { label: $localize`:@@unconference_lib.participate.participating:Participating`, isOn: true, event };
    case EnrollmentState.CONFLICT:
    case EnrollmentState.WAITLIST:
      return { label: $localize`:@@unconference_lib.participate.waitlist:Waitlist`, isOn: true, event };
    case EnrollmentState.PENDING:
      return { label: $localize`:@@unconference_lib.participate.pending:Participation requested`, isInProgress: true };
    case EnrollmentState.REMOVING:
      return { label: $localize`:@@unconference_lib.participate.removing:Cancellation requested`, isInProgress: true };
    default:
      return void log.error('invalid enrollment state');
  }
}

function whenFree(
  { lecture, invite }: ProgramItem,
  { org, ownProfile, orgAccessPermissions: access }: Context,
): ParticipateButton | undefined {
  const { orgEventId, iAmSpeaker, enrollment } = lecture;
  if (iAmSpeaker) return { label: $localize`:@@lecture_participant_lib.status.speaker:You are a speaker` };
  if (enrollment === LectureEnrollmentMode.ASSIGNED || enrollment === LectureEnrollmentMode.VISIBLE_IF_ASSIGNED) return undefined;

  const label = $localize`:@@lecture_participant_lib.actions.participate:Participate`;
  // How the user attends is not known yet.
  if (!access || ownProfile === undefined) return { label };
  if (access.isAnonymous) {
    const { orgAnonConfigId, isRegistrationEnabled } = access;
    return orgAnonConfigId && isRegistrationEnabled ? { label, event: { type: 'REGISTER_ANON', orgAnonConfigId } } : undefined;
  }
  const isLocal = ownProfile && ownProfile.isLocal(org.course);
  return { label, event: { type: invite?.isNormal() ? 'ACCEPT_INVITE' : 'ENROLL', orgEventId, isLocal } };
}
