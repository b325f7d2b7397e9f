/// <reference lib="dom" />
import type { APIRequestContext } from '@playwright/test';
import { oneTimeLoginApi } from '../../src/core/session/one-time-login.api';
import { blockApi } from '../../src/repositories/block/block.api';
import { eventApi } from '../../src/repositories/event/event.api';
import { type App, expect, phone, test } from '../fixtures';

/**
 * A string matches here as part of a heading and regardless of case, whereas `press` wants the
 * whole name. That matters for "Login" beside "Login with email and password", and for "Log in"
 * beside "Log in with Google".
 */
const heading = ({ page }: App, name: string | RegExp) => page.getByRole('heading', { name });
const press = ({ page }: App, name: string) => page.getByRole('button', { name, exact: true }).click();

/**
 * The form with the password appears only after the first button, and `fill` replaces an address
 * that is already in the field.
 */
async function logIn(app: App, name: string): Promise<void> {
  await press(app, 'Login with email and password');
  await app.page.getByLabel('Email address').fill(`${name}@sample.test`);
  await app.page.getByLabel('Password', { exact: true }).fill('sample-password');
  await press(app, 'Login');
}

/** A link as the page of a provider leads back with it: "/link-auth/anna/<one-time password>/<target>/<id>". */
async function loginLink(request: APIRequestContext, name: string, linkTarget: string, linkId = ''): Promise<string> {
  const params = { email: `${name}@sample.test`, linkTarget, linkId };
  // Without redirects the reply itself comes back, and its `location` header holds the link with
  // the fresh password. Following it would load the page instead.
  const reply = await request.get('/ext/google/login', { params, maxRedirects: 0 });
  // The slice drops the two characters "/#", so that callers can open the link with or without
  // them.
  return reply.headers()['location']!.slice('/#'.length);
}

test('links of older e-mails and bookmarks of older versions lead whoever is logged in to their screens', async ({ app }) => {
  const { page } = app;
  await app.signIn('anna');
  // Each row pairs an old address with the one that it must end at. The rows run in one session of
  // the app, one after the other.
  for (const [link, address] of [
    ['/link/anna/PAIR_CHAT/ben', /#\/inbox\/chat\/PAIR-anna-ben$/],
    ['/link/any/JOIN_ORG/expo', /#\/org\/expo\//],
    ['/link/anna/event_status/meeting0', /#\/agenda\/event\/meeting0$/],
    ['/link/anna/SUBSCRIPTION/', /#\/settings\/account$/],
    ['/app/ngx/org/expo/participants/list/speakers', /#\/org\/expo\/participants\/list\/speakers$/],
    ['/accept-event-two/meeting0/accept', /#\/agenda\/event\/meeting0$/],
    ['/account.html', /#\/settings\/bug-report$/],
  ] as const) {
    await app.open(`/#${link}`);
    // The link is passed as the message, so a failure tells which row it belongs to.
    await expect(page, link).toHaveURL(address);
    // Waiting for a heading lets the screen appear before the next row changes the address again.
    await page.getByRole('heading', { level: 1 }).first().waitFor();
  }
  // This link stands apart from the table because its result is a dialog and not just an address.
  await app.open('/#/modify-event-time/meeting2/');
  await expect(page.getByRole('dialog')).toBeVisible();
});

test('a link that would change something asks first, and names what', async ({ app, backend }) => {
  const { page } = app;
  await app.signIn('anna');
  await app.open('/link/anna/BLOCK/ben');
  await expect(heading(app, 'Block Ben Adeyami?')).toBeVisible();
  await press(app, 'Go Home');
  await expect(page).toHaveURL(/#\/org\//);
  // Declining must leave no trace in the backend, so the absence of the call is checked after the
  // user has left the question.
  expect(await backend.calls(blockApi.update)).toEqual([]);

  await app.open('/#/link/anna/EVENT_RSVP_YES/meeting0');
  await expect(heading(app, 'Accept the invitation to “Coffee at the loading dock”?')).toBeVisible();
  // Opening the link must not answer the invitation yet; the single call counted at the end comes
  // from the button.
  expect(await backend.calls(eventApi.rsvp)).toEqual([]);
  await press(app, 'Accept');
  // The part between the dots is left open, while the title, the answer and the place are fixed.
  await expect(page.locator('kiv-toast')).toHaveText(/Coffee at the loading dock\s*Accepted · .+ · Hall 3, gate 7/);
  await expect(page).toHaveURL(/#\/inbox\/chat\//);
  expect(await backend.calls(eventApi.rsvp)).toHaveLength(1);
});

test('a link waits for the login of its owner', async ({ app }) => {
  const { page } = app;
  // The name in the path says who owns the link, and the address in the query appears in the
  // message and later in the login form.
  const link = '/link/ben/PAIR_CHAT/anna?email=ben@sample.test';
  await app.signIn('anna');
  await app.open(link);
  await expect(heading(app, 'This link is for ben@sample.test, and you are logged in as anna@sample.test.')).toBeVisible();
  // Logging out must not lose the link: it has to survive the logout and the login of the other
  // user before the chat opens.
  await press(app, 'Log out');

  await expect(heading(app, 'Please log in to open this link.')).toBeVisible();
  await press(app, 'Log in');
  await expect(page.getByLabel('Email address')).toHaveValue('ben@sample.test');
  await logIn(app, 'ben');
  await expect(page).toHaveURL(/#\/inbox\/chat\/PAIR-anna-ben$/);
});

test('a link for everybody waits until a newcomer has signed up', async ({ app, backend, page }) => {
  await app.open('/link/any/JOIN_ORG/expo');
  await press(app, 'Sign up');
  await page.getByLabel('Email address').fill('ada@sample.test');
  await press(app, 'Sign up');
  await page.getByLabel('Password', { exact: true }).fill('engine');
  await press(app, 'Sign up');
  await heading(app, 'We have sent you an email!').waitFor();
  // Leaving for a plain file ends the running app, so the link from the mail has to work in a
  // fresh one, with the original target still known.
  await app.open('/favicon.svg');
  await app.open((await backend.newestMail()).link);
  await expect(heading(app, 'Join Sample Expo')).toBeVisible();
});

test('a one-time password logs in once, and leaves no trace', async ({ app, backend, request }) => {
  const { page } = app;
  const logged: string[] = [];
  // The listener is attached before the first screen opens and collects until the last line, so
  // the final check covers the whole test.
  page.on('console', (message) => logged.push(message.text()));
  const link = await loginLink(request, 'anna', 'PAIR_CHAT', 'ben');
  // Splitting "/link-auth/anna/<password>/PAIR_CHAT/ben" gives an empty string first, then
  // "link-auth" and "anna", so the password has index 3.
  const password = link.split('/')[3]!;
  await app.open(link);
  await expect(page).toHaveURL(/#\/inbox\/chat\/PAIR-anna-ben$/);
  // The current address alone would not be enough: an earlier history entry could still hold the
  // password, and Back would bring it up again.
  const history = await page.evaluate<string[]>('navigation.entries().map(({ url }) => url)');
  expect(history.filter((url) => url.includes(password))).toEqual([]);

  // Again, logged in, and logged out.
  await app.open(`/#${link}`);
  // The used password is sent a second time, but being refused does not matter to somebody who is
  // still logged in: the chat opens all the same.
  await expect.poll(() => backend.calls(oneTimeLoginApi.use)).toHaveLength(2);
  await expect(page).toHaveURL(/#\/inbox\/chat\/PAIR-anna-ben$/);
  await heading(app, 'Ben Adeyami').first().waitFor();
  // The login lives in the local storage. Clearing it and then leaving the page makes sure that
  // the next start knows of no user, in storage or in memory.
  await page.evaluate(() => localStorage.clear());
  await page.goto('/favicon.svg');
  // This time the link also carries the e-mail address, and the new link must arrive there and
  // still lead to the same chat.
  await app.open(`${link}&email=anna@sample.test`);
  await expect(heading(app, 'This link has already been used or has expired')).toBeVisible();
  await press(app, 'Send a new link');
  await heading(app, 'We have sent you an email!').waitFor();
  const mail = await backend.newestMail();
  expect(mail.to).toBe('anna@sample.test');
  await app.open(mail.link);
  await expect(page).toHaveURL(/#\/inbox\/chat\/PAIR-anna-ben$/);
  expect(logged.filter((it) => it.includes(password))).toEqual([]);
});

test('a link that the backend does not answer can be tried again, although its password is gone from the address', async ({
  app,
  backend,
  request,
}) => {
  const link = await loginLink(request, 'anna', 'PAIR_CHAT', 'ben');
  // The failure has to be in place before the link opens. It is meant for the first request, since
  // the second try is expected to succeed.
  await backend.control('fail', { path: oneTimeLoginApi.use.url, status: 500 });
  await app.open(link);
  await press(app, 'Try again');
  await expect(app.page).toHaveURL(/#\/inbox\/chat\/PAIR-anna-ben$/);
});

test('who was invited under another address chooses the one that others see', async ({ app, backend }) => {
  const { page } = app;
  await page.goto('/sample/');
  await page.locator('a[href*="validate="]').click();
  await expect(heading(app, 'Select your email address')).toBeVisible();
  await press(app, '#1 anna@work.test');
  await expect(page).toHaveURL(/#\/org\/expo\//);
  // The two tokens are new in each link, so only their type is checked. `preferAccountEmail` is
  // false because the user picks the address that is not the one of the account.
  const chosen = { accountId: 'anna', otp: expect.any(String), validate: expect.any(String), preferAccountEmail: false };
  expect(await backend.calls({ url: '/api/v1/auth/email-token/use' })).toMatchObject([{ body: chosen }]);
  await app.open('/#/settings/account');
  await expect(page.getByText('anna@work.test').first()).toBeVisible();
});

test.describe('on a phone', () => {
  test.use(phone);

  // The link is opened without "/m" and must still end at the phone's address, after a trip to the
  // provider's page and back.
  test('a provider leads back to the link that the user wants to open', async ({ app }) => {
    const { page } = app;
    await app.open('/#/link/anna/PAIR_CHAT/ben');
    await press(app, 'Log in');
    await press(app, 'Log in with Google');
    await press(app, 'Anna Wintermoor');
    await expect(page).toHaveURL(/#\/m\/inbox\/chat\/PAIR-anna-ben$/);
  });
});
