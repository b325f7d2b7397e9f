/*
 * Fills in the form for a person where it is reached from the tables of speakers and people and
 * from the form of a session. Checks combine what the form shows with the recorded requests,
 * because the order and number of those matter: a speaker must be created once even if a session
 * is refused afterwards, and a change must be saved with the form email that follows it. Sessions
 * are written by requests of their own, so they can fail while the speaker is already stored.
 */
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { orgProfileApi } from '../../src/repositories/org-profile/org-profile.api';
import { violations } from '../accessibility';
import { expect, openRow, test } from '../fixtures';

/**
 * Uploaded from memory under a made-up name, so no file is needed on disk.
 */
const png = Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64');

test('a speaker is added with a photo and two sessions, although one of them is refused at first', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/people/speakers');
  await page.getByRole('button', { name: 'Add', exact: true }).click();
  const form = page.getByRole('dialog', { name: 'New speaker' });
  // Saving the empty form must put the focus on the first name, and the typing further down relies
  // on that.
  await form.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(form.getByLabel('First name')).toBeFocused();
  expect(await violations(page, 'mat-dialog-container')).toEqual([]);

  await page.keyboard.type('Ida');
  await form.getByLabel('Last name').fill('Boll');
  await form.getByLabel("Speaker's photo").setInputFiles({ name: 'ida.png', mimeType: 'image/png', buffer: png });
  await expect(form.getByRole('button', { name: 'Remove file' })).toBeVisible();
  await form.getByLabel('Biography (English)', { exact: true }).fill('Rides **everywhere**.');
  await form.getByRole('switch', { name: 'Highlight this person' }).click();
  const others = form.getByRole('combobox', { name: 'Assign existing session' });
  for (const session of ['Shift plans people keep', 'One locker, many carriers']) {
    await others.fill(session);
    await page.getByRole('option', { name: session }).click();
    // The same box serves both sessions, so the first one has to be taken over before the box is
    // filled again.
    await expect(form.getByRole('button', { name: `Remove ${session}` })).toBeVisible();
  }

  // Refuses the first of the two session updates. The speaker exists by then, so the dialog turns
  // into one for editing and names the session that failed. Saving again must finish the sessions
  // without creating a second speaker, which the single recorded `create` confirms.
  await backend.control('fail', { path: lectureApi.update.url, reason: 'FORBIDDEN', times: 1 });
  await form.getByRole('button', { name: 'Save', exact: true }).click();
  await page.getByRole('button', { name: 'Publish and Save' }).click();
  const created = page.getByRole('dialog', { name: 'Edit speaker Ida Boll' });
  await expect(created.getByRole('alert')).toContainText('“Shift plans people keep”');
  await created.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(created).toBeHidden();
  expect(await backend.calls(orgProfileApi.create)).toHaveLength(1);

  await page.getByRole('row', { name: 'Boll' }).click();
  await expect(created.getByLabel('Biography (English)', { exact: true })).toHaveValue('Rides **everywhere**.');
  await expect(created.getByRole('switch', { name: 'Highlight this person' })).toBeChecked();
  await expect(created.locator('kiv-file-upload-lib-form-control img')).toHaveAttribute('src', /storage/);
  // The number so far includes the refused try, so the later check compares with it. One more
  // request means that the removed session was written and the untouched one was not.
  const sent = (await backend.calls(lectureApi.update)).length;
  await created.getByRole('button', { name: 'Remove One locker, many carriers' }).click();
  await created.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(created).toBeHidden();
  expect(await backend.calls(lectureApi.update)).toHaveLength(sent + 1);

  await app.open('/#/org/expo/admin/lecture/list');
  for (const [session, count] of [
    ['Shift plans people keep', 1],
    ['One locker, many carriers', 0],
  ] as const) {
    await openRow(page.getByRole('row', { name: session }));
    const opened = page.getByRole('dialog', { name: `Session ${session}` });
    // Waits until the speakers of the session are listed. Before that, a count of 0 would be met
    // even if Ida Boll were still among them.
    await opened.getByRole('button', { name: 'Remove' }).first().waitFor();
    await expect(opened.getByRole('button', { name: 'Remove Ida Boll' })).toHaveCount(count);
    await opened.getByRole('button', { name: 'Cancel' }).click();
  }
});

test('a change of a speaker is saved before the form is sent to them, once', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/people/list');
  await page.getByRole('row', { name: 'Kilbride' }).click();
  const form = page.getByRole('dialog', { name: 'Edit person Sam Kilbride' });
  await expect(form.getByRole('button', { name: 'Send email' })).toBeEnabled();
  await form.getByLabel('Note').fill('Prefers the morning');
  await form.getByRole('button', { name: 'Save and send email' }).click();
  // The anchors matter, as a plain string would also fit a longer entry such as “Send form email
  // #2”.
  await page.getByRole('menuitem', { name: /^Send form email$/ }).click();
  await expect(page.getByText('The email has been sent.')).toBeVisible();
  await expect(form).toBeHidden();
  // `toEqual` allows no further fields and no second request, so just the changed note goes along
  // with the two ids.
  expect((await backend.calls(orgProfileApi.update)).map(({ body }) => body)).toEqual([
    { orgId: 'expo', profileId: 'samPrf', note: 'Prefers the morning' },
  ]);
  expect(await backend.calls(orgProfileApi.sendForm)).toHaveLength(1);
});

test('a speaker without an email address gets the link to their form from an organiser', async ({ app, backend, context, page }) => {
  // Both rights are needed: the page writes the link to the clipboard, and the test reads it back.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await backend.control('change', { kind: 'person', id: 'expo-person0Prf', fields: { email: null } });
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/people/speakers');
  await page.getByRole('row', { name: 'Lindqvist' }).click();
  const form = page.getByRole('dialog', { name: 'Edit speaker' });
  await expect(form.getByRole('button', { name: 'Send email' })).toBeDisabled();
  await form.getByRole('button', { name: 'Copy link' }).click();
  await expect(page.getByText('Link copied')).toBeVisible();
  const link = await page.evaluate(() => navigator.clipboard.readText());

  // Somebody else opens the copied link, so it has to work without the organiser's login and lead
  // to the form for this event.
  await app.signIn('nina');
  await app.open(link);
  await expect(page.getByRole('heading', { name: 'What is your name?' })).toBeVisible();
  await expect(page).toHaveURL(/onboarding\?orgId=expo/);
});

test('a speaker who is not in the event yet is added in the form of their session', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/lecture/list');
  await openRow(page.getByRole('row', { name: 'Shift plans people keep' }));
  const session = page.getByRole('dialog', { name: 'Session Shift plans people keep' });
  await session.getByRole('button', { name: 'New speaker' }).click();
  const speaker = page.getByRole('dialog', { name: 'New speaker' });
  // As a password manager does.
  await speaker.getByLabel("Speaker's email").evaluate((field: HTMLInputElement) => {
    // Setting the value by script fires no event, so one is sent by hand for the form to notice
    // the text.
    field.value = 'olga@sample.test';
    field.dispatchEvent(new Event('input', { bubbles: true }));
  });
  await speaker.getByRole('button', { name: 'Cancel', exact: true }).click();
  // The session's own dialog is the one that is left; a question about unsaved changes would be a
  // second.
  await expect(page.getByRole('dialog')).toHaveCount(1); // without a question
  await session.getByRole('button', { name: 'New speaker' }).click();
  await speaker.getByLabel('First name').fill('Ida');
  await speaker.getByLabel('Last name').fill('Boll');
  await speaker.getByLabel('Arrival').fill('By bike');
  await speaker.getByRole('button', { name: 'Save', exact: true }).click();
  await page.getByRole('button', { name: 'Publish and Save' }).click();
  await expect(speaker).toBeHidden();
  await expect(session.getByRole('button', { name: 'Remove Ida Boll' })).toBeVisible();
  await session.getByRole('button', { name: 'Save' }).click();
  await expect(session).toBeHidden();

  const [created] = await backend.calls(orgProfileApi.create);
  // The hotel was not touched and is sent as `false` along with the answer that was filled in. The
  // arrays must agree in length and order.
  const answers = [
    { customId: 'arrival', value: 'By bike' },
    { customId: 'hotel', value: false },
  ];
  expect(created!.body).toMatchObject({ customData: answers });
  const [saved] = await backend.calls(lectureApi.update);
  // The two speakers whom the session already had must stay in front, and the new one is added at
  // the end. Its id is not known beforehand, so any string will do.
  expect(saved!.body).toMatchObject({ speakers: ['person20Prf', 'person48Prf', expect.any(String)] });
});
