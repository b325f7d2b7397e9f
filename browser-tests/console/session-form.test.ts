/*
 * Fills in the form of a session in a browser and checks its messages and what it sends. The tests
 * open it for a new session or through openSession for a stored one, and use choose for fields
 * that offer a list. What is saved is then read back from the table, the reopened form or the
 * calls that the sample backend has recorded. Some steps change data or refuse a request while the
 * form is open, to see that entries survive.
 */
import type { Locator, Page } from '@playwright/test';
import { lectureApi } from '../../src/repositories/lecture/lecture.api';
import { violations } from '../accessibility';
import { App, expect, openRow, test } from '../fixtures';

const list = '/#/org/expo/admin/lecture/list';

/**
 * Typing narrows the list down, then the option is clicked. Options are looked for in the whole
 * page, because the list is drawn in a layer outside the form. The form may also be a group within
 * it, where labels are less likely to clash.
 */
async function choose(form: Locator, label: string, text: string) {
  const field = form.getByRole('combobox', { name: label, exact: true });
  await field.fill(text);
  await form.page().getByRole('option', { name: text }).click();
}

async function openSession(page: Page, name: string) {
  await openRow(page.getByRole('row', { name }));
  const form = page.getByRole('dialog', { name: 'Session' });
  // A session with proposed changes offers Approve where others have Save. Either one shows that
  // the form has been filled with data.
  await form.getByRole('button', { name: /^(Save|Approve)$/ }).waitFor();
  return form;
}

test('A session is created with all that belongs to it, shows in the programme, and keeps what was entered', async ({
  app,
  backend,
  browser,
  page,
}) => {
  const anna = new App(await browser.newPage(), backend);
  await anna.signIn('anna');
  await anna.open('/#/org/expo/program/list');
  // The programme is loaded before the session exists, so its later appearance there proves that
  // it comes without a reload.
  await anna.page.getByRole('article').first().waitFor();

  await app.signIn('olga');
  await app.open(list);
  await page.getByRole('button', { name: 'New Session' }).click();
  const form = page.getByRole('dialog', { name: 'New Session' });
  // An empty form is not saved; the focus goes to the title, where the keyboard then types.
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByLabel('Title (English)')).toBeFocused();

  await page.keyboard.type('Kerbs at night');
  await form.getByLabel('Title (German)').fill('Bordsteine bei Nacht');
  await form.getByLabel('Start', { exact: true }).fill('17/6/2026');
  await form.getByLabel('Start time').fill('11:30 AM');
  await choose(form, 'Room', 'Forum B');
  await form.getByLabel('capacity of its own').check();
  const capacity = form.getByLabel('Capacity', { exact: true });
  // Typed key by key, since fill does not accept such text in a field for numbers.
  await capacity.pressSequentially('1e'); // the browser says of what it cannot read that the field is empty
  await capacity.blur();
  await expect(form.getByText('Please enter a whole number')).toBeVisible();
  await capacity.fill('12');
  const contributors = form.getByRole('group', { name: 'Contributors' });
  await choose(contributors, 'Speakers', 'Sam Kilbride');
  const speakers = contributors.getByRole('combobox', { name: 'Speakers' });
  // A part of a name chooses nobody. Saving must not drop it silently: the form stays open and the
  // focus returns, with the options still there to choose from.
  await speakers.fill('Clara Vogt');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(contributors.getByRole('alert')).toContainText('Choose from the list');
  await expect(speakers).toBeFocused();
  await page.getByRole('option', { name: 'Clara Vogtland' }).click();
  await choose(contributors, 'Associated partners', 'Quayline');

  await form.getByRole('button', { name: 'Add subsession' }).click();
  const part = form.getByRole('group', { name: 'Subsessions' });
  await part.getByLabel('Title (English)').fill('Opening');
  // The file is made in memory, so none has to lie on the disk. Its name is awaited next, so that
  // saving does not overtake it.
  await part.locator('input[type=file]').setInputFiles({ name: 'plan.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
  await expect(part.getByText('plan.pdf')).toBeVisible();
  await form.getByLabel('Business').uncheck();
  await form.getByRole('radio', { name: 'Video call' }).check();

  await form.getByRole('button', { name: 'Save' }).click();
  // A session that is not yet published leads to this question on saving.
  await page.getByRole('button', { name: 'Publish and Save' }).click();
  await expect(form).toBeHidden();
  await expect(anna.page.getByRole('article').filter({ hasText: 'Kerbs at night' })).toBeVisible();

  const stored = await openSession(page, 'Kerbs at night');
  await expect(stored.getByLabel('Title (German)').first()).toHaveValue('Bordsteine bei Nacht');
  await expect(stored.getByLabel('Start time')).toHaveValue('11:30 AM');
  await expect(stored.getByLabel('Capacity', { exact: true })).toHaveValue('12');
  for (const text of ['Forum B', 'Sam Kilbride', 'Clara Vogtland', 'Quayline', 'plan.pdf'])
    await expect(stored.getByText(text).first()).toBeVisible();
  await expect(stored.getByRole('radio', { name: 'Video call' })).toBeChecked();
  // The calls are counted first, because creating the session may have caused updates as well.
  // Saving an unchanged form must add none.
  const sent = (await backend.calls(lectureApi.update)).length;
  await stored.getByRole('button', { name: 'Save' }).click();
  await expect(stored).toBeHidden();
  expect(await backend.calls(lectureApi.update)).toHaveLength(sent);

  // The result is not needed: stored is looked up anew at each use and finds the reopened form
  // too.
  await openSession(page, 'Kerbs at night');
  await stored.getByRole('button', { name: 'Remove Forum B' }).click();
  await stored.getByLabel('capacity of its own').uncheck();
  await stored.getByRole('button', { name: 'Save' }).click();
  await expect(stored).toBeHidden();
  // Removed values are sent as null, since a missing field means that nothing changed. The
  // comparison is exact, so the title, the speakers and the rest must be absent. The id was given
  // by the backend and is not known here.
  expect((await backend.calls(lectureApi.update)).at(-1)?.body).toEqual({
    orgId: 'expo',
    eventId: expect.any(String),
    roomId: null,
    capacity: null,
  });
});

test('The form says what speaks against the time, the room and the speakers of a session', async ({ app, backend, page }) => {
  // The event takes place on the 16th and the 18th, from 06:00 to 16:00 UTC. The 17th between them
  // is left out, so a day within the span of the event can still be wrong.
  const days = [16, 18].map((day) => ({ start: Date.UTC(2026, 5, day, 6), end: Date.UTC(2026, 5, day, 16) }));
  await backend.control('change', { kind: 'event', id: 'expo', fields: { occurs: days } });
  await app.signIn('olga');
  await app.open(list);
  await page.getByRole('button', { name: 'New Session' }).click();
  const form = page.getByRole('dialog', { name: 'New Session' });
  const notes = form.getByRole('status');
  await form.getByLabel('Start', { exact: true }).fill('17/6/2026');
  await expect(notes).toHaveText(['The event does not take place on this day.']);
  await form.getByLabel('Start', { exact: true }).fill('18/6/2026');
  await form.getByLabel('Start time').fill('1:30 PM');
  // On a valid day, with neither room nor speakers, nothing can clash yet.
  await expect(notes).toHaveCount(0);
  await choose(form, 'Room', 'Room Aspen');
  await choose(form.getByRole('group', { name: 'Contributors' }), 'Speakers', 'Sam Kilbride');
  // A list has to match in number and order: one note for the room and one for the speaker, each
  // with a different session.
  await expect(notes).toHaveText([
    'At the same time in this room: Parcels by tram',
    'At the same time with the same people: The quiet lorry',
  ]);
  // The room stays chosen, so a session that is held online now has a place where nobody will find
  // it.
  await form.getByRole('combobox', { name: 'Type' }).click();
  await page.getByRole('option', { name: 'Online' }).click();
  await expect(form.getByText('People who join online find nothing there.')).toBeVisible();
  expect(await violations(page, 'mat-dialog-container')).toEqual([]);
});

test('A session takes its tags by the rules of their groups, costs no credits, and opens its files', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open(list.replace('expo', 'summit'));
  const form = await openSession(page, 'From barge to bike');
  const select = async (group: string, tag: string) => {
    await form.getByRole('combobox', { name: group, exact: true }).click();
    await page.getByRole('option', { name: tag, exact: true }).click();
  };
  // This group depends on the choice in Water, and is closed until there is one.
  await expect(form.getByRole('combobox', { name: 'Ships' })).toBeDisabled();
  await select('Water', 'Sea');
  await select('Ships', 'Freighters');
  // River takes the place of Sea, and the freighters that went with Sea go too: neither of them is
  // among the tags sent at the end.
  await select('Water', 'River');
  await select('Ships', 'Barges');
  await select('Made for', 'Research');
  await form.getByRole('button', { name: 'Cargo' }).click();
  // Food is opened and chosen in one click, and Fish lies below it. Both are sent, the parent and
  // the child.
  await form.getByRole('treeitem', { name: 'Food' }).click();
  await form.getByRole('treeitem', { name: 'Fish' }).click();
  await form.getByRole('switch', { name: 'Participation costs no credits' }).click();
  expect(await violations(page, 'mat-dialog-container')).toEqual([]);

  // Listens before the click, as the download may begin at once.
  const download = page.waitForEvent('download');
  const slides = form.getByRole('group', { name: 'Slides for participants' });
  await expect(slides).toContainText('Participants can open them at all times');
  await slides.getByRole('button', { name: 'Download' }).click();
  expect((await download).suggestedFilename()).toMatch(/pdf$/);

  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form).toBeHidden();
  const sent = (await backend.calls(lectureApi.update)).at(-1)!.body as { readonly tags: readonly string[] };
  // The order of tags has no meaning, so a sorted copy is compared. The tag hands-on is not chosen
  // in this test; the session had it before, and it must not get lost.
  expect({ ...sent, tags: [...sent.tags].sort() }).toEqual({
    ...{ orgId: 'summit', eventId: 'summit2', price: { amount: 0 } },
    tags: ['barge', 'fish', 'food', 'hands-on', 'research', 'river'],
  });
});

test('What is typed survives a refusal and the changes of others, and is not lost by leaving', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open(list);
  await page.getByRole('cell', { name: 'Yes' }).waitFor(); // sessions with changes by speakers move to the top
  const form = await openSession(page, 'The quiet lorry');
  expect(await violations(page, 'mat-dialog-container')).toEqual([]);
  // The form can switch between the proposal and the official version; the title is then changed
  // in the official one.
  await form.getByRole('radio', { name: 'Last edited by Sam Kilbride' }).click();
  const title = form.getByLabel('Title (English)').first();
  await expect(title).toHaveValue('The quiet lorry: what I would do differently');
  await form.getByRole('radio', { name: 'Official version' }).click();
  await expect(title).toHaveValue('The quiet lorry');
  await title.fill('The loud lorry');

  // Someone else changes the title, which has been edited here, and the room, which has not. The
  // room must be taken over at once, while the typed title stays.
  const others = { nameSource: { EN_US: 'The silent lorry', DE_DE: 'Der stumme Lastwagen' }, orgRoomId: 'room2' };
  await backend.control('change', { kind: 'session', id: 'session8', fields: others });
  await expect(form.getByText('Forum B')).toBeVisible();
  await expect(title).toHaveValue('The loud lorry');

  await backend.control('fail', { path: lectureApi.update.url, reason: 'FORBIDDEN', times: 1 });
  await form.getByRole('button', { name: 'Save' }).click();
  // Both sides have changed the title, so saving asks which one counts. The call that follows is
  // the one refused, and the form stays open with the reason.
  await page.getByRole('button', { name: 'Save mine' }).click();
  await expect(form.getByRole('alert')).toBeVisible();
  await form.getByRole('button', { name: 'Cancel', exact: true }).click();
  // Close leaves the question and not the form, so the typed title is still there to be saved.
  await page.getByRole('dialog', { name: 'You have changed' }).getByRole('button', { name: 'Close' }).click();
  await expect(title).toHaveValue('The loud lorry');
  // The refusal held for one call, so this attempt goes through.
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByRole('row', { name: 'The loud lorry' })).toBeVisible();
});
