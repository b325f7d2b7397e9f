/*
 * Follows sessions that are already in use: one that is watched while an organiser changes what it
 * plays, and one with changes that its speaker has proposed. In the first test two users work in
 * separate pages on one sample backend, so what the organiser saves must arrive at the participant
 * without a reload. The second opens the proposal, sends the links to the forms and then rejects
 * it. Dialogs close when a step has succeeded, and the tests wait for that before they go on.
 */
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { vendorApi } from '../../src/repositories/vendor/vendor.api';
import { violations } from '../accessibility';
import { App, expect, openRow, test } from '../fixtures';

const list = '/#/org/expo/admin/lecture/list';

test('A session that is on gets a recording of its own and then a call elsewhere, and participants are in', async ({
  app,
  backend,
  browser,
  page,
}) => {
  // A page made by the browser has a context of its own, so this user and the organiser can be
  // signed in at the same time. The backend is shared.
  const anna = new App(await browser.newPage(), backend);
  await anna.signIn('anna');
  await anna.open('/#/org/expo/program/lecture/session0');
  // The session has to be playing before it is changed, or the later request would prove nothing
  // about the change.
  await anna.page.locator('video').waitFor();
  // Set on the context and not on the page, because the call opens in a new window, which a route
  // of the page would not cover.
  await anna.page.context().route('https://calls.test/**', (route) => route.fulfill({ body: 'The call' }));

  await app.signIn('olga');
  await app.open(list);
  const form = page.getByRole('dialog', { name: 'Session' });
  // The dialog shows before its form is complete; the Save button tells that fields can be filled.
  const open = async () => {
    await openRow(page.getByRole('row', { name: 'Cold chains, warm cities' }));
    await form.getByRole('button', { name: 'Save' }).waitFor();
  };
  const save = async () => {
    await form.getByRole('button', { name: 'Save' }).click();
    await expect(form).toBeHidden();
  };

  await open();
  // Waiting begins before saving, as the response could otherwise pass unnoticed. It is awaited
  // after the form has closed.
  const recording = anna.page.waitForResponse(/stream-de/);
  await form.getByLabel('Video address (English)').fill('/sample/media/stream-de/index.m3u8');
  // Entering an address has selected this option by itself.
  await expect(form.getByRole('radio', { name: 'Own video' })).toBeChecked();
  await save();
  await recording;

  await open();
  await form.getByRole('radio', { name: 'Video call' }).check();
  await form.getByRole('combobox', { name: 'Who may join' }).click();
  await page.getByRole('option', { name: 'Everybody who sees the session' }).click();
  const kind = form.getByRole('combobox', { name: 'Kind of call' });
  await kind.click();
  await page.getByRole('option', { name: 'Zoom meeting' }).click();
  // This kind of call needs an account that hosts it, so the form stays open and says what is
  // missing.
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByText('Choose the account that hosts the call.')).toBeVisible();
  await kind.click();
  await page.getByRole('option', { name: 'On another page' }).click();
  await form.getByLabel('Call address').fill('the blue room');
  await form.getByLabel('Tool address').fill('our quiz page');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByText('Not a valid web address')).toHaveCount(2);
  // The address of the tool has selected this option. Its text runs over several lines, which the
  // s flag lets the dots match.
  await expect(form.getByRole('radio', { name: /External tool.*Nobody sees what is in the chat/s })).toBeChecked();
  // Without interaction the address of the tool no longer counts: it is left as it was, and saving
  // succeeds once the call has a proper one.
  await form.getByRole('radio', { name: 'No interaction' }).check();
  await form.getByLabel('Call address').fill('https://calls.test/kerbs');
  await save();

  // The window may open during the click, so the listener has to exist before it.
  const call = anna.page.waitForEvent('popup');
  await anna.page.getByRole('main').getByRole('button', { name: 'Enter session', exact: true }).click();
  await expect((await call).getByText('The call')).toBeVisible();
  expect(anna.errors).toEqual([]);
});

test('What speakers propose opens first, and can be rejected; they and the host get the links to their forms', async ({
  app,
  backend,
  page,
}) => {
  // The session gets a host, who can then be sent a form too, and the id of a room that does not
  // exist, which the form shows as not available.
  await backend.control('change', { kind: 'session', id: 'session8', fields: { orgVendorId: 'exhibitor0', orgRoomId: 'gone' } });
  await app.signIn('olga');
  await app.open(list);
  const row = page.getByRole('row', { name: 'The quiet lorry' });
  await page.getByRole('cell', { name: 'Yes' }).waitFor(); // sessions with changes by speakers move to the top
  await openRow(row);
  const form = page.getByRole('dialog', { name: 'Session' });
  await expect(form.getByLabel('Title (English)').first()).toHaveValue('The quiet lorry: what I would do differently');
  await expect(form.getByRole('button', { name: 'Approve' })).toBeVisible();
  await expect(form.getByText('Not available')).toBeVisible();
  const start = form.getByLabel('Start', { exact: true });
  // The valid day is kept to be put back. With the other date Approve does not go through, and the
  // focus returns to the field at fault.
  const day = await start.inputValue();
  await start.fill('17/9/2026');
  await form.getByRole('button', { name: 'Approve' }).click();
  await expect(start).toBeFocused();
  await start.fill(day);
  expect(await violations(page, 'mat-dialog-container')).toEqual([]);

  // Two questions follow each other, first for the speaker and then for the host; each leads to
  // one call, to a different endpoint.
  await form.getByRole('button', { name: 'Send form email' }).click();
  const question = page.getByRole('dialog', { name: 'Send an email to one speaker?' });
  await expect(question).toContainText('propose changes to the session');
  await question.getByRole('button', { name: 'Send' }).click();
  const host = page.getByRole('dialog', { name: 'Send form email' });
  await host.getByRole('button', { name: 'Send' }).click();
  await expect(host).toBeHidden();
  expect((await backend.calls(orgProfileApi.sendForm)).map(({ body }) => body)).toMatchObject([{ profileId: 'samPrf' }]);
  expect(await backend.calls(vendorApi.sendLectureForm)).toHaveLength(1);

  await form.getByRole('button', { name: 'Reject' }).click();
  // The form and the question both have a button of this name, so it is looked for within the
  // question.
  await page.getByRole('dialog', { name: 'Reject these changes?' }).getByRole('button', { name: 'Reject' }).click();
  await expect(form).toBeHidden();
  await expect(row.getByText('Yes')).toHaveCount(0);
  await expect(row).toContainText('The quiet lorry');
  // The proposed title begins with the official one, so the line before would also pass if the
  // proposal had stayed.
  await expect(row).not.toContainText('what I would do differently');
});
