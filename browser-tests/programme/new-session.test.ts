/*
 * Covers the creation of a session on the timetable from both sides: participants must not even
 * download the code for it, and organisers draw, fill in and save a session. The second test goes
 * through a cancelled drag, an empty form and a failed save before it succeeds. It then signs in
 * as a participant on the same page to see the result.
 */
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { violations } from '../accessibility';
import { expect, test } from '../fixtures';

test('participants load nothing of the console with the timetable', async ({ app, page }) => {
  // Entries beyond the size of the buffer are not recorded, and a script without an entry would
  // escape the search below.
  await page.addInitScript(() => performance.setResourceTimingBufferSize(2_000)); // a development build has hundreds of files
  await app.signIn('anna');
  await app.open('/#/org/expo/program/table');
  await page.getByRole('article').first().waitFor();
  const code = await page.evaluate(async () => {
    const scripts = performance.getEntriesByType('resource').filter(({ name }) => name.endsWith('.js'));
    return (await Promise.all(scripts.map(async ({ name }) => (await fetch(name)).text()))).join('');
  });
  // Shows that the collected text does contain the timetable's code; without this, the next check
  // would also pass on an empty string.
  expect(code.includes('kiv-lecture-table-lib-lecture-overlay-card')).toBe(true);
  expect(code.includes('mv-new-speaker-button')).toBe(false);
});

test('organisers draw a session on the grid; when saving fails halfway, saving again completes the same one', async ({
  app,
  backend,
  page,
}) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/program/table');
  await page.locator('.sheet[aria-busy=false]').waitFor(); // rooms and sessions change where everything is
  const room = await page
    .getByRole('group', { name: / 2026$/ })
    .getByText('Online Stage', { exact: true })
    .boundingBox();
  const [x, y] = [room!.x + room!.width / 2, room!.y + 400];
  await page.mouse.move(x, y);
  await page.mouse.down();
  // This drag is given up with Escape while the button is still down. The next one begins where
  // the pointer was left, 64 px above the start, and ends at 160 px: 96 px upwards, which has to
  // give 45 minutes.
  await page.mouse.move(x, y - 64, { steps: 4 });
  await page.keyboard.press('Escape');
  await page.mouse.up();
  await page.mouse.down();
  await page.mouse.move(x, y - 160, { steps: 4 });
  await page.mouse.up();

  const form = page.getByRole('dialog', { name: 'New Session' });
  await expect(form.getByLabel('Duration')).toHaveValue('45');
  await expect(form.getByLabel('Room')).toHaveText('Online Stage');
  expect(await violations(page)).toEqual([]);
  const save = form.getByRole('button', { name: 'Save', exact: true });
  // The title is still empty, so this click must only bring up the message and leave the form
  // open.
  await save.click();
  await expect(form.getByText('Please fill in this field')).toBeVisible();

  const name = '<b>Trams</b> at night';
  await form.getByRole('textbox', { name: 'Title (English)' }).fill(name);
  await form.getByRole('switch', { name: 'Published' }).click();
  // Only the update is refused. The second save must carry on with the session already begun,
  // which the count of exactly one article checks below.
  await backend.control('fail', { path: lectureApi.update.url, reason: 'BAD_REQUEST' });
  await save.click();
  await expect(form.getByRole('alert')).toHaveText(/Please save again/);
  await save.click();
  await expect(form).toBeHidden();
  await expect(page.getByRole('article', { name })).toHaveCount(1);
  await expect(page.getByRole('button', { name, exact: true })).toHaveAccessibleDescription(/^\d.* – .* Online Stage$/);

  await page.getByRole('radio', { name: 'List View' }).click();
  // The words are searched for without the tags, though the title contains them as plain text.
  await page.getByRole('searchbox').fill('Trams at night');
  await expect(page.getByRole('article', { name })).toHaveCount(1);

  await app.signIn('anna');
  await app.open('/#/org/expo/program/table');
  await expect(page.getByRole('article', { name })).toBeVisible();
  await expect(page.getByRole('button', { name: 'New Session' })).toBeHidden();
});
