/*
 * Tests how organisers handle bookings: registrations of participants, companies that want to
 * exhibit, booked sessions, and the settings of the forms. Most of the checks run in the open
 * table or dialog, and some also compare the request bodies the backend received or look again
 * after a reload. Refusals are set just before the click that is to meet them, and the same click
 * or a later save then has to succeed.
 */
import { bookingApi } from '../../src/repositories/booking/booking.api';
import { purchaseApi } from '../../src/repositories/purchase/purchase.api';
import { expect, test } from '../fixtures';

test('organisers decide on registrations: a refused approval leaves everything as it was, and a later save decides nothing', async ({
  app,
  backend,
  page,
}) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/booking/list');
  const dialog = page.getByRole('dialog');
  const rows = page.getByRole('table').getByRole('row');
  // Finds a row by text anywhere in it and looks it up at each use, so the same call sees the new
  // state after each decision.
  const row = (name: string) => rows.filter({ hasText: name });

  await page.getByText('Jorinde Achterberg').click();
  await expect(dialog).toContainText('With fish');
  // The switch is changed before the approval, so the refused request carries both the payment and
  // the decision.
  await dialog.getByRole('switch', { name: 'The payment has arrived' }).click();
  await backend.control('fail', { path: bookingApi.update.url, reason: 'FORBIDDEN' });
  await dialog.getByRole('button', { name: 'Approve' }).click();
  await expect(dialog.getByRole('alert')).toBeVisible();
  // The refusal must leave the dialog open with the switch as it was set.
  await expect(dialog.getByRole('switch')).toBeChecked();
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(dialog).toBeHidden();
  // Saving stores the payment only. The approval that was refused must not slip in with it.
  await expect(row('Jorinde Achterberg')).toContainText('In review');
  const booking = { orgId: 'expo', bookingId: 'booking0', isPaid: true };
  // The refused call counts too: the first body has inviteState, the second has only isPaid.
  // Comparing whole bodies catches any further field that a save would send.
  expect((await backend.calls(bookingApi.update)).map(({ body }) => body)).toEqual([{ ...booking, inviteState: 'INVITED' }, booking]);

  await page.getByText('Jorinde Achterberg').click();
  await dialog.getByRole('button', { name: 'Approve' }).click();
  await expect(row('Jorinde Achterberg')).toContainText('Approved');
  await page.getByText('Fergus Lochhead').click();
  await dialog.getByRole('button', { name: 'Reject' }).click();
  await expect(row('Fergus Lochhead')).toContainText('Rejected');
  await page.getByText('Sabela Carballo').click();
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('dialog', { name: 'Are you sure' }).getByRole('button', { name: 'Yes' }).click();
  await expect(row('Sabela Carballo')).toHaveCount(0);
  // The wait starts before the click, as a download that begins earlier than the wait would be
  // missed.
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Download CSV' }).click();
  expect((await download).suggestedFilename()).toBe('bookings.csv');
});

test('new registrations show at once in the open table, and in one that is opened again', async ({ app, backend, page }) => {
  await app.withoutHeartbeat();
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/booking/list');
  const row = (name: string) => page.getByRole('row', { name });
  // The table must be loaded before the registration is made. Otherwise the first load could
  // already contain the new row, and the test would not show that an open table updates.
  await row('Jorinde Achterberg').waitFor();
  await backend.control('register', { orgId: 'expo', firstName: 'Ottilie', lastName: 'Brackwater' });
  await expect(row('Ottilie Brackwater')).toBeVisible();

  await app.open('/#/org/expo/admin/booking/settings');
  await page.getByRole('switch', { name: 'Ask whether people take part' }).waitFor();
  // This person registers while the list is closed, so opening it again must not show only the
  // rows from before.
  await backend.control('register', { orgId: 'expo', firstName: 'Cuno', lastName: 'Sandvoss' });
  await app.open('/#/org/expo/admin/booking/list');
  await expect(row('Cuno Sandvoss')).toBeVisible();
});

test('a company that organisers accept is an exhibitor, with what they have corrected', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/booking/partner-booking');
  const dialog = page.getByRole('dialog');
  await page.getByText('Weserbote Kurier').click();
  // The link shows the short name, while its target is the full address on LinkedIn.
  await expect(dialog.getByRole('link', { name: 'weserbote-kurier', exact: true })).toHaveAttribute(
    'href',
    'https://www.linkedin.com/company/weserbote-kurier',
  );
  // The pattern ties the answer to its question and allows for white space between the two.
  await expect(dialog).toContainText(/Power that the booth needs\s*Two sockets/);
  // The name is corrected before the refusal, so the second 'Accept' must still send the corrected
  // one.
  await dialog.getByLabel('Name (English)').first().fill('Weserbote');
  await backend.control('fail', { path: purchaseApi.decide.url, reason: 'FORBIDDEN' });
  await dialog.getByRole('button', { name: 'Accept' }).click();
  await expect(dialog.getByRole('alert')).toBeVisible();
  await dialog.getByRole('button', { name: 'Accept' }).click();
  await expect(dialog).toBeHidden();
  await expect(page.getByRole('row').filter({ hasText: 'ben@sample.test' })).toContainText(/Weserbote.*Accepted/);
  await page.goto('/#/org/expo/admin/vendor/list');
  // The match is exact, so the name from before the correction, Weserbote Kurier, would not pass.
  await expect(page.getByRole('table').getByText('Weserbote', { exact: true })).toBeVisible();
});

test('the form of a booked session opens from its booking, and says who has booked it', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/booking/session-booking');
  await page.getByText('Repair before replace').click();
  await expect(page.getByRole('dialog')).toContainText('Booked by Mendhaven on');
});

test('what the booking form and the one for exhibitors ask, and how, survives a reload', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/booking/settings');
  // The card is found by its heading, so the click reaches the Save button of that card and no
  // other. It does not wait for the result; callers check 'Saved' before they reload, as a reload
  // could cut the request off.
  const save = async (title: string) => {
    const heading = page.getByRole('heading', { name: title, exact: true });
    await page.locator('mv-settings-card').filter({ has: heading }).getByRole('button', { name: 'Save' }).click();
  };
  await page.getByRole('switch', { name: 'Ask whether people take part' }).click();
  // Typing 'Bus' narrows the list, then Business is picked as a ticket before it is picked as the
  // default.
  await page.getByRole('combobox', { name: 'Tickets' }).fill('Bus');
  await page.getByRole('option', { name: 'Business' }).click();
  await page.getByRole('combobox', { name: 'Default ticket' }).click();
  await page.getByRole('option', { name: 'Business' }).click();
  await save('Booking form');
  await expect(page.getByText('Saved', { exact: true })).toBeVisible();
  await page.reload();
  await expect(page.getByRole('switch', { name: 'Ask whether people take part' })).toBeChecked();
  await expect(page.getByRole('combobox', { name: 'Default ticket' })).toContainText('Business');

  const title = page.getByLabel('Title of the form (English)');
  for (const [address, card] of [
    ['booking', 'Texts of the booking form'],
    ['vendor', 'Form for new exhibitors'],
  ] as const) {
    await app.open(`/#/org/expo/admin/${address}/settings`);
    // Both pages have a title field with the same label. Without this wait the text could go into
    // the field of the page that is being left.
    await expect(page.getByRole('heading', { name: card, exact: true })).toBeVisible();
    await title.fill('Come to Bremen');
    await save(card);
    await expect(page.getByText('Saved', { exact: true })).toBeVisible();
    await page.reload();
    await expect(title).toHaveValue('Come to Bremen');
  }
});
