/*
 * Follows invitations from the form or the sheet to the e-mail and into the event, on the two
 * pages from which they can be managed. Sending cannot be taken back, so much of this is about
 * what comes before it: how many people a question names, what a cancelled or failed step leaves
 * undone, and how often `inviteApi.send` is called. The backend is changed between a question and
 * its answer to see that the count is checked again. The states shown during adding and sending
 * last a few seconds, so they are awaited side by side and not one after the other.
 */
import type { Page } from '@playwright/test';
import type { GridState } from '../../src/repositories/grid/grid-state.api';
import { inviteApi, inviteConfigApi } from '../../src/repositories/invite/invite.api';
import { expect, test } from '../fixtures';
import { importSheet } from '../import-sheet';

const list = '/#/org/expo/admin/invite/list';
const actions = '/#/org/expo/admin/invite/basic';
const head = 'First name,Last name,E-mail,Ticket';

const upload = (page: Page, lines: readonly string[]) => importSheet(page, 'Upload invitations', [head, ...lines].join('\n'));

test('organisers invite one person and a sheet of ten, and send: a link from an e-mail leads into the event', async ({
  app,
  backend,
  page,
}) => {
  await app.signIn('olga');
  await app.open(list);
  const rows = page.locator('tbody').getByRole('row');
  const dialog = page.getByRole('dialog');
  const create = page.getByRole('button', { name: 'New invitation' });
  const pager = page.getByText(/^1–50 of/);

  // A new invitation is at the top of the first page, so the table goes back there.
  await page.getByRole('button', { name: 'Last name', exact: true }).click();
  // Sorted and on the second page, the table would not show a new invitation at its top. After the
  // save both must have been undone: the pager reads "1–50" again and no column has `aria-sort`.
  await page.getByRole('button', { name: 'Next page' }).click();
  await expect(pager).toBeHidden();
  await create.click();
  await dialog.getByLabel('First name').fill('Nina');
  await dialog.getByLabel('Email', { exact: true }).fill('nina@sample.test');
  const notBooked = dialog.getByText('These sessions are not booked when somebody joins.');
  // The hint has a reason only once a session is chosen, so it is hidden first and visible after
  // the choice.
  await expect(notBooked).toBeHidden();
  await dialog.getByRole('combobox', { name: 'Sessions' }).fill('cold chains');
  // The pattern asks for a time such as "9:30" after the title, because the title alone does not
  // tell when a session takes place.
  await page.getByRole('option', { name: /^Cold chains, warm cities · .*\d:\d\d/ }).click();
  await expect(notBooked).toBeVisible();
  await backend.control('fail', { path: inviteApi.invite.url, reason: 'FORBIDDEN' });
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(dialog.getByRole('alert')).toBeVisible();
  // The failed save may not empty the form: the second press sends the same entries.
  await expect(dialog.getByLabel('First name')).toHaveValue('Nina');
  await dialog.getByRole('button', { name: 'Save' }).click();
  await expect(rows.first()).toContainText('nina@sample.test');
  await expect(pager).toBeVisible();
  await expect(page.locator('th[aria-sort]')).toHaveCount(0);

  const guests = Array.from({ length: 10 }, (_, i) => `guest${i}@sample.test`);
  await upload(
    page,
    guests.map((email, i) => `Guest,Number ${i},${email},Business`),
  );
  // Both for a few seconds.
  await Promise.all([expect(page.getByText('Adding emails in progress...')).toBeVisible(), expect(create).toBeDisabled()]);
  // The first line of the sheet is also the first row of the table, so the eleven rows from the
  // top are the ten guests and Nina.
  await expect(rows.first()).toContainText('guest0@sample.test');
  await expect(create).toBeEnabled();

  // Ten guests from the sheet and Nina make 11, the number that the question has to name.
  for (let i = 0; i < 11; i++) await rows.nth(i).getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Send invitations' }).click();
  await expect(dialog).toContainText('to those selected who have not joined the event (11)');
  // Asks the grid for one entry whose address starts with "guest0@", to learn the id that the next
  // step needs.
  const state: GridState = {
    skip: 0,
    take: 1,
    sort: [],
    filter: { logic: 'and', filters: [{ field: 'email', operator: 'startswith', value: 'guest0@' }] },
  };
  const found = await backend.post(inviteApi.grid, { orgId: 'expo', state }, await backend.as('olga'));
  // Marks one invitation as sent while the question is open. The number 11 that Olga is about to
  // confirm is out of date from here on.
  await backend.control('change', { kind: 'invite', id: found.success ? found.invites[0]!.inviteId : '', fields: { status: 'SUCCESS' } });
  await dialog.getByRole('button', { name: 'OK' }).click();
  // The first OK sends nothing and tells what has changed; the second one sends. The count of
  // calls to `send` below is 1 for that reason.
  await expect(dialog.getByRole('alert')).toContainText('Some of them have got it meanwhile (1)');
  await dialog.getByRole('button', { name: 'OK' }).click();
  // The next press is not about the same people.
  const sending = page.getByText('Sending invitation emails in progress...');
  await Promise.all([expect(sending).toBeVisible(), expect(create).toBeDisabled()]);
  // The selection is gone once the sending has begun, so another press cannot reach the same
  // eleven people.
  await expect(page.getByText('Nothing selected')).toBeVisible();
  for (let i = 0; i < 11; i++) await expect(rows.nth(i)).toContainText('Sent');
  expect(await backend.calls(inviteApi.send)).toHaveLength(1);

  await rows.first().getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Send invitations' }).click();
  // Sending twice is allowed, but the question has to say how many would get the e-mail again. The
  // test cancels here, so that the newest mail is still one of the first round.
  await expect(dialog).toContainText('Those who have got it already, and get it again: 1.');
  await dialog.getByRole('button', { name: 'Cancel' }).click();

  const mail = await backend.newestMail();
  expect(mail.to).toBe('nina@sample.test');
  await app.signIn('nina');
  // The link from the mail is opened under Nina's own account and must lead into the event, where
  // she sees the programme.
  await app.open(mail.link);
  await app.skipQuestions();
  await expect(page.getByRole('link', { name: 'Programme' })).toBeVisible();
});

test('organisers let somebody in who has an account, and can tell the others their code', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open(list);
  const rows = page.locator('tbody').getByRole('row');
  const dialog = page.getByRole('dialog', { name: 'Edit invitation' });
  const question = page.getByRole('dialog', { name: 'Let in without an answer' });
  const letIn = dialog.getByRole('button', { name: 'Let in without an answer' });
  // Creates an invitation, opens it from the table and confirms the question. It stops there,
  // because the outcome depends on the address: Ada has no account and Nina has one.
  const invite = async (email: string) => {
    await page.getByRole('button', { name: 'New invitation' }).click();
    await page.getByRole('dialog').getByLabel('Email', { exact: true }).fill(email);
    await page.getByRole('button', { name: 'Save' }).click();
    await rows.filter({ hasText: email }).click();
    await letIn.click();
    await question.getByRole('button', { name: 'Let in', exact: true }).click();
  };
  await invite('ada@sample.test');
  await expect(question.getByRole('alert')).toContainText('Nobody has an account with this email address yet.');
  await question.getByRole('button', { name: 'Cancel' }).click();
  // Ada cannot be let in, but the form shows a code of six characters from 0-9 and A-F that can be
  // passed on to her.
  await expect(dialog).toContainText(/Personal code\s*[0-9A-F]{6}/);
  await dialog.getByRole('button', { name: 'Close' }).click();

  await invite('nina@sample.test');
  const nina = rows.filter({ hasText: 'nina@sample.test' });
  await expect(nina).toContainText('Registered');
  await expect(dialog).toBeHidden();
  await nina.click();
  // The dialog must be seen open before the button is checked, since a button in a closed dialog
  // counts as hidden as well.
  await expect(dialog).toBeVisible();
  await expect(letIn).toBeHidden();
  await dialog.getByRole('button', { name: 'Close' }).click();
  await expect(dialog).toBeHidden();

  // Ada was not invited yet, and Nina has joined.
  for (const row of [nina, rows.filter({ hasText: 'ada@sample.test' })]) await row.getByRole('checkbox').check();
  await page.getByRole('button', { name: 'Send reminders' }).click();
  const notice = page.getByRole('dialog', { name: 'Nobody gets a reminder' });
  // A list with one text also checks the number of buttons: OK is the only one, so there is no way
  // to send from here.
  await expect(notice.getByRole('button')).toHaveText(['OK']);
});

for (const [place, address] of [
  ['the table', list],
  ['the page of actions', actions],
])
  test(`a sheet with faults is refused once, with each of them: from ${place}`, async ({ app, page }) => {
    await app.signIn('olga');
    await app.open(address);
    // Each line has a fault of its own, a wrong address and an unknown ticket. Both have to be
    // named in the one dialog, so that the sheet can be put right in one go.
    await upload(page, ['Ada,Lind,ada at home,Business', 'Bo,Falk,bo@sample.test,Gold']);
    const dialog = page.getByRole('dialog');
    await expect(dialog).toContainText('Error in invite spreadsheet upload');
    await expect(dialog).toContainText('“ada at home” is not an e-mail address.');
    await expect(dialog).toContainText('There is no “Gold” for “Ticket”.');
    await dialog.getByRole('button', { name: 'OK' }).click();
    await expect(dialog).toBeHidden();
    // Changes to the other of the two pages, which must not show the same refusal again. The check
    // for the button comes first, so that the dialog is looked for on a page that has loaded.
    await app.open(address === list ? actions : list);
    await expect(page.getByRole('button', { name: 'New invitation' })).toBeVisible();
    await expect(dialog).toBeHidden();
  });

test('while nobody knows whether e-mails are being sent, both pages say so; with campaigns, their texts are among these', async ({
  app,
  backend,
  page,
}) => {
  await backend.control('change', { kind: 'event', id: 'expo', fields: { isEmailCampaignEnabled: true } });
  await app.signIn('olga');
  // Storage belongs to the address of the site, so this needs a page of it to be open already,
  // which the sign-in provides. It is set before the pages under test are opened.
  await page.evaluate(() => localStorage.setItem('Mivora-features', 'emailCampaigns'));
  const note = page.getByText('We cannot tell at the moment whether invitations are being sent.');
  for (const address of [list, actions]) {
    // Set anew in each round, because one request uses up the failure.
    await backend.control('fail', { path: inviteApi.queue.url, reason: 'FORBIDDEN' });
    await app.open(address);
    await expect(note).toBeVisible();
  }
  await expect(page.getByRole('button', { name: 'Send invitations' })).toBeEnabled();
  // A later answer about the queue has to remove the note without a reload, as the failure does
  // not last.
  await expect(note).toBeHidden();
  await page.getByRole('button', { name: 'Edit the email texts' }).click();
  await expect(page).toHaveURL(/email-campaigns\/emails/);
});

test('organisers are warned before sending becomes automatic, and before everybody gets an e-mail', async ({ app, backend, page }) => {
  await app.signIn('olga');
  await app.open(actions);
  const dialog = page.getByRole('dialog');
  const automation = page.getByRole('switch', { name: 'Send invitations automatically' });
  const answer = (name: 'Cancel' | 'OK') => dialog.getByRole('button', { name }).click();

  await automation.click();
  await expect(dialog).toContainText(/All unsent invitation emails of already existing invitations \(\d+\) will be automatically sent now/);
  await answer('Cancel');
  await expect(automation).not.toBeChecked();
  await page.getByRole('button', { name: 'Send invitations' }).click();
  await expect(dialog).toContainText(/You are about to send all unsent invitations \(\d+\). Continue/);
  await answer('Cancel');
  await expect(dialog).toBeHidden();
  // Neither of the two cancelled questions may have stored the setting or sent an e-mail.
  expect([...(await backend.calls(inviteConfigApi.update)), ...(await backend.calls(inviteApi.send))]).toEqual([]);

  await automation.click();
  // The setting cannot be stored at the first OK, so the question stays open with an alert. The
  // single call to `send` below shows that the failed attempt and the second one do not both send.
  await backend.control('fail', { path: inviteConfigApi.update.url, reason: 'FORBIDDEN' });
  await answer('OK');
  await expect(dialog.getByRole('alert')).toBeVisible();
  await answer('OK');
  await expect(page.getByText('Sending invitation emails in progress...')).toBeVisible(); // for a few seconds
  await expect(automation).toBeChecked();
  // The switch and this field show the same setting in two places and have to agree after the
  // change.
  await expect(page.getByRole('combobox', { name: 'Sending' })).toContainText('Automatically send Invites');
  expect(await backend.calls(inviteApi.send)).toHaveLength(1);

  // Whoever leaves the form of a new invitation is not offered to save it, which would send it now.
  await page.getByRole('button', { name: 'New invitation' }).click();
  await dialog.getByLabel('Email', { exact: true }).fill('wrong@sample.test');
  await dialog.getByRole('button', { name: 'Cancel' }).click();
  const question = page.getByRole('dialog', { name: 'You have changed content' });
  // Waiting for "Discard" first makes sure that the question is open, so that the missing "Save"
  // is a real absence.
  await expect(question.getByRole('button', { name: 'Discard' })).toBeVisible();
  await expect(question.getByRole('button', { name: 'Save' })).toBeHidden();
});
