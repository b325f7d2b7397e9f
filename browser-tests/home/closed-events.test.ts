/*
 * Checks what people see of an event they cannot enter, because it is not open yet, disabled or
 * without them as members, and which ways lead on from there. `backend.control` changes the data
 * before the sign-in where the first screen depends on it, and with the page open where the page
 * has to react by itself. The addresses are hash routes, so setting another hash changes the
 * screen within the running app.
 */
import { DAY } from '../../src/core/time/time-units';
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { violations } from '../accessibility';
import { clock, expect, phone, test } from '../fixtures';

/**
 * Counts from the clock of the fixtures, so the event stays closed for the whole test.
 */
const tomorrow = { openingDate: { general: clock.now() + DAY } };
/**
 * Zero is the start of 1970, so the opening is long past.
 */
const open = { openingDate: { general: 0 } };

// Both devices run the same two tests; the routes of phones start with `/m`.
for (const [device, options, address] of [
  ['desktop', {}, '/#/org/expo/program/list'],
  ['phone', phone, '/#/m/org/expo/program/list'],
] as const)
  test.describe(`on a ${device}`, () => {
    test.use(options);

    test('says when an event opens, and shows its programme as soon as it has', async ({ app, backend, page }) => {
      await app.signIn('anna');
      await app.open(address);
      await page.getByRole('article').first().waitFor();
      await app.open(address.replace('expo', 'summit'));
      await expect(page.getByRole('heading', { level: 1, name: 'This event has not opened yet' })).toBeVisible();
      await expect(page.getByText('It opens for you on')).toBeVisible();

      // The page is already open and the test does not navigate again, so it has to notice the
      // opening by itself.
      await backend.control('change', { kind: 'event', id: 'summit', fields: open });
      await expect(page.getByText('Network is now open!')).toBeVisible();
      // `org/summit/closed-down` does not match but `org/summit/program/list` does, so this waits
      // until the notice is left.
      await page.waitForURL(/org\/summit\/(?!closed-down)/);
      await expect(page.getByRole('article').first()).toBeVisible();
    });

    test('Back leaves an event that is closed', async ({ app, page }) => {
      await app.signIn('anna');
      await app.open(address);
      await page.getByRole('article').first().waitFor();
      await app.open(address.replace('expo', 'summit'));
      await expect(page.getByRole('heading', { level: 1, name: 'This event has not opened yet' })).toBeVisible();
      // A single step has to reach the expo. If the notice added a history entry of its own, Back
      // would end at the summit again.
      await page.goBack();
      await expect(page).toHaveURL(address);
    });
  });

test('shows outsiders the ways into an event before it opens', async ({ app, page }) => {
  await app.signIn('dora');
  await app.open('/#/org/summit/program/list');
  await expect(page.getByRole('heading', { level: 1, name: 'This event has not opened yet' })).toBeVisible();
  await expect(page.getByText('To join, you need an invitation or a join code.')).toBeVisible();
  // `toBeHidden` also passes while nothing has loaded, so it has to follow the texts that prove
  // the screen is there.
  await expect(page.getByText('It opens for you on')).toBeHidden();

  // This one sells tickets.
  await app.open('/#/org/expo/program/list');
  await page.getByRole('button', { name: 'Choose ticket' }).click();
  await expect(page).toHaveURL(/ngx-shop\/expo/);
  await expect(page.getByRole('button', { name: 'Add a ticket: Three days' })).toBeVisible();
});

test('leads from a closed event to the others', async ({ app }) => {
  const { page } = app;
  await app.signIn('anna');
  await app.open('/#/org/closed/home');
  await expect(page.getByRole('heading', { level: 1, name: 'This network has been disabled' })).toBeVisible();
  await page.getByRole('button', { name: 'Choose another event' }).click();
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^Sample Expo/ })
    .click();
  await page.waitForURL(/org\/expo/);
  await expect(page.getByText('Network is now open!')).toBeHidden();
});

test('lets exhibitors prepare their page before the event opens, and then tells them when that is', async ({ app, backend }) => {
  const { page } = app;
  // Set before the sign-in, so that the programme is closed from the start and its address leads
  // to the exhibitor's page.
  await backend.control('change', { kind: 'event', id: 'expo', fields: tomorrow });
  await app.signIn('vera');
  await app.open('/#/org/expo/program/list');
  await page.waitForURL(/vendor\/.+\/exhibitor0/);
  await page.getByRole('button', { name: 'More actions for Lane van', exact: true }).click();
  await page.getByRole('menuitem', { name: 'Edit' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Quayline');
  await expect(page.getByText('The programme could not be loaded.')).toBeHidden();

  // The same address as before, but this time it has to show the opening date.
  await page.evaluate(() => (location.hash = '/org/expo/program/list'));
  await expect(page.getByText('It opens for you on')).toBeVisible();
});

test('whoever is removed from an event is told so, starts in another one, and comes back to the same screen by joining', async ({
  app,
  backend,
}) => {
  const { page } = app;
  const title = page.getByRole('heading', { level: 1 });
  // Gives `anna` another event to start in once the expo is closed to her.
  await backend.control('change', { kind: 'event', id: 'summit', fields: open });
  await app.signIn('anna');
  await app.open('/#/org/expo/vendor/exibitors');
  await expect(title).toHaveText('Exhibitors');
  // Sent as `olga` and outside the page, which has to show the removal without being loaded again.
  await backend.post(orgProfileApi.adminRemove, { orgId: 'expo', profileId: 'annaPrf' }, await backend.as('olga'));
  await expect(title).toHaveText('You are not a member of this network');
  expect(await violations(page)).toEqual([]);

  // Leaves the app for a plain file, so that the next line really starts it anew. A mere change of
  // the hash would keep its state.
  await app.open('/favicon.svg');
  await app.open();
  await expect(page).toHaveURL(/org\/summit\/program/);

  // The address she was removed from; joining has to end there and not on some start screen.
  await page.evaluate(() => (location.hash = '/org/expo/vendor/exibitors'));
  await page.getByRole('button', { name: 'Enter join code' }).click();
  await page.getByLabel('Join code').fill('expo');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Join', exact: true }).click();
  await app.skipQuestions();
  await expect(title).toHaveText('Exhibitors');
});

test('exhibitors who do not take part in an event edit their page there, and see nothing else', async ({ app, backend, page }) => {
  const title = page.getByRole('heading', { level: 1 });
  await backend.control('change', { kind: 'exhibitor', id: 'exhibitor2', fields: { admins: ['dora'] } });
  await app.signIn('dora');
  await app.open('/#/org/expo/program/list');
  await expect(title).toHaveText('You are not a member of this network');
  // Without `exact`, names match by substring, and `Tessavo Edit company profile` would fit as
  // well.
  await page.getByRole('button', { name: 'Edit company profile', exact: true }).click();
  await expect(page).toHaveURL(/ngx-form\//);
  await page.goBack();
  await page.getByRole('button', { name: 'Tessavo Edit company profile' }).click();
  await expect(title).toHaveText('Tessavo');
  await expect(page.getByRole('button', { name: /^Edit/ }).last()).toBeVisible();
});
