/*
 * Tests how people without a session get into an event: as a visitor who registers, as a
 * subscriber known by e-mail address, with a ticket number, or with a join code. The helpers take
 * the `App` fixture and work on its page, and the dialog's one field serves for e-mail addresses
 * and ticket numbers alike. The first two tests run on a desktop and on a phone, and finish when
 * the address shows the onboarding of the event. Failures are registered just before the step that
 * should meet them.
 */
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { ticketAccessApi } from '../../src/repositories/ticket/ticket-access.api';
import { violations } from '../accessibility';
import { type App, expect, phone, test } from '../fixtures';

/**
 * Returns a locator and waits for nothing itself; callers add `waitFor` or an expectation.
 */
const heading = ({ page }: App, name: string) => page.getByRole('heading', { name, level: 1 });

/**
 * Submits whatever it is given, which is also how malformed addresses and ticket numbers are
 * tried.
 */
async function enterEmail({ page }: App, email: string): Promise<void> {
  await page.getByLabel('Email address').fill(email);
  await page.getByRole('button', { name: 'Continue' }).click();
}

/** Of the dialog. */
async function edges({ page }: App) {
  const { y, width, height } = (await page.getByRole('dialog').boundingBox())!;
  // The top is reduced to a yes or no because it depends on how tall the content is. A dialog with
  // `y` 300 and height 544 gives `isBelowEvent` true and `bottom` 844, the lower edge of the
  // phone's screen.
  return { isBelowEvent: y > 200, width, bottom: y + height };
}

for (const [device, options] of Object.entries({ 'a desktop': {}, 'a phone': phone }))
  test.describe(`on ${device}`, () => {
    test.use(options);

    test('visitors register from their visit, also twice in a row', async ({ app, backend, page }) => {
      // A low window, in which the dialog still has to show its last link without scrolling.
      if (device === 'a desktop') await page.setViewportSize({ width: 1366, height: 700 });
      await app.visit();
      const session = heading(app, 'Programme');
      await session.waitFor();
      // The second round starts from the closed dialog of the first and must again ask for an
      // address. The newest mail then has to go to the second one.
      for (const email of ['ada@sample.test', 'bea@sample.test']) {
        await page.getByRole('button', { name: 'Participate' }).first().click();
        await heading(app, 'Join Sample Expo').waitFor();
        // A ratio of 1 asks for the whole link; by default a single visible pixel would do.
        await expect(page.getByRole('dialog').getByRole('link', { name: 'Privacy policy' })).toBeInViewport({ ratio: 1 });
        // Polled, because the dialog may not have reached its final position when it is first
        // measured.
        if (device === 'a phone') await expect.poll(() => edges(app)).toEqual({ isBelowEvent: true, width: 390, bottom: 844 });
        await enterEmail(app, email);
        await expect(heading(app, 'We have sent you an email!')).toBeVisible();
        await page.getByRole('button', { name: 'Close', exact: true }).click();
        await expect(page.getByRole('dialog')).toBeHidden();
      }
      expect(await backend.newestMail()).toMatchObject({ to: 'bea@sample.test' });
      // Leaves the app for a plain picture, so that the link starts it afresh as it would from a
      // mail program.
      await app.open('/favicon.svg');
      await app.open((await backend.newestMail()).link);
      await expect(page).toHaveURL(/onboarding\?orgId=expo/);
    });

    test('a subscriber enters an event by the e-mail address, and somebody else does not', async ({ app, backend, page }) => {
      await app.open('/go/summit');
      await enterEmail(app, 'nina@sample.test');
      await expect(page.getByRole('alert')).toHaveText('No valid subscription found for nina@sample.test. Please try again!');

      await backend.control('fail', { path: ticketAccessApi.sendListEmail.url, status: 500 });
      await enterEmail(app, 'ben@sample.test');
      await expect(page.getByRole('alert')).toContainText('An internal error occurred');
      // The failure is used up, so entering the same address again in the same dialog must
      // succeed.
      await enterEmail(app, 'ben@sample.test');
      await heading(app, 'We have found your ticket, and sent you an email!').waitFor();

      await page.getByRole('button', { name: 'Login with email and password' }).click();
      await page.getByLabel('Password', { exact: true }).fill('sample-password');
      await page.getByRole('button', { name: 'Login', exact: true }).click();
      await expect(page).toHaveURL(/onboarding\?orgId=summit/);
    });
  });

test('a visitor enters with the number of a ticket that has no name', async ({ app, page }) => {
  await app.visit();
  await page.getByRole('button', { name: 'Register' }).click();
  // Has an @ but no top-level domain, so it is refused as an e-mail. The next entry has no @ and
  // is taken as a ticket number.
  await enterEmail(app, 'ada@sample');
  await expect(page.getByRole('dialog')).toContainText('Not a valid email');
  await enterEmail(app, 't1007');
  await page.getByRole('button', { name: 'Start into event' }).click();
  await expect(heading(app, 'Who is the ticket for?')).toBeVisible();
});

test('the page for subscribers shows the tabs and the picture of the event', async ({ app, backend, page }) => {
  await backend.control('change', { kind: 'event', id: 'summit', fields: { background: '/sample/media/photos/hall.jpg' } });
  const refused: string[] = [];
  // Registered before the page opens, so that no early response is missed. The `&&` adds an
  // address only when its status is 401.
  page.on('response', (response) => response.status() === 401 && refused.push(response.url()));
  // Waiting starts before the page is opened, since the picture may arrive while the headings are
  // still being checked.
  const picture = page.waitForResponse(/photos\/hall\.jpg/);
  await app.open('/go/summit');
  await heading(app, 'Join Harbour Summit').waitFor();
  const scene = page.locator('kiv-event-scene');
  await expect(scene).toContainText('Harbour Summit');
  await expect(scene).toContainText('Exhibitors');
  await expect(scene).not.toContainText('Log in');
  expect((await picture).ok()).toBe(true);
  // Nobody is logged in here, so the page must not ask for anything that needs a session.
  expect(refused).toEqual([]);
});

test('a join code leads from one event into another, and a wrong one says so', async ({ app, backend, page }) => {
  const code = { orgId: 'summit', conferenceCode: 'HARBOUR', personalCodeLength: 8 };
  // The code is stored in capitals and entered below in small letters, so the comparison must
  // ignore case.
  await backend.post(organizationApi.updateCode, code, await backend.as('olga'));
  await backend.control('change', { kind: 'event', id: 'summit', fields: { isPublic: false } });
  await app.signIn('vera');
  await app.open();
  await page.getByRole('button', { name: 'Sample Expo' }).click();
  await page.getByRole('button', { name: 'Enter join code' }).click();
  const field = page.getByLabel('Join code');
  await expect(field).toBeFocused();
  // One letter is missing. The message has to repeat what was typed, so that the user can see the
  // slip.
  await field.fill('habour');
  await field.press('Enter');
  await expect(page.getByRole('alert')).toContainText('There is no event with the code “habour”');
  await field.fill('harbour');
  await field.press('Enter');
  await heading(app, 'Your code was found').waitFor();
  await expect(page.getByRole('radio', { name: 'Harbour Summit' })).toBeVisible();
  expect(await violations(page)).toEqual([]);
  // "Join" alone would also match "Enter join code", because names match by substring.
  await page.getByRole('button', { name: 'Join', exact: true }).click();
  await expect(page).toHaveURL(/onboarding\?orgId=summit/);
});
