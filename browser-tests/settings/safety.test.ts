/*
 * Drives the settings pages in a browser against a sample backend and checks both what the page
 * shows and what the server holds afterwards. `backend.control` prepares a failure or changes
 * stored data before the action that is to meet it, while `backend.login`, `newestMail` and
 * `calls` look at the result from the server's side. Where a choice has to last, the page is
 * reloaded, so that the final check cannot be met by what the page still had in memory. Tests that
 * reload right after a save wait with `answersShown` first.
 */
import ICAL from 'ical.js';
import { SESSION_STORAGE_KEY } from '../../src/core/session/claims.api';
import { accountApi } from '../../src/repositories/account/account.api';
import { blockApi } from '../../src/repositories/block/block.api';
import { bugApi } from '../../src/repositories/bug-report/bug.api';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { violations } from '../accessibility';
import { answersShown, expect, pendingRequests, phone, test } from '../fixtures';

/**
 * A block update carries four lists. Tests spread this object and replace the one list they need,
 * so the other three are sent empty and change nothing.
 */
const nothing = { blockAccounts: [], unblockAccounts: [], blockProfiles: [], unblockProfiles: [] };

// Follows one form through its stages: the rules for the new password, the comparison with its
// repetition, the server's refusal of the old password, and a change that succeeds although its
// answer is an error.
test('a new password is judged while it is typed, and then logs in', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/settings/security');
  const submit = page.getByRole('button', { name: 'Change password' });
  await page.getByLabel('Old password').fill('wrong-password');
  // Labels match by substring and without regard to case, so without `exact` this would also find
  // "Repeat the new password".
  await page.getByLabel('New password', { exact: true }).fill('harbour');
  await expect(page.getByText('Password must contain a special character')).toBeVisible();
  // Only a space and more letters are added to "harbour", so it is the space that counts as the
  // special character.
  await page.getByLabel('New password', { exact: true }).fill('harbour lights');
  await expect(page.getByText('Password is strong')).toBeVisible();
  // One letter is missing. The new password itself is strong, so it is the difference between the
  // two fields that keeps the button disabled.
  await page.getByLabel('Repeat the new password').fill('harbour light');
  await expect(submit).toBeDisabled();
  await page.getByLabel('Repeat the new password').fill('harbour lights');
  await submit.click();
  await expect(page.getByRole('alert')).toHaveText('The old password is not correct.');

  await page.getByLabel('Old password').fill('sample-password');
  // Editing the field takes the old refusal away before anything is submitted again.
  await expect(page.getByRole('alert')).toBeHidden();
  // The server changes the password but answers with 504. The page has to report success all the
  // same, because the user would otherwise go on with a password that no longer works.
  await backend.control('fail', { path: accountApi.changePassword.url, isCarriedOut: true, status: 504 });
  await submit.click();
  await expect(page.getByText('Your password has been changed')).toBeVisible();
  await expect(page.getByLabel('Old password')).toHaveValue('');
  // Without a second argument the login uses the account's former password, which is now refused;
  // the next line shows that the new one is accepted.
  expect(await backend.login('anna')).toMatchObject({ reason: 'INVALID_PASSWORD' });
  expect(await backend.login('anna', 'harbour lights')).toMatchObject({ success: true });
  // The session of this page has to survive the change: after a reload it is still listed, and
  // exactly once.
  await page.reload();
  await expect(page.getByRole('listitem').filter({ hasText: 'This device' })).toHaveCount(1);
});

test('who has no password chooses one by a link', async ({ app, backend, page }) => {
  const passwords = { oldPassword: 'sample-password', newPassword: 'sample-password' };
  await backend.post(accountApi.changePassword, passwords, await backend.as('anna'));
  await app.signIn('anna');
  // The hash is removed after the sign-in and before the settings open, so the page loads for an
  // account without a password and offers the link instead of the form.
  await backend.control('change', { kind: 'password', id: 'anna', fields: { hash: null } });
  await app.open('/#/settings/security');
  await page.getByRole('button', { name: 'Send the link' }).click();
  await expect(page.getByRole('dialog')).toContainText('We have sent it to anna@sample.test.');
  await app.open((await backend.newestMail()).link);
  await page.getByLabel('Password', { exact: true }).fill('elderberry-9');
  await page.getByRole('button', { name: 'Change password' }).click();
  // Reaching the app shows that the new password was accepted. Without this wait, the login below
  // could reach the backend before the change does.
  await app.userButton.waitFor();
  expect(await backend.login('anna', 'elderberry-9')).toMatchObject({ success: true });
});

test('who is blocked cannot be added again until the block is lifted', async ({ app, backend, page }) => {
  // The block is made through the API before the app starts, so the test begins with exactly one
  // blocked contact and ends with an empty list.
  await backend.post(blockApi.update, { ...nothing, blockAccounts: ['ben'] }, await backend.as('anna'));
  await app.signIn('anna');
  await app.open('/#/create-chat');
  const chat = page.getByRole('dialog', { name: 'New chat' });
  // The search takes a name and an address in the form used by mail programs. The part before the
  // angle brackets must arrive in the "First name" field.
  await chat.getByRole('searchbox').fill('Ben <ben@sample.test>');
  await chat.getByRole('button', { name: 'Manually add contact' }).click();
  await expect(page.getByRole('textbox', { name: 'First name' })).toHaveValue('Ben');
  await page.getByRole('button', { name: 'Add contact', exact: true }).click();
  const openSettings = page.getByRole('button', { name: 'Open Settings' });
  // Dialog names match by substring, so "Ben" could fit more than one dialog. The button inside
  // picks the one that explains the block.
  await expect(page.getByRole('dialog', { name: 'Ben' }).filter({ has: openSettings })).toContainText('because you have blocked them');
  await openSettings.click();
  await expect(page).toHaveURL(/settings\/security/);
  await page.getByRole('button', { name: 'Unblock Ben Adeyami' }).click();
  await expect(page.getByText('Contact unblocked')).toBeVisible();
  await expect(page.getByText('You have not blocked anyone.')).toBeVisible();
});

test('a refused choice of e-mails is taken back', async ({ app, backend, page }) => {
  const pending = pendingRequests(page);
  await app.signIn('anna');
  await app.open('/#/settings/notification');
  await expect(page.getByRole('radio', { name: 'All notifications' })).toBeChecked();
  // Fails a single request: the first choice is refused and jumps back to "All notifications", the
  // same choice made again below is saved.
  await backend.control('fail', { path: accountApi.update.url, reason: 'FORBIDDEN' });
  await page.getByRole('radio', { name: 'None' }).click();
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('radio', { name: 'All notifications' })).toBeChecked();
  await page.getByRole('radio', { name: 'None' }).click();
  // A reload aborts requests that are still under way, so the save has to be answered first.
  await answersShown(page, pending);
  await page.reload();
  await expect(page.getByRole('radio', { name: 'None' })).toBeChecked();
});

test("the header's button opens what the user prefers", async ({ app, page }) => {
  const pending = pendingRequests(page);
  await app.signIn('anna');
  await app.open('/#/settings/notification');
  await page.getByRole('switch', { name: 'Open the inbox instead of a list over the page' }).click();
  await answersShown(page, pending);
  await page.reload();
  // The button keeps its name although the preference now makes it lead to the inbox, so the test
  // tells the two outcomes apart by the heading and the missing dialog.
  await page.getByRole('button', { name: 'Open chats popup' }).click();
  await expect(page.getByRole('heading', { name: 'Inbox', level: 1 })).toBeAttached();
  await expect(page.getByRole('dialog', { name: 'Chats' })).toBeHidden();
});

test('another account is connected, and disconnected again', async ({ app, backend, context, page }) => {
  await app.signIn('anna');
  // One failure would be used up by one request. With 1000 the list keeps failing until `tryAgain`
  // is called for the same endpoint.
  await backend.control('fail', { path: accountApi.listProviders.url, reason: 'FORBIDDEN', times: 1000 });
  await app.open('/#/settings/permission');
  const failure = page.getByText('Your connected accounts could not be loaded.');
  await failure.waitFor();
  await app.tryAgain(accountApi.listProviders);
  await expect(failure).toBeHidden();
  await page.getByRole('button', { name: 'Connect Google' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  await expect(page.getByRole('alert')).toHaveText('Choose at least one.');
  expect(await violations(page)).toEqual([]);
  await page.getByRole('checkbox', { name: 'My calendar' }).click();
  // The wait starts before the click, because the new tab could open before a later listener is
  // there.
  const opened = context.waitForEvent('page');
  await page.getByRole('button', { name: 'Continue' }).click();
  const provider = await opened;
  // Only the calendar was ticked, so `contact` must be false and `calendar` true.
  expect(provider.url()).toContain('/ext/google/login?contact=false&calendar=true&incremental=true');
  await provider.getByRole('button', { name: 'Allow' }).click();

  const disconnect = page.getByRole('button', { name: 'Disconnect' });
  await disconnect.click();
  // The button that confirms has the same name as the one that opened the dialog, so the search is
  // limited to the dialog.
  await page.getByRole('dialog').getByRole('button', { name: 'Disconnect' }).click();
  await expect(disconnect).toBeHidden();
});

test('testers see the edition of another agency, and the general one again', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/settings/beta-features');
  const edition = page.getByLabel('Agency edition');
  await edition.fill('nobody');
  await edition.press('Enter');
  await expect(page.getByRole('alert')).toHaveText('This agency has no edition of its own.');
  for (const agencyId of ['townway', '']) {
    await edition.fill(agencyId);
    // Enter reloads the page. Waiting and pressing start together, since a `load` event that fires
    // before the wait begins would be missed.
    await Promise.all([page.waitForEvent('load'), edition.press('Enter')]);
    await expect(edition).toHaveValue(agencyId);
  }
});

test('the colours change at once, and stay', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/settings/color-theme');
  await page.getByRole('radio', { name: 'Dark Schema' }).click();
  // Checked once before the reload, for the immediate effect, and once after it, for the stored
  // choice.
  await expect(page.locator('body')).toHaveClass(/kiv-dark-theme/);
  await page.reload();
  await expect(page.getByRole('radio', { name: 'Dark Schema' })).toBeChecked();
  await expect(page.locator('body')).toHaveClass(/kiv-dark-theme/);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('everything can be larger or smaller, from the first screen on and when the phone is turned', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/m/settings/color-theme');
    // `innerWidth` counts CSS pixels: the larger everything is drawn, the fewer fit on the same
    // screen. "Large" leaves 350 of 390, a factor of about 1.11.
    const width = () => page.evaluate(() => innerWidth);
    for (const [size, expected] of [
      ['Extra small', 429],
      ['Small', 409],
      ['Standard', 390],
      ['Large', 350],
    ] as const) {
      await page.getByRole('radio', { name: size, exact: true }).tap();
      await expect.poll(width).toBe(expected);
    }
    await page.reload();
    await expect(page.getByRole('radio', { name: 'Large' })).toBeChecked();
    // Read once and without polling: as soon as the stored choice is shown, the width must already
    // be right.
    expect(await width()).toBe(350);
    // The sides of the screen are swapped. The factor has to stay the same, and 844 divided by
    // about 1.11 gives 759.
    await page.setViewportSize({ width: 844, height: 390 });
    await expect.poll(width).toBe(759);
  });
});

test("the copied address is that of the user's calendar", async ({ app, context, page, request }) => {
  // Without these permissions the page could not read the clipboard below.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await app.signIn('anna');
  await app.open('/#/settings/beta-features');
  await page.getByRole('button', { name: 'Copy address' }).click();
  await expect(page.getByText('Link copied')).toBeVisible();
  // `request` does not share the page's cookies or storage, so the address alone must be enough to
  // get the calendar.
  const file = await (await request.get(await page.evaluate(() => navigator.clipboard.readText()))).text();
  expect(new ICAL.Component(ICAL.parse(file)).getAllSubcomponents('vevent').length).toBeGreaterThan(1);
});

// Lets passwords, chat messages, a session token and a calendar address pass through the page,
// then searches the report for them. The sign-in uses the form so that the password is typed in
// the page that writes the log.
test('a bug report keeps its text until it is sent, and contains no secret and no message', async ({ app, backend, page }) => {
  await app.open('/#/ngx-signin/login/password?email=anna@sample.test');
  await page.getByLabel('Password', { exact: true }).fill('sample-password');
  await page.getByRole('button', { name: 'Login', exact: true }).click();
  await app.userButton.waitFor();

  // The log begins anew with each page load, so everything from here on happens in one page.
  const go = (place: string) => page.evaluate((hash) => void (location.hash = hash), place);
  await go('/inbox/chat/PAIR-anna-ben');
  // The first message meets an error and the second does not, so message texts pass through both
  // outcomes.
  await backend.control('fail', { path: chatApi.addBlurb.url, status: 500 });
  for (const text of ['The first cranberry', 'The second cranberry']) {
    await page.getByRole('main').getByRole('textbox').fill(text);
    await page.keyboard.press('Enter');
  }
  await go('/settings/security');
  await page.getByLabel('Old password').fill('sample-password');
  for (const label of ['New password', 'Repeat the new password']) await page.getByLabel(label, { exact: true }).fill('elderberry-9');
  await backend.control('fail', { path: accountApi.changePassword.url, status: 500 });
  await page.getByRole('button', { name: 'Change password' }).click();
  // The failed change has to be handled before the page is left, or it might be missing from the
  // log.
  await page.getByRole('alert').waitFor();
  await go('/settings/beta-features');
  await page.getByRole('button', { name: 'Discard' }).click();
  // `inputValue` does not wait for content, so the field must have at least one character first.
  await expect(page.getByLabel('Your calendar address')).toHaveValue(/./);
  const calendar = await page.getByLabel('Your calendar address').inputValue();
  await go('/settings/bug-report');

  const note = page.getByLabel('Short error description');
  await note.fill('The chat is slow');
  // The first attempt fails and the text has to stay in the field; the second attempt sends it
  // without typing it again.
  await backend.control('fail', { path: bugApi.report.url, status: 500 });
  await page.getByRole('button', { name: 'Report issue' }).click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(note).toHaveValue('The chat is slow');
  await page.getByRole('button', { name: 'Report issue' }).click();
  await expect(page.getByText('Your bug report has been sent, thank you.')).toBeVisible();

  // Turning the whole body into one string lets the search reach nested fields too. The last call
  // is the one that succeeded.
  const report = JSON.stringify((await backend.calls(bugApi.report)).at(-1)?.body);
  // Shows that the report does contain the log of what was clicked. Otherwise an empty report
  // would pass the check below.
  expect(report).toContain('Change password');
  const { jwt } = JSON.parse((await page.evaluate((key) => localStorage.getItem(key), SESSION_STORAGE_KEY)) ?? '');
  // The middle part of the token is listed separately, in case a report holds it without the rest,
  // and so is the next-to-last segment of the calendar address. "cranberry" covers both messages.
  const secrets = ['sample-password', 'elderberry', 'cranberry', jwt, jwt.split('.')[1], calendar.split('/').at(-2)];
  // Comparing the list of what was found with an empty one makes a failure name the texts that got
  // into the report.
  expect(secrets.filter((secret) => report.includes(secret))).toEqual([]);
});
