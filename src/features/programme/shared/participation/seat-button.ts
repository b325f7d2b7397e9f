/*
 * Reduces the view of a session to a single button, or to none. Who may do what is already settled
 * in the view; here `makeSeatButton` picks by priority: giving up a seat, then showing a request
 * in progress, then joining. A press leads either to one event or to a sheet of choices that each
 * carry their own event.
 */
import type { ActionSheetAction } from '@ui-kit/action-sheet/action-sheet.component';
import { EnrollmentState } from '@repositories/enrollment/enrollment.api';
import type { LectureActionEvent } from './lecture-action-event';
import { isWaitingState, type LectureEnrollmentView } from './lecture-enrollment-view';

/** The one button by which the user takes a seat, sees that they have it, and gives it up. */
export interface SeatButton {
  readonly label: string;
  readonly icon: string;
  /** The user has a seat, or waits for one. */
  readonly isOn: boolean;
  /** A press either emits `event` or offers choices; neither is set while a request is in progress. */
  readonly event?: LectureActionEvent;
  readonly choices?: readonly ActionSheetAction<LectureActionEvent>[];
}

/**
 * Translated once, when the module loads, so translations that are loaded at run time must be in
 * place before this import.
 */
const participateLabel = $localize`:@@lecture_participant_lib.actions.participate:Participate`;

export function makeSeatButton(view: LectureEnrollmentView): SeatButton | undefined {
  const { enrollmentState, enrollmentLabel, isInProgress, remove, showCancelButton } = view;
  // Neither flag is set during a request, because the view ties them to an enrolled or waiting
  // state.
  if (remove.showButton || showCancelButton) return leaveButton(view);
  if (!isInProgress) return participateButton(view);
  // Until the backend responds, the button keeps the look it had before the press: `PENDING` still
  // offers the seat and `REMOVING` still shows it. Without an event or choices, a second press
  // sends nothing.
  const isOn = enrollmentState === EnrollmentState.REMOVING;
  return { label: isOn ? enrollmentLabel : participateLabel, icon: isOn ? 'kiv-check' : 'kiv-symbol-plus', isOn };
}

function participateButton({ participate, orgEventId }: LectureEnrollmentView): SeatButton | undefined {
  if (participate.visibility === 'HIDDEN') return undefined;
  const button = { label: participateLabel, icon: 'kiv-symbol-plus', isOn: false };
  if (participate.visibility === 'ORG_ANON')
    return { ...button, event: { type: 'REGISTER_ANON', orgAnonConfigId: participate.orgAnonConfigId } };

  // A user who declined earlier still has the invitation, so joining after all is an
  // `ACCEPT_INVITE` too.
  const join = (isLocal: boolean): LectureActionEvent => ({ type: participate.isInvite ? 'ACCEPT_INVITE' : 'ENROLL', orgEventId, isLocal });
  const decline: ActionSheetAction<LectureActionEvent> = {
    label: $localize`:@@lecture_participant_lib.actions.not_attending:Not attending`,
    icon: 'kiv-invitation-rejected',
    event: { type: 'DECLINE_INVITE', orgEventId, isLocal: false },
  };
  // Declining is the only option here if `notAttending` is set. `decline` is spread last so that
  // its label and icon replace those for participating.
  if (participate.visibility === 'DIRECT_ACTION')
    return participate.notAttending ? { ...button, ...decline } : { ...button, event: join(participate.isLocal) };

  // An invited local user of a hybrid session gets all three choices, and two after having
  // declined. Options that do not apply are `false` and are filtered out below.
  const choices = [
    participate.joinOnPremise && {
      label: $localize`:@@lecture_participant_lib.actions.join_on_premise:Join on site`,
      icon: 'kiv-on-premise',
      event: join(true),
    },
    participate.joinOnline && {
      label: $localize`:@@lecture_participant_lib.actions.join_online:Join online`,
      icon: 'kiv-videocam',
      event: join(false),
    },
    participate.notAttending && decline,
  ];
  return { ...button, choices: choices.filter((choice) => !!choice) };
}

/** Asks for confirmation first: a seat given up by accident may be taken by somebody else. */
function leaveButton({ enrollmentState, enrollmentLabel, remove, orgEventId, isLocal }: LectureEnrollmentView): SeatButton {
  const isWaiting = isWaitingState(enrollmentState);
  const label = isWaiting
    ? $localize`:@@lecture_participant_lib.actions.leave_waitlist:Leave waitlist`
    : $localize`:@@lecture_participant_lib.actions.cancel:Cancel participation`;
  const event: LectureActionEvent = remove.isInvite ? { type: 'DECLINE_INVITE', orgEventId, isLocal } : { type: 'UNENROLL', orgEventId };
  // The way out is a choice even though it is the only one, since an `event` would run at the
  // first press.
  return {
    label: enrollmentLabel,
    icon: isWaiting ? 'kiv-waiting-list' : 'kiv-check',
    isOn: true,
    choices: [{ label, icon: 'kiv-close', event, isDestructive: true }],
  };
}
