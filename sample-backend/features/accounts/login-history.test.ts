/*
 * Logs in rightly, wrongly and as somebody else, then checks that only the first of these joins
 * the account's history.
 */
import { accountApi } from '../../../src/repositories/account/account.api';
import { clock, expect, test } from '../../fixtures';
import { claimsIn } from '../../server/tokens';

test('an account sees each of its logins, and no failed one', async ({ backend }) => {
  const { authorization } = await backend.as('anna');
  await backend.login('anna', 'wrong');
  await backend.as('ben');
  const account = await backend.post(accountApi.read, {}, { authorization });
  const history = account.success ? (account.history ?? []) : [];
  expect(history).toHaveLength(4); // with three from before
  // New logins are appended, so the present session is the last entry.
  expect(history.at(-1)?.sessionId).toBe(claimsIn(authorization)?.sessionId);
  expect(clock.now() - history.at(-1)!.date!).toBeLessThan(60_000);

  const info = await backend.post(accountApi.info, {}, { authorization });
  // Only the present session counts as open here, though the history lists earlier ones too.
  expect(info).toMatchObject({ email: 'anna@sample.test', isEmailValidated: true, sessions: [history.at(-1)?.sessionId] });
  expect(info).toMatchObject({ history });
});
