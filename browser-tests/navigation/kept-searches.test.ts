/*
 * Searches lists across the app, opens a hit, goes back and expects the text and the hit to be
 * there still. One table describes the searches, and each of them becomes a test on a desktop and
 * on a phone. A step waits until the answers to the previous one are shown, since a click on a
 * list that is still changing could hit something else. The last test does the same for a filter
 * in the console.
 */
import type { Page } from '@playwright/test';
import { answersShown, expect, pendingRequests, phone, test } from '../fixtures';

interface Search {
  readonly address: string;
  readonly text: string;
  /** The name of the field, if it does not say what is searched. */
  readonly field?: string;
  /** What is pressed, first the hit and then something on its page, and the heading that shows. */
  readonly way: readonly (readonly [press: RegExp, heading: string])[];
}

const searches: readonly Search[] = [
  {
    address: '/org/expo/vendor/exibitors',
    text: 'quay',
    way: [
      [/^Quayline/, 'Quayline'],
      [/Hall.*A10/, 'Ground floor'],
    ],
  },
  {
    address: '/org/expo/products/innovations',
    text: 'cold box',
    way: [
      [/^Cargo bike with a cold box/, 'Cargo bike with a cold box'],
      [/^Quayline/, 'Quayline'],
    ],
  },
  { address: '/org/expo/participants/list/participants', text: 'quistorp', way: [[/^Lotte Quistorp/, 'Lotte Quistorp']] },
  {
    address: '/org/expo/program/list',
    text: 'cold chains',
    way: [[/Cold chains, warm cities/, 'Cold chains, warm cities']],
  },
  { address: '/directory/list', text: 'ben', field: 'Search', way: [[/^Ben Adeyami/, 'Ben Adeyami']] },
  { address: '/inbox/list', text: 'depot', way: [[/^Ben Adeyami.*depot/, 'Ben Adeyami']] },
];

/**
 * By default the name must go on after the word Search, as in a field that says what it searches.
 * A field called just Search does not match, so its entry in the table gives the name. Some fields
 * have the role of a combobox, hence the second locator.
 */
const fieldOf = (page: Page, name: string | RegExp = /^Search ./) =>
  page.getByRole('searchbox', { name, exact: true }).or(page.getByRole('combobox', { name, exact: true }));

for (const [device, options] of Object.entries({ desktop: {}, phone }))
  test.describe(`On a ${device}`, () => {
    test.use(options);

    for (const { address, text, field: name, way } of searches)
      test(`a search at ${address} is still there after a look at one of its hits`, async ({ app, page }) => {
        // Starts watching before the app is opened, so that the requests of the first load are
        // counted too.
        const pending = pendingRequests(page);
        await app.signIn('anna');
        await app.open(`/#${address}`);
        const field = fieldOf(page, name);
        const button = page.getByRole('banner').getByRole('button', { name: 'Search' });
        // On a phone the field can be hidden behind a button in the banner. Whichever of the two
        // is there first gets the click.
        if (device === 'phone') await button.or(field).first().click();
        await field.waitFor();
        await answersShown(page, pending);
        const buttons = () => page.getByRole('main').getByRole('button').allInnerTexts();
        // The names of the buttons before the search. A list that differs from them shows that the
        // search has had an effect, which the hit alone would not.
        const all = await buttons();
        await field.fill(text);
        await expect.poll(buttons).not.toEqual(all); // the hit can have been in the list before
        await answersShown(page, pending);
        for (const [press, heading] of way) {
          // As long as a person's press: on a phone, the hints above the list may not vanish from over it.
          const delay = device === 'phone' ? 100 : 0;
          await page.getByRole('main').getByRole('button', { name: press }).first().click({ delay });
          await expect(page.getByRole('heading', { level: 1 })).toHaveText(heading);
        }
        // One step back for each press: two for Quayline and its booth, one for a person in the
        // directory.
        for (let steps = way.length; steps; steps--) await page.goBack();
        await expect(field).toHaveValue(text);
        await expect(page.getByRole('main').getByRole('button', { name: way[0]![0] }).first()).toBeVisible();
      });
  });

test('The filter of a table in the console is still there after a look at one of its rows', async ({ app, page }) => {
  const filter = page.getByRole('textbox', { name: 'Filter by Email' });
  await app.signIn('olga');
  await app.openScreen('/org/expo/admin/people/list');
  await filter.fill('person12');
  // The at sign ends the number, so person120 would not match.
  await page.getByRole('cell', { name: /person12@/ }).click();
  await page.getByRole('dialog').waitFor();
  // The opened row has an entry of its own in the history, so a step back closes the dialog and
  // leaves the table in place.
  await page.goBack();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(filter).toHaveValue('person12');
});
