/*
 * Checks the frame around the console's pages: navigation, addresses, the way back, and who is let
 * in. Rights and existence of an event are changed in the backend while a page is open, and the
 * page has to react without help from the test. Other tests come from outside, by signed links or
 * help links, and must end on the right page or on a message that fits. On a phone, the start page
 * takes the place of the visible menus, and a request is held back to compare the layout before
 * and after its answer.
 */
import { Tokens } from '../../sample-backend/server/tokens';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { expect, phone, test } from '../fixtures';

/**
 * Level 1 limits the match to the title of a page, since links and smaller headings can have the
 * same name.
 */
const heading = (name: string) => ({ name, level: 1 });

test('organisers move through the console, also back and after a reload, until their rights end', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/home');
  await page.getByRole('navigation', { name: 'Event', exact: true }).getByRole('link', { name: 'Administration' }).click();
  const pages = page.getByRole('navigation', { name: 'General' });
  const areas = page.getByRole('navigation', { name: 'Administration' });
  await expect(page.getByRole('heading', heading('General'))).toBeVisible();
  await pages.getByRole('link', { name: 'Access' }).click();
  await page.waitForURL(/general\/access/);
  await expect(page).toHaveTitle(/General – Access/);
  await areas.getByRole('link', { name: 'Rooms & Formats' }).click();
  await expect(page.getByRole('heading', heading('Rooms & Formats'))).toBeVisible();
  // Going back leads from Rooms & Formats to Access, and the reload then has to find that page
  // again from the address alone.
  await page.goBack();
  await page.reload();
  await expect(pages.getByRole('link', { name: 'Access' })).toHaveAttribute('aria-current', 'page');

  // The new list of organisers replaces the old one and no longer contains Olga. The test does not
  // navigate, so the page itself must leave for the event's home.
  await backend.control('change', { kind: 'event', id: 'expo', fields: { admins: ['agnes'] } });
  await page.waitForURL(/expo\/home/);
  await expect(areas).toBeHidden();
});

test('organisers learn that their event has been deleted', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/general/settings');
  // An unsaved change is on the page when the event goes. The message has to appear all the same.
  await page.getByLabel('Event name').first().fill('Unsaved');
  await backend.control('change', { kind: 'event', id: 'expo', fields: null });
  await expect(page.getByText('This event no longer exists.')).toBeVisible();
  // A deleted event also means that Olga is no organiser of it, but the page may give just the one
  // reason that explains it.
  await expect(page.getByText(/^Only the organisers/)).toBeHidden();
});

test('nobody else enters, and event configuration is for platform administrators', async ({ app, page }) => {
  const sources: string[] = [];
  // Collects the requests that ask for the event with `"source":true` in their body. The listener
  // is set before the sign-in so that none is missed.
  page.on('request', (request) => request.postData()?.includes('"source":true') && sources.push(request.url()));
  await app.signIn('anna');
  await app.open('/#/org/expo/admin/general/settings');
  await page.waitForURL(/expo\/home/);
  // Being sent away is not enough: the page may not even have asked for the organisers' version of
  // the event on Anna's behalf.
  expect(sources).toEqual([]);

  await app.signIn('olga');
  // Olga organises this event but is no platform administrator, so the address leads her to the
  // general settings. Paula is offered the link to the same page below.
  await app.open('/#/org/expo/admin/options');
  await page.waitForURL(/general\/settings/);
  await app.signIn('paula');
  await app.open('/#/org/forum/admin/general/settings');
  await page.getByRole('link', { name: 'Event configuration' }).click();
  await expect(page.getByRole('heading', heading('Event configuration'))).toBeVisible();
});

test('whoever no longer organises an event learns it from their own link to its console', async ({ app, page }) => {
  const to = 'anna@sample.test';
  // Builds the kind of link that an e-mail carries: a signed token that names the event, the
  // target and the recipient. The recipient is Anna's own address, so what stops her is the state
  // of the event or her rights, not somebody else's link.
  const open = (orgId: string) =>
    app.open(`/#/action/${new Tokens('sample-password').signLink({ actionType: 'ORG', orgId, actionTarget: 'ADMIN' }, { to })}`);
  await app.signIn('anna');
  await open('deleted');
  await expect(page.getByText('This event does not exist.')).toBeVisible();
  await expect(page.getByText(/^Only the organisers/)).toBeHidden();
  await open('expo');
  await expect(page.getByText(/^Only the organisers/)).toBeVisible();
  await expect(page).toHaveURL(/expo\/home/);
});

test('a link leads to its setting', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open('/go/help/expo/admin/ORG_NAME');
  await page.waitForURL(/general\/settings/);
  // The address alone is not enough, since the field could still be off the screen: the page must
  // also have scrolled to it.
  await expect(page.getByLabel('Event name').first()).toBeInViewport();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the start page counts who is on site, and leads to the pages and back', async ({ app, page }) => {
    await app.signIn('olga');
    await app.open('/#/org/expo/admin/start');
    const start = page.getByRole('heading', heading('Event Administration'));
    await expect(start).toBeVisible();
    // Two whole numbers with a slash between them, such as "3 / 12". The test does not fix the
    // numbers themselves.
    await expect(page.getByText(/^\d+ \/ \d+$/)).toBeVisible();
    await page.getByRole('link', { name: 'General' }).click();
    await page.getByRole('link', { name: 'Access' }).click();
    await page.waitForURL(/general\/access/);
    // After the reload nothing is left in the page's memory, so the Back button must work out its
    // way from the current page: from Access to General, and from there to the start.
    await page.reload();
    await page.getByRole('button', { name: 'Back' }).click();
    await expect(page.getByLabel('Event name').first()).toBeVisible();
    await page.getByRole('button', { name: 'Back' }).click();
    await expect(start).toBeVisible();
  });

  test('the event, which comes after the page, does not push it down with the bar of pages', async ({ app, page }) => {
    await app.signIn('olga');
    let letGo = () => {};
    // The function given to a Promise runs at once, so `letGo` is the real `resolve` before
    // anything can call it. The empty function above just gives the variable a first value.
    const held = new Promise<void>((resolve) => (letGo = resolve));
    // Requests for the organisers' version of the event wait for `letGo`, others pass straight
    // through. The route has to be in place before the page is opened.
    await page.route(`**${organizationApi.read.url}`, async (route) => {
      if (route.request().postDataJSON().source) await held;
      await route.continue();
    });
    await app.open('/#/org/expo/admin/lecture/table');
    const days = page.getByRole('group', { name: 'Days' });
    await days.waitFor();
    // Measured while the event is still held back. The later comparison covers position and size,
    // so a bar that appears above the days and moves them by a single pixel fails.
    const before = await days.boundingBox();
    letGo();
    await page.getByText('Proposals', { exact: true }).waitFor({ state: 'attached' }); // only some events have them
    expect(await days.boundingBox()).toEqual(before);
  });
});
