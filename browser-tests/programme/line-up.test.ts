/*
 * Follows a user from the list to the line-up by keyboard, and on to a session. A search is made
 * in the list first, and its count and the position of the display buttons are remembered. After
 * the change of view the same text, count, position and focus are expected.
 */
import { answersShown, expect, pendingRequests, test } from '../fixtures';

test('The line-up has the sessions of a time side by side, and keeps what was chosen in the list', async ({ app, page }) => {
  const pending = pendingRequests(page);
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  const count = page.getByText(/^\d+ sessions$/);
  const all = await count.textContent();
  await page.getByRole('searchbox').fill('one');
  // Waits until the count has changed, as reading it at once could give the number from before the
  // search.
  await expect(count).not.toHaveText(all!);
  await answersShown(page, pending); // also the speakers and exhibitors of that name
  const found = await count.textContent();

  const views = page.getByRole('radiogroup', { name: 'Display' });
  const place = await views.boundingBox();
  await page.getByRole('radio', { name: 'List View' }).focus();
  await page.keyboard.press('ArrowRight');
  await expect(page.getByRole('radio', { name: 'Line Up View' })).toBeFocused();
  await expect(page).toHaveURL(/program\/list/); // the arrow has only led to the button
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL(/program\/line-up/);
  await expect(page.getByRole('radio', { name: 'Line Up View' })).toBeFocused();
  // `boundingBox` reads once and does not retry, so the comparison is polled until the new view
  // has settled.
  await expect.poll(() => views.boundingBox()).toEqual(place);
  await expect(page.getByRole('searchbox')).toHaveValue('one');
  await expect(count).toHaveText(found!);
  const [left, right] = [
    page.getByRole('article', { name: 'Forty vans, one fuse box' }),
    page.getByRole('article', { name: 'One minute, one new face' }),
  ];
  const [a, b] = [await left.boundingBox(), await right.boundingBox()];
  // Equal top edges and a smaller x mean side by side: both arrays then hold the same y, followed
  // by true.
  expect([a!.y, a!.x < b!.x]).toEqual([b!.y, true]);

  await left.getByRole('button', { name: 'Forty vans, one fuse box', exact: true }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Forty vans, one fuse box');
});
