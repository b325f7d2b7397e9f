/*
 * Checks what happens when a session ends although nobody has logged out on the device, mostly
 * because the password was changed elsewhere. The tests type something, end the session through
 * the backend, and then go on in one of two ways. If the same person logs in again, the typed text
 * has to be there still; if somebody else comes, a logout has to lead on to where they wanted to
 * go. Several tabs share one session in localStorage, so a login in one has to reach the others.
 */
import { Tokens } from '../../sample-backend/server/tokens';
import { authApi } from '../../src/core/session/auth.api';
import { SESSION_STORAGE_KEY } from '../../src/core/session/claims.api';
import { accountApi } from '../../src/repositories/account/account.api';
import { unreadApi } from '../../src/repositories/unread/unread.api';
import { violations } from '../accessibility';
import { expect, type SampleBackend, test } from '../fixtures';

const newPassword = 'harbour lights';

async function endSessions(backend: SampleBackend, name: string): Promise<void> {
  // Goes through the backend and not through the page, which is thus surprised like any other
  // device. It fits an account that still has its first password, so it works once per account in
  // a test.
  await backend.post(accountApi.changePassword, { oldPassword: 'sample-password', newPassword }, await backend.as(name));
}

test('a new password is asked for on the other devices, in all tabs at once, and nothing that was typed is lost', async ({
  app,
  backend,
  context,
  page,
}) => {
  await app.signIn('anna');
  await app.open('/#/inbox/chat/PAIR-anna-ben');
  const text = page.getByRole('main').getByRole('textbox');
  await text.fill('The vans leave at eight');
  const tab = await context.newPage();
  await tab.goto('/#/settings/account');
  await tab.getByLabel('Last name').fill('Winter');

  await endSessions(backend, 'anna');

  const dialog = page.getByRole('dialog', { name: 'You have been logged out' });
  await expect(dialog).toBeVisible();
  expect(await violations(page)).toEqual([]);
  const other = tab.getByRole('dialog', { name: 'You have been logged out' });
  await expect(other).toBeVisible();
  // The device may be lost: nothing of the account is on it, whatever somebody presses there.
  await page.keyboard.press('Escape');
  await expect(dialog).toBeVisible();
  // Reads the markup instead of the visible text, so hidden elements and attributes count too. The
  // current value of a field is not in the markup, so the typed 'Winter' does not show up here.
  for (const it of [page, tab]) expect(await it.locator('html').innerHTML()).not.toMatch(/Ben|Wintermoor|PAIR/);
  // A tab that is opened after the end of the session has nothing to preserve, so there must be no
  // main area behind its dialog.
  const reloaded = await context.newPage();
  await reloaded.goto('/#/inbox/chat/PAIR-anna-ben');
  await expect(reloaded.getByRole('dialog', { name: 'You have been logged out' })).toBeVisible();
  await expect(reloaded.getByRole('main')).toHaveCount(0);

  // The old password has to be refused, and the refusal must leave the dialog usable for the new
  // one.
  await dialog.getByLabel('Password', { exact: true }).fill('sample-password');
  await page.keyboard.press('Enter');
  await expect(dialog.getByRole('alert')).toHaveText('Email address or password is incorrect');
  await dialog.getByLabel('Password', { exact: true }).fill('harbour lights');
  await dialog.getByRole('button', { name: 'Log in' }).click();
  await expect(dialog).toBeHidden();
  // Nobody has typed a password in the second tab; the login in the first one has closed its
  // dialog.
  await expect(other).toBeHidden();

  // The draft is still in the field and goes out under the new session, without being typed again.
  await text.press('Enter');
  await expect(page.getByRole('main').getByText('The vans leave at eight', { exact: true })).toBeVisible();
  // The message appears before the server has answered. When the mark is gone, it has been sent.
  await expect(page.getByLabel('Sending')).toBeHidden();
  await tab
    .locator('form', { has: tab.getByLabel('Last name') })
    .getByRole('button', { name: 'Save' })
    .click();
  await expect(tab.getByText('Saved', { exact: true })).toBeVisible();
});

test('a session that has ended before the start goes on by a link from another tab', async ({ app, backend, context, page }) => {
  await app.signIn('anna');
  // The page is opened after this, so the app starts with a stored session that the backend no
  // longer accepts.
  await endSessions(backend, 'anna');
  await app.open('/#/org/expo/program/list');
  const dialog = page.getByRole('dialog', { name: 'You have been logged out' });
  const sent = dialog.getByRole('status');
  await dialog.getByLabel('Email address').fill('ben@sample.test');
  await dialog.getByRole('button', { name: 'One-time login via Magic link' }).click();
  await expect(sent).toContainText('We have sent you a link.');
  // A new address withdraws the confirmation, which was about the address before. Otherwise the
  // user could believe that this one had been written to as well.
  await dialog.getByLabel('Email address').fill('anna@sample.test');
  await expect(sent).toHaveCount(0);
  await dialog.getByRole('button', { name: 'One-time login via Magic link' }).click();
  await expect(sent).toBeVisible();
  const first = await backend.newestMail();
  await dialog.getByRole('button', { name: 'Resend magic link' }).click();
  // The click returns before the e-mail exists, so this polls until the newest link differs from
  // the first.
  await expect.poll(async () => (await backend.newestMail()).link).not.toBe(first.link);
  const tab = await context.newPage();
  // The link is opened in another tab, yet the dialog in the first one has to close and show the
  // programme.
  await tab.goto((await backend.newestMail()).link!);
  await expect(dialog).toBeHidden();
  await expect(page.getByRole('region', { name: 'Sessions' }).getByRole('heading').first()).toBeVisible();
});

test('an organiser finds what they have typed again, also after a new address, a new language and a new password elsewhere', async ({
  app,
  backend,
  context,
  page,
}) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/general/settings');
  const name = page.getByLabel('Event name (English)');
  await name.fill('Harbour Expo');
  await expect.poll(() => backend.calls(unreadApi.list)).not.toHaveLength(0); // then the start is over, and the app follows the language
  // Cuts off the browser but not the backend calls of the test. Address, language and password
  // change meanwhile, so the page learns of them together when it is back online.
  await context.setOffline(true);
  const olga = await backend.as('olga');
  await backend.control('change', { kind: 'account', id: 'olga', fields: { email: 'new@sample.test', locale: 'DE_DE' } });
  await backend.post(accountApi.changePassword, { oldPassword: 'sample-password', newPassword: 'harbour lights' }, olga);
  await context.setOffline(false);

  const dialog = page.getByRole('dialog', { name: 'You have been logged out' });
  // A valid login, but of another account. It has to be refused, because the text behind the
  // dialog belongs to olga.
  await dialog.getByLabel('Email address').fill('anna@sample.test');
  await dialog.getByLabel('Password', { exact: true }).fill('sample-password');
  await page.keyboard.press('Enter');
  await expect(dialog.getByRole('alert')).toContainText('This address belongs to another account.');
  await dialog.getByLabel('Email address').fill('new@sample.test');
  await dialog.getByLabel('Password', { exact: true }).fill('harbour lights');
  await page.keyboard.press('Enter');
  await expect(dialog).toBeHidden();
  // The new language is offered and not forced on the page. Later leaves the form open with its
  // text.
  await page.getByRole('dialog', { name: 'Your language has changed' }).getByRole('button', { name: 'Later' }).click();
  await expect(name).toHaveValue('Harbour Expo');
  await expect(page).toHaveURL(/general\/settings/);
});

test('whoever comes after somebody whose session has ended goes on with their own link, or without a login', async ({
  app,
  backend,
  page,
}) => {
  await app.signIn('anna');
  // Keeps the session as stored text, so that it can be put back after each logout below.
  const session = await page.evaluate((key) => localStorage.getItem(key)!, SESSION_STORAGE_KEY);
  await endSessions(backend, 'anna');
  // Recreates a device on which the ended session was left behind. The icon is on the same origin,
  // so localStorage can be written there without the app running and reacting to it; the app then
  // starts with that session. Without an address it opens the start page.
  const comeTo = async (address = '') => {
    await app.open('/favicon.svg');
    await page.evaluate(([key, text]) => localStorage.setItem(key, text), [SESSION_STORAGE_KEY, session] as const);
    await app.open(address);
  };
  const dialog = page.getByRole('dialog', { name: 'You have been logged out' });
  const logOut = page.getByRole('button', { name: 'Log out' });

  await backend.post(authApi.sendLoginLink, { email: 'sam@sample.test', hyperlink: null });
  await comeTo((await backend.newestMail()).link);
  const title = page.getByRole('heading', { level: 1 });
  // A link for another person is explained on the page itself, so no dialog may cover it.
  await expect(title).toContainText('This link is for sam@sample.test, but anna@sample.test has not logged out here.');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await logOut.click();
  await expect(app.userButton).toBeVisible();
  // The logout has led straight on to the login by the link, and the stored session is now that of
  // sam.
  expect(await page.evaluate((key) => localStorage.getItem(key), SESSION_STORAGE_KEY)).toContain('sam@sample.test');

  await comeTo('/join/EXPO');
  await expect(dialog).toContainText('If you are somebody else, log out');
  await expect(dialog.getByRole('button', { name: 'Cancel' })).toHaveCount(0); // nothing is behind it
  await logOut.click();
  await expect(title).toHaveText('You are invited');

  await comeTo('/#/ngx-shop/expo');
  await dialog.waitFor();
  await logOut.click();
  await expect(page.getByRole('group', { name: 'Your details' })).toBeVisible();
  await expect(page).toHaveURL(/ngx-shop\/expo/);

  await app.signIn('vera');
  // Here the session itself has not been ended: the account is disabled, and the way out has to
  // work just the same.
  await backend.control('change', { kind: 'account', id: 'vera', fields: { isDisabled: true } });
  const invitation = { actionType: 'ORG_INVITE', orgId: 'expo', ownerEmail: 'nina@sample.test', interactive: false } as const;
  // Signs an invitation in the test, which saves sending one by e-mail.
  await app.open(`/#/action/${new Tokens('sample-password').signLink(invitation, {})}`);
  await expect(title).toHaveText('Your account is disabled');
  await logOut.click();
  await expect(title).toHaveText('You are invited');
});

test("a visitor's link asks before it takes what was typed when the session ended", async ({ app, backend, context, page }) => {
  await app.signIn('sam');
  await app.open('/#/settings/account');
  const name = page.getByLabel('Last name');
  await name.fill('Winter');
  await endSessions(backend, 'sam');
  await page.getByRole('dialog', { name: 'You have been logged out' }).waitFor();

  const tab = await context.newPage();
  await tab.goto('/go/visitors');
  const dialog = tab.getByRole('dialog', { name: 'You have been logged out' });
  await dialog.getByRole('button', { name: 'Log out' }).click();
  const question = tab.getByRole('dialog', { name: 'Log out now?' });
  // The warning is about the form in the first tab, although the logout was pressed in the second.
  await expect(question).toContainText('What you have begun in other tabs will be lost.');
  await question.getByRole('button', { name: 'Cancel' }).click();
  // Cancel has led back to the dialog about the ended session, where sam can log in with the new
  // password.
  await dialog.getByLabel('Password', { exact: true }).fill(newPassword);
  await tab.keyboard.press('Enter');
  await tab.waitForURL(/org\/expo/);
  // The login happened in the other tab, which went on to the event. The first tab has kept its
  // form.
  await expect(name).toHaveValue('Winter');
});

test('a login link that was used before the session ended sends a new one', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await backend.post(authApi.sendLoginLink, { email: 'anna@sample.test', hyperlink: null });
  const { link } = await backend.newestMail();
  // The last part of the link is the token, which the backend call takes without the address
  // around it.
  const hyperlink = link!.split('/').at(-1)!;
  // Uses up the link outside the browser, so the page keeps the session from signIn() and later
  // meets a link that is already spent.
  await backend.post(authApi.useMagicLink, { hyperlink, locale: 'EN_US', timezone: 'Europe/Berlin' });
  await endSessions(backend, 'anna');
  await app.open(link);
  await expect(page.getByRole('heading', { name: 'This link has already been used or has expired' })).toBeVisible();
  await page.getByRole('button', { name: 'Send a new link' }).click();
  await expect(page.getByRole('heading', { name: 'We have sent you an email!' })).toBeVisible();
});
