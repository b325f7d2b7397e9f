/*
 * Drives the account settings in a real browser against the sample backend: name, picture,
 * addresses, plan, card, events, notifications and language. The tests sign in as Anna, act
 * through labels and roles as a user would, and look at the result on the page, in the newest mail
 * or in the calls that the backend recorded. Where the backend has to misbehave or change behind
 * the app's back, the test arranges that before the step that meets it. leaveOpenEvent brings two
 * of the tests to the same starting point, with a notice still open.
 */
import { accountApi } from '../../src/repositories/account/account.api';
import { type App, expect, phone, test } from '../fixtures';

/**
 * Kept in memory, so that the upload needs no file on disk. Both uploads below send these same
 * bytes under different names.
 */
const png = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64');

test('names, picture and work change in all places, and a refused change is not lost', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/settings/account');
  const name = page.getByLabel('Last name');
  await expect(name).toHaveValue('Wintermoor');
  const save = page.locator('form', { has: name }).getByRole('button', { name: 'Save' });
  await expect(save).toBeDisabled();
  // Has to be set up before the click on Save. It refuses one request: the second click below
  // sends the same text and succeeds.
  await backend.control('fail', { path: accountApi.update.url, reason: 'FORBIDDEN' });
  await name.fill('Winter');
  await save.click();
  await expect(page.getByRole('alert')).toBeVisible();
  // The refused text must still be in the field, since the second Save relies on it and nothing is
  // typed again.
  await expect(name).toHaveValue('Winter');
  await save.click();
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();
  await expect(save).toBeDisabled();
  // A button that becomes disabled can lose the focus, which would throw keyboard users back to
  // the start of the page.
  await expect(save).toBeFocused();

  const picture = page.locator('kiv-account-photo img');
  // Holds the address of the picture from the round before. The second upload has to yield a
  // different one although its bytes are the same; otherwise a browser could go on showing a
  // cached picture.
  let former = '';
  for (const name of ['me.png', 'again.png']) {
    await page.getByLabel('Your picture').setInputFiles({ name, mimeType: 'image/png', buffer: png });
    await expect(page.getByText('Saved', { exact: true })).toBeVisible(); // only for three seconds
    await expect(picture).toHaveAttribute('src', /\/storage\/public\//);
    await expect(picture).not.toHaveAttribute('src', former);
    former = (await picture.getAttribute('src'))!;
  }
  await page.getByRole('button', { name: 'Remove file' }).click();
  await page.getByRole('dialog', { name: 'Delete this picture?' }).getByRole('button', { name: 'Cancel' }).click();
  // Cancel must leave the second picture in place, so its address is compared with the last one
  // stored.
  await expect(picture).toHaveAttribute('src', former);
  await page.getByLabel('Country').click();
  await page.getByRole('option', { name: 'Portugal' }).click();
  await page.locator('form', { hasText: 'Country' }).getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();
  await app.open('/#/org/expo/participants/participant/annaPrf');
  await expect(page.getByRole('heading', { name: 'Anna Winter' })).toBeVisible();
  await expect(page.getByText('Portugal')).toBeVisible();
});

test('another address is added by its link, and becomes the primary one', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/settings/account');
  const field = page.getByLabel('Add another email address');
  // Without exact, the name would match as a substring, and other buttons whose name contains
  // "Add" would be found too.
  const add = page.getByRole('button', { name: 'Add', exact: true });
  await field.fill('ben@sample.test');
  await add.click();
  await expect(page.getByText('This email address belongs to another account.')).toBeVisible();
  await field.fill('anna@home.test');
  await expect(page.getByText('This email address belongs to another account.')).toBeHidden();
  await add.click();
  const sent = page.getByText('We have sent a link to anna@home.test.');
  await expect(sent).toBeVisible();

  // Read after the page has confirmed the sending; earlier, the newest mail could still be another
  // one.
  const { link } = await backend.newestMail();
  // A second tab of the same context shares cookies and storage with the first, as when a user
  // opens the mail in the same browser. The first tab is not reloaded, and must show the new
  // address by itself.
  const mailTab = await page.context().newPage();
  await mailTab.goto(link!);
  const row = page.getByRole('listitem').filter({ hasText: 'anna@home.test' });
  await row.waitFor();
  await expect(sent).toBeHidden();
  await mailTab.close();
  await row.getByRole('button', { name: 'Make primary' }).click();
  await expect(row).toContainText('Primary');
  await page.getByRole('button', { name: 'Remove address' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Remove address' }).click();
  await expect(page.getByRole('listitem').filter({ hasText: 'anna@sample.test' })).toBeHidden();
  // The reload shows that the choice was stored by the backend and does not just live in the page.
  await page.reload();
  await expect(row).toContainText('Primary');
});

test('the plan and the card change after a question, and the account can be given up', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/settings/account');
  await page.getByRole('radio', { name: /Team/ }).click();
  // Locators are evaluated anew at each use, so "question" stands for whichever dialog is open:
  // first the one about the plan, later those for removing and adding a card.
  const [question, change] = [page.getByRole('dialog'), page.getByRole('button', { name: 'Change plan' })];
  await page.getByLabel('Promotion code').fill('NONE');
  await change.click();
  await expect(question).toContainText('Business Mivora ends at once, although it is paid until');
  await question.getByRole('button', { name: 'Cancel' }).click();
  // The next click on the button needs the dialog to be gone, as a modal one would cover it.
  await expect(question).toHaveCount(0);
  await change.click();
  await question.getByRole('button', { name: 'Change plan' }).click();
  await expect(page.getByText('This promotion code does not exist.')).toBeVisible();
  await page.getByLabel('Promotion code').fill('WELCOME');
  await change.click();
  await question.getByRole('button', { name: 'Change plan' }).click();
  await expect(change).toBeHidden();
  await expect(page.getByRole('radio', { name: /Team Mivora Until/ })).toBeChecked();

  await page.getByRole('button', { name: 'Remove', exact: true }).click();
  await question.getByRole('button', { name: 'Remove' }).click();
  await expect(page.getByText('No credit card on file')).toBeVisible();
  await page.locator('kiv-account-billing').getByRole('button', { name: 'Add' }).click();
  const add = question.getByRole('button', { name: 'Add' });
  await expect(add).toBeDisabled();
  // A well-known test number for a declined card. The dialog stays open after the refusal, so the
  // next number is typed into the same field.
  await question.getByLabel('Card number').fill('4000 0000 0000 0002');
  await add.click();
  await expect(question.getByRole('alert')).toHaveText('Your card was declined.');
  await question.getByLabel('Card number').fill('4242 4242 4242 5556');
  await add.click();
  await expect(page.getByText('Card ending in 5556')).toBeVisible();

  await page.getByRole('button', { name: 'Delete account permanently' }).click();
  await expect(page.getByRole('dialog')).toContainText('We sent you an email to confirm your request');
  await page.getByRole('button', { name: 'OK' }).click();
  // Confirming in the app merely sends a mail; this test ends before its link is used.
  expect(await backend.newestMail()).toMatchObject({ to: 'anna@sample.test', subject: 'Delete your account?' });
});

test('an event can be left', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/settings/organization');
  await page.getByRole('button', { name: 'Leave Harbour Summit' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Leave' }).click();
  await expect(page.getByRole('button', { name: 'Leave Harbour Summit' })).toBeHidden();

  // Whoever leaves the event that they are in comes to another that is open.
  await page.getByRole('button', { name: 'Leave Sample Expo' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Leave' }).click();
  const left = page.getByRole('dialog', { name: 'You have left Sample Expo' });
  await expect(left).toContainText('You are now in Kerbside Forum');
  await left.getByRole('button', { name: 'OK' }).click();
  await expect(page).toHaveURL(/org\/forum/);
});

/** Anna leaves the event that she is in, and has the notice of it before her. */
async function leaveOpenEvent(app: App): Promise<void> {
  const { page } = app;
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  // Waiting for the heading makes sure that the event has been entered before the settings open,
  // as leaving it is a different case from leaving an event that one is not in.
  await page.getByRole('heading', { name: 'Programme' }).waitFor();
  await app.open('/#/settings/organization');
  await page.getByRole('button', { name: 'Leave Sample Expo' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Leave' }).click();
  await page.getByRole('dialog', { name: 'You have left Sample Expo' }).waitFor();
}

test('the app starts anew in another event also if Back closes the notice of having left one', async ({ app, page }) => {
  await leaveOpenEvent(app);
  // Back closes the notice without its OK button, and the app must still move on to the other
  // event.
  await page.goBack();
  await expect(page).toHaveURL(/org\/forum/);
});

test('an invitation leads back into an event although the notice of having left it is still open', async ({ app, page }) => {
  await app.open('/sample/');
  // Fetched before signing in, because afterwards the notice has to stay open until the invitation
  // itself is opened.
  const invitation = await page.getByRole('link', { name: 'ORG_INVITE', exact: true }).getAttribute('href');
  await leaveOpenEvent(app);
  await app.open(invitation!);
  await app.skipQuestions();
  await expect(page).toHaveURL(/org\/expo\/program/);
});

test('arrow keys lead through the settings, and change nothing before the user has decided', async ({ app, backend, page }) => {
  const radio = (name: string) => page.getByRole('radio', { name });
  await app.signIn('anna');
  await app.open('/#/settings/notification');
  await radio('All notifications').press('ArrowUp');
  await expect(radio('None')).toBeFocused();
  // The arrow moves the focus alone; Space then makes the choice. Were the arrow to choose at
  // once, passing over options would save each of them.
  await expect(radio('None')).not.toBeChecked();
  await page.keyboard.press('Space');
  await expect(radio('None')).toBeChecked();
  // Polls, because the request may arrive after the radio button is already checked.
  await expect.poll(() => backend.calls(accountApi.update)).toHaveLength(1);

  // Changing the hash keeps the page loaded, so the app goes on running.
  await page.evaluate(() => (location.hash = '/settings/language'));
  await radio('English').press('ArrowDown');
  await page.keyboard.press('ArrowDown');
  await expect(radio('Français')).toBeChecked();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Language');
  // Still the one call from the notifications: two arrow presses have selected French, but nothing
  // has been sent, and the heading is still English.
  expect((await backend.calls(accountApi.update)).map(({ body }) => body)).toEqual([{ wantEmail: 'WantEmail.NONE' }]);
  await page.getByRole('button', { name: 'Change language' }).waitFor(); // before, there is nothing that Enter could press
  await page.keyboard.press('Enter');
  await expect(page.locator('html')).toHaveAttribute('lang', /^fr/);
});

test('a language that was chosen on another device is offered, and comes with the next page load', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/settings/account');
  await expect(page).toHaveTitle(/^\(\d/); // the number of unread chats comes when the start is over
  // Sent directly to the backend in Anna's name, so that the open page knows nothing of it yet.
  await backend.post(accountApi.update, { locale: 'DE_DE' }, await backend.as('anna'));
  await app.open('/#/settings/security'); // the next answers bring the news
  await page.getByRole('dialog', { name: 'Your language has changed' }).getByRole('button', { name: 'Reload' }).click();
  await expect(page.locator('html')).toHaveAttribute('lang', /^de/);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the list leads to each page and back, and the language changes everywhere', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/m/settings/list');
    await page.getByRole('button', { name: 'Language' }).click();
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Language');
    await page.getByRole('radio', { name: 'Deutsch' }).click();
    await page.getByRole('button', { name: 'Change language' }).click();
    await expect(page.locator('html')).toHaveAttribute('lang', /^de/);
    await expect(page.getByRole('radio', { name: 'Deutsch' })).toBeChecked();
    await page.getByRole('button', { name: 'Zurück' }).click();
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Einstellungen');
  });
});
