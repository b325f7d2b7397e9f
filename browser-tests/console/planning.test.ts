/*
 * Drives the planning table of an event in a browser and compares what organisers see with what
 * the sample backend has received. Each test signs in, opens the table, goes to a day with
 * openDay, and then draws or moves sessions by mouse, keys or touch. Mouse and touch work with
 * screen coordinates, so placeOf must measure after openDay has settled. A move that is dropped
 * leads to a question, which agree answers; after that newestChange reads the last update, and its
 * period is compared with times made by at.
 */
import type { Page } from '@playwright/test';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { roomApi } from '../../src/repositories/room/room.api';
import { violations } from '../accessibility';
import { expect, phone, type SampleBackend, test, untilEvent } from '../fixtures';

const address = '/#/org/expo/admin/lecture/table';
const thursday = 'Thursday, 18 Jun 2026';
const workshop = 'Reverse into the old town';

/** With all that the tests touch in view. */
test.use({ viewport: { width: 1920, height: 1200 } });

async function openDay(page: Page, day: string) {
  await page.getByRole('group', { name: 'Days' }).getByTitle(day).click();
  await page.getByRole('group', { name: day }).waitFor();
  await expect(page.locator('.sheet[aria-busy=true]')).toHaveCount(0); // rooms and sessions change where everything is
}

/**
 * Exact, because a plain string would also match buttons that merely contain it. A locator is
 * looked up anew at each use, so a constant made from this still finds the session after it was
 * redrawn elsewhere.
 */
const sessionOf = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** The middle of a room's column, a little below a full hour. */
async function placeOf(page: Page, room: string, hour: string): Promise<readonly [x: number, y: number]> {
  // The pattern fits whichever day is open, so callers need not name it.
  const table = page.getByRole('group', { name: / 2026$/ });
  // The column gives x and the label of the hour gives y. boundingBox returns null for an element
  // that is not visible, so both have to be drawn when this is called.
  const column = (await table.getByTitle(room, { exact: true }).boundingBox())!;
  const row = (await table.getByText(hour, { exact: true }).boundingBox())!;
  return [column.x + column.width / 2, row.y + 4];
}

/** People have a seat in the sessions that are moved. */
const agree = (page: Page) =>
  page
    .getByRole('dialog', { name: /^Move “/ })
    .getByRole('button', { name: 'Save' })
    .click();

/** What the newest change of a session has sent. */
const newestChange = async (backend: SampleBackend) => (await backend.calls(lectureApi.update)).at(-1)!.body;

/**
 * Months count from 0, so 5 is June, and the table shows a time two hours ahead of UTC: at(18, 11)
 * is 09:00 UTC on the 18th. Hours below 2 roll back into the day before, as in at(19, 1), which is
 * 23:00 UTC on the 18th.
 */
const at = (day: number, hour: number, minute = 0) => Date.UTC(2026, 5, day, hour - 2, minute);

test('organisers draw a session and name its speakers; a later change sends only what differs, and leads to the whole form', async ({
  app,
  backend,
  page,
}) => {
  await app.signIn('olga');
  await app.open(address);
  await openDay(page, thursday);
  // A click on a free place draws one hour: 11:00 AM becomes the period from 11 to 12 that the
  // creation is checked for below.
  await page.mouse.click(...(await placeOf(page, 'Main Stage', '11:00 AM')));
  const created = page.getByRole('dialog', { name: 'New Session' });
  // The keyboard types into whatever has the focus, so this has to be waited for before the title
  // is typed.
  await expect(created.getByRole('textbox', { name: 'Title (English)' })).toBeFocused();
  await page.keyboard.type('Kerbs at night');
  await created.getByRole('combobox', { name: 'Room' }).click();
  await page.getByRole('option', { name: 'Room Aspen' }).click();
  // The note depends on the chosen room: it comes with a room that is taken at 11:00 AM and goes
  // again with the free one.
  await expect(created.getByRole('status')).toHaveText('At the same time in this room: Who owns the last hundred metres?');
  await created.getByRole('combobox', { name: 'Room' }).click();
  await page.getByRole('option', { name: 'Main Stage' }).click();
  await expect(created.getByRole('status')).toBeHidden();
  await created.getByRole('switch', { name: 'Published' }).click();
  await created.getByRole('combobox', { name: 'Format' }).click();
  await page.getByRole('option', { name: 'Workshop' }).click();
  await created.getByRole('combobox', { name: 'Type' }).click();
  await page.getByRole('option', { name: 'On site' }).click();
  await created.getByRole('combobox', { name: 'Speakers' }).fill('Sam Kilbride');
  await page.getByRole('option', { name: 'Sam Kilbride' }).click();
  expect(await violations(page)).toEqual([]);
  await created.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(created).toBeHidden();
  const [creation] = await backend.calls(lectureApi.create);
  // Publishing is not read from the creation but from an update that is sent besides it.
  expect(await newestChange(backend)).toMatchObject({ isPublished: true });
  expect(creation!.body).toMatchObject({
    roomId: 'room0',
    format: 'workshop',
    speakers: ['samPrf'],
    period: { start: at(18, 11), end: at(18, 12) },
  });

  // The next one begins with the same format and type, and is published as well.
  await page.mouse.click(...(await placeOf(page, 'Main Stage', '1:00 PM')));
  await expect(created.getByRole('combobox', { name: 'Format' })).toHaveText('Workshop');
  await expect(created.getByRole('combobox', { name: 'Type' })).toHaveText('On site');
  await expect(created.getByRole('switch', { name: 'Published' })).toBeChecked();
  await created.getByRole('button', { name: 'Cancel' }).click();

  await openDay(page, 'Wednesday, 17 Jun 2026');
  await sessionOf(page, 'Cold chains, warm cities').click();
  const panel = page.getByRole('dialog', { name: 'Session' });
  await panel.getByRole('combobox', { name: 'Speakers' }).fill('Clara Vogtland');
  await page.getByRole('option', { name: 'Clara Vogtland' }).click();
  // Nothing is saved by hand here. The added speaker has reached the backend by the time the
  // detailed view shows the name, and the comparison of the whole body proves that no unchanged
  // field went along.
  await panel.getByRole('button', { name: 'Detailed view' }).click();
  await expect(panel.getByRole('group', { name: 'Contributors' }).getByText('Clara Vogtland')).toBeVisible();
  // The moderator stays.
  expect(await newestChange(backend)).toEqual({ orgId: 'expo', eventId: 'session0', speakers: ['person0Prf', 'person8Prf', 'samPrf'] });
});

test('a session is dragged to the closest free place, and goes back when that is refused', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open(address);
  await openDay(page, thursday);
  const session = sessionOf(page, workshop);
  /** Takes it by that part of its height. */
  const drag = async (to: readonly [number, number], part = 0) => {
    // The button is just a part of what is drawn, so the height comes from the article around it.
    // With part 0 the pointer takes hold 4 pixels below the top edge, with 0.5 that far below the
    // middle.
    const { x, y, width, height } = (await session.locator('xpath=ancestor::*[@role="article"]').boundingBox())!;
    await page.mouse.move(x + width / 2, y + part * height + 4);
    await page.mouse.down();
    // The button stays down, so that callers can look at the placeholder before they release or
    // cancel.
    await page.mouse.move(...to, { steps: 5 });
  };

  const [x, y] = await placeOf(page, 'Winter Garden', '11:00 AM');
  // Held by its middle, the session of one hour begins half an hour above the pointer: 11:00 AM
  // becomes 10:30.
  await drag([x, y], 0.5);
  await expect(page.locator('.placeholder')).toHaveText(/^10:30/);
  // Escape ends the drag while the button is still down. The release that follows must not drop
  // anything, and leaves the mouse ready for the next drag.
  await page.keyboard.press('Escape');
  await page.mouse.up();

  // Without a number of times the refusal holds for one call; the same drag succeeds further down.
  await backend.control('fail', { path: lectureApi.update.url, reason: 'FORBIDDEN' });
  await drag(await placeOf(page, 'Room Aspen', '11:00 AM'));
  // Something else takes place there until noon.
  await expect(page.locator('.placeholder')).toHaveText('12:00 – 1:00 PM');
  await page.mouse.up();
  await agree(page);
  await expect(page.getByRole('dialog')).toContainText('You do not have permission to change this');
  await page.getByRole('button', { name: 'OK' }).click();
  // After the refusal the session is back at its old time and in its old room, although the
  // question had been answered with Save.
  await expect(session).toHaveAccessibleDescription(/^10:30 .* Test Yard$/);

  await drag(await placeOf(page, 'Room Aspen', '11:00 AM'));
  await page.mouse.up();
  await agree(page);
  await expect(session).toHaveAccessibleDescription('12:00 – 1:00 PM Room Aspen');
  await expect(page.getByText('12:00 – 1:00 PM, Room Aspen, because 11:00 AM is not free there')).toBeVisible();
  expect(await newestChange(backend)).toEqual({
    orgId: 'expo',
    eventId: 'session28',
    roomId: 'room1',
    period: { start: at(18, 12), end: at(18, 13) },
  });

  // A day in the navigation is a place to drop on as well. The session keeps its room there and
  // takes the closest free time to the one it had, here 12:15 instead of 12:00.
  const tuesday = (await page.getByTitle('Tuesday, 16 Jun 2026').boundingBox())!;
  await drag([tuesday.x + 20, tuesday.y + 20]);
  await page.mouse.up();
  await agree(page);
  await expect(page.getByText('Tuesday, 16 Jun 2026, 12:15 – 1:15 PM, because 12:00 PM is not free there')).toBeVisible();
  // The table still shows Thursday after the drop, so the session vanishes from it until Tuesday
  // is opened.
  await expect(session).toBeHidden();
  await openDay(page, 'Tuesday, 16 Jun 2026');
  await expect(session).toHaveAccessibleDescription(/Room Aspen$/);
});

test('a session is moved to another room, time and day by keyboard, and keeps its length past midnight', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open(address);
  await openDay(page, thursday);
  const session = sessionOf(page, workshop);
  await session.focus();
  const press = async (...keys: readonly string[]) => {
    for (const key of keys) await page.keyboard.press(key);
  };
  // An arrow with Shift picks the session up and moves it; Escape puts it back, and the focus must
  // stay on it for the next keys to work.
  await press('Shift+ArrowDown', 'Escape');
  await expect(session).toBeFocused();
  await expect(session).toHaveAccessibleDescription(/^10:30 .* Test Yard$/);
  // Once it is picked up, arrows work without Shift. One step down is a quarter of an hour, from
  // 10:30 to 10:45, and the length of an hour stays.
  await press('Shift+ArrowLeft', 'ArrowDown');
  await expect(page.locator('.placeholder')).toHaveText('10:45 – 11:45 AM');
  await press('Enter');
  await agree(page);
  await expect(session).toHaveAccessibleDescription(/^10:45 – 11:45 AM /);
  await expect(session).not.toHaveAccessibleDescription(/Test Yard$/);

  await openDay(page, 'Wednesday, 17 Jun 2026');
  const table = page.getByRole('group', { name: / 2026$/ });
  // What comes into view is drawn anew, and would lose the focus.
  await untilEvent(page, 'scrollend', () => table.evaluate((it) => it.scrollTo(it.scrollWidth, it.scrollHeight)));
  await sessionOf(page, 'Along on the night tour').focus();
  // Without a room, sessions can take place at the same time as one that lasts all day.
  await press('Shift+ArrowUp');
  await expect(page.locator('.placeholder')).toHaveText(/^10:15 PM/);
  // Shift+PageDown moves by a whole day and asks at once, without Enter. From Wednesday 10:30 PM
  // the session goes to Thursday 10:30 PM and still ends at 1:00 AM, now on the 19th.
  await press('Escape', 'Shift+PageDown');
  await agree(page);
  await expect
    .poll(() => newestChange(backend))
    .toEqual({
      orgId: 'expo',
      eventId: 'session33',
      period: { start: at(18, 22, 30), end: at(19, 1) },
    });
});

test('a session keeps its room when it is moved to another time while the rooms cannot be read', async ({ app, backend, page }) => {
  // Set before signing in, so that the first reading of the rooms fails too; the high number
  // covers repeated attempts.
  await backend.control('fail', { path: roomApi.list.url, status: 500, times: 1000 });
  await app.signIn('olga');
  await app.open(address);
  await openDay(page, thursday);
  await sessionOf(page, workshop).focus();
  await page.keyboard.press('Shift+ArrowDown');
  await page.keyboard.press('Enter');
  await agree(page);
  // The whole list is compared, so there must be exactly one update, and it must not contain
  // roomId: a null there would take the room away. One step down turns 10:30 into 10:45.
  await expect
    .poll(async () => (await backend.calls(lectureApi.update)).map(({ body }) => body))
    .toEqual([{ orgId: 'expo', eventId: 'session28', period: { start: at(18, 10, 45), end: at(18, 11, 45) } }]);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the form of a new session opens without the keyboard, as the tap that drew it focuses none of its fields', async ({
    app,
    page,
  }) => {
    await app.signIn('olga');
    await app.open(address);
    await openDay(page, thursday);
    // Added after the page was opened, as loading it anew would drop the listener. The class stays
    // when the focus moves on, so even a short focus on an input is noticed at the end.
    await page.evaluate(() =>
      addEventListener('focusin', ({ target }) => (target as Element).matches('input') && document.body.classList.add('had-focus')),
    );
    const created = page.getByRole('dialog', { name: 'New Session' });
    // The second time, the form shows at once.
    for (let time = 1; time <= 2; time++) {
      await page.getByRole('group', { name: thursday }).tap({ position: { x: 120, y: 60 } }); // where the form has a field
      await created.getByRole('heading').tap(); // comes after all that the first tap has caused
      await created.getByRole('button', { name: 'Cancel' }).tap();
      await expect(created).toBeHidden();
    }
    await expect(page.locator('.had-focus')).toHaveCount(0);
  });
});

test.describe('with a finger', () => {
  // The viewport stays that of a desktop; just touch is added.
  test.use({ hasTouch: true });

  test('a session that is held follows the finger, which otherwise scrolls', async ({ app, backend, page }) => {
    await app.signIn('olga');
    await app.open(address);
    await openDay(page, thursday);
    const box = (await sessionOf(page, workshop).boundingBox())!;
    const [x, y] = await placeOf(page, 'Room Birch', '11:00 AM');
    // Playwright's own touchscreen can merely tap. Holding and moving a finger takes raw events of
    // the DevTools protocol, which Chromium browsers offer.
    const finger = await page.context().newCDPSession(page);
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
      finger.send('Input.dispatchTouchEvent', { type, touchPoints });
    // The finger rests until the placeholder shows. Moving it earlier would scroll the table
    // instead of taking the session along.
    await touch('touchStart', { x: box.x + 20, y: box.y + 8 });
    await expect(page.locator('.placeholder')).toBeVisible();
    // The first move ends 30 pixels off in both directions and the second on the target, so the
    // session has to follow the finger more than once.
    await touch('touchMove', { x: x + 30, y: y + 30 });
    await touch('touchMove', { x, y });
    await expect(page.locator('.placeholder')).toHaveText('11:00 AM – 12:00 PM');
    // A touchEnd has no points, as no finger is left on the screen.
    await touch('touchEnd');
    await agree(page);
    await expect(sessionOf(page, workshop)).toHaveAccessibleDescription('11:00 AM – 12:00 PM Room Birch');
    expect(await newestChange(backend)).toMatchObject({ eventId: 'session28', roomId: 'room5' });
  });
});
