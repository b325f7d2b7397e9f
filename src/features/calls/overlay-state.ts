import { PhoneType } from '@repositories/phone/phone-type';
import { type CurrentCall, isOver, PhoneState } from '@repositories/phone/phone.service';

/** What the app shows of the current call over its screens: nothing, that it rings, or its window. */
export type PhoneOverlayState = 'HIDDEN' | 'RINGING' | 'JITSI_CALL';

export function overlayState(call: CurrentCall | undefined): PhoneOverlayState {
  if (!call || isOver(call.state)) return 'HIDDEN';
  if (call.isRinging) return 'RINGING';
  return call.phone.phoneType === PhoneType.JITSI ? 'JITSI_CALL' : 'HIDDEN';
}

/** How a call has ended without the user's doing. */
export type CallEnd = 'MISSED' | 'DECLINED' | 'UNANSWERED' | 'ENDED' | 'CLOSED';

/** Undefined if the call goes on, or if there is nothing to tell. */
export function callEnd(before: CurrentCall | undefined, after: CurrentCall | undefined, accountId: string): CallEnd | undefined {
  if (!before || !after || before.phone.phoneId !== after.phone.phoneId || isOver(before.state) || !isOver(after.state)) return undefined;
  if (after.isClosed) return 'CLOSED';
  if (before.isRinging) return after.state === PhoneState.HANGUP ? 'MISSED' : undefined;
  if (before.state === PhoneState.IN_CALL) return 'ENDED';
  if (before.phone.creatorId !== accountId) return undefined; // accepted too late, which the join reports
  return after.state === PhoneState.DECLINED ? 'DECLINED' : 'UNANSWERED';
}
