/*
 * Builds a tab header and a page with a picture as an organiser, then looks at them through a
 * participant's page that was open before, so that they have to arrive without a reload. After
 * that it reorders pages, changes an icon and takes a page out of its tab, and ends with a second
 * participant on a phone, where the icon must be the one for the phone's home page.
 */
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';

/**
 * A relative path is resolved against the working directory, so the tests have to be started from
 * the folder that holds `sample-backend`.
 */
const photo = 'sample-backend/world/media/photos/depot.jpg';

test('a new tab with a page is there for participants at once, and a new icon leaves the order of the pages as it is', async ({
  app,
  backend,
  browser,
  page,
}) => {
  const anna = new App(await browser.newPage(), backend);
  await anna.signIn('anna');
  await anna.open('/#/org/expo/program/list');
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/pages');

  const tabs = page.locator('mv-settings-card');
  // Rows without a text box, such as one of column titles, are left out, so `first()` and `last()`
  // are tab headers.
  const tabRows = tabs.getByRole('row').filter({ has: page.getByRole('textbox') });
  await tabs.getByRole('button', { name: 'Add tab header' }).click();
  // The typing below goes to whatever has the focus, so the new row must have taken it first.
  await expect(tabRows.last().getByRole('textbox').first()).toBeFocused();
  await page.keyboard.type('After hours');
  await tabRows.last().getByRole('textbox').last().fill('Nach Feierabend');
  await tabs.getByRole('button', { name: 'Save' }).click();
  await expect(tabs.getByText('Saved', { exact: true })).toBeVisible();

  const listOf = (tab: string) => page.locator('mv-admin-card').filter({ has: page.getByRole('heading', { name: tab }) });
  await listOf('After hours').getByRole('button', { name: 'Add page' }).click();
  const form = page.getByRole('dialog', { name: 'New page' });
  await form.getByLabel('Title (English)', { exact: true }).fill('Boats at night');
  await form.getByLabel('Title (German)', { exact: true }).fill('Schiffe in der Nacht');
  await form.getByLabel('Description (English)', { exact: true }).fill('The last one leaves at *two*.');
  await form.getByRole('combobox', { name: 'Page type' }).click();
  await page.getByRole('option', { name: 'Image' }).click();
  await form.getByRole('group', { name: 'Images' }).locator('input[type=file]').setInputFiles(photo);
  // The picture has to be in the form before it is saved.
  await expect(form.getByRole('button', { name: /^Picture/ })).toHaveCount(1);
  expect(await violations(page, 'mat-dialog-container')).toEqual([]);
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form).toBeHidden();
  await expect(listOf('After hours').getByRole('row', { name: 'Boats at night' })).toContainText('Schiffe in der Nacht');

  await anna.page.getByRole('button', { name: 'More', exact: true }).click();
  await anna.page.getByRole('menuitem', { name: 'After hours' }).click();
  await expect(anna.page.getByRole('heading', { name: 'Boats at night', level: 1 })).toBeVisible();
  await expect(anna.page.getByText('The last one leaves at two.')).toBeVisible();
  const picture = anna.page.getByRole('button', { name: 'Picture 1' }).locator('img');
  // Compares the proportions on the page with those of the file. A 400×300 picture shown at
  // 200×150 gives 0.75 for both; cut to 200×200 it gives 1 against 0.75 and fails. Until the
  // picture has loaded, the division of 0 by 0 yields NaN and the result is false, which is why
  // the check is polled.
  const isWhole = (it: HTMLImageElement) => Math.abs(it.clientHeight / it.clientWidth - it.naturalHeight / it.naturalWidth) < 0.01;
  await expect.poll(() => picture.evaluate(isWhole)).toBe(true);

  const pages = listOf('Practical info').locator('tbody tr');
  // Given an array, `toContainText` wants as many rows as titles, in the same order, so an extra
  // or missing page fails too.
  const expectOrder = (...titles: readonly string[]) => expect(pages).toContainText([...titles]);
  await expectOrder('Getting here', 'Halls and rooms', 'Help on site', 'Guess your street');
  // Help on site starts third, so two moves bring it to the top. The button is looked up again for
  // the second one, after its row has moved.
  await page.getByRole('button', { name: 'Move Help on site up' }).press('Enter');
  await page.getByRole('button', { name: 'Move Help on site up' }).press('Enter');
  await expectOrder('Help on site', 'Getting here', 'Halls and rooms', 'Guess your street');
  await tabRows.first().getByRole('combobox', { name: 'Icon' }).click();
  await page.getByRole('option', { name: 'Map' }).click();
  await tabs.getByRole('button', { name: 'Save' }).click();
  await expect(tabs.getByText('Saved', { exact: true })).toBeVisible();
  await page.reload();
  await expect(tabRows.first().getByRole('combobox', { name: 'Icon' })).toContainText('Map');
  await expectOrder('Help on site', 'Getting here', 'Halls and rooms', 'Guess your street');

  // Hidden as long as each page has a tab; taking Boats at night out of its one tab makes the list
  // appear.
  await expect(page.getByText('These pages are not in the menu')).toBeHidden();
  await listOf('After hours').getByRole('row', { name: 'Boats at night' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Remove After hours' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Save' }).click();
  await expect(listOf('Under no tab header')).toContainText('These pages are not in the menu');

  const small = new App(await browser.newPage(phone), backend);
  await small.signIn('anna');
  await small.open('/#/m/org/expo/home');
  await expect(small.page.getByRole('menuitem', { name: 'Practical info' }).locator('mat-icon')).toHaveAttribute(
    'data-mat-icon-name',
    'kiv-mobile-home-maps',
  );
});
