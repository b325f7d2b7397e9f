/*
 * Drives logouts through the browser and checks what comes before and after them. Two tests look
 * at the warning: which losses it names, and that taking it back leaves the form as it was. The
 * last test takes a snapshot of the storage before the login, fills two tabs with personal data,
 * logs out, and compares both tabs with that snapshot. Both tabs belong to one browser context, so
 * they share localStorage, databases, caches and cookies, while sessionStorage is separate for
 * each tab.
 */
import type { Page } from '@playwright/test';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { tempFileApi } from '../../src/repositories/file/temp-file.api';
import { App, expect, test } from '../fixtures';

/** All that a page can store on a device. */
function stored(page: Page) {
  // The callback runs inside the page and its result has to be serialisable, so the storages are
  // spread into plain objects. Databases and caches are listed by name, without their content.
  return page.evaluate(async () => ({
    device: { ...localStorage } as Record<string, string>,
    tab: { ...sessionStorage } as Record<string, string>,
    databases: (await indexedDB.databases()).map(({ name }) => name),
    caches: await caches.keys(),
    cookies: document.cookie,
  }));
}

test('a logout asks before a half-written message, a file on its way or a form in another tab gets lost', async ({
  app,
  context,
  page,
}) => {
  await app.signIn('anna');
  const other = await context.newPage();
  await other.goto('/#/settings/account');
  // This edit stays unsaved. It is the reason for the second sentence in losses.
  await other.getByLabel('Last name').fill('Winter');
  await app.open('/#/inbox/chat/PAIR-anna-ben');
  const chat = page.getByRole('main');
  const question = page.getByRole('dialog', { name: 'Log out now?' });
  await chat.getByRole('textbox').fill('The vans leave at');
  await app.logOut();
  const losses = 'Messages that you have not sent yet will be lost. What you have begun in other tabs will be lost.';
  await expect(question).toContainText(losses);
  await question.getByRole('button', { name: 'Cancel' }).click();
  // Emptying the field takes away the first reason to ask, so that the next question is about the
  // upload.
  await chat.getByRole('textbox').fill('');

  // Has to come before the file is sent: with the answer held back, the upload is still on its way
  // when the logout asks.
  await app.hold(tempFileApi.create);
  const file = { name: 'contract.txt', mimeType: 'text/plain', buffer: Buffer.from('We, the undersigned') };
  await chat.locator('input[type=file]').first().setInputFiles(file);
  await page.getByRole('dialog').getByRole('button', { name: 'Send' }).click();
  await expect(chat.getByText('contract.txt')).toBeVisible();
  await app.logOut();
  await expect(question).toContainText('What is still being uploaded or saved will be lost.');
  await question.getByRole('button', { name: 'Log out' }).click();
  await page.waitForURL(/ngx-signin/);
});

test('whoever has pressed "Log out" by mistake goes on with the form: by Cancel, Escape or Back', async ({ app, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/program/list');
  await page.getByRole('heading', { name: 'Programme', level: 1 }).waitFor(); // Back would lead there
  await app.open('/#/org/expo/admin/general/access');
  const code = page.getByLabel('Join code for the event');
  await code.fill('fair');
  const question = page.getByRole('dialog', { name: 'You have changed content of this form' });
  const cancel = () => question.getByRole('button', { name: 'Cancel' }).click();
  // These are functions because the question has to be opened anew for each way of leaving it.
  // Back needs an earlier page in the history: if the question did not catch it, the browser would
  // go to the programme and the value 'fair' would be gone.
  for (const stay of [cancel, () => page.keyboard.press('Escape'), () => page.goBack()]) {
    await app.logOut();
    await question.waitFor();
    await stay();
    await expect(question).toBeHidden();
    await expect(code).toHaveValue('fair');
  }
  await expect(app.userButton).toBeVisible();
});

/** What a device remembers of its last login, for the login page, and of itself. */
const ofTheDevice = ['Mivora-last-login', 'Mivora-locale', 'mivora:startup'];

test('after a logout, nothing of the account is left on the device, in other tabs or behind Back', async ({
  app,
  backend,
  context,
  page,
}) => {
  await app.open('/#/ngx-signin/login/password');
  await page.getByLabel('Email address').fill('olga@sample.test');
  // Taken with the address typed but before the password is sent. What the app stores without a
  // login is therefore part of the snapshot, and does not count as a trace of the account later.
  const before = await stored(page);
  await page.getByLabel('Password', { exact: true }).fill('sample-password');
  await page.keyboard.press('Enter');
  await expect(app.userButton).toBeVisible();

  await app.open('/#/org/expo/admin/room/rooms');
  await page.getByRole('button', { name: 'Columns', exact: true }).click();
  await page.getByRole('checkbox', { name: 'Map URL' }).uncheck();
  await page.keyboard.press('Escape');
  await app.open('/#/org/expo/program/list');
  await page.getByRole('checkbox', { name: 'Workshop' }).check();
  await page.getByRole('searchbox', { name: 'Search sessions' }).fill('Caruana');
  await app.open('/#/ngx-shop/expo');
  await page.getByRole('button', { name: 'Add a ticket: Three days' }).click();
  const details = page.getByRole('group', { name: 'Your details' });
  await expect(details.getByLabel('Email address')).toHaveValue('olga@sample.test');
  await details.getByLabel('Job title').fill('Bell ringer');

  const other = await context.newPage();
  await other.goto('/#/ngx-shop/expo');
  await other.getByRole('button', { name: 'Add a ticket: Three days' }).click();
  await other.goto('/#/inbox/list');
  await other
    .getByRole('link', { name: /Agnes/ })
    .or(other.getByRole('button', { name: /Agnes/ }))
    .first()
    .click();
  await expect(other.getByText('with my shoes on').last()).toBeVisible();
  // Fails often enough to outlast repeated attempts, so the message stays unsent and has to be
  // kept on the device.
  await backend.control('fail', { path: chatApi.addBlurb.url, status: 503, times: 100 });
  await other.getByRole('main').getByRole('textbox').fill('Bring the bells');
  await other.keyboard.press('Enter');
  await other.getByRole('main').getByRole('textbox').fill('And the');
  // Proves that there is something to remove. Without this and the next check, the comparison
  // after the logout could pass because nothing had been stored at all.
  await expect.poll(async () => JSON.stringify(await stored(other))).toContain('Bring the bells');
  expect((await stored(other)).databases).not.toEqual(before.databases);

  await app.open('/#/inbox/list');
  await app.logOut();
  const question = page.getByRole('dialog', { name: 'Log out now?' });
  await expect(question).toContainText('Messages that you have not sent yet will be lost. The tickets in your basket will be lost');
  await question.getByRole('button', { name: 'Log out' }).click();
  await page.waitForURL(/ngx-signin/);
  await expect(other.getByRole('dialog', { name: 'Your login has changed' })).toBeVisible();
  // The dialog alone would not be enough: the text of the page behind it has to be gone as well.
  expect(await other.locator('body').innerText()).not.toMatch(/Olga|Agnes|bells|shoes/);
  // Drops the entries that may outlast an account and leaves the rest for the comparison. A device
  // with 'Mivora-locale' and a draft, for example, is reduced to the draft, which would then
  // differ from the snapshot.
  const ofAccounts = ({ device, ...rest }: typeof before) => ({
    ...rest,
    device: Object.fromEntries(Object.entries(device).filter(([key]) => !ofTheDevice.includes(key))),
  });
  // Stricter than the snapshot for sessionStorage, which has to be empty even if something was in
  // it before the login. Polling gives both tabs time to finish clearing.
  for (const tab of [page, other]) await expect.poll(async () => ofAccounts(await stored(tab))).toEqual({ ...ofAccounts(before), tab: {} });

  const places: string[] = [];
  // Walks back through the history until the blank page that the tab began with; the limit of 12
  // keeps the loop finite.
  for (let i = 0; i < 12; i++) {
    await page.goBack();
    if (page.url() === 'about:blank') break;
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
    places.push(page.url());
    // What is typed into an input is not part of innerText, so the values are read separately.
    const fields = await page.locator('input').evaluateAll((inputs) => inputs.map((it) => (it as HTMLInputElement).value));
    expect(`${await page.locator('body').innerText()} ${fields}`).not.toMatch(/Agnes|Bell ringer|Caruana/);
  }
  // Shows that the walk did reach the shop, where the job title had been typed. Otherwise the loop
  // could have ended early with little checked.
  expect(places).toContainEqual(expect.stringContaining('ngx-shop'));
  expect(Object.keys((await stored(other)).device)).not.toContain('Mivora-wanted-place'); // the next login would lead there

  // Another account in the same tab gets its own name in the shop, and not the ticket that the
  // account before it had chosen.
  await new App(other, backend).signIn('sam');
  await other.goto('/#/ngx-shop/expo');
  await expect(other.getByRole('group', { name: 'Your details' }).getByLabel('First name')).toHaveValue('Sam');
  await expect(other.getByText('1 x Three days')).toBeHidden();
});
