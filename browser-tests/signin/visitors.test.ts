/*
 * Checks that what an anonymous visitor leaves in the browser reaches the account it belongs to
 * and nobody else. `visit` plants a session, `stored` and `restore` copy and put back both
 * storages, and `marks` reads what the backend holds for an account. The longest test takes one
 * snapshot of a visitor's entries and replays it for each of the `ways` in which another person
 * may come to the same device. The session id "tom" is how the tests recognise the first visitor.
 * Order matters: a snapshot counts only after the app has written its entries.
 */
import type { Page } from '@playwright/test';
import { Tokens } from '../../sample-backend/server/tokens';
import { SESSION_STORAGE_KEY } from '../../src/core/session/claims.api';
import { MINUTE } from '../../src/core/time/time-units';
import { anonConfigApi } from '../../src/repositories/anon-config/anon-config.api';
import { favoriteNoteApi } from '../../src/repositories/favorite/favorite-note.api';
import { favoriteApi } from '../../src/repositories/favorite/favorite.api';
import { organizationApi } from '../../src/repositories/organization/organization.api';
import { App, expect, phone, type SampleBackend, test } from '../fixtures';

const booth = '/org/expo/vendor/exhibitor/exhibitor7';
const shop = '/#/ngx-shop/expo';
const exhibitors = '/#/org/expo/vendor/exibitors';
/** All that the visitor types, and what is stored for the star. */
const entered = /brindle fen|Bell founder|Quiet corner|555 0100|Ask for Tom|exhibitor7/;
/**
 * The field may have either role, so both are tried. The name needs at least one character after
 * "Search ", which leaves out a control called just "Search".
 */
const searchField = (page: Page) =>
  page.getByRole('searchbox', { name: /^Search ./ }).or(page.getByRole('combobox', { name: /^Search ./ }));
const jobTitle = (page: Page) => page.getByRole('group', { name: 'Your details' }).getByLabel('Job title');

/** Puts a visitor's session into the storage: entering by the link would load the page twice more. */
async function visit({ page }: App, registrationOption = 'MIVORA'): Promise<void> {
  const way = { orgId: 'expo', configId: 'visitors', tickets: ['visitor'], registrationOption };
  const jwt = new Tokens('sample-password').sign({ sub: 'anon', scope: ['ORG_ANON'], sessionId: 'tom', ...way });
  // A storage is reachable only from a page of the same site. This file is one that does not start
  // the app, which therefore finds the session in place when it loads.
  await page.goto('/favicon.svg');
  // The function runs in the browser and cannot see variables of the test, so key and text are
  // handed over as arguments.
  await page.evaluate(([key, text]) => localStorage.setItem(key, text), [SESSION_STORAGE_KEY, JSON.stringify({ jwt })] as const);
}

/**
 * `device` is localStorage, which all tabs share and which outlives them; `tab` is sessionStorage,
 * which ends with its tab. The difference decides what a newcomer can find.
 */
type Stored = Readonly<Record<'device' | 'tab', Readonly<Record<string, string>>>>;

/**
 * Spreading copies the entries into plain objects, which can travel from the browser to the test
 * and later back.
 */
const stored = (page: Page): Promise<Stored> => page.evaluate(() => ({ device: { ...localStorage }, tab: { ...sessionStorage } }));

/** Whose chats with exhibitors the device opens. */
const session = (page: Page): Promise<string> =>
  page.evaluate((key) => JSON.parse(atob(JSON.parse(localStorage.getItem(key)!).jwt.split('.')[1])).sessionId, SESSION_STORAGE_KEY);

/** The browser as the visitor has left it. */
async function restore(page: Page, { device, tab }: Stored): Promise<void> {
  // Leaves the app first, so that it cannot write into the storages while they are exchanged.
  await page.goto('/favicon.svg');
  await page.evaluate(
    ([device, tab]) => {
      localStorage.clear();
      sessionStorage.clear();
      Object.assign(localStorage, device);
      Object.assign(sessionStorage, tab);
    },
    [device, tab] as const,
  );
}

/** The stars and the note that the backend has for the account. */
async function marks(backend: SampleBackend, name: string): Promise<string> {
  const user = await backend.as(name);
  const stars = await backend.post(favoriteApi.read, { orgId: 'expo', limit: 100, cursor: null }, user);
  const notes = await backend.post(favoriteNoteApi.read, { favoriteTypes: ['VENDOR'], favoriteIds: ['exhibitor7'] }, user);
  const note = notes.success ? notes.favoriteByKey['VENDOR:exhibitor7'] : undefined;
  // Stars joined by commas, a space, then the note: "exhibitor7 Quiet corner". Without stars or a
  // note it is " undefined", and a failed read of the stars starts with "false". Callers therefore
  // look for parts of the text.
  return `${stars.success && stars.vendors.join()} ${note?.success && note.model.note}`;
}

/** Logs in and leaves the app: the login changes the address, loads the page anew and leads on, and would take another address back. */
async function logIn(app: App, name: string): Promise<void> {
  await app.page.getByLabel('Email address').waitFor();
  // The mark lives in the window object and is gone once a new document has loaded.
  await app.page.evaluate(() => Object.assign(window, { isOld: true }));
  await app.logIn(name);
  // Waits for both: the new document, and an address outside the login. "#/org/expo" ends the
  // wait, "#/ngx-signin/login/email" does not.
  await app.page.waitForFunction(() => !('isOld' in window) && /#\/(?!ngx-signin)/.test(location.href));
  await app.open('/favicon.svg');
}

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).first().click();

/** How the visitor leaves, and somebody else comes. They log in where that leads. */
const ways: Readonly<Record<string, (page: Page, left: Stored) => Promise<void>>> = {
  'the tab is closed, and a new one opens the event': async (page, left) => {
    // A new tab on the same device: what localStorage held is there, and sessionStorage is empty.
    await restore(page, { ...left, tab: {} });
    await page.goto('/');
    await page.getByRole('banner').getByRole('button', { name: 'Log in' }).click();
    await press(page, 'No, delete them');
  },
  'the tab is closed, and a new one opens the login': async (page, left) => {
    await restore(page, { ...left, tab: {} });
    await page.goto('/#/ngx-signin/login/email');
  },
  'the tab stays at the order, and opens the login': async (page, left) => {
    await restore(page, left);
    await page.goto('/#/ngx-signin/login/email');
  },
  'the tab stays at the order, and opens the shop': async (page, left) => {
    await restore(page, left);
    await page.goto(shop);
    await press(page, 'No, delete them');
    await expect(jobTitle(page)).toHaveValue('');
    // Deleting the entries must also end the visit, or the newcomer would go on with Tom's session
    // and his chats.
    expect(await session(page)).not.toBe('tom');
    await press(page, 'Log in');
    await page.waitForURL(/login\/email/);
    // The previous visitor's address must not be offered to the next one.
    await expect(page.getByLabel('Email address')).toHaveValue('');
  },
  'the visitor ends the visit': async (page, left) => {
    await restore(page, left);
    await page.goto(`/#${booth}`);
    await press(page, 'End visit');
    await page.getByRole('dialog').getByRole('button', { name: 'End visit' }).click();
    await press(page, 'Log in');
  },
};

test('what a visitor has entered goes to the account into which they log in from there, and to nobody else', async ({
  app,
  backend,
  context,
  page,
}) => {
  // The same option goes into the stored configuration and, in the next line, into the session, so
  // that the two agree.
  await backend.control('change', { kind: 'anonConfig', id: 'visitors', fields: { registrationOption: 'EXTERNAL' } });
  await visit(app, 'EXTERNAL');
  await app.open(exhibitors);
  await searchField(page).fill('brindle fen');
  await page
    .getByRole('main')
    .getByRole('button', { name: /^Brindle \+ Fenn/ })
    .first()
    .click();
  await page.getByRole('heading', { name: 'Brindle + Fenn', level: 1 }).waitFor(); // the list has stars, too
  await page
    .getByRole('button', { name: /^Favourite/ })
    .first()
    .click();
  await press(page, 'Add a note');
  await page.getByRole('textbox', { name: 'Private note' }).fill('Quiet corner');
  await press(page, 'Save');
  await press(page, 'Chat with Brindle + Fenn'); // which invites by itself
  const message = page.getByRole('textbox', { name: /^Write/ });
  await message.fill('Call me: 555 0100');
  await message.press('Enter');
  await expect(page.locator('kiv-chat-lib-conversation').getByText('555 0100')).toBeVisible();
  // Typed but not sent: this is the draft that has to turn up in Anna's chat later.
  await message.fill('Ask for Tom');
  await press(page, 'Register');
  await press(page, 'Continue');
  await press(page, 'Add a ticket: Three days');
  await jobTitle(page).fill('Bell founder');
  // The order is written to the storage with a delay, so a snapshot taken at once could miss it.
  await expect.poll(async () => Object.values((await stored(page)).tab).join()).toContain('Bell founder');
  const left = await stored(page);

  await press(page, 'Log in');
  await page.waitForURL(/login\/email/);
  await page.getByLabel('Email address').fill('anna@sample.test');
  await press(page, 'Login by email');
  await page.waitForURL(/login-link/);
  // Has the same localStorage as the first page but a sessionStorage of its own, like a tab that
  // somebody else opens while the mail is on its way.
  const tab = await context.newPage();
  await tab.goto('/#/org/expo/vendor/exhibitor/exhibitor8');
  await tab
    .getByRole('button', { name: /^Favourite/ })
    .first()
    .click();
  await expect.poll(async () => JSON.stringify((await stored(tab)).device)).toContain('exhibitor8');
  await tab.goto((await backend.newestMail()).link!);
  // Concerns only what was added after the login was requested, here the star for exhibitor8.
  // Answering no drops that star, while the earlier entries still go to Anna.
  await tab.getByRole('dialog', { name: 'Are the latest changes yours?' }).getByRole('button', { name: 'No, delete them' }).click();
  await expect(jobTitle(tab)).toHaveValue('Bell founder');
  await tab.goto(`/#${booth}`);
  await expect(tab.getByRole('button', { name: 'Quiet corner' })).toBeVisible();
  await press(tab, 'Chat with Brindle + Fenn');
  await expect(tab.getByRole('textbox', { name: /^Write/ })).toHaveValue('Ask for Tom');
  await expect.poll(() => marks(backend, 'anna')).toContain('exhibitor7 Quiet corner');
  // Checked after the poll above, when the visitor's marks have arrived. Before that, the absence
  // of exhibitor8 would prove nothing.
  expect(await marks(backend, 'anna')).not.toContain('exhibitor8');

  for (const [way, come] of Object.entries(ways))
    await test.step(way, async () => {
      // Begins by restoring the same snapshot, so each round starts from the visitor's entries and
      // not from what the round before has left.
      await come(tab, left);
      // The fixture's `app` drives the first page, so the second tab needs an App of its own.
      await logIn(new App(tab, backend), 'sam');
      await tab.goto(shop);
      // Waits until Sam's details are in the form. Without it the next check would pass on a form
      // that is still empty.
      await expect(tab.getByRole('group', { name: 'Your details' }).getByLabel('First name')).toHaveValue('Sam');
      await expect(jobTitle(tab)).not.toHaveValue('Bell founder');
      await tab.goto(exhibitors);
      await expect(searchField(tab)).toHaveValue('');
      // Joins both storages and Sam's marks into one text, so that a trace in any of them is
      // found.
      expect(`${JSON.stringify(await stored(tab))} ${await marks(backend, 'sam')}`).not.toMatch(entered);
    });
});

for (const [answer, name] of [
  ['Yes, keep them', 'anna'],
  ['No, delete them', 'sam'],
] as const)
  test(`whoever is at a login that was left open says whose the entries are: ${answer}`, async ({ app, page }) => {
    // Has to precede the first page, so that the app measures its time by this clock.
    await page.clock.install();
    await app.open(shop);
    await press(page, 'Add a ticket: Three days');
    await jobTitle(page).fill('Bell founder');
    await press(page, 'Log in');
    await page.waitForURL(/login\/email/);
    await page.clock.fastForward(5 * MINUTE);
    await page.getByRole('dialog', { name: 'Are these entries yours?' }).getByRole('button', { name: answer }).click();
    // After a no the login has to be opened again from where the answer leads; after a yes it is
    // still on the screen.
    if (name === 'sam') await press(page, 'Log in');
    await logIn(app, name);
    await app.open(shop);
    // Either name will do: it only shows that the account has been loaded before the job title is
    // compared.
    await expect(page.getByRole('group', { name: 'Your details' }).getByLabel('First name')).toHaveValue(/Anna|Sam/);
    // The pattern accepts whatever does not begin with "Bell", an empty field included, as Sam's
    // own job title is not the point here.
    await expect(jobTitle(page)).toHaveValue(name === 'anna' ? 'Bell founder' : /^(?!Bell)/);
  });

test('a half-filled order shows again after a reload and Back, but to whoever opens an address only once they say that it is theirs', async ({
  app,
  page,
}) => {
  await app.open(shop);
  await jobTitle(page).fill('Bell founder');
  const question = page.getByRole('dialog', { name: 'Are these entries yours?' });
  const expectOrder = async () => {
    await expect(jobTitle(page)).toHaveValue('Bell founder');
    await expect(question).toBeHidden();
  };
  await page.reload();
  await expectOrder();
  await app.open('/favicon.svg');
  await page.goBack();
  await expectOrder();

  const enter = (address: string) => page.evaluate((address) => (location.href = address), address); // the page stays
  await enter('/#/ngx-signin/login/email');
  await page.getByRole('button', { name: 'Login by email' }).waitFor();
  await enter(shop);
  await question.waitFor();
  // The form is absent, not merely covered, so nothing of the order can be read behind the
  // question.
  await expect(jobTitle(page)).toHaveCount(0);
  // A reload keeps an order that is known to be the user's, but must not count as an answer while
  // the question is open.
  await page.reload();
  await question.getByRole('button', { name: 'Yes, keep them' }).click();
  await expectOrder();
  // Once answered, the question does not return on a reload.
  await page.reload();
  await expectOrder();
});

test('a chat with an exhibitor shows to whoever opens an address only once they say that it is theirs', async ({ app, page }) => {
  const chat = page.locator('kiv-chat-lib-conversation');
  const question = page.getByRole('dialog', { name: 'Are these entries yours?' });
  const open = () => press(page, 'Chat with Brindle + Fenn');
  const comeAgain = async (answer: string) => {
    // Leaving the app and entering by an address counts as a new arrival, unlike the reload
    // further down, after which the chat opens without a question.
    await app.open('/favicon.svg');
    await app.open(`/#${booth}`);
    await open();
    await question.waitFor();
    // While the question is open, no message may show.
    await expect(chat).toBeEmpty();
    await question.getByRole('button', { name: answer }).click();
  };
  await visit(app);
  await app.open(`/#${booth}`);
  await open();
  const message = page.getByRole('textbox', { name: /^Write/ });
  await message.fill('Call me: 555 0100');
  await message.press('Enter');
  await expect(chat.getByText('555 0100')).toBeVisible();

  await comeAgain('Yes, keep them');
  await expect(chat.getByText('555 0100')).toBeVisible();
  await page.reload();
  await open();
  await expect(chat.getByText('555 0100')).toBeVisible();

  await comeAgain('No, delete them');
  await expect(chat).toHaveCount(0);
  // Opening the chat again after the no begins a new one, with the exhibitor's welcome and under
  // another session id.
  await open();
  await expect(chat.getByText('Welcome to our booth!')).toBeVisible();
  expect(await session(page)).not.toBe('tom');
});

test('whoever comes by a link of another program is not taken for the visitor before them', async ({ app, context, page }) => {
  await visit(app);
  await app.open(`/#${booth}`);
  await page
    .getByRole('button', { name: /^Favourite/ })
    .first()
    .click();
  // The star must be in the shared storage before the other tab opens, or there would be nothing
  // for it to mistake for its own.
  await expect.poll(async () => JSON.stringify((await stored(page)).device)).toContain('exhibitor7');
  const opened = context.waitForEvent('page');
  // With noopener the new tab gets an empty sessionStorage instead of a copy of this one, and
  // shares only localStorage. `void` keeps the result of the call from being sent back to the
  // test.
  await page.evaluate(() => void open('/go/visitors', '_blank', 'noopener,noreferrer'));
  const tab = await opened;
  await tab.waitForURL(/org\/expo/);
  await tab.getByRole('banner').getByRole('button', { name: 'Log in' }).waitFor();
  // A reload must not make the newcomer pass for the visitor whose star is on the device; the
  // question still has to come when they register.
  await tab.reload();
  await press(tab, 'Register');
  await tab.getByRole('dialog', { name: 'Are these entries yours?' }).getByRole('button', { name: 'No, delete them' }).click();
  await tab.waitForURL(/anon\/register/);
  await tab.getByLabel('Email address').first().waitFor();
  expect(await session(tab)).not.toBe('tom');
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a visitor ends the visit, and the next one by the same link has a visit of their own', async ({ app, page }) => {
    await app.visit();
    const first = await session(page);
    await app.tab('Home').click();
    await press(page, 'End visit');
    await page.getByRole('dialog').getByRole('button', { name: 'End visit' }).click();
    await page.getByRole('heading', { name: 'Welcome' }).waitFor();
    await app.visit();
    // The link is the same, so only the session id can tell the two visits apart.
    expect(await session(page)).not.toBe(first);
  });
});

// Each row holds the change, the record that brings it about, and the heading that a visitor then
// gets from the link. `fields: null` removes the record.
for (const [change, record, answer] of [
  ['delete their link', { kind: 'anonConfig', id: 'visitors', fields: null }, 'Link invalid.'],
  [
    'let no more visitors in',
    { kind: 'event', id: 'expo', fields: { isAnonymousAccessEnabled: false } },
    'This event is not open to visitors without an account. If you take part in it, please log in.',
  ],
] as const)
  test(`visitors read that the event is closed to them, and how to go on, when the organisers ${change}`, async ({
    app,
    backend,
    context,
    page,
  }) => {
    await visit(app);
    await app.open(`/#${booth}`);
    await page.getByRole('heading', { level: 1 }).waitFor();
    const opened = context.waitForEvent('page');
    await page.evaluate(() => void open(location.href));
    const tab = await opened;
    await tab.getByRole('heading', { level: 1 }).waitFor();
    // The other tab hears of it from this one alone, and here somebody presses a link before the next page is there.
    for (const { url } of [organizationApi.read, anonConfigApi.read]) await tab.route(`**${url}`, () => undefined);
    await page.evaluate(() => {
      const press = () => {
        location.hash = '/org/expo/news';
        void fetch('/favicon.svg?pressed');
      };
      // The timeout lets the press happen just after the page has begun to leave, while its old
      // document still runs. The press changes the address and sends a request that the test can
      // see.
      addEventListener('beforeunload', () => setTimeout(press), { once: true });
    });
    const pressed = page.waitForRequest(/pressed/);
    // Holds back the next document until the press has happened, so that it falls into the gap
    // each time. Both this and the wait above must stand before the change that sets everything
    // off.
    await page.route('/', (route) => pressed.then(() => route.continue()));
    await backend.control('change', record);
    const reason = 'This event is no longer open to visitors without an account.';
    await expect(page.getByText(reason)).toBeVisible();
    await press(tab, 'Reload');
    // The reason has to survive the reload in the second tab as well.
    await expect(tab.getByText(reason)).toBeVisible();
    // Lets the reads through again, since the link opened next needs real answers. Errors of
    // handlers still pending are ignored.
    await tab.unrouteAll({ behavior: 'ignoreErrors' });
    await tab.goto('/go/visitors');
    await expect(tab.getByRole('heading', { name: answer })).toBeVisible();
    await press(page, 'Log in');
    await app.logIn('anna');
    // Closing the event to visitors does not shut out an account that takes part: Anna's login
    // leads back into it.
    await page.waitForURL(/org\/expo/);
  });
