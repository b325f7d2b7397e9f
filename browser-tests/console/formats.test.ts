/*
 * Checks formats and programme views from the organiser's form to the place where they take
 * effect. A format is created with a description, a duration and a tag, and then chosen in a
 * session, which must take over the tag. The browser runs in another time zone than the event, so
 * a time computed in the browser's own zone would show up as a wrong day. The second test keeps a
 * participant's page open beside the organiser's to see a saved setting arrive there.
 */
import { formatApi } from '../../src/repositories/format/format.api';
import { violations } from '../accessibility';
import { App, expect, test } from '../fixtures';

test.use({ timezoneId: 'America/Los_Angeles' });

test('a format comes with its tags to a session, which is planned by room and time in the event’s time zone', async ({
  app,
  backend,
  page,
}) => {
  // One o'clock at night in Berlin is still the day before in Los Angeles.
  const start = Date.parse('2026-06-18T01:00+02:00');
  // The start is 23:00 UTC on 17 June, which is 16:00 on 17 June in Los Angeles. Finding the
  // session below under day 18 at 1:00 is therefore possible only in the event's time zone. The
  // end lies 3,600,000 ms, one hour, later.
  await backend.control('change', { kind: 'session', id: 'session8', fields: { period: { start, end: start + 3_600_000 } } });
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/room/formats');
  await page.getByRole('button', { name: 'Add format' }).click();
  const dialog = page.getByRole('dialog');
  const save = dialog.getByRole('button', { name: 'Save' });
  await dialog.getByLabel('Name (English)').fill('Clinic');
  await dialog.getByLabel('Description (English)').fill('Bring your own data.');
  await dialog.getByLabel('Colour', { exact: true }).fill('#2f6fb5');
  await dialog.getByRole('switch', { name: 'same length' }).click();
  await dialog.getByLabel('Duration in minutes').fill('30');
  await dialog.getByRole('button', { name: 'Add', exact: true }).click();
  await dialog.getByRole('combobox', { name: 'Filter tags' }).fill('Hands');
  await page.getByRole('option', { name: 'Hands-on' }).click();
  // The accessibility check is limited to the dialog, and runs while its fields are filled and a
  // tag has been added.
  expect(await violations(page, 'mat-dialog-container')).toEqual([]);

  // The description is saved in a second step.
  await backend.control('fail', { path: formatApi.update.url, reason: 'FORBIDDEN', times: 1 });
  await save.click();
  await expect(dialog.getByRole('alert')).toBeVisible();
  // The format exists by now and just its description is missing, so the second save has to go on
  // from there. The count of calls to `create` below would be 2 if it started again.
  await save.click();
  await expect(dialog).toBeHidden();
  expect(await backend.calls(formatApi.create)).toHaveLength(1);
  // Opening the format again shows what was stored, not what the closed form still held.
  await page.getByRole('row', { name: 'Clinic' }).click();
  await expect(dialog.getByLabel('Description (English)')).toHaveValue('Bring your own data.');
  await expect(dialog.getByLabel('Duration in minutes')).toHaveValue('30');
  await dialog.getByRole('button', { name: 'Cancel' }).click();

  await app.open('/#/org/expo/admin/lecture/table');
  await page.getByRole('group', { name: 'Days' }).getByRole('button', { name: '18' }).click();
  const session = page.getByRole('article', { name: 'The quiet lorry' });
  await expect(session).toContainText('1:00');
  await session.getByRole('button').first().click();
  const form = page.getByRole('dialog', { name: 'Session' });
  await form.getByRole('combobox', { name: 'Format' }).click();
  await page.getByRole('option', { name: 'Clinic' }).click();
  await form.getByRole('button', { name: 'Detailed view' }).click();
  // The tag is there as soon as the format is chosen: the form of the session has not been saved
  // at this point.
  await expect(form.getByRole('button', { name: 'Remove Hands-on' })).toBeVisible();
});

test('participants have the views of the programme that the organisers choose', async ({ app, backend, browser, page }) => {
  // `browser.newPage()` opens a context of its own, so Anna and Olga are signed in side by side
  // and share just the backend.
  const anna = new App(await browser.newPage(), backend);
  await anna.signIn('anna');
  await anna.open('/#/org/expo/program/list');
  const lineUp = anna.page.getByRole('radio', { name: 'Line Up View' });
  await expect(lineUp).toBeVisible();

  await app.signIn('olga');
  await app.open('/#/org/expo/admin/lecture/settings');
  const card = page.locator('mv-settings-card').filter({ has: page.getByRole('heading', { name: 'Programme views' }) });
  const [save, views] = [card.getByRole('button', { name: 'Save' }), card.getByRole('switch')];
  // Each click reverses a switch. After the three of them no view is left on, which the save must
  // refuse.
  for (const name of ['List View', 'Line Up View', 'Grid View']) await card.getByRole('switch', { name }).click();
  await save.click();
  await expect(card.getByRole('alert')).toHaveText('Choose at least one view.');
  // Switching on the first and the last again leaves out the Line Up View in the middle.
  await views.first().click();
  await views.last().click();
  await save.click();
  // Anna's page is not reloaded in between, so the change has to reach a page that is already
  // open.
  await expect(lineUp).toBeHidden();
  await expect(anna.page.getByRole('radio', { name: 'Grid View' })).toBeVisible();
});
