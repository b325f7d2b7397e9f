/*
 * Covers what an exhibitor's admin does on the page of their own company: photos, documents,
 * products, answers to the organisers and the list of visitors. It also shows the other side, with
 * a participant on a phone who wants to see the photos and an organiser who opens a file. The
 * tests find each section through `card`, act inside it, and often reload to tell what is stored
 * from what is merely shown. Refusals come from `backend.control`, except in the last test, which
 * answers the calls itself.
 */
import type { Locator, Page, Route } from '@playwright/test';
import { HOUR, MINUTE } from '../../src/core/time/time-units';
import { vendorAnalyticsApi } from '../../src/repositories/vendor/vendor-analytics.api';
import { vendorApi } from '../../src/repositories/vendor/vendor.api';
import { violations } from '../accessibility';
import { clock, expect, openRow, phone, test } from '../fixtures';

const address = '/#/org/expo/vendor/exhibitor/exhibitor0';
const photo = 'sample-backend/world/media/photos/hall.jpg';

/**
 * Finds a card by its exact heading, so that a longer heading containing the same word does not
 * match.
 */
const card = (page: Page, name: string): Locator =>
  page.locator('mv-vendor-card').filter({ has: page.getByRole('heading', { name, exact: true }) });

async function attach(page: Page, button: Locator, file: string): Promise<void> {
  // Starts to listen before the click and is awaited only after it. If it began later, the event
  // could already be over.
  const picker = page.waitForEvent('filechooser');
  await button.click();
  await (await picker).setFiles(file);
}

test('An exhibitor’s admin adds a photo and a document, and sends again what was refused', async ({ app, backend, page }) => {
  await app.signIn('vera');
  await app.open(address);
  const [photos, files] = [card(page, 'Photo'), card(page, 'Files')];
  const picture = photos.getByRole('button', { name: /^Picture/ });
  await expect(picture).toHaveCount(4);
  await expect(page.locator('.mv-bone')).toHaveCount(0);
  expect(await violations(page)).toEqual([]);

  await files.getByRole('button', { name: 'Edit title of Sizes and prices of our vehicles' }).click();
  await expect(files.getByRole('textbox', { name: 'Title (German)' })).toHaveValue('Maße und Preise unserer Fahrzeuge');
  const title = files.getByRole('textbox', { name: 'Title (English)' });
  await title.fill('Sizes');
  // Refuses one call only, so "Try again" below succeeds without a further change.
  await backend.control('fail', { path: vendorApi.update.url, reason: 'FORBIDDEN' });
  await files.getByRole('button', { name: 'Save' }).click();
  await expect(files.getByRole('alert')).toBeVisible();
  // The failure belongs to the card whose change was refused, and other cards show no alert.
  await expect(photos.getByRole('alert')).toHaveCount(0);
  // The new title stays although it was refused, so that it can be sent again without typing.
  await expect(files.getByRole('button', { name: 'Edit title of Sizes', exact: true })).toBeVisible();
  await files.getByRole('button', { name: 'Try again' }).click();
  await expect(files.getByRole('alert')).toHaveCount(0);
  await expect.poll(() => backend.calls(vendorApi.update)).toHaveLength(2); // the title shows before it is sent

  await attach(page, photos.getByLabel('Add picture'), photo);
  // Four pictures and the new one make 5, of the 6 that are possible.
  await expect(photos).toContainText('5 / 6');
  await expect(picture).toHaveCount(5);

  await attach(page, files.getByLabel('Add document'), 'sample-backend/world/media/lockers.pdf');
  await expect(files).toContainText('3 / 4');

  // Cancelling comes first and must leave all 5 pictures. Deleting then leaves 4.
  for (const [answer, count] of [
    ['Cancel', 5],
    ['Delete', 4],
  ] as const) {
    await picture.first().click();
    await page.getByRole('menuitem', { name: 'Delete' }).click();
    await page.getByRole('dialog').getByRole('button', { name: answer }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(picture).toHaveCount(count);
  }

  await expect(photos).toContainText('4 / 6');
  // Up to here, the page could be showing its own changes. After the reload, it shows what the
  // backend has kept.
  await page.reload();
  await expect(picture).toHaveCount(4);
  await expect(files).toContainText('lockers');
});

test('An exhibitor’s admin adds a product, and takes it off the page again', async ({ app, page }) => {
  await app.signIn('vera');
  await app.open(address);
  const products = card(page, 'Products');
  await expect(products).toContainText('7 / 10');
  await products.getByRole('button', { name: 'Add to “Products”' }).click();
  await page.getByRole('textbox', { name: 'Name (English)' }).fill('Fish crate');
  await page.getByRole('dialog').getByRole('button', { name: 'Save', exact: true }).click();
  await page.getByRole('button', { name: 'Publish and Save' }).click();
  // A locator is looked up anew at each use, so `added` follows the product through its changes
  // until none is found.
  const added = products.getByRole('listitem').filter({ hasText: 'Fish crate' });
  await expect(added).not.toContainText('Unpublished');

  const choose = async (action: string) => {
    await added.getByRole('button', { name: 'More actions' }).click();
    // The menu is looked for in the whole page and not inside the row of the product.
    await page.getByRole('menuitem', { name: action }).click();
  };
  await choose('Unpublish');
  await expect(added).toContainText('Unpublished');
  await added.getByRole('button', { name: 'Fish crate', exact: true }).click();
  const heading = page.getByRole('heading', { name: 'Fish crate', level: 1 });
  // Narrows the check to the article with this product's heading, as other articles may be on the
  // page.
  await expect(page.getByRole('article').filter({ has: heading })).toContainText('Unpublished');
  await page.getByRole('button', { name: 'Back' }).click();
  await choose('Remove');
  await page.getByRole('button', { name: 'Remove product' }).click();
  await expect(added).toHaveCount(0);
  // The removed product gives its place back: the count is at 7 again, as before it was added.
  await expect(products).toContainText('7 / 10');
});

test('A new product that was not saved before a reload takes no place of the package', async ({ app, page }) => {
  await app.signIn('vera');
  await app.open(address);
  const products = card(page, 'Products');
  await products.getByRole('button', { name: 'Add to “Products”' }).click();
  // The form has to be open before the reload. Otherwise the page could be gone before the product
  // was begun, and the test would prove nothing.
  await page.getByRole('textbox', { name: 'Name (English)' }).waitFor();
  await page.reload();
  await expect(products).toContainText('7 / 10');
  await expect(products).not.toContainText('Without a name');
});

test.describe('on a phone', () => {
  test.use(phone);

  test('A participant agrees once to be contacted, and then sees the photos', async ({ app, backend, page }) => {
    await app.signIn('sam');
    await app.open(address);
    const picture = card(page, 'Photo').getByRole('button').first();
    const question = page.getByRole('dialog');
    await picture.click();
    // The first button closes the question without agreeing. Nothing is sent, and the next click
    // on the picture asks again.
    await question.getByRole('button').first().click();
    await expect(question).toHaveCount(0);
    expect(await backend.calls(vendorApi.rate)).toHaveLength(0);

    await picture.click();
    // Agreeing sends the one call that is counted at the end, and the photo opens right away.
    await question.locator('[type=submit]').click();
    const viewer = page.locator('.cdk-overlay-container img').first();
    await expect(viewer).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(viewer).toHaveCount(0);
    await picture.click();
    await expect(viewer).toBeVisible();
    // The photo has been opened a second time without a question, and the count is still 1.
    expect(await backend.calls(vendorApi.rate)).toHaveLength(1);
  });
});

test('An exhibitor answers the organisers with a text and a file, and the organiser opens the file', async ({ app, page }) => {
  await app.signIn('vera');
  await app.open(address);
  const questions = card(page, 'Questions from the organisers');
  await expect(questions).toContainText('No answer yet');
  await questions.getByRole('button', { name: 'Answer the organisers' }).click();
  const form = page.getByRole('dialog');
  await expect(form).toContainText('It has to cover damage to the hall.');
  await form.getByRole('textbox', { name: 'Power that the booth needs' }).fill('16 A');
  // Puts a file made in memory straight into the input, so neither a file chooser nor a file on
  // the disk is needed.
  await form
    .locator('input[type=file]')
    .setInputFiles({ name: 'Policy.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.7') });
  await expect(form).toContainText('Policy.pdf');
  expect(await violations(page)).toEqual([]);
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form).toHaveCount(0);
  await expect(questions).toContainText('16 A');
  await expect(questions).toContainText('Policy.pdf');

  await app.signIn('olga');
  await app.open('/#/org/expo/admin/vendor/list');
  await openRow(page.getByRole('row', { name: 'Quayline' }));
  // Like the file chooser, the download is awaited from before the click that starts it.
  const download = page.waitForEvent('download');
  await page.getByRole('dialog').getByRole('button', { name: 'Policy.pdf' }).click();
  expect((await download).suggestedFilename()).toBe('Policy.pdf');
});

test('An exhibitor’s admin scrolls through all visitors of its page', async ({ app, page }) => {
  const now = clock.now();
  // 130 visitors, one hour apart, the latest first. The first 50 and number 120, Anna, have a
  // profile, which makes 51, so 130 - 51 = 79 are left without an account.
  const visitors = Array.from({ length: 130 }, (_, i) => {
    const profileId = i < 50 ? `person${i}Prf` : i === 120 ? 'annaPrf' : undefined;
    return { userType: profileId ? 'PROFILE' : 'ANONYMOUS', profileId, lastSeen: now - i * HOUR, totalDuration: 3 * MINUTE };
  });
  const answer = (route: Route) => {
    const { limit, before = now } = route.request().postDataJSON();
    // Serves the list in parts, going back in time from `before`, which is itself included. With a
    // limit of 100, the first part ends at number 99, so Anna at 120 can only come with a later
    // one.
    const found = visitors.filter(({ lastSeen }) => lastSeen <= before).slice(0, limit ?? 0);
    return route.fulfill({ json: { success: true, visitors: found, visitorsByDay: [], visitorsTotal: {} } });
  };
  const unanswered: Route[] = [];
  let isPressed = false;
  await page.route(vendorAnalyticsApi.visitors.url, (route) => {
    // Calls for fewer than 100 visitors are answered at once. The larger ones wait until the test
    // has pressed "Try again".
    if (isPressed || route.request().postDataJSON().limit < 100) return answer(route);
    // The app's own further attempts get no answer.
    return unanswered.push(route) === 1 ? route.abort() : undefined;
  });
  await app.signIn('vera');
  await app.open(address);
  await page.getByRole('button', { name: 'Show more', exact: true }).click();
  const dialog = page.getByRole('dialog', { name: 'Profile visitors' });
  const people = dialog.getByRole('button', { name: /3 minutes in total/ });
  // Waits until the app has begun another attempt by itself, so that the button is pressed while a
  // call is still open.
  await expect.poll(() => unanswered.length).toBeGreaterThan(1);
  await dialog.getByRole('button', { name: 'Try again' }).click();
  isPressed = true;
  // Setting `isPressed` helps only calls that come later. The latest one that was collected has
  // already passed the handler and has to be answered here.
  await answer(unanswered.at(-1)!);
  await people.first().waitFor();
  // The number of visitors without an account is not shown while part of the list is still to
  // come.
  await expect(dialog.getByText('visitors without an account')).toHaveCount(0);
  // Scrolling to the last person loaded so far makes the dialog fetch the rest, at whose end Anna
  // appears.
  await dialog.locator('mv-person').last().scrollIntoViewIfNeeded();
  await expect(people.last()).toContainText('Anna Wintermoor');
  await expect(dialog).toContainText('79 visitors without an account');
});
