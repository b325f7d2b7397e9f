/*
 * Tests the favourites of a user together with the "Visited" ticks and private notes that belong
 * to them. The helpers open an exhibitor, find its star and write a note, and the tests combine
 * them across two devices, across the removal of the thing itself, and across the step from
 * visitor to account. Stars and notes of a visitor lie in the browser's `localStorage` until a
 * login hands them to the backend, so several tests look at both places.
 */
import type { Page } from '@playwright/test';
import { authApi } from '../../src/core/session/auth.api';
import { favoriteNoteApi } from '../../src/repositories/favorite/favorite-note.api';
import { favoriteApi } from '../../src/repositories/favorite/favorite.api';
import { App, expect, phone, test } from '../fixtures';

/**
 * `openBooth` accepts only these ids and compares the page's heading with the name given here.
 */
const booths = { exhibitor1: 'Halvoro', exhibitor3: 'Norrvik', exhibitor7: 'Brindle + Fenn' } as const;
const LIST = '/#/org/expo/vendor/exibitors';
const QUESTION = 'Do they deliver to Elmsund?';

const star = (page: Page) => page.getByRole('button', { name: /^Favourite/ }).first();
const visited = (page: Page) => page.getByRole('checkbox', { name: 'Visited' });

/** Opens the page of an exhibitor. That of another one has the same buttons until then. */
async function openBooth(app: App, id: keyof typeof booths): Promise<void> {
  await app.open(`/#/org/expo/vendor/exhibitor/${id}`);
  await expect(app.page.getByRole('heading', { level: 1 })).toHaveText(booths[id]);
}

async function writeNote(page: Page, note: string): Promise<void> {
  await page.getByRole('button', { name: 'Add a note' }).click();
  await page.getByRole('textbox', { name: 'Private note' }).fill(note);
  await page.getByRole('button', { name: 'Save', exact: true }).click();
}

test('Who walks over a fair ticks off stands and writes notes, and finds both on the other device', async ({ app, backend, browser }) => {
  const { page } = app;
  // `browser.newPage` makes a context with a storage of its own. What shows on both devices has
  // therefore gone through the backend.
  const walker = new App(await browser.newPage(phone), backend);
  for (const it of [app, walker]) await it.signIn('sam');

  // Each exhibitor ends in another state: the first has only a star, the third is also ticked as
  // visited, and the seventh also has a note.
  for (const id of ['exhibitor1', 'exhibitor3', 'exhibitor7'] as const) {
    await openBooth(walker, id);
    await star(walker.page).click();
    await expect(visited(walker.page)).toBeVisible();
    if (id === 'exhibitor3') await visited(walker.page).click();
    if (id === 'exhibitor7') await writeNote(walker.page, QUESTION);
  }
  // A saved note becomes the name of a button, which is how these tests find it.
  await expect(walker.page.getByRole('button', { name: QUESTION })).toBeVisible();

  const card = (name: string) => page.locator('kiv-vendor-lib-search-result-card').filter({ hasText: name });
  await app.open(LIST);
  await page.getByRole('switch', { name: 'Favourites' }).click();
  await expect(card('')).toHaveCount(3);
  await expect(card('Norrvik')).toContainText('Visited');
  await expect(card('Brindle + Fenn')).toContainText(QUESTION);
  const reads = (await backend.calls(favoriteNoteApi.read)).map(({ body }) => body);
  // One call asks for the notes of all three cards. Had each card asked for its own, no body would
  // hold three types.
  expect(reads).toContainEqual(expect.objectContaining({ favoriteTypes: ['VENDOR', 'VENDOR', 'VENDOR'] }));

  await openBooth(walker, 'exhibitor1');
  await visited(walker.page).click();
  // The list has stayed open on the first device all the while, so the tick reaches it without a
  // reload.
  await expect(card('Halvoro')).toContainText('Visited');

  // Taking the star away hides the note but does not delete it: the next star brings the same text
  // back.
  await card('Brindle + Fenn').getByRole('button', { name: 'Favourite' }).click();
  await expect(page.getByText('Your note is kept.')).toBeVisible();
  await openBooth(app, 'exhibitor7');
  await star(page).click();
  await expect(page.getByRole('button', { name: QUESTION })).toBeVisible();
  await walker.page.close();
});

test('What is removed while somebody writes a note about it leaves them the note to copy', async ({ app, backend, page }) => {
  const main = page.getByRole('main');
  await app.signIn('sam');
  for (const { kind, id, address } of [
    { kind: 'exhibitor', id: 'exhibitor3', address: 'vendor/exhibitor/exhibitor3' },
    { kind: 'person', id: 'expo-person0Prf', address: 'participants/participant/person0Prf' },
    { kind: 'session', id: 'session0', address: 'program/lecture/session0' },
    { kind: 'product', id: 'product0', address: 'products/innovations/product0' },
    { kind: 'page', id: 'halls', address: 'info/info/halls' },
  ] as const)
    await test.step(kind, async () => {
      await app.open(`/#/org/expo/${address}`);
      await star(page).click();
      await page.getByRole('button', { name: 'Add a note' }).click();
      await page.getByRole('textbox', { name: 'Private note' }).fill(QUESTION);
      // Removes the thing while the note is typed but not saved. Saving then has nothing to attach
      // the note to, and the text must still be readable and ready to copy.
      await backend.control('change', { kind, id, fields: null });
      await expect(page.getByText('does not exist')).toBeVisible();
      await page.getByRole('button', { name: 'Save', exact: true }).click();
      await expect(main.getByText(QUESTION)).toBeVisible();
      await expect(main.getByRole('button', { name: 'Copy text' })).toBeVisible();
    });
});

test('A visitor without an account has notes on the device, and takes them and the star along into an account', async ({
  app,
  page,
  backend,
}) => {
  await app.visit();
  await openBooth(app, 'exhibitor7');
  await star(page).click();
  await writeNote(page, QUESTION);
  await expect(page.getByRole('button', { name: QUESTION })).toBeVisible();
  // There is no account yet, so after the reload the note can only come from the device.
  await page.reload();
  await expect(page.getByRole('button', { name: QUESTION })).toBeVisible();

  await page.getByRole('button', { name: 'Log in' }).click();
  await app.logIn('sam');
  await expect(app.userButton).toBeVisible();
  // The first round runs with the device's storage as the login left it. It ends by deleting the
  // favourites there and loading anew, so the second round passes only if the backend has them.
  for (const source of ['device', 'backend'])
    await test.step(`from the ${source}`, async () => {
      await openBooth(app, 'exhibitor7');
      await expect(star(page)).toHaveAttribute('aria-pressed', 'true');
      await expect(page.getByRole('button', { name: QUESTION })).toBeVisible();
      // Holds in both rounds: the login hands the star over with one call, and neither the reload
      // nor the next visit repeats it.
      await expect.poll(() => backend.calls(favoriteApi.update)).toHaveLength(1);
      await page.evaluate(() => Object.keys(localStorage).forEach((it) => it.includes('favorite') && localStorage.removeItem(it)));
      await page.reload();
    });
});

test('An account in another language, for which the page loads anew after the login, gets the stars of a visitor by one call', async ({
  app,
  page,
}) => {
  await app.visit();
  await openBooth(app, 'exhibitor7');
  await star(page).click();
  await expect(star(page)).toHaveAttribute('aria-pressed', 'true');

  // Adds the session to the storage but leaves the visitor's star there, so the next page load
  // finds both.
  await app.signIn('ben');
  // Both holds are set before the page opens. The first keeps the page in the visitor's language
  // for now, the second keeps the handover on its way while the page loads anew.
  const [refresh, update] = [await app.hold(authApi.refresh), await app.hold(favoriteApi.update)];
  const updates: string[] = [];
  // Counts in the page, because a held request has not reached the backend and would be missing
  // from `backend.calls`.
  page.on('request', (request) => request.url().endsWith(favoriteApi.update.url) && updates.push(request.url()));
  await openBooth(app, 'exhibitor7');
  await expect(star(page)).toBeVisible();
  refresh();
  // "Favourite" does not match this pattern, so a match also shows that the page has changed its
  // language.
  await expect(page.getByRole('button', { name: /^Favorit/ }).first()).toHaveAttribute('aria-pressed', 'true');
  await expect.poll(() => updates).toHaveLength(1);
  update();
  // The device gives up its copy after the handover is answered. The count is checked once more
  // afterwards, since a second call could have followed.
  await expect.poll(() => page.evaluate(() => Object.keys(localStorage).filter((it) => it.includes('favorites')))).toEqual([]);
  expect(updates).toHaveLength(1);
});
