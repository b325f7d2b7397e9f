/*
 * Drives the news of an event in a real browser, in the desktop layout first and then on a phone.
 * Each test signs somebody in, or opens the app as a visitor, goes to a hash route and reads what
 * the page shows. The fixture `backend` works behind the page: it makes a chosen call fail,
 * changes the event, or deletes a post while the page is open. Several tests expect exactly five
 * comments below post11 although others add or delete some, so every test needs sample data in its
 * starting state.
 */
import type { Locator, Page } from '@playwright/test';
import { encodeHyperlink } from '../../src/core/hyperlinks/hyperlink.api';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { postApi } from '../../src/repositories/post/post.api';
import { violations } from '../accessibility';
import { answersShown, App, expect, pendingRequests, phone, type SampleBackend, test, untilEvent } from '../fixtures';

const comments = (page: Page) => page.locator('kiv-chat-lib-blurb-markdown');
const field = (page: Page) => page.getByRole('textbox', { name: 'Write a comment' });
/**
 * Measured in pixels from the top of the window, as `boundingBox` does in the main frame, so the
 * two can be subtracted from each other.
 */
const bottomOf = async (it: Locator) => it.evaluate((element) => element.getBoundingClientRect().bottom);
const title = (page: Page) => page.getByRole('heading', { level: 1 });

test('shows posts beside their list, and comments in every browser', async ({ app, backend, browser, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/news');
  await expect(title(page)).toHaveText('Ride before you buy');
  await expect(page.getByText('5 Comments').last()).toBeVisible();

  // `browser.newPage()` opens a context with its own storage, so Sam's sign-in leaves Anna's
  // alone. Both apps talk to the same backend, which is how a comment written in one window can
  // appear in the other.
  const sam = new App(await browser.newPage(), backend);
  await sam.signIn('sam');
  await sam.open('/#/org/expo/news/post/post11');
  await expect(comments(sam.page)).toHaveCount(5);

  await field(page).fill('I have hit two cones.');
  await field(page).press('Enter');
  // The newest comment stands first, so `first()` is the one just written. It would be the wrong
  // element if the order were reversed.
  await expect(comments(page).first()).toHaveText('I have hit two cones.');
  await expect(comments(sam.page).first()).toHaveText('I have hit two cones.');
  // Five comments were there and Anna has added one, so the heading in Sam's window has to count 5
  // + 1 = 6 without a reload.
  await expect(sam.page.locator('h2', { hasText: '6' })).toBeVisible();
  await sam.page.close();

  // The refusal has to be set up before Enter is pressed. Afterwards both things are expected: an
  // alert, and the refused text still among the comments, so that the writer doesn't lose it.
  await backend.control('fail', { path: chatApi.addBlurb.url, reason: 'FORBIDDEN' });
  await field(page).fill('And a third one.');
  await field(page).press('Enter');
  await expect(page.getByRole('alert')).toContainText('This message was not sent.');
  await expect(comments(page).filter({ hasText: 'And a third one.' })).toBeVisible();

  await page.getByRole('button', { name: 'Newest first' }).click();
  await page.getByRole('menuitem', { name: 'Popularity' }).click();
  // Another order of the list must not change which post is open beside it; only the click on
  // another entry does.
  await expect(title(page)).toHaveText('Ride before you buy');
  await page.getByRole('region', { name: 'Posts' }).getByRole('button', { name: 'Which street' }).click();
  await expect(title(page)).toHaveText('Which street should we plan next year?');
  await app.open('/#/org/expo/news/post/post8');
  await expect(title(page)).toHaveText(/^Cancelled/);
  // No field for comments is expected below this post. The heading is awaited first, since a count
  // of 0 would also hold on a page that is still loading.
  await expect(field(page)).toHaveCount(0);
});

test('lets organisers delete what others have written below a post', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/news/post/post11');
  await expect(comments(page)).toHaveCount(5);
  // The text is read before the deletion because `first()` is evaluated anew at each use: once the
  // comment is gone, it would mean the next one. Filtering by the text keeps `comment` on the same
  // bubble until it disappears.
  const text = await comments(page).first().innerText();
  const comment = page.locator('kiv-chat-lib-bubble').filter({ hasText: text });
  await comment.hover();
  await comment.getByRole('button', { name: 'Message menu' }).click();
  await page.getByRole('menuitem', { name: 'Delete' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(comment).toBeHidden();
  await expect(comments(page)).toHaveCount(4);
});

test('lets organisers delete a post, and says so to those who read it', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/news/post/post5');
  // The failure covers one call. The first press on `remove` therefore ends in an alert with the
  // dialog still open, and the second press on the same button deletes the post.
  await backend.control('fail', { path: postApi.remove.url, reason: 'FORBIDDEN' });
  const remove = page.getByRole('dialog').getByRole('button', { name: 'Delete post' });
  await page.getByRole('button', { name: 'Post menu' }).click();
  await page.getByRole('menuitem', { name: 'Delete post' }).click();
  await remove.click();
  await expect(page.getByRole('alert')).toBeVisible();
  await remove.click();
  await expect(title(page)).toHaveText('Ride before you buy');
  await expect(page.getByRole('button', { name: 'Found: one glove' })).toHaveCount(0);

  // Here the post is deleted past the page, which is showing post11 at that moment. The reader has
  // to be told without doing anything, and then finds the next post through the button.
  await backend.post(postApi.remove, { orgId: 'expo', postId: 'post11' }, await backend.as('olga'));
  await expect(page.getByText('This post does not exist')).toBeVisible();
  await page.getByRole('button', { name: 'Show the news' }).click();
  await expect(title(page)).toHaveText('Joining from another time zone?');
});

const hideTab = (backend: SampleBackend) =>
  backend.control('change', { kind: 'event', id: 'expo', fields: { posts: { isEnabled: false } } });
/**
 * Encoded with the function from the app's own source, so the link follows a change of the format.
 * Both tests that hide the news open it.
 */
const linkToPost = `/#/action/${encodeHyperlink({ actionType: 'POST', orgId: 'expo', postId: 'post6', actionTarget: 'VIEW' }, 'x'.repeat(43))}`;

test('without their tab, a link still leads to a post beside the others', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/program/list');
  const tab = page.getByRole('link', { name: 'News' });
  // Without this wait, the count of 0 below could be met before the navigation has been drawn, and
  // the test would pass without the tab ever having been there.
  await tab.waitFor();
  await hideTab(backend);
  await expect(tab).toHaveCount(0);
  await app.open(linkToPost);
  await expect(title(page)).toHaveText('Four in the morning, in eight seconds');
  await expect(page.getByRole('region', { name: 'Posts' }).getByRole('button', { name: 'Ride before you buy' })).toBeVisible();
});

test.describe('on a phone', () => {
  // The permissions are for the test of the copied link: `navigator.clipboard.readText()` is
  // refused without them.
  test.use({ ...phone, permissions: ['clipboard-read', 'clipboard-write'] });

  test('returns to the same place of the feed, and turns off the dot', async ({ app, backend, page }) => {
    // Set up before the sign-in, so that the requests of the whole visit are known when
    // `answersShown` waits for them.
    const pending = pendingRequests(page);
    await app.signIn('anna');
    await app.open('/#/m/org/expo/news/common');
    const post = page.getByRole('button', { name: 'Welcome to the Sample Expo' });
    const feed = page.getByRole('feed');
    await expect(feed).toContainText('Ride before you buy');
    // The wheel scrolls whatever lies under the pointer, so the pointer has to be over the feed
    // first.
    await page.mouse.move(200, 400);
    // Scrolls by 600 pixels a round until the post is in sight. Each round waits for the end of
    // its scrolling and then gives the post 300 ms; a failed round throws, and `toPass` starts the
    // next.
    await expect(async () => {
      await untilEvent(page, 'scrollend', () => page.mouse.wheel(0, 600));
      await expect(post).toBeInViewport({ timeout: 300 });
    }).toPass();
    await answersShown(page, pending); // pictures below the window
    await post.scrollIntoViewIfNeeded(); // otherwise the tap scrolls
    // Taken only when the pictures have loaded and the post has stopped moving, as either would
    // shift it. After the way back, a shift from 412 to 410 passes, being 2 pixels, while one of 3
    // fails.
    const place = await post.boundingBox();
    await post.tap();
    await expect(title(page)).toHaveText('Welcome to the Sample Expo');
    await page.getByRole('button', { name: 'Back' }).tap();
    await expect.poll(async () => Math.abs((await post.boundingBox())!.y - place!.y)).toBeLessThan(3);

    await page.getByRole('button', { name: 'Sort' }).tap();
    await page.getByRole('button', { name: 'Popularity' }).tap();
    const first = feed.getByRole('article').first();
    await expect(first).toContainText('Which street');
    await first.getByRole('button', { name: 'Write a comment' }).tap();
    await expect(field(page)).toBeFocused();
    await field(page).fill('Mine.');
    await page.getByRole('button', { name: 'Send' }).tap();
    await expect(comments(page).first()).toHaveText('Mine.');
    await expect(comments(page).first()).toBeInViewport();

    await app.open('/#/m/org/expo/news/post/post11');
    await expect(comments(page)).toHaveCount(5);
    await field(page).fill('Below three pictures.');
    await page.getByRole('button', { name: 'Send' }).tap();
    await expect(comments(page).first()).toHaveText('Below three pictures.');
    // The distance from the lower edge of `it` to the upper edge of the field: with the field at
    // 600 and a comment ending at 580 it is 20, so the comment isn't covered. It is polled since
    // the page may still be scrolling.
    const isAboveField = (it: Locator) =>
      expect.poll(async () => (await field(page).boundingBox())!.y - (await bottomOf(it))).toBeGreaterThan(0);
    await isAboveField(comments(page).first());
    await backend.control('fail', { path: chatApi.addBlurb.url, reason: 'BAD_REQUEST' });
    await field(page).fill('Refused.');
    await page.getByRole('button', { name: 'Send' }).tap();
    await isAboveField(page.getByRole('alert').filter({ hasText: 'This message was not sent.' }));
  });

  test('opens a copied link also for somebody without an account', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/m/org/expo/news/post/post7');
    await page.getByRole('button', { name: 'More' }).tap();
    await page.getByRole('button', { name: 'Copy link' }).tap();
    await expect(page.getByText('Link copied')).toBeVisible();
    const link = await page.evaluate(() => navigator.clipboard.readText());
    // The session goes with the storage, so the copied link is opened by somebody whom the app
    // doesn't know.
    await page.evaluate(() => localStorage.clear());
    await app.open(link);
    await expect(title(page)).toHaveText('Thank you for the evening');
  });

  test("without their tile, the phone's own button and links still lead to the posts", async ({ app, backend, page }) => {
    await app.signIn('anna');
    await app.open('/#/m/org/expo/home');
    const tile = page.getByRole('menuitem', { name: 'News' });
    await tile.waitFor();
    await hideTab(backend);
    await expect(tile).toHaveCount(0);
    await app.tab('Posts').tap();
    await expect(page.getByRole('feed')).toContainText('Ride before you buy');
    await app.open(linkToPost);
    await expect(title(page)).toHaveText('Four in the morning, in eight seconds');
  });

  test('leads a visitor from the field for comments to the registration', async ({ app, page }) => {
    await app.visit();
    await app.tab('Posts').tap();
    const first = page.getByRole('article').first();
    await expect(first).toContainText('Organiser');
    await first.getByRole('button', { name: 'Ride before you buy' }).tap();
    await expect(comments(page)).toHaveCount(5);
    await expect(page.getByText('Anonymous').first()).toBeVisible();
    expect(await violations(page)).toEqual([]);
    // For a visitor this is a button, where members have a text box of the same name. That is why
    // `field` isn't used here.
    await page.getByRole('button', { name: 'Write a comment' }).tap();
    await expect(title(page)).toHaveText('Join Sample Expo');
  });
});
