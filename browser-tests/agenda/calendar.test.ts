/*
 * Checks the calendar both as a panel of the header and as a page on a phone. The sample data lies
 * around Wednesday, 17 June 2026, which the calendar treats as today. Most steps look for an entry
 * by its name, open its meeting or narrow the list, and then check what is left after the way
 * back.
 */
import type { Page } from '@playwright/test';
import { enrollmentApi } from '../../src/repositories/enrollment/enrollment.api';
import { expect, phone, test } from '../fixtures';

/**
 * A name matches as a part and in any case, so a piece of the title is enough.
 */
const entry = (page: Page, name: string) => page.getByRole('article', { name });
const title = (page: Page) => page.getByRole('heading', { level: 1 });

test('the header opens the calendar at today, from where a meeting opens', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/home');
  const button = page.getByRole('button', { name: 'Go to my calendar' });
  const panel = page.getByRole('dialog');
  await button.click();
  await expect(panel.getByRole('heading').first()).toHaveText('Wednesday, 17 Jun 2026');
  await page.keyboard.press('Escape');
  await expect(panel).toBeHidden();
  // Closing by keyboard has to return the focus to the button that opened the panel.
  await expect(button).toBeFocused();

  await button.click();
  await entry(page, 'Two empty depots').getByRole('button', { name: 'Two empty depots' }).click();
  await expect(title(page)).toHaveText('Two empty depots');
  await expect(panel).toBeHidden();
  await page.getByRole('button', { name: 'Back', exact: true }).click();
  await expect(page).toHaveURL(/expo\/home/);
});

test('the calendar has a proposed session that the user joins online, and finds what is over by a word', async ({ app, backend, page }) => {
  const add = { chatIdArray: ['LECTURE-expo-session12'], isLocal: false };
  // Enrols Anna online, through the backend and before the app loads, so that the session is in
  // her calendar from the start, still unconfirmed.
  await backend.post(enrollmentApi.enroll, { add, confirmed: false }, await backend.as('anna'));
  await app.signIn('anna');
  await app.open('/#/org/expo/home');
  await page.getByRole('button', { name: 'Go to my calendar' }).click();
  const panel = page.getByRole('dialog');
  const search = panel.getByRole('searchbox', { name: 'Search by name or place' });
  await search.fill('counting');
  await expect(entry(page, 'Counting vans without cameras')).toContainText(/Online.*Sample Expo.*Not confirmed yet/);

  const past = entry(page, 'An hour at the Winter Garden');
  // The words are matched one by one, in any order: “winter hour” finds “An hour at the Winter
  // Garden”. Of the three marks, “hour” and the first “Winter” are in the title; the second
  // “Winter” lies outside it. The entry is of the day before, so the search also reaches what is
  // over.
  await search.fill('winter hour');
  await expect(panel.getByRole('heading', { level: 2 })).toHaveText('Tuesday, 16 Jun 2026');
  await expect(past).toContainText('You attended');
  await expect(past.locator('mark')).toHaveText(['hour', 'Winter', 'Winter']);
  await search.fill('snow');
  await expect(panel.getByRole('heading', { level: 2 })).toHaveText('Nothing found');
  await search.fill('');
  // An empty search has to lead back to today, not to the first day that has entries.
  await expect(panel.getByRole('heading', { level: 2 }).first()).toHaveText('Wednesday, 17 Jun 2026');
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the calendar can leave out what is not confirmed, also after the way back from a meeting', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/org/expo/home');
    await app.tab('Calendar').click();
    const invitation = entry(page, 'Coffee at the loading dock');
    await expect(invitation).toContainText('Please confirm!');
    const confirmed = page.getByRole('radio', { name: 'Confirmed' });
    await confirmed.click();
    await expect(invitation).toBeHidden();

    await entry(page, 'Two empty depots').getByRole('button', { name: 'Two empty depots' }).click();
    await expect(title(page)).toHaveText('Two empty depots');
    await page.goBack();
    // Not only the filter but also the place in the list has to survive the way back.
    await expect(entry(page, 'Two empty depots')).toBeInViewport();
    await expect(confirmed).toBeChecked();
  });
  test('a search is still there after the way back from a meeting', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/agenda/all');
    const search = page.getByRole('searchbox', { name: 'Search by name or place' });
    await search.fill('depots');
    await expect(entry(page, 'Coffee at the loading dock')).toBeHidden();
    // The search splits nothing off the button: its name still contains the found word.
    await entry(page, 'Two empty depots').getByRole('button', { name: 'depots' }).click();
    await expect(title(page)).toHaveText('Two empty depots');
    await page.goBack();
    await expect(search).toHaveValue('depots');
    await expect(page.getByRole('article')).toHaveCount(1);

    // The search has to be emptied first, or it would hide both entries checked below.
    await search.fill('');
    await page.getByRole('radio', { name: 'By me' }).click();
    // The poll has one entry for each time that was confirmed, here two.
    await expect(entry(page, 'Dinner by the harbour').getByText('You confirmed availability in poll')).toHaveCount(2);
    await expect(entry(page, 'Coffee at the loading dock')).toBeHidden();
  });
});
