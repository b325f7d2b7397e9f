/*
 * Checks the administration of rooms in a browser: deleting, editing and ordering them, arranging
 * the columns of their table, and finding the data for an encoder. The tests make the sample
 * backend fail or change at chosen moments and then look at what the page tells the user. Such a
 * failure has to be set before the step that sends the request. Rows and columns are moved with
 * drag, and reloading the page shows whether an arrangement was stored or was merely on the
 * screen.
 */
import type { Locator } from '@playwright/test';
import { HOUR } from '../../src/core/time/time-units';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { livestreamApi } from '../../src/repositories/livestream/livestream.api';
import { roomApi } from '../../src/repositories/room/room.api';
import { violations } from '../accessibility';
import { clock, expect, test } from '../fixtures';

const address = '/#/org/expo/admin/room/rooms';

/** With the mouse, in steps, as a widget that follows the pointer needs it. */
async function drag(what: Locator, { right = 0, down = 0 }): Promise<void> {
  const { x, y, width, height } = (await what.boundingBox())!;
  const { mouse } = what.page();
  await mouse.move(x + width / 2, y + height / 2);
  await mouse.down();
  for (const part of [0.1, 0.4, 0.7, 1]) await mouse.move(x + width / 2 + part * right, y + height / 2 + part * down);
  await mouse.up();
}

test('who deletes a room learns that its sessions lose it, also if these cannot be read', async ({ app, backend, page }) => {
  const question = page.getByRole('dialog');
  await app.signIn('olga');
  await app.open(address);
  await page.getByRole('button', { name: 'Remove Main Stage' }).click();
  await expect(question).toContainText('Sessions in this room: 8.');
  // The reload makes the page read the sessions again, this time in vain. The question must then
  // admit that the number is unknown instead of giving 0 or the 8 from before.
  await backend.control('fail', { path: lectureApi.list.url, status: 500, times: 1000 });
  await page.reload();
  await page.getByRole('button', { name: 'Remove Main Stage' }).click();
  await expect(question).toContainText('Sessions in this room: number unknown. They will have no room.');
});

test('rooms are added, changed, ordered and removed; what the backend refuses is told', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open(address);
  // The row of headings has no button to remove it, so this filter leaves it out, and first, last
  // and nth count rooms alone.
  const rows = page.getByRole('row').filter({ has: page.getByRole('button', { name: /^Remove/ }) });
  const dialog = page.getByRole('dialog');
  const save = dialog.getByRole('button', { name: 'Save' });
  const start = ['Main Stage', 'Room Aspen', 'Forum B'];
  // Compares as many rows as there are names, by a part of their text. It polls because the order
  // changes some time after the action that causes it.
  const expectFirst = (...names: readonly string[]) =>
    expect.poll(async () => (await rows.allTextContents()).slice(0, names.length)).toEqual(names.map((it) => expect.stringContaining(it)));
  await expectFirst(...start);

  await page.getByRole('button', { name: 'Add room' }).click();
  // The title is typed with the bare keyboard, which needs the focus to be in this field.
  await expect(dialog.getByLabel('Name (English)').first()).toBeFocused();
  await page.keyboard.type('Cellar');
  await dialog.getByLabel('Map URL').fill('hall 2, first floor');
  await dialog.getByLabel('Live stream URL (English)').fill('javascript:alert(1)');
  // Both addresses are refused, the map for being plain words and the stream for its scheme. An
  // address without a scheme, as the map gets next, is accepted.
  await save.click();
  await expect(dialog.getByText('Not a valid web address')).toHaveCount(2);
  await dialog.getByLabel('Map URL').fill('maps.test/cellar');
  await dialog.getByLabel('Live stream URL (English)').fill('https://youtu.be/dQw4');
  // The refusal holds for one call. The dialog must stay open with its entries, so that the second
  // click on Save can send them again.
  await backend.control('fail', { path: roomApi.create.url, reason: 'FORBIDDEN' });
  await save.click();
  await expect(dialog.getByRole('alert')).toBeVisible();
  await save.click();
  // The short address of the video has been turned into the one for embedding, and a new room
  // comes last.
  await expect(rows.last()).toContainText(/Cellar.*youtube.com\/embed\/dQw4/);

  // Nobody can enter 0 for a capacity, but such a room can be renamed.
  await rows.filter({ hasText: 'Winter Garden' }).click();
  await expect(dialog.getByLabel('Capacity')).toHaveValue('0');
  await dialog.getByLabel('Name (English)').first().fill('Palm House');
  await save.click();
  await expect(dialog).toBeHidden();

  // The button gets the focus once and Enter is pressed four times, so the focus has to travel
  // with the row. The live region says the place it reached to those who cannot see it.
  await page.getByRole('button', { name: 'Move Palm House up' }).focus();
  for (let i = 0; i < 4; i++) await page.keyboard.press('Enter');
  await expect(page.locator('.cdk-live-announcer-element')).toHaveText(/^Place 1 of/);
  await expectFirst('Palm House', ...start);
  await page.getByRole('button', { name: 'Remove Palm House' }).press('Enter');
  await expect(dialog).toContainText('Delete “Palm House”?');
  await dialog.getByRole('button', { name: 'Delete' }).click();
  await expectFirst(...start);
  // The button that had the focus went away with its row; the focus must land on a room and not
  // get lost.
  await expect(rows.first()).toBeFocused();

  // The third row is pulled up by its handle, past the two above it.
  await drag(rows.nth(2).locator('mat-icon').first(), { down: -70 });
  await expectFirst('Forum B', 'Main Stage', 'Room Aspen');
  // A reload while the order is still being saved could cut the request off, and the old order
  // would come back.
  await expect(page.getByLabel('Saving')).toBeHidden();
  await page.reload();
  await expectFirst('Forum B', 'Main Stage', 'Room Aspen');

  await backend.control('fail', { path: roomApi.update.url, reason: 'FORBIDDEN' });
  await drag(rows.nth(2).locator('mat-icon').first(), { down: -70 });
  // The moved row returns to its place once the refusal has been told.
  await dialog.getByRole('button', { name: 'OK' }).click();
  await expectFirst('Forum B', 'Main Stage', 'Room Aspen');
});

test('the columns of a table stay as the user arranged them, and its rows are those of the event', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await backend.control('fail', { path: roomApi.list.url, reason: 'GENERIC', times: 1000 });
  await app.open(address);
  await app.tryAgain(roomApi.list);
  await expect(page.getByText('Room Aspen')).toBeVisible();

  const columns = page.getByRole('columnheader');
  // The columns that show before anything is arranged. Reset is offered just while the table
  // differs from them.
  const [usual, reset] = [
    ['Order', 'Capacity', 'Name EN', 'Live stream URL EN', 'Map URL'],
    page.getByRole('button', { name: 'Reset Columns' }),
  ];
  await expect(columns).toHaveText(usual);
  await expect(reset).toBeHidden();
  await drag(page.getByRole('separator', { name: 'Width of Capacity' }), { right: 60 });
  // At index 1 is Capacity, which is pulled to the right across Name EN.
  await drag(columns.nth(1).getByText('Capacity'), { right: 250 });
  await page.getByRole('button', { name: 'Columns', exact: true }).click();
  await page.getByRole('checkbox', { name: 'Map URL' }).uncheck();
  await page.getByRole('checkbox', { name: 'Public name EN' }).check();
  await page.getByRole('button', { name: 'Move Public name EN up' }).press('Enter');
  // Closes the list of columns, which would otherwise lie over the table.
  await page.keyboard.press('Escape');

  const arranged = ['Order', 'Name EN', 'Capacity', 'Live stream URL EN', 'Public name EN'];
  await expect(columns).toHaveText(arranged);
  await page.reload();
  await expect(columns).toHaveText(arranged);
  // The width outlives the reload like the order and the choice of columns.
  await expect(page.getByRole('separator', { name: 'Width of Capacity' })).toHaveAttribute('aria-valuenow', '160');
  await reset.click();
  await expect(columns).toHaveText(usual);
  await expect(reset).toBeHidden();
  // The names give way to the other columns.
  await page.setViewportSize({ width: 1440, height: 900 });
  // The difference is what sticks out of the table's container sideways; at 0 nothing has to be
  // scrolled. The layout needs a moment after the resize, hence the poll.
  await expect
    .poll(() => page.getByRole('table').evaluate(({ parentElement }) => parentElement!.scrollWidth - parentElement!.clientWidth))
    .toBe(0);

  // While the rooms of the second event are on their way, those of the first must not stay in the
  // table.
  await backend.control('fail', { path: roomApi.list.url, delay: 1000 });
  await app.open('/#/org/summit/admin/room/rooms');
  await expect(page.getByText('Room Aspen')).toBeHidden();
  await expect(page.getByText('Sail Loft')).toBeVisible();
});

test('whoever streams from an encoder finds its address and key, and the session plays the stream', async ({
  app,
  backend,
  context,
  page,
}) => {
  // The page writes to the clipboard and the test reads from it; the browser would ask or refuse
  // without these permissions.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await app.signIn('olga');
  await backend.control('fail', { path: livestreamApi.readSource.url, reason: 'GENERIC', times: 1000 });
  await app.open(address);
  await page.getByText('World Stream').click();
  const dialog = page.getByRole('dialog');
  await app.tryAgain(livestreamApi.readSource, dialog);
  await expect(dialog.getByLabel('Server address', { exact: true })).toHaveValue(/^rtmps:/);
  const key = dialog.getByLabel('Stream key', { exact: true });
  // The value itself consists of dots, so the key is not in the field until it is asked for.
  // Copying nevertheless gives the real one, which is compared with the shown key below.
  await expect(key).toHaveValue(/^•+$/);
  await dialog.getByRole('button', { name: 'Copy text: Stream key' }).click();
  const clipboard = () => page.evaluate(() => navigator.clipboard.readText());
  await expect.poll(clipboard).toMatch(/^sample-world-/);
  const copied = await clipboard();
  await dialog.getByRole('button', { name: 'Show the stream key' }).click();
  await expect(key).toHaveValue(copied);
  expect(await violations(page)).toEqual([]);
  await dialog.getByRole('button', { name: 'Close' }).click();
  await expect(dialog).toBeHidden();

  // From an hour before to an hour after the time of the fixtures' clock, so the session is on
  // when it is opened.
  const period = { start: clock.now() - HOUR, end: clock.now() + HOUR };
  await backend.control('change', { kind: 'session', id: 'session23', fields: { period } });
  await app.open('/#/org/expo/program/lecture/session23');
  // A position beyond 0 proves that the stream plays; a video element alone would also be there
  // with a dead address.
  await expect.poll(() => page.locator('video').evaluate((it: HTMLVideoElement) => it.currentTime)).toBeGreaterThan(0);
});
