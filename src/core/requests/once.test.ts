import { lastValueFrom, of } from 'rxjs';
import { sendAgain } from './once';

const lost = { success: false, isUncertain: true };
const offline = { success: false, message: 'offline' };
const refused = { success: false, reason: 'CONFLICT' };

it.each([
  ['an answer', [{ success: true }], { success: true }],
  ['a refusal', [refused], refused],
  ['an answer to the second attempt', [lost, { success: true }], { success: true }],
  ['a refusal of the second attempt', [lost, refused], refused],
  ['nothing certain while the device is offline', [lost, offline], { ...offline, isUncertain: true }],
])('what is sent again ends with %s', async (_, answers: readonly object[], end) => {
  const rest = [...answers];
  expect(await lastValueFrom(sendAgain(() => of(rest.shift()!)))).toEqual(end);
  expect(rest).toEqual([]);
});
