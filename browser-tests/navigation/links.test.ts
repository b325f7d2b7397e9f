import { encodeHyperlink, HyperlinkAction } from '../../src/core/hyperlinks/hyperlink.api';
import { enrollmentApi } from '../../src/repositories/enrollment/enrollment.api';
import { expect, test } from '../fixtures';

const seat = { add: { chatIdArray: ['LECTURE-expo-session12'], isLocal: true }, confirmed: true };

test('the link of an e-mail opens its session after the login', async ({ app, backend }) => {
  const { page } = app;
  await backend.post(enrollmentApi.enroll, seat, await backend.as('anna'));
  const { to, link = '' } = await backend.newestMail();
  await app.open(link);
  await expect(page.getByLabel('Email address')).toHaveValue(to);
  await page.getByLabel('Password', { exact: true }).fill('sample-password');
  await page.getByRole('button', { name: 'Login' }).click();
  await expect(page).toHaveURL(/expo\/program\/lecture\/session12$/);
  await expect(page.getByRole('heading', { level: 1, name: 'Counting vans without cameras' })).toBeVisible();
});

test('a link takes a seat, unless somebody else has written it', async ({ app, backend }) => {
  const { page } = app;
  const enroll: HyperlinkAction = { actionType: 'LECTURE', orgId: 'expo', eventId: 'session12', actionTarget: 'ENROLL' };
  await app.signIn('anna');
  await app.open(`/#/action/${encodeHyperlink(enroll, 'x'.repeat(43))}`);
  await expect(page.getByRole('heading', { name: 'Link invalid.' })).toBeVisible();
  expect(await backend.calls(enrollmentApi.enroll)).toEqual([]);

  await page.goto('/sample/');
  const genuine = await page.getByRole('link', { name: 'LECTURE, ENROLL' }).getAttribute('href');
  await app.open(genuine!);
  await expect(page).toHaveURL(/expo\/program\/lecture\/session12$/);
  await expect.poll(() => backend.calls(enrollmentApi.enroll)).toMatchObject([{ accountId: 'anna', body: { ...seat, confirmed: false } }]);
});
