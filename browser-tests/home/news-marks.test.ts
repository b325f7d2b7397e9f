/*
 * These tests follow the mark for unread news through its life: there at first, gone once the news
 * are opened, and back after a new post. The desktop test reads it as the accessible description
 * of a tab or of the menu that hides the tab, the phone test as a picture inside the home's tile.
 */
import { postApi } from '../../src/repositories/post/post.api';
import { expect, phone, test } from '../fixtures';

const post = {
  ...{ orgId: 'expo', name: { EN_US: 'Rain' }, description: { EN_US: 'Take two umbrellas.' }, video: {} },
  ...{ gallery: [], isChatEnabled: true, pushMessage: false },
};

test('the tab of the news is marked until they are read, also behind the ellipsis, and again after a new post', async ({
  app,
  backend,
  page,
}) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  const news = page.getByRole('link', { name: 'News' });
  const more = page.getByRole('button', { name: 'More' });
  await expect(news).toHaveAccessibleDescription('New');
  // At this width the News tab moves behind the ellipsis, so the button there has to carry the
  // mark in its place.
  await page.setViewportSize({ width: 768, height: 900 });
  await expect(more).toHaveAccessibleDescription('New');
  await more.click();
  await page.getByRole('menuitem', { name: 'News' }).click();
  await expect(more).toHaveAccessibleDescription('');

  await page.setViewportSize({ width: 1440, height: 900 });
  await page.getByRole('link', { name: 'Programme' }).click();
  await expect(news).toHaveAccessibleDescription('');
  // Somebody else writes the post while anna looks at the programme, so the mark has to come back
  // without a reload.
  await backend.post(postApi.create, post, await backend.as('olga'));
  await expect(news).toHaveAccessibleDescription('New');
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the home marks the news until they are read', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/m/org/expo/home');
    const news = page.getByRole('menuitem', { name: 'News' });
    const mark = news.getByRole('img', { name: 'New' });
    await expect(mark).toBeVisible();
    await news.tap();
    await page.getByRole('article').filter({ hasText: 'Ride before you buy' }).waitFor();
    await page.goBack();
    await expect(news).toBeVisible();
    await expect(mark).toHaveCount(0);
  });
});
