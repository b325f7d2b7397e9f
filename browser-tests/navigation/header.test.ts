/*
 * Exercises the header around the pages: the tabs of an event and their overflow menu, the choice
 * of language, the recent networks, what visitors may see, and the portrait of the user. Many
 * tests set a window width first, because it decides which tabs have room and which move behind
 * the More button. Where the server matters, a test changes, delays or fails its answers before
 * the page asks for them. Tests about waiting replace the clock of the page and move it by hand.
 */
import { accountApi } from '../../src/repositories/account/account.api';
import { MINUTE } from '../../src/core/time/time-units';
import { formatApi } from '../../src/repositories/format/format.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { expect, test } from '../fixtures';

test('every tab of the event opens its place, also from behind the ellipsis', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  const tabs = page.getByRole('navigation', { name: 'Event' });
  const places = [
    ['Participants', /participants/],
    ['Venue map', /map\/ground/],
    ['Products', /products\/innovations/],
    ['Practical info', /info\/info\/info/],
  ] as const;
  for (const [name, address] of places) {
    await tabs.getByRole('link', { name, exact: true }).click();
    await expect(page).toHaveURL(address);
    // Expects exactly one marked tab, since the locator would complain about two, so the mark has
    // to leave the previous tab.
    await expect(tabs.locator('[aria-current]')).toHaveText(name);
  }

  await page.setViewportSize({ width: 768, height: 900 });
  await expect(tabs.getByRole('link', { name: 'Products' })).toBeHidden();
  await tabs.getByRole('button', { name: 'More' }).press('Enter');
  await page.getByRole('menuitem', { name: 'Products' }).press('Enter');
  await expect(page).toHaveURL(/products\/innovations/);
});

test('in the colours of a contrast theme, a popup has an edge', async ({ app, page }) => {
  await page.emulateMedia({ forcedColors: 'active' });
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  await page.getByRole('button', { name: 'Open chats popup' }).click();
  await expect(page.getByRole('dialog')).toHaveCSS('outline-style', 'solid');
});

test('a new tab appears with the next place that the user opens', async ({ app, backend, page }) => {
  // Wide enough for the new tab to stand in the row. In a narrow window it could end up behind
  // More, where the link is not visible.
  await page.setViewportSize({ width: 2400, height: 900 });
  // The clock is replaced before the app loads, so that the times the app takes from its start on
  // come from it.
  await page.clock.install();
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  const tab = (name: string) => page.getByRole('navigation', { name: 'Event' }).getByRole('link', { name, exact: true });
  await tab('Meet-up').waitFor();
  const format = {
    extId: null,
    name: { EN_US: 'Night walks' },
    color: null,
    lectureCreationMode: 'UNCONFERENCE',
    lectureCreateConfig: {},
  } as const;
  // Created by the organiser directly at the server, so the page of anna does not learn of it
  // through any action of her own.
  expect(await backend.post(formatApi.create, { orgId: 'expo', ...format }, await backend.as('olga'))).toMatchObject({ success: true });
  // Passes a minute without waiting for it. The new tab is then expected after the next click on a
  // tab, not by the passing of time alone.
  await page.clock.fastForward(MINUTE);
  await tab('Participants').click();
  await expect(tab('Night walks')).toBeVisible();
});

test('the same tabs have room on every page', async ({ app, page }) => {
  await page.setViewportSize({ width: 820, height: 900 });
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  const tabs = page.getByRole('navigation', { name: 'Event' });
  const shown = new Set<string>();
  for (const name of ['Programme', 'Participants', 'Meet-up', 'Discussions']) {
    await tabs.getByRole('link', { name, exact: true }).click();
    await expect(tabs.locator('[aria-current]')).toHaveText(name);
    // The names of the visible tabs are joined into one string. Four equal rows leave one entry in
    // the set, and a tab that is missing or in another order on one page adds a second.
    shown.add((await tabs.getByRole('link').allInnerTexts()).join());
  }
  expect([...shown]).toHaveLength(1);
});

test('organisers keep the way to the console in sight, also where few tabs have room', async ({ app, page }) => {
  await page.setViewportSize({ width: 768, height: 900 });
  await app.signIn('olga');
  await app.open('/#/org/expo/program/list');
  const tabs = page.getByRole('navigation', { name: 'Event' });
  await tabs.getByRole('link', { name: 'Administration' }).click();
  await expect(page).toHaveURL(/org\/expo\/admin/);
  await tabs.getByRole('button', { name: 'More' }).click();
  await expect(page.getByRole('menuitem', { name: 'Products' })).toBeVisible();
  // Administration keeps its place in the row, so the menu must not offer it a second time, while
  // Products has moved there.
  await expect(page.getByRole('menuitem', { name: 'Administration' })).toBeHidden();
});

test('the page below the header stays where it is when the event has been loaded', async ({ app, page }) => {
  await app.signIn('olga');
  // The answer about the organization is held from before the page opens. The header has to be
  // drawn without it, and letGo lets it arrive later.
  const letGo = await app.hold(organizationApi.read);
  await app.open('/#/org/expo/news/post/post5');
  const heading = page.getByRole('heading', { name: 'News', level: 2 });
  await expect(page.getByRole('button', { name: 'Select network' })).toBeVisible();
  await expect(heading).toBeVisible();
  const before = await heading.boundingBox();
  letGo();
  await expect(page.getByRole('link', { name: 'Programme' })).toBeVisible();
  // Compares position and size at once, so a shift by a single pixel fails.
  expect(await heading.boundingBox()).toEqual(before);
});

test('a language is chosen for the account, or not at all', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/news');
  const language = page.getByRole('combobox', { name: 'Language' });
  // Nothing lifts this failure later, so the test counts on it being used up by the first change
  // of language: the second one is expected to succeed.
  await backend.control('fail', { path: accountApi.update.url, status: 500 });
  await language.selectOption('Deutsch');
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  // After the error is confirmed, the field must fall back to the language that is still in force,
  // not keep the one that failed.
  await expect(language.locator('option:checked')).toHaveText('English');

  await language.selectOption('Deutsch');
  await expect(page.getByRole('link', { name: 'Programm', exact: true })).toBeVisible();
  await expect(page).toHaveURL(/expo\/news/);
  // Asks the server as well, because a page in German alone would not prove that the account was
  // changed.
  expect(await backend.post(accountApi.read, {}, await backend.as('anna'))).toMatchObject({ locale: 'DE_DE' });
});

test('arrows choose a language and Enter confirms it, which asks before it loses what is typed', async ({ app, page }) => {
  await page.clock.install();
  await app.signIn('anna');
  await app.open('/#/settings/account');
  await page.getByLabel('Last name').fill('Summer');
  const question = page.getByRole('dialog', { name: 'You have changed content of this form' });
  const language = page.getByRole('combobox', { name: 'Language' });
  // Moves two options down and ends with the given key. The first press focuses the field, and the
  // second goes to whatever has the focus, so a field that lost it would be noticed. The question
  // may not show until the last key.
  const choose = async (last = 'Enter') => {
    await language.press('ArrowDown');
    await page.keyboard.press('ArrowDown');
    await expect(question).toBeHidden();
    await page.keyboard.press(last);
  };
  // The app waits only half a second for the release of a key.
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 5000));
  await choose('Escape');
  await page.clock.resume();
  await expect(language.locator('option:checked')).toHaveText('English');
  await expect(question).toBeHidden();
  await choose();
  // Close means staying: the language goes back and the typed name is kept. Discard, further
  // below, lets the change go through.
  await question.getByRole('button', { name: 'Close' }).click();
  await expect(language.locator('option:checked')).toHaveText('English');
  await expect(page.getByLabel('Last name')).toHaveValue('Summer');
  await choose();
  await question.getByRole('button', { name: 'Discard' }).click();
  await expect(page.locator('html')).not.toHaveAttribute('lang', /^en/);
});

test('the networks that the user was in are one press away', async ({ app, page }) => {
  await app.signIn('agnes');
  await app.open('/#/org/summit/news');
  const header = page.locator('kiv-menu-lib-header-main-menu');
  await expect(header.getByRole('button', { name: 'Harbour Summit' })).toBeVisible();
  await header.getByRole('button', { name: 'Townway Events' }).click();
  await expect(page).toHaveURL(/agency\/townway/);
  // An exact name is needed here, since the button that removes the network also contains Harbour
  // Summit in its name.
  await header.getByRole('button', { name: 'Harbour Summit', exact: true }).click();
  await expect(page).toHaveURL(/org\/summit/);
  await app.open('/#/org/expo/news');
  // The list of networks has to come through a reload, so it cannot live in the memory of the page
  // alone.
  await page.reload();
  await header.getByRole('button', { name: 'Remove Harbour Summit from here' }).click();
  // Without an exact name, the count also covers the button for removing, so both have to be gone.
  await expect(header.getByRole('button', { name: 'Harbour Summit' })).toHaveCount(0);
});

test('visitors see as much of the menus as their way in allows', async ({ app, backend, page }) => {
  await app.visit();
  const tab = page.getByRole('link', { name: 'Programme' });
  const login = page.getByRole('button', { name: 'Log in' });
  await expect(tab).toBeVisible();
  await expect(login).toBeVisible();
  await expect(page.getByRole('button', { name: 'Register' })).toBeVisible();

  await backend.control('change', { kind: 'anonConfig', id: 'visitors', fields: { isMainMenuEnabled: false } });
  // The configuration was changed behind the back of the open page, and the reload makes it read
  // the new one.
  await page.reload();
  await expect(tab).toBeVisible();
  await expect(login).toBeHidden();
  await expect(page.getByRole('banner').getByRole('button', { name: 'End visit' })).toBeVisible();
  // Turns the two switches around: the login comes back and the tab goes, which shows that each
  // acts on its own part.
  await backend.control('change', { kind: 'anonConfig', id: 'visitors', fields: { isMainMenuEnabled: true, isOrgMenuEnabled: false } });
  await page.reload();
  await expect(login).toBeVisible();
  await expect(tab).toBeHidden();
});

test('a tab that is closed to visitors opens the registration', async ({ app, backend, page }) => {
  const items = [{ ref: { orgMenu: 'POST' }, isOrgAnonBlocked: true }];
  await backend.control('change', { kind: 'event', id: 'expo', fields: { menuConfig: { items } } });
  await app.visit();
  await page.getByRole('link', { name: 'News' }).click();
  await expect(page.getByRole('heading', { name: 'Join Sample Expo' })).toBeVisible();
});

test('the header shows the portrait of a user who has one', async ({ app }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  const portrait = app.userButton.locator('img');
  await expect(portrait).toHaveAttribute('src', /anna/);
  // The width is 0 until the picture has really been loaded, so an address that leads to no image
  // does not pass although src looks right.
  await expect.poll(() => portrait.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0);
});
