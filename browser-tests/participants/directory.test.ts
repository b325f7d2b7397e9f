/*
 * Walks through the lists of people at an event: searching, keeping favourites, scrolling through
 * the pages and moving between lists. The main tests run on a desktop and on a phone, with small
 * branches where the phone hides the search field or uses buttons instead of switches. Much of it
 * is about what survives a step away, such as a star after a reload, the scroll position after
 * Back and the search words in another list. The last test does the same walk without an account.
 */
import { violations } from '../accessibility';
import { answersShown, expect, pendingRequests, phone, test } from '../fixtures';

for (const device of ['desktop', 'phone'] as const)
  test.describe(`The people of an event on a ${device}`, () => {
    const isPhone = device === 'phone';
    if (isPhone) test.use(phone);

    test('are found by words and hints, and kept as favourites', async ({ app, page }) => {
      // Matches the start of the label only, because more text can follow the name in it.
      const person = (name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
      // On a phone this gives `kiv-participant-lib-participant-mobile-list-card`, on a desktop the
      // same without `mobile-`.
      const card = page.locator(`kiv-participant-lib-participant-${isPhone ? 'mobile-' : ''}list-card`);
      // The stars share one label, so the right one is found through the card that also holds the
      // person's button.
      const star = (name: string) => card.filter({ has: person(name) }).getByRole('button', { name: 'Favourite' });
      const pending = pendingRequests(page);
      await app.signIn('anna');
      await app.open('/#/org/expo/participants/list/participants');
      await expect(person('Felix Abernethy')).toBeVisible();

      if (isPhone) await page.getByRole('button', { name: 'Search', exact: true }).click();
      const field = page.getByRole('combobox', { name: 'Search by name' });
      // The word is not part of the name it finds, so the search must look at more than names.
      await field.fill('weserbote');
      await expect(person('Felix Abernethy')).toHaveCount(0);
      await expect(person('Milan Yilmazer')).toBeVisible();
      await field.fill('cargo');
      expect(await violations(page)).toEqual([]);
      await page.getByRole('button', { name: 'Offers Cargo bikes' }).click();
      await expect(person('Lotte Quistorp')).toBeVisible();
      await expect(person('Ida Winterberg')).toHaveCount(0); // she is looking for them
      // Choosing a hint takes the place of the typed word: the field is empty while the list stays
      // narrowed.
      await expect(field).toHaveValue('');

      await star('Lotte Quistorp')[isPhone ? 'tap' : 'click']();
      await expect(star('Lotte Quistorp')).toHaveAttribute('aria-pressed', 'true');
      // The star must have reached the backend before the reload, which would cut off a request
      // still under way.
      await answersShown(page, pending);
      await page.reload();
      // The two devices find the person again by different ways: the phone through the list of
      // favourites, the desktop through a new search.
      if (isPhone) {
        await page.getByRole('button', { name: 'Favourites' }).click();
        await expect(page.getByRole('button', { name: /^Favourite: / })).toHaveCount(4);
      } else {
        await field.fill('quistorp');
      }
      await expect(star('Lotte Quistorp')).toHaveAttribute('aria-pressed', 'true');
    });

    test('come page by page, and are where they were after a visit to one of them', async ({ app, page }) => {
      const person = (name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
      await app.signIn('anna');
      await app.open('/#/org/expo/participants/list/participants');
      await person('Felix Abernethy').waitFor();
      const list = page.getByRole('region', { name: 'People' });
      // End reaches just the end of what is loaded so far, and more people may arrive after it. So
      // the key is pressed again until the last person is in view, with a short wait of 500 ms per
      // round.
      await expect(async () => {
        await list.press('End');
        await expect(person('Runa Zandstra')).toBeInViewport({ timeout: 500 });
      }).toPass();

      await person('Milan Yilmazer').click();
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Milan Yilmazer');
      await page.goBack();
      await expect(person('Milan Yilmazer')).toBeInViewport();
      // The first person is not in the page at all, so the list came back at the place that was
      // left and not at its top.
      await expect(person('Felix Abernethy')).toHaveCount(0);
      if (isPhone) return;
      // Unlike Back, the link in the navigation starts the list from the top.
      await page.getByRole('link', { name: 'Participants', exact: true }).click();
      await expect(page.getByRole('combobox', { name: 'Search by name' })).toBeInViewport();
      await expect(person('Felix Abernethy')).toBeInViewport();
    });

    test('are searched with the same words in another list, and Back then leaves the lists', async ({ app, page }) => {
      // `exact` matters for plain strings, where "Speakers" must be the whole label. It has no
      // effect on a regular expression.
      const press = (name: string | RegExp) => page.getByRole('button', { name, exact: true })[isPhone ? 'tap' : 'click']();
      const heading = page.getByRole('heading', { level: 1 });
      const list = (name: string) => page.getByRole('navigation', { name: 'Lists' }).getByRole('button', { name });
      await app.signIn('anna');
      // Products is opened first to give Back a place to return to that is not one of the lists of
      // people.
      await app.open('/#/org/expo/products/list');
      await expect(heading).toHaveText('Products');
      await app.open('/#/org/expo/participants/list/participants');
      await page.getByRole('button', { name: /^Felix Abernethy/ }).waitFor();
      if (isPhone) await press('Search');
      const field = page.getByRole('combobox', { name: 'Search by name' });
      await field.fill('studio');
      await press('Speakers');
      await expect(field).toHaveValue('studio');
      await press(/^Amara Lindqvist/);
      await expect(heading).toHaveText('Amara Lindqvist');
      await page.goBack();
      await expect(list('Speakers')).toHaveAttribute('aria-current', 'page');
      await page.getByRole(isPhone ? 'button' : 'switch', { name: 'Favourites' }).click();
      // The favourites are a choice of their own, so the mark of the current list leaves Speakers
      // while they are shown.
      await expect(list('Speakers')).not.toHaveAttribute('aria-current');
      await press('Speakers');
      await expect(list('Speakers')).toHaveAttribute('aria-current', 'page');
      // A single Back reaches Products although several lists were chosen on the way. This holds
      // as long as moving between the lists adds no entries to the history.
      await page.goBack();
      await expect(heading).toHaveText('Products');
    });
  });

test('A visitor without an account sees the speakers, and is led to the registration', async ({ app, page }) => {
  await app.visit();
  await page.getByRole('link', { name: 'Participants', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Register to meet everybody' })).toBeVisible();
  await page.getByRole('button', { name: 'Speakers' }).click();
  await expect(page.getByRole('button', { name: /^Joaquín Arrieta/ })).toBeVisible();
  // The speakers are open to visitors, while the matches need an account and so lead to joining
  // the event.
  await page.getByRole('button', { name: 'Matches' }).click();
  await expect(page.getByRole('heading', { name: 'Join Sample Expo' })).toBeVisible();
});
