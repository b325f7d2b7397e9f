/*
 * Drives the form of a product through creating, deleting and discarding, with the sample backend
 * refusing a request at chosen moments. The helpers at the top find the form and fill its pickers,
 * and the tests then check both the page and what reached the backend. A refusal is set up right
 * before the click it is meant for, and the same click is then repeated to show that the user can
 * simply try again.
 */
import type { Page } from '@playwright/test';
import { productApi } from '../../src/repositories/product/product.api';
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

const photo = 'sample-backend/world/media/photos/hall.jpg';
/**
 * The first dialog in the document is the form. A question that opens on top of it is a dialog as
 * well and would otherwise make the locator ambiguous.
 */
const form = (page: Page) => page.getByRole('dialog').first();
/**
 * Names match by part and regardless of case unless exact is set, so "Save" alone would also fit
 * "Publish and Save".
 */
const save = (page: Page) => form(page).getByRole('button', { name: 'Save', exact: true });

async function choose(page: Page, label: string, text: string): Promise<void> {
  const field = page.getByRole('combobox', { name: label });
  await field.fill(text);
  await page.getByRole('option', { name: text }).click();
}

async function attach(page: Page, button: string, file: string): Promise<void> {
  // The wait starts before the click, as the event could otherwise pass unnoticed. It is not
  // awaited here, because the chooser opens only through the click on the next line.
  const picker = page.waitForEvent('filechooser');
  await form(page).getByLabel(button).click();
  await (await picker).setFiles(file);
}

test('an organiser creates a product with all that belongs to it', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.openWidgets('Form of a product');
  await page.getByRole('button', { name: 'New product of an organiser' }).click();
  await page.getByRole('textbox', { name: 'Name (English)' }).fill('Fish crate');
  await page.getByRole('textbox', { name: 'Name (German)' }).fill('Fischkiste');
  await choose(page, 'Exhibitors', 'Quayline');
  await choose(page, 'Contact persons', 'Vera Halloran');
  await attach(page, 'Add picture', photo);
  await attach(page, 'Add document', 'sample-backend/world/media/lockers.pdf');
  await page.getByRole('button', { name: 'Select product tags' }).click();
  // The marks go from the widest to the narrowest, the same way the catalogue is walked down after
  // saving.
  for (const mark of ['Vehicles', 'Bikes and trailers', 'Cargo trikes']) await page.getByRole('treeitem', { name: mark }).click();
  await page.getByRole('button', { name: 'Drive' }).click();
  await page.getByRole('checkbox', { name: 'Electric' }).click();
  // Escape must close just the choice that "Drive" opened. If the form went with it, the check of
  // the dialog and the save below would find nothing.
  await page.keyboard.press('Escape');
  expect(await violations(page, 'mat-dialog-container')).toEqual([]);

  // The refusal holds for one request: the second save below succeeds without anything being
  // reset. Even a new product is saved through the update call.
  await backend.control('fail', { path: productApi.update.url, reason: 'FORBIDDEN' });
  await save(page).click();
  await page.getByRole('button', { name: 'Publish and Save' }).click();
  await expect(form(page).getByRole('alert')).toBeVisible();
  await expect(page.getByRole('textbox', { name: 'Name (English)' })).toHaveValue('Fish crate');
  // This time no question about publishing is answered, so the answer given before the refusal has
  // to hold for the second attempt.
  await save(page).click();
  await expect(form(page)).toBeHidden();

  await app.open('/#/org/expo/products/innovations');
  for (const mark of ['Vehicles', 'Bikes and trailers']) await page.getByRole('button', { name: mark, exact: true }).click();
  await page.getByRole('button', { name: 'Fish crate', exact: true }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Fish crate');
  await expect(page.getByText('Vera Halloran')).toBeVisible();
});

test('an organiser deletes a product from its page, and is back in the list', async ({ app, backend, page }) => {
  const product = page.getByRole('button', { name: /^Back door atlas/ });
  await app.signIn('olga');
  await app.open('/#/org/expo/products/innovations');
  await product.click();
  await page.getByRole('button', { name: 'Edit product' }).click();
  await page.getByRole('button', { name: 'Delete product' }).click();
  const remove = page.getByRole('button', { name: 'Delete', exact: true });
  // Set up while the question is already open. The question has to survive the refusal, as the
  // same button is pressed again.
  await backend.control('fail', { path: productApi.remove.url, reason: 'FORBIDDEN' });
  await remove.click();
  await expect(page.getByRole('alert')).toBeVisible();
  await remove.click();
  // Waiting for another product first proves that the list is there. On a page still empty, the
  // count of zero below would hold for the wrong reason.
  await expect(page.getByRole('button', { name: /^Backpack with wheels/ })).toBeVisible();
  await expect(product).toHaveCount(0);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('an exhibitor is offered its own marks, and leaves nothing behind when it changes its mind', async ({ app, backend, page }) => {
    await app.signIn('vera');
    await app.openWidgets('Form of a product');
    await page.getByRole('button', { name: 'New product of an exhibitor' }).click();
    await page.getByRole('button', { name: 'Select product tags' }).click();
    // An array compares the whole list, so exactly these two marks may be offered, in this order.
    await expect(page.getByRole('treeitem')).toHaveText(['Vehicles', 'Storage and packaging']);
    await page.getByRole('textbox', { name: 'Name (English)' }).fill('Fish crate');
    await form(page).getByRole('button', { name: 'Cancel' }).click();
    await page.getByRole('button', { name: 'Discard' }).click();
    await expect(form(page)).toBeHidden();
    // Discarding has to remove the product at the backend, once and not twice. It is polled
    // because the form may be hidden before the request has arrived.
    await expect.poll(() => backend.calls(productApi.remove)).toHaveLength(1);
  });
});
