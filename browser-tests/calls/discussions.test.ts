/*
 * Plays a discussion through from its start to a call between two people, then checks what a
 * visitor meets and what a phone shows. The first test drives two pages in turn: what Anna does on
 * hers must show up on Vera's, and the other way round, so the order of the steps matters. Sample
 * data and failures are set through `backend.control` before the step that depends on them.
 */
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';

test('Somebody starts a discussion, and another participant sees and joins it, also where sessions have no chats', async ({
  app,
  backend,
  browser,
  page,
}) => {
  // Sessions of the event lose their chat here, yet the text box in the call of the discussion
  // must still be editable near the end.
  await backend.control('change', { kind: 'event', id: 'expo', fields: { lectures: { isChatEnabled: false } } });
  const topic = 'Who has tried sails on a barge?';
  const vera = new App(await browser.newPage(phone), backend);
  await app.signIn('anna');
  await vera.signIn('vera');
  for (const it of [app, vera]) await it.open('/#/org/expo/unconference/now');

  await page.getByRole('button', { name: 'Start new discussion' }).click();
  const dialog = page.getByRole('dialog');
  const [field, ok] = [dialog.getByRole('textbox', { name: 'Discussion topic' }), dialog.getByRole('button', { name: 'OK' })];
  await field.fill(topic);
  expect(await violations(page)).toEqual([]);
  // Refuses one request: the first OK brings an alert and keeps the topic, and the second, pressed
  // with nothing typed again, succeeds.
  await backend.control('fail', { path: lectureApi.createImmediate.url, reason: 'FORBIDDEN' });
  await ok.click();
  await expect(dialog.getByRole('alert')).toBeVisible();
  await expect(field).toHaveValue(topic);
  await ok.click();
  await expect(page.getByRole('button', { name: `Waiting for participants: ${topic}` })).toBeVisible();

  await vera.page.getByRole('button', { name: 'New', exact: true }).click();
  await vera.page.getByRole('button', { name: topic, exact: true }).click();
  await expect(vera.page.getByRole('heading', { name: topic, level: 1 })).toBeVisible();
  await expect(vera.page.getByRole('button', { name: 'Start discussion', exact: true })).toBeVisible();
  // Going back must bring the wall as she left it, with "New" still pressed, rather than with
  // another filter.
  await vera.page.goBack();
  await expect(vera.page.getByRole('button', { name: 'New', exact: true })).toHaveAttribute('aria-pressed', 'true');
  await vera.page.getByRole('button', { name: `Start discussion: ${topic}` }).click();
  await expect(vera.page.getByRole('region', { name: 'Video call' }).getByRole('status')).toHaveText('Calling…');
  // Vera's press only starts the calling; her window says "Calling…" until Anna accepts, and then
  // both rooms must list two people.
  await page.getByRole('button', { name: 'Accept' }).click();
  for (const it of [page, vera.page]) await expect(it.frameLocator('iframe').getByRole('listitem')).toHaveCount(2);
  const tile = page.locator('kiv-unconference-lib-immediate-wall-tile', { hasText: topic });
  await expect(tile.getByRole('button', { name: 'Vera Halloran' })).toBeVisible();
  await expect(page.getByRole('region', { name: 'Video call' }).getByRole('textbox')).toBeEditable();
  await expect(tile.getByRole('button', { name: /^You are in this call/ })).toBeDisabled();
  await vera.page.close();
  expect(vera.errors).toEqual([]);
});

test('a visitor registers before taking part in a discussion, and is not told who is in its call', async ({ app, page }) => {
  const refused: string[] = [];
  // Collected from before the first visit, so that a 403 fails the test even if nothing of it
  // shows on the screen.
  page.on('response', (response) => void (response.status() === 403 && refused.push(response.url())));
  await app.visit();
  for (const name of [/^Join discussion: /, 'Start new discussion']) {
    await app.open('/#/org/expo/unconference/now');
    await page.getByRole('button', { name }).first().click();
    await expect(page.getByRole('heading', { name: 'Join Sample Expo' })).toBeVisible();
    await page.reload(); // closes the dialog
  }
  expect(refused).toEqual([]);
});

test.describe('on a phone', () => {
  test.use(phone);
  test('whoever has scrolled down sees the discussion that they start', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/org/expo/unconference/now');
    // The filter serves as a mark for the scroll position: once it is out of view, the list has
    // really moved, so the check at the end cannot be met by a page that was never scrolled.
    const filter = page.getByRole('button', { name: 'All', exact: true });
    await filter.click();
    await page
      .getByRole('button', { name: /^Start discussion: / })
      .last()
      .scrollIntoViewIfNeeded();
    await expect(filter).not.toBeInViewport();
    await page.getByRole('button', { name: 'Start new discussion' }).click();
    const dialog = page.getByRole('dialog');
    await dialog.getByRole('textbox', { name: 'Discussion topic' }).fill('Who lends me a pallet?');
    await dialog.getByRole('button', { name: 'OK' }).click();
    await expect(page.getByRole('button', { name: 'Who lends me a pallet?', exact: true })).toBeInViewport({ ratio: 1 });
  });
});
