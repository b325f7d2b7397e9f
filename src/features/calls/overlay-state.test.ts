/*
 * Pins down both functions of overlay-state as tables: what is shown for one call, and what is
 * reported for a step from one call value to the next. Rows build their calls with `call` and name
 * only what differs.
 */
import { PhoneType } from '@repositories/phone/phone-type';
import { type CurrentCall, PhoneState } from '@repositories/phone/phone.service';
import { callEnd, overlayState } from './overlay-state';

const { RINGING, IN_CALL, HANGUP, DECLINED } = PhoneState;
/**
 * By default a JITSI call with id 'a' that 'anna' has started. `isRinging` is separate from the
 * state: RINGING without it is a call that rings elsewhere, or one that the user has just
 * accepted.
 */
const call = (state: PhoneState, { phoneId = 'a', creatorId = 'anna', phoneType = PhoneType.JITSI as PhoneType, isRinging = false } = {}) =>
  ({ phone: { phoneId, creatorId, phoneType }, state, isRinging }) as CurrentCall;
const incoming = call(RINGING, { isRinging: true });

it.each([
  ['nothing without a call', undefined, 'HIDDEN'],
  ['that a call comes in', incoming, 'RINGING'],
  ['also one that opens outside of the app', call(RINGING, { phoneType: PhoneType.URL, isRinging: true }), 'RINGING'],
  ['the own call while it rings elsewhere', call(RINGING), 'JITSI_CALL'],
  ['a running call', call(IN_CALL), 'JITSI_CALL'],
  ['no window for a call outside of the app', call(IN_CALL, { phoneType: PhoneType.URL }), 'HIDDEN'],
  ['nothing after the end', call(HANGUP), 'HIDDEN'],
  ['nothing of a declined call', call(DECLINED), 'HIDDEN'],
])('shows %s', (_, current, expected) => expect(overlayState(current)).toBe(expected));

// The columns are the user, the call before and the call after. The same step from RINGING to
// HANGUP without `isRinging` gives UNANSWERED for 'anna', who started the call, and nothing for
// 'ben'.
it.each([
  ['a missed call', 'ben', incoming, call(HANGUP), 'MISSED'],
  ['that nobody answers', 'anna', call(RINGING), call(HANGUP), 'UNANSWERED'],
  ['that the other side declines', 'anna', call(RINGING), call(DECLINED), 'DECLINED'],
  ['that the others have hung up', 'ben', call(IN_CALL), call(HANGUP), 'ENDED'],
  ['that the call goes on without the user', 'ben', call(IN_CALL), { ...call(HANGUP), isClosed: true }, 'CLOSED'],
  ['nothing when the user leaves, or answers on another device', 'ben', incoming, undefined, undefined],
  ['nothing when the user accepts too late, which has its own error', 'ben', call(RINGING), call(HANGUP), undefined],
  ['nothing about a call that another one has displaced', 'ben', incoming, call(HANGUP, { phoneId: 'b' }), undefined],
  ['every end once', 'anna', call(HANGUP), call(HANGUP), undefined],
])('reports %s', (_, accountId, before, after, expected) => expect(callEnd(before, after, accountId)).toBe(expected));
