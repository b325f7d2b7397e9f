/*
 * These tests open links from e-mails, from the sample page and from the hyperlink encoder, and
 * follow them through whatever stands in between: a login, a ticket, a join code or an invitation.
 * The sample backend supplies the mails and records the requests, so a test can check both the
 * screen that is reached and what the app has sent. A genuine link is read from the sample page,
 * whereas `encodeHyperlink` with a made-up signature gives one that the app must refuse.
 */
import { invite } from '../../sample-backend/features/invitations/invitations.testing';
import { encodeHyperlink, type HyperlinkAction } from '../../src/core/hyperlinks/hyperlink.api';
import { enrollmentApi } from '../../src/repositories/enrollment/enrollment.api';
import { inviteApi } from '../../src/repositories/invite/invite.api';
import { expect, test } from '../fixtures';

/**
 * This body serves twice: the first test posts it as it is, and the others expect it from the app
 * with `confirmed` turned to false.
 */
const seat = { add: { chatIdArray: ['LECTURE-expo-session12'], isLocal: true }, confirmed: true };

test('the link of an e-mail opens its session after the login', async ({ app, backend }) => {
  const { page } = app;
  // The request goes straight to the backend in Anna's name, so the mail about the seat exists
  // before the browser opens anything.
  await backend.post(enrollmentApi.enroll, seat, await backend.as('anna'));
  const { to, link = '' } = await backend.newestMail();
  await app.open(link);
  // The login form already holds the address that the mail went to, which is why only the password
  // is filled in.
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
  // The target is a valid one and only the signature is invented, so the refusal can only come
  // from the signature.
  await app.open(`/#/action/${encodeHyperlink(enroll, 'x'.repeat(43))}`);
  await expect(page.getByRole('heading', { name: 'Link invalid.' })).toBeVisible();
  // The empty list shows that the link was refused without any attempt to enrol.
  expect(await backend.calls(enrollmentApi.enroll)).toEqual([]);

  await page.goto('/sample/');
  const genuine = await page.getByRole('link', { name: 'LECTURE, ENROLL' }).getAttribute('href');
  await app.open(genuine!);
  await expect(page).toHaveURL(/expo\/program\/lecture\/session12$/);
  // The request may arrive later than the address changes, hence the polling. The array has one
  // element and must match in length, so a second enrolment would fail the test.
  await expect.poll(() => backend.calls(enrollmentApi.enroll)).toMatchObject([{ accountId: 'anna', body: { ...seat, confirmed: false } }]);
});

test('a link takes a seat also for somebody who first has to enter the event with a ticket', async ({ app, backend, page }) => {
  await backend.control('change', { kind: 'event', id: 'expo', fields: { onboardForm: [] } });
  await app.open('/sample/');
  const link = await page.getByRole('link', { name: 'LECTURE, ENROLL' }).getAttribute('href');
  await app.signIn('nina');
  await app.open(link!);
  await app.skipQuestions();
  await expect(page).toHaveURL(/expo\/program\/lecture\/session12$/);
  await expect.poll(() => backend.calls(enrollmentApi.enroll)).toMatchObject([{ accountId: 'nina', body: { ...seat, confirmed: false } }]);
});

test('a link takes a seat also for somebody who first has to join the event by a code', async ({ app, backend, page }) => {
  await backend.control('change', { kind: 'event', id: 'expo', fields: { onboardForm: [] } });
  await app.open('/sample/');
  const link = await page.getByRole('link', { name: 'LECTURE, ENROLL' }).getAttribute('href');
  await app.signIn('dora');
  await app.open(link!);
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('You are not a member of this network');
  // Nothing may be sent while the user is still outside the event; the link has to be remembered
  // until the join code has let her in.
  expect(await backend.calls(enrollmentApi.enroll)).toEqual([]);
  await page.getByRole('button', { name: 'Enter join code' }).click();
  await page.getByLabel('Join code').fill('expo');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Join', exact: true }).click();
  await app.skipQuestions();
  await expect(page).toHaveURL(/expo\/program\/lecture\/session12$/);
  await expect.poll(() => backend.calls(enrollmentApi.enroll)).toMatchObject([{ accountId: 'dora', body: { ...seat, confirmed: false } }]);
});

test('a new invitation leads back into an event that somebody has left, the old one does not', async ({ app, backend, page }) => {
  await backend.control('change', { kind: 'event', id: 'expo', fields: { onboardForm: [] } });
  await app.open('/sample/');
  // The address is kept because it is opened twice: first it lets the user in, and after she has
  // left the event it must count as expired.
  const invitation = await page.getByRole('link', { name: 'An invitation to the Sample Expo' }).getAttribute('href');
  await app.signIn('nina');
  await app.open(invitation!);
  await app.skipQuestions();
  await page.getByRole('heading', { name: 'Programme', level: 1 }).waitFor();
  await app.open('/#/settings/organization');
  await page.getByRole('button', { name: 'Leave Sample Expo' }).click();
  await page.getByRole('button', { name: 'Leave', exact: true }).click();
  await page.getByRole('dialog', { name: 'You have left Sample Expo' }).getByRole('button', { name: 'OK' }).click();
  await page.getByRole('heading', { name: 'Inbox', level: 1 }).waitFor();
  await app.open(invitation!);
  await page.getByText('Link expired.').waitFor();

  // This creates the invitation and yields its id, and the request below has it sent to just that
  // id by olga.
  const { inviteId } = await invite(backend, { email: 'nina@sample.test' });
  await backend.post(inviteApi.send, { orgId: 'expo', selection: { mode: 'PICKED', ids: [inviteId] } }, await backend.as('olga'));
  // `toPass` calls the function again until it stops throwing, so the next line finds a mail to
  // read.
  await expect(() => backend.newestMail()).toPass(); // the queue sends it
  await app.open((await backend.newestMail()).link);
  await app.skipQuestions();
  await expect(page.getByRole('heading', { name: 'Programme', level: 1 })).toBeVisible();
});
