/*
 * Fills in the form for a new meeting, opened from a chat, and follows what is sent to the place
 * where it shows up. The desktop test has two people in the same chat and sends through two kinds
 * of failure. The phone tests turn to the browser history: Back with unsaved content raises a
 * question, whose answer either keeps the form or gives it up. Requests are made to fail before
 * the press that sends them, because the backend has to know of the failure by then.
 */
import { resolve } from 'node:path';
import { eventApi } from '../../src/repositories/event/event.api';
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';

/**
 * The path is resolved against the working directory, so the tests have to be started from the
 * root of the project.
 */
const photo = resolve('sample-backend/world/media/photos/harbour.jpg');

test('a meeting is arranged in a chat, and its members are invited there', async ({ app, backend, browser }) => {
  const { page } = app;
  // A page from browser.newPage has a browser context of its own, so Ben's session does not
  // replace Anna's.
  const ben = new App(await browser.newPage(), backend);
  await ben.signIn('ben');
  await ben.open('/#/inbox/chat/PAIR-anna-ben');

  await app.signIn('anna');
  await app.open('/#/inbox/chat/PAIR-anna-ben');
  await page.getByRole('button', { name: 'Plan a meeting' }).click();
  const dialog = page.getByRole('dialog');
  await expect(dialog.getByRole('row', { name: 'Ben Adeyami' })).toBeVisible();
  await dialog.getByLabel('Subject').fill('Charging at the depot');
  await dialog.getByLabel('Photo').setInputFiles(photo);
  await dialog.getByRole('combobox', { name: 'Participants' }).fill('sam');
  await expect(page.getByRole('option').first()).toContainText('Sam'); // although all addresses have the word
  await page.getByRole('option', { name: 'Sam Kilbride' }).click();
  await expect(dialog.getByRole('button', { name: 'Remove file' })).toBeVisible();
  expect(await violations(page)).toEqual([]);

  await dialog.getByRole('switch', { name: 'vote' }).click();
  await dialog.getByRole('button', { name: 'Propose times' }).click();
  for (const day of ['19 Jun', '23 Jun']) await dialog.getByRole('button', { name: day }).first().click();
  expect(await violations(page)).toEqual([]);
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(dialog.getByRole('list', { name: 'Times to vote on' }).getByRole('listitem')).toHaveCount(2);
  expect(await violations(page)).toEqual([]);
  // A second press turns the vote off again, after the list of two times has been checked.
  await dialog.getByRole('switch', { name: 'vote' }).click();

  // The first request is refused and the dialog has to stay, as the next press sends from the same
  // form. The second is carried out but answered with a 504, and this time the dialog has to
  // close.
  await backend.control('fail', { path: eventApi.createGeneric.url, reason: 'FORBIDDEN' });
  await dialog.getByRole('button', { name: 'Send' }).click();
  await expect(dialog.getByRole('alert')).toBeVisible();
  await backend.control('fail', { path: eventApi.createGeneric.url, isCarriedOut: true, status: 504 });
  await dialog.getByRole('button', { name: 'Send' }).click();
  await expect(dialog).toBeHidden();
  // Two matches in one conversation would fail this check, because Playwright accepts a single
  // element here; a meeting created twice would show up that way.
  for (const it of [page, ben.page]) await expect(it.locator('kiv-chat-lib-conversation').getByText('Charging at the depot')).toBeVisible();
  await ben.page.close();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the times to vote on are on a page of their own, and Back from the new meeting leads to the chat', async ({ app, page }) => {
    const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
    // Answers the question about changed content with Edit, which cancels the step back and keeps
    // the page.
    const stay = async () => {
      await page.getByRole('dialog', { name: 'You have changed content' }).getByRole('button', { name: 'Edit' }).click();
    };
    await app.signIn('anna');
    await app.open('/#/inbox/chat/PAIR-anna-ben');
    await press('Add to the chat');
    await press('Plan a meeting');
    await page.getByLabel('Subject').fill('Charging at the depot');
    await page.getByRole('switch', { name: 'vote' }).click();
    await press('Propose times');
    for (const day of ['19 Jun', '23 Jun']) await page.getByRole('button', { name: day }).first().click();
    await page.goBack();
    await stay();
    // Both days were pressed before Back, so the two list items below show that staying has kept
    // the choice.
    await press('Save');
    await expect(page.getByRole('list', { name: 'Times to vote on' }).getByRole('listitem')).toHaveCount(2);
    await page.goBack();
    await stay();
    await press('Send');
    await expect(page.getByRole('heading', { name: 'Charging at the depot' })).toBeVisible();
    // The form was one step back in the history until it was sent; now that step has to lead to
    // the chat.
    await page.goBack();
    await expect(page).toHaveURL(/PAIR-anna-ben/);
  });

  test('whoever leaves while it is sent reads that it may exist, and then which page has failed', async ({ app, backend, page }) => {
    await app.signIn('anna');
    // The chat is opened before the form so that Back has an entry to return to.
    await app.open('/#/m/inbox/chat/PAIR-anna-ben');
    await expect(page.getByRole('heading', { level: 1 })).toContainText('Ben');
    await app.open('/#/m/create-event/chat/PAIR-anna-ben');
    await page.getByLabel('Subject').fill('Tea');
    let fail = () => {};
    // The executor runs at once, so fail is the real resolver before the next line; the empty
    // function is there because TypeScript wants a value assigned first.
    const held = new Promise<void>((resolve) => (fail = resolve));
    // Holds the request in the browser until fail() is called, and then passes it on to the
    // backend, where the refusal is waiting. Without this the answer could arrive before Back is
    // pressed.
    await page.route(`**${eventApi.createGeneric.url}`, (route) => held.then(() => route.fallback()));
    await backend.control('fail', { path: eventApi.createGeneric.url, reason: 'FORBIDDEN' });
    await page.getByRole('button', { name: 'Send' }).tap();
    await page.goBack();
    const question = page.getByRole('dialog', { name: 'You have changed content' });
    await expect(question).toContainText('has not been answered');
    await question.getByRole('button', { name: 'Discard' }).tap();
    await expect(page.getByRole('heading', { level: 1 })).toContainText('Ben');
    // Released after the chat is visible, so the refusal reaches a page other than the one that
    // sent it. The message then has to name the form it belongs to.
    fail();
    await expect(page.getByRole('dialog')).toContainText('the page “Set up meeting” was open. This is not possible');
  });

  test('some of a group are invited, and somebody who is new among the contacts', async ({ app, page }) => {
    const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
    await app.signIn('anna');
    await app.open('/#/create-event/chat/GROUP-nightTable');
    await page.getByLabel('Subject').fill('Charging at the depot');
    await press('Remove Ben Adeyami');
    expect(await violations(page)).toEqual([]);
    await press('New contact');
    await page.getByLabel('Email address').fill('nora@depot.test');
    await press('Add');
    await expect(page.getByRole('row', { name: 'nora@depot.test' })).toBeVisible();
    await press('Send');
    // Leaving out a member of the group leads to one more question, so the first Send does not yet
    // create the meeting.
    const question = page.getByRole('dialog', { name: 'You have removed members of' });
    await question.getByRole('button', { name: 'Send' }).click();
    await expect(page.getByRole('heading', { name: 'Charging at the depot' })).toBeVisible();
    await expect(page.getByText('nora@depot.test')).toBeVisible();
    // An absent element counts as hidden too, so this says something only after the heading and
    // the new contact have appeared.
    await expect(page.getByText('Ben Adeyami')).toBeHidden();
  });
});
