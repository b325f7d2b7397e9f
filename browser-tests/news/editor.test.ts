/*
 * Writes and edits posts in the form that opens as a dialog, against a backend that is told to
 * wait, to refuse or to change the event at chosen moments. The common concern is that no typed
 * text is lost by accident: a refused post stays in the form, and closing asks first. What was
 * saved is then checked on the page of the post or, for the languages, by reading it from the
 * backend.
 */
import type { Page } from '@playwright/test';
import { tempFileApi } from '../../src/repositories/file/temp-file.api';
import { postApi } from '../../src/repositories/post/post.api';
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

const photo = 'sample-backend/world/media/photos/hall.jpg';
/**
 * The first one, as a question such as the one before discarding can open as a second dialog above
 * the form.
 */
const form = (page: Page) => page.getByRole('dialog').first();
const title = (page: Page) => page.getByRole('textbox', { name: 'Title' });
const post = (page: Page) => page.getByRole('button', { name: 'Post', exact: true });
const heading = (page: Page) => page.getByRole('heading', { level: 1 });

test('waits for the photo of a new post, and keeps what was typed when the post is refused', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/news');
  // Holds back the end of the upload until letGo is called, which gives the test time to look at
  // the form in between.
  const letGo = await app.hold(tempFileApi.finish);
  // The wait has to begin before the click, or the event could have passed already.
  const picker = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Photo', exact: true }).click();
  await (await picker).setFiles(photo);
  await title(page).fill('Rain tomorrow');
  await form(page).getByRole('textbox', { name: 'Text' }).fill('Take *two* umbrellas.');
  // Title and text are filled in by now, so it is the photo alone that keeps the button disabled.
  await expect(post(page)).toBeDisabled();
  letGo();
  await expect(post(page)).toBeEnabled();
  expect(await violations(page)).toEqual([]);

  await backend.control('fail', { path: postApi.create.url, reason: 'FORBIDDEN' });
  await post(page).click();
  await expect(form(page).getByRole('alert')).toHaveText('Post creation failed. This is not possible, or you do not have permission.');
  await expect(title(page)).toHaveValue('Rain tomorrow');
  // The refusal counted for one request, so the same form can be sent again with nothing typed
  // anew.
  await post(page).click();
  await expect(heading(page)).toHaveText('Rain tomorrow');
  await expect(page.locator('kiv-news-lib-post-media img')).toBeVisible();
  await expect(page.getByText('two', { exact: true })).toBeVisible(); // by itself, as it is bold
});

test('who may not write posts gets no form for one', async ({ app, backend, page }) => {
  await app.signIn('anna');
  await app.open('/#/org/expo/news/create/TEXT');
  await expect(form(page)).toContainText('You cannot write posts here');
  await expect(title(page)).toBeHidden();
  // Gives every member the right to write, which changes the outcome for the same person at the
  // same address.
  await backend.control('change', { kind: 'event', id: 'expo', fields: { posts: { isEnabled: true, postPermission: 'MEMBER' } } });
  await page.reload(); // closes it
  await app.open('/#/org/expo/news/create/TEXT');
  await expect(title(page)).toBeVisible();
});

test('changes one language of a post, and asks before a change is lost', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/news/post/post4');
  const edit = async () => {
    await page.getByRole('button', { name: 'Post menu' }).click();
    await page.getByRole('menuitem', { name: 'Edit post' }).click();
    await page.getByRole('radio', { name: 'Deutsch' }).click();
    // Waits for the German title to arrive in the field. Text filled in earlier could go to the
    // English one or be overwritten.
    await expect(title(page)).toHaveValue('Willkommen zur Sample Expo');
  };
  await edit();
  await title(page).fill('Verloren');
  // The title has been changed, so Escape must not close the form but bring up the question.
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Discard' }).click();
  await expect(form(page)).toBeHidden();

  await edit();
  await title(page).fill('Servus auf der Expo');
  await backend.control('fail', { path: postApi.update.url, reason: 'FORBIDDEN' });
  const update = page.getByRole('button', { name: 'Update' });
  await update.click();
  await expect(form(page).getByRole('alert')).toContainText('The post could not be changed');
  await expect(title(page)).toHaveValue('Servus auf der Expo');
  await update.click();
  await expect(form(page)).toBeHidden();
  // The page is shown in English, so the changed German title cannot be seen here. That is why the
  // post is read from the backend next, with its titles in all languages.
  await expect(heading(page)).toHaveText('Welcome to the Sample Expo');
  const request = { orgId: 'expo', postIdList: ['post4'], source: true };
  const reply = await backend.post(postApi.read, request, await backend.as('olga'));
  expect(reply).toMatchObject({
    postById: { post4: { model: { nameSource: { EN_US: 'Welcome to the Sample Expo', DE_DE: 'Servus auf der Expo' } } } },
  });
});

test.describe('on a phone', () => {
  test.use({ ...phone, userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) Mobile' });

  test('embeds a video by its address, and does not lead back to the form', async ({ app, page }) => {
    await app.signIn('olga');
    await app.open('/#/m/org/expo/news/list');
    await page.getByRole('button', { name: 'Embedded Video' }).click();
    const address = page.getByRole('textbox', { name: 'Video address' });
    await address.waitFor();
    await expect(page.getByRole('button', { name: 'Photo', exact: true })).toBeVisible(); // it hides while the keyboard is open
    // An address that would run a script instead of naming a video. The title is filled in too, so
    // only the address can be what disables the button.
    await address.fill('javascript:alert(1)');
    await title(page).fill('The film of the day');
    await expect(page.getByText('Not a valid web address')).toBeVisible();
    await expect(post(page)).toBeDisabled();

    await page.goBack();
    // Going back has put the form away, and Edit brings it up again. The title is not typed a
    // second time, yet the finished post has it, so the draft was kept.
    await page.getByRole('button', { name: 'Edit', exact: true }).click();
    await address.fill('/sample/media/talk.mp4');
    await post(page).click();
    await expect(heading(page)).toHaveText('The film of the day');
    await expect(page.locator('kiv-video-embed')).toBeVisible();
    // The form must not be left in the history, so the arrow goes from the new post to the list.
    await page.getByRole('button', { name: 'Back' }).click();
    await expect(heading(page)).toHaveText('News');
  });
});

test('a post that is being written goes on when the event loses its language', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/news/edit/post4');
  await expect(title(page)).toHaveValue('Welcome to the Sample Expo');
  await page.getByRole('radio', { name: 'Deutsch' }).click();
  // The wording of the German title does not matter here, only that the field has changed over
  // before it is filled.
  await expect(title(page)).not.toHaveValue('Welcome to the Sample Expo');
  await title(page).fill('Regen');
  // Takes away the language that is being edited while the form is open. The form has to fall back
  // to the English title, and 'Regen' must not end up in its place.
  await backend.control('change', { kind: 'event', id: 'expo', fields: { locales: ['EN_US'] } });
  await expect(page.getByRole('radio', { name: 'Deutsch' })).toHaveCount(0);
  await expect(title(page)).toHaveValue('Welcome to the Sample Expo');
});
