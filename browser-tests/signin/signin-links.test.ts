/*
 * Follows the links and forms that log somebody in, and checks which session the page holds
 * afterwards. expectSession() reads the token from localStorage and compares its claims, so the
 * tests can tell a login by link from one by an outside provider or a visit without an account.
 * Hooks around each test collect the console output and fail if a password or token turns up
 * there. Links come from the backend's newest e-mail, or are signed by the test itself.
 */
import type { Page } from '@playwright/test';
import { claimsIn, Tokens } from '../../sample-backend/server/tokens';
import { authApi } from '../../src/core/session/auth.api';
import { SESSION_STORAGE_KEY, type TokenClaims } from '../../src/core/session/claims.api';
import { DEADLINE } from '../../src/core/requests/call';
import { answersShown, expect, pendingRequests, test } from '../fixtures';

const ada = { email: 'ada@sample.test', password: 'engine' };
const tokens = new Tokens('sample-password');

/** Waits until the page has this session, which can take several page loads. */
async function expectSession(page: Page, claims: Partial<TokenClaims>): Promise<void> {
  // Repeats the whole block, because a page load can interrupt evaluate() and the session may not
  // be stored yet. Without a stored session, text is null, the parsed object is empty and jwt
  // becomes '', so there are no claims to match and the next attempt follows.
  await expect(async () => {
    const text = await page.evaluate((key) => localStorage.getItem(key), SESSION_STORAGE_KEY);
    const { jwt = '' } = JSON.parse(text ?? '{}') as { jwt?: string };
    expect(claimsIn(jwt)).toMatchObject(claims);
  }).toPass();
}

test.describe('in the app', () => {
  /** Console output can end up in a bug report. */
  test.beforeEach(async ({ page }) => {
    page.on('console', (message) => logged.push(message.text()));
    // The listener looks up the variable when a message arrives, so it fills this new array.
    // Without the reset, output of an earlier test would count against the next.
    logged = [];
  });
  // Looks for runs of 43 or more letters, digits, _ or -, for the password used in these tests,
  // and for the characters with which a JWT begins. Comparing with an empty list makes a failure
  // show the lines in question.
  test.afterEach(() => expect(logged.filter((it) => /[\w-]{43}(?![\w-])|engine|eyJ/.test(it))).toEqual([]));
  let logged: string[] = [];

  test('somebody registers, proves the address, and stays logged in', async ({ app, backend }) => {
    const { page } = app;
    await app.open('/#/ngx-signin/register/password');
    await page.getByLabel('Email address').fill(ada.email);
    await page.getByLabel('Password', { exact: true }).fill(ada.password);
    await page.getByRole('button', { name: 'Sign up' }).click();
    await expect(page.getByRole('heading', { name: 'We have sent you an email!' })).toBeVisible();

    await page.goto('/sample/');
    // Clicks the link on another page instead of opening the address, as somebody does who reads
    // the e-mail in a browser.
    await page.getByRole('link', { name: (await backend.newestMail()).link! }).click();
    await expectSession(page, { email: ada.email, scope: ['LOGIN', 'LOGIN_LINK'] });
    await app.skipQuestions();
    await expect(page).toHaveURL(/#\/inbox/);
    await page.reload();
    await expect(page.getByRole('heading', { name: 'Inbox' })).toBeVisible();
  });

  test('a login link logs in once, and the second time sends a new one', async ({ app, backend }) => {
    const { page } = app;
    await backend.post(authApi.sendLoginLink, { email: 'anna@sample.test', hyperlink: null });
    const link = (await backend.newestMail()).link!;
    await app.open(link);
    await expectSession(page, { email: 'anna@sample.test', scope: ['LOGIN', 'LOGIN_LINK'] });
    // The session is stored before the app reloads. Waits for that reload, which would interrupt the test's next navigation.
    await page.getByRole('heading', { name: 'Programme' }).waitFor();
    // Leaves the app, so that opening the link starts it again and does not just change the part
    // after the #.
    await page.goto('/sample/');
    await app.open(link);
    await expect(page.getByRole('heading', { name: 'You are already logged in' })).toBeVisible();
    await page.getByRole('button', { name: 'Continue' }).click();
    await page.getByRole('heading', { name: 'Programme' }).waitFor();

    await page.goto('/sample/');
    // Removes the session but not the use of the link. With the session the answer was that the
    // user is already logged in; without it, the spent link has to offer a new one.
    await page.evaluate(() => localStorage.clear());
    await app.open(link);
    await expect(page.getByRole('heading', { name: 'This link has already been used or has expired' })).toBeVisible();
    await page.getByRole('button', { name: 'Send a new link' }).click();
    await expect(page.getByRole('heading', { name: 'We have sent you an email!' })).toBeVisible();
    await page.goto('/sample/');
    await app.open((await backend.newestMail()).link);
    await expectSession(page, { email: 'anna@sample.test', scope: ['LOGIN', 'LOGIN_LINK'] });
  });

  test('a login link has time, and logs in nobody who has gone elsewhere', async ({ app, backend }) => {
    const { page } = app;
    // Has to come before the app is opened, so that its timers run on the clock of the test.
    await page.clock.install();
    for (const button of ['Go Home', 'Try again']) {
      await backend.post(authApi.sendLoginLink, { email: 'anna@sample.test', hyperlink: null });
      const answer = await app.hold(authApi.useMagicLink);
      // Starts to listen before the link is opened; afterwards the request could already have gone
      // out unnoticed.
      const sent = page.waitForRequest(`**${authApi.useMagicLink.url}`);
      await app.open((await backend.newestMail()).link);
      // The request must be under way before the clock moves on, or its deadline would not have
      // begun to run.
      await sent;
      await page.clock.runFor(DEADLINE);
      await expect(page.getByRole('heading', { name: /^We could not confirm whether this was done/ })).toBeVisible();
      // Noted before the click, so that answersShown() can wait for the requests that were open at
      // that time.
      const pending = pendingRequests(page);
      await page.getByRole('button', { name: button }).click();
      if (button === 'Go Home') await page.getByRole('heading', { name: 'Welcome' }).waitFor();
      // The answer arrives after the page has given up waiting. After Go Home it must not log
      // anybody in; after Try again the session has to appear.
      answer();
      if (button === 'Go Home') await answersShown(page, pending);
      else await expectSession(page, { email: 'anna@sample.test', scope: ['LOGIN', 'LOGIN_LINK'] });
      // Gives false for Go Home and true for Try again. This order of the rounds matters: a
      // session from Try again would still be stored in a later round for Go Home.
      expect(await page.evaluate((key) => !!localStorage.getItem(key), SESSION_STORAGE_KEY)).toBe(button === 'Try again');
    }
    // Two rounds leave two calls. A further use of a link, which works once, would show up here.
    expect(await backend.calls(authApi.useMagicLink)).toHaveLength(2);
  });

  test('an outside provider logs in, and leads on to the link that the user came with', async ({ app }) => {
    const { page } = app;
    // The provider page gets the signed link as a parameter. It has to survive the detour, since
    // the last check expects the event and not the start page.
    const hyperlink = tokens.signLink({ actionType: 'ORG', orgId: 'expo', actionTarget: 'START' }, {});
    await app.open(`/ext/google/login?contact=false&locale=EN_US&hyperlink=${hyperlink}`);
    await page.getByRole('button', { name: 'Anna Wintermoor' }).click();
    await expectSession(page, { email: 'anna@sample.test', scope: ['LOGIN', 'LOGIN_OAUTH'] });
    await expect(page).toHaveURL(/#\/.*expo/);
  });

  test('a forgotten password is replaced, which logs in', async ({ app, backend }) => {
    const { page } = app;
    await backend.post(authApi.sendPasswordReset, { email: 'anna@sample.test', hyperlink: null });
    await app.open((await backend.newestMail()).link!);
    await page.getByLabel('Password', { exact: true }).fill('engine');
    await page.getByRole('button', { name: 'Change password' }).click();
    await expectSession(page, { email: 'anna@sample.test' });
    // Asks the backend too, since a session in the page does not prove that the new password is
    // valid.
    expect(await backend.login('anna', 'engine')).toMatchObject({ success: true });
  });

  test('a new password for somebody else begins with a logout, and says whose it is', async ({ app, backend }) => {
    const { page } = app;
    await app.signIn('vera');
    await backend.post(authApi.sendPasswordReset, { email: 'sam@sample.test', hyperlink: null });
    await app.open((await backend.newestMail()).link!);
    await expect(page.getByRole('heading')).toContainText('you are logged in as vera@sample.test. If you log out, it opens by itself.');
    // The link is not opened again after this: the page has to come back to it without help and
    // name the account that it is for.
    await page.getByRole('button', { name: 'Log out' }).click();
    await expect(page.getByText('It is for the account with the address sam@sample.test.')).toBeVisible();
    await page.getByLabel('Password', { exact: true }).fill('engine');
    await page.getByRole('button', { name: 'Change password' }).click();
    await expectSession(page, { email: 'sam@sample.test' });
  });

  test('a visitor without account looks around in an event', async ({ app }) => {
    await app.visit();
    // A visitor also gets a session, but one with a scope for a single event.
    await expectSession(app.page, { scope: ['ORG_ANON'], orgId: 'expo' });
    await expect(app.page).toHaveURL(/#\/.*expo/);
  });
});
