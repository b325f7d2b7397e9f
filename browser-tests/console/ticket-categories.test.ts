/*
 * Takes one ticket category from creation to removal, with incomplete and wrong input, a refused
 * save, publishing and reordering in between. Each stage works on the record that the one before
 * it has left. `form` matches any dialog, so it also serves for the question that comes before
 * removal.
 */
import { ticketCategoryApi } from '../../src/repositories/ticket-category/ticket-category.api';
import { answersShown, expect, pendingRequests, test } from '../fixtures';

test('organisers add a kind of ticket, change it, and give it another place', async ({ app, backend, page }) => {
  // Set up before signing in, so that requests are followed from the beginning; `answersShown`
  // needs it before the reload.
  const pending = pendingRequests(page);
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/ticketing/config');
  const form = page.getByRole('dialog');
  const save = form.getByRole('button', { name: 'Save' });
  const rows = page.getByRole('table').first().getByRole('row');

  await page.getByRole('button', { name: 'Add category' }).click();
  await expect(form.getByLabel('Name (English)')).toBeFocused();
  await save.click();
  await expect(form.getByText('Please fill in this field')).toHaveCount(2); // the name, and how many there are
  await expect(form.getByLabel('Name (English)')).toBeFocused();
  await form.getByLabel('Name (English)').fill('Press pass');
  await form.getByLabel('Quantity').pressSequentially('e'); // the browser then reports an empty field
  await save.click();
  await expect(form.getByText('Please enter a whole number')).toBeVisible();
  await form.getByLabel('Quantity').fill('40');
  // The refusal hits one request: the next press of the same button succeeds. In between, the form
  // must stay open with the 40 still in it, so that nothing has to be typed again.
  await backend.control('fail', { path: ticketCategoryApi.create.url, reason: 'FORBIDDEN' });
  await save.click();
  await expect(form.getByRole('alert')).toBeVisible();
  await expect(form.getByLabel('Quantity')).toHaveValue('40');
  await save.click();
  await expect(form).toBeHidden();
  await expect(rows.last()).toContainText(/Press pass.*40.*Unpublished/);

  await page.getByText('Press pass').click();
  await form.getByRole('switch', { name: 'Publish' }).click();
  await expect(form.getByRole('switch', { name: 'Publish' })).toBeChecked();
  await page.keyboard.press('Escape'); // asks whether to save
  await page.getByRole('dialog', { name: 'You have changed' }).getByRole('button', { name: 'Save' }).click();
  await expect(form).toBeHidden();
  await expect(rows.last()).toContainText(/Press pass.*40.*Published/);

  await page.getByRole('button', { name: 'Move Press pass up' }).click();
  // “Press pass” was the last row, so moving it up by one leaves its former neighbour at the end.
  await expect(rows.last()).toContainText('Group of ten');
  // A reload while the new order is still being sent could cancel that request. Afterwards the
  // rows show what was stored, not what the page remembered.
  await answersShown(page, pending);
  await page.reload();
  await expect(rows.last()).toContainText('Group of ten');
  await page.getByRole('button', { name: 'Remove Press pass' }).click();
  await form.getByRole('button', { name: 'Remove' }).click();
  await expect(rows.filter({ hasText: 'Press pass' })).toHaveCount(0);
});
