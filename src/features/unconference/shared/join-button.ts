import type { ReferenceDate } from '@core/time/reference-date';
import type { Discussion } from './discussions.service';

/** Beyond this, nobody else gets into the room. */
const roomLimit = 25;

export interface JoinButton {
  readonly label: string;
  readonly isEnabled: boolean;
  /** People are talking there. */
  readonly isRunning: boolean;
}

const join = $localize`:@@lecture.phone_unconference.join_button.join:Join discussion`;

/** The way into a discussion, wherever it shows. `ownPhoneId`: the call in which the user is. */
export function joinButton({ lecture, chat, count, isAbandoned }: Discussion, now: ReferenceDate, ownPhoneId?: string): JoinButton {
  const isRunning = !!chat.phoneId;
  const button = (label: string, isEnabled = false) => ({ label, isEnabled, isRunning });
  if (isRunning && chat.phoneId === ownPhoneId) return button($localize`:@@phone_lib.in_this_call:You are in this call`);
  if (count && count >= roomLimit) return button($localize`:@@lecture.phone_unconference.join_button.full:Room is full`);
  if (isRunning) return button(join, true);
  if (now.isPast(lecture.period.end) || (isAbandoned && count === 0))
    return button($localize`:@@lecture.phone_unconference.join_button.over:Discussion is over`);
  if (count === undefined) return button(join, true); // perhaps somebody is there
  // Who has started the discussion is called when somebody comes.
  return chat.iAmMember
    ? button($localize`:@@lecture.phone_unconference.join_button.wait:Waiting for participants`)
    : button($localize`:@@lecture.phone_unconference.join_button.start:Start discussion`, true);
}
