/// <reference lib="dom" />
import type { Locator, Page, Request } from '@playwright/test';
import { test as base, clock, expect, SampleBackend } from '../sample-backend/fixtures';
import { channelApi } from '../src/core/push/channel.api';
import { SESSION_STORAGE_KEY } from '../src/core/session/claims.api';
import { shiftDate } from '../src/core/time/test-start.testing';
import { HOUR } from '../src/core/time/time-units';
import { Keyboard } from './keyboard';

export { clock, expect, SampleBackend };

/** `test.use(phone)` shows the pages of a file or a `describe` as on a phone. */
export const phone = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true };

/** Where a phone remembers that it has shown the hint about swiping, which would otherwise open over the first profile. */
export const SWIPE_HINT_KEY = 'Mivora-swipe-hint-seen';

interface Place {
  readonly x: number;
  readonly y: number;
}

/** Moves fingers over a phone. It waits for no answer of the page: on a busy machine, that could take longer than a swipe may. */
export async function moveFingers(page: Page, ...ways: readonly (readonly Place[])[]): Promise<void> {
  const browser = await page.context().newCDPSession(page);
  const at = (end: 0 | -1) => ways.map((way, id) => ({ id, ...way.at(end)! }));
  await Promise.all([
    browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) }),
    browser.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(-1) }),
    browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] }),
  ]);
}

export function swipe(page: Page, right: number, down = 0, { x, y }: Place = { x: 200, y: 450 }): Promise<void> {
  return moveFingers(page, [
    { x, y },
    { x: x + right, y: y + down },
  ]);
}

export async function middleOf(element: Locator): Promise<Place> {
  const { x, y, width, height } = (await element.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/** Opens the record of a row in a table of the console. Until everything is there that orders the rows, they can change places. */
export async function openRow(row: Locator): Promise<void> {
  await row.first().waitFor();
  await expect(row.page().locator('table[aria-busy="true"]')).toHaveCount(0);
  await row.first().click();
}

/** Answers the question that comes before organisers take something from others. */
export async function saveAnyway(page: Page): Promise<void> {
  await page.getByRole('dialog', { name: 'Save this change?' }).getByRole('button', { name: 'Save' }).click();
}

/** The page's requests that have no response yet, apart from those of certain addresses. */
export function pendingRequests(page: Page, besides?: RegExp): ReadonlySet<Request> {
  const pending = new Set<Request>();
  page.on('request', (request) => besides?.test(request.url()) || pending.add(request));
  page.on('response', (response) => pending.delete(response.request()));
  page.on('requestfailed', (request) => pending.delete(request));
  // A map that is left before its worker has started ends it, and Chromium never says what became of the script.
  page.on('framenavigated', () => [...pending].filter((it) => /worker/.test(it.url())).forEach((it) => pending.delete(it)));
  return pending;
}

/** Waits until all these requests are answered, also those that an answer leads to, and the page shows the answers. */
export async function answersShown(page: Page, pending: ReadonlySet<Request>): Promise<void> {
  do {
    await expect.poll(() => [...pending].map((it) => it.url()), { intervals: [50] }).toEqual([]);
    await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done))));
  } while (pending.size);
}

/** Does something, and waits until the page has heard of it by this event. */
export async function untilEvent(page: Page, type: 'resize' | 'scrollend', act: () => Promise<void>): Promise<void> {
  const heard = await page.evaluateHandle((type) => {
    const events: Event[] = [];
    addEventListener(type, (event) => events.push(event), { capture: true, once: true });
    return events;
  }, type);
  await act();
  await expect.poll(() => heard.evaluate((events) => events.length)).toBe(1);
}

/**
 * The application in a page of its own.
 *
 * Tests hold on a busy machine, where a page can take twenty times as long: they wait for what decides, never for a time. That nothing more comes
 * shows after `answersShown`, or once `page.clock` has run on. What shows only until an answer comes is seen while `hold` keeps the call waiting.
 * Speed is counted in calls, rows or `processorTime`.
 *
 * What takes long is loading the page: 2 to 4 seconds of processor time. A second screen in the same test costs a fifth of that, if only the part
 * after "#" changes.
 */
export class App {
  /** The page's uncaught errors and Content-Security-Policy violations. Any of them fails the test. */
  readonly errors: string[] = [];

  constructor(
    readonly page: Page,
    private readonly backend: SampleBackend,
  ) {
    page.on('pageerror', (error) => this.errors.push(error.stack ?? error.message));
    page.on('console', (message) => message.text().includes('Content Security Policy') && this.errors.push(message.text()));
  }

  /** Opens a URL such as "/#/ngx-signin/login/password". */
  async open(address = '/'): Promise<void> {
    await this.page.goto(address);
  }

  /** Presses "Try again" after a call that fails until then. The app tries again by itself, too, so its calls wait for the press. */
  async tryAgain({ url }: { readonly url: string }, within: Page | Locator = this.page): Promise<void> {
    const button = within.getByRole('button', { name: 'Try again' });
    await button.waitFor();
    const letGo = await this.hold({ url });
    await button.click();
    await this.backend.control('fail', { path: url, delay: 0 });
    letGo();
  }

  /** Holds a call until the test has seen what the page shows meanwhile, and calls the returned function. The app waits for 15 seconds. */
  async hold({ url }: { readonly url: string }): Promise<() => void> {
    let letGo = () => {};
    const held = new Promise<void>((resolve) => (letGo = resolve));
    await this.page.route(`**${url}`, (route) => held.then(() => route.continue()));
    return letGo;
  }

  /**
   * Opens a screen after the widget page without widgets, so that a heading with the same text cannot be that of the screen before.
   * Loading the page anew would take longer.
   */
  async openScreen(address: string): Promise<void> {
    await this.open('/#/ngx-debug/widgets?section=none');
    const heading = this.page.getByRole('heading', { level: 1 });
    await heading.first().waitFor();
    await expect(heading).toHaveText(['Widgets']);
    await this.open(`/#${address}`);
  }

  /** Enters the Sample Expo without an account. That takes two page loads, so it has as much time as the test. */
  async visit(): Promise<void> {
    await this.open('/go/visitors');
    await this.page.waitForURL(/org\/expo/);
  }

  /** From now on, changes by others come by push alone, which is at once. A heartbeat could hide that it does not work. */
  async withoutHeartbeat(): Promise<void> {
    await this.page.route(`**${channelApi.heartbeat.url}`, (route) => route.fulfill({ status: 500 }));
  }

  /** Opens one section of the widget page, alone: the whole page takes several times as long. */
  async openWidgets(title: string): Promise<void> {
    await this.open(`/#/ngx-debug/widgets?section=${encodeURIComponent(title)}`);
    await this.page.getByRole('heading', { name: title, exact: true }).waitFor();
  }

  /** The button of the user menu, which shows that the user is logged in. A phone has it on the first screen of each tab. */
  get userButton(): Locator {
    return this.page.getByRole('button', { name: 'Open settings popup' });
  }

  /** One of the five tabs at the bottom of a phone. */
  tab(name: 'Posts' | 'Contacts' | 'Home' | 'Chats' | 'Calendar'): Locator {
    return this.page.getByRole('navigation', { name: 'Main' }).getByRole('button', { name });
  }

  /** Answers only one of the questions that come before an event, or before the first screen of a new account: a name has to be given. */
  async skipQuestions(): Promise<void> {
    const skip = this.page.getByRole('button', { name: 'Skip', exact: true });
    await skip.waitFor();
    let steps = Number(await this.page.locator('progress').getAttribute('max'));
    if (await skip.isDisabled()) {
      await this.page.getByLabel('First name').fill('Ada');
      await this.page.getByRole('button', { name: 'Next', exact: true }).click();
      steps--;
    }
    for (let step = 0; step < steps; step++) await skip.click();
  }

  /** Goes on through the questions, with the answers that they have, until this shows. */
  async skipUntil(shown: Locator): Promise<void> {
    const title = this.page.getByRole('heading', { level: 1 });
    for (let question = await title.innerText(); !(await shown.isVisible()); question = await title.innerText()) {
      await this.page.getByRole('button', { name: 'Next', exact: true }).click();
      await expect(title).not.toHaveText(question);
    }
  }

  /** Logs in as `anna`, `ben`, … where "Log in" has led. */
  async logIn(name: string): Promise<void> {
    await this.page.getByLabel('Email address').fill(`${name}@sample.test`);
    await this.page.getByRole('button', { name: 'Login with email and password' }).click();
    await this.page.getByLabel('Password', { exact: true }).fill('sample-password');
    await this.page.keyboard.press('Enter');
  }

  async logOut(): Promise<void> {
    if (await this.page.evaluate(() => document.body.classList.contains('is-phone'))) {
      await this.tab('Chats').click();
      await this.page.waitForURL(/inbox\/list/); // the next screen closes what was opened over the one before
    }
    await this.userButton.click();
    await this.page.getByRole('button', { name: 'Log out' }).click();
  }

  /** Puts the session of `anna`, `ben`, … into the storage, for the next URL that is opened. What a visitor has entered there comes along. */
  async signIn(name: string): Promise<void> {
    const reply = await this.backend.login(name);
    if (!reply.success) throw new Error(`${name} cannot log in: ${reply.reason}`);
    const session = JSON.stringify({ jwt: reply.jwt, email: reply.email });
    await this.page.goto('/favicon.svg');
    await this.page.evaluate(
      ([items, visit, accountId]) => {
        items.forEach(([key, text]) => localStorage.setItem(key, text));
        const { value } = JSON.parse(localStorage.getItem(visit) ?? '{}');
        if (value) localStorage.setItem(visit, JSON.stringify({ accountId, value }));
      },
      [
        [
          [SESSION_STORAGE_KEY, session],
          [SWIPE_HINT_KEY, 'true'],
        ],
        'Mivora-visit',
        name,
      ] as const,
    );
  }
}

interface Fixtures {
  readonly app: App;
  readonly keyboard: Keyboard;
  readonly otherPages: void;
  /** Pages fetch the code of screens that nobody has opened, as they do for users. It would take a third of a short test's processor time. */
  readonly fetchesAhead: boolean;
  readonly savedData: void;
}

export const test = base.extend<Fixtures>({
  fetchesAhead: [false, { option: true }],

  /** In all contexts, also those of `browser.newPage()`. */
  savedData: [
    async ({ browser, fetchesAhead }, use) => {
      const newContext = browser.newContext.bind(browser);
      browser.newContext = async (options) => {
        const context = await newContext(options);
        if (!fetchesAhead) await context.addInitScript(() => Object.defineProperty(navigator, 'connection', { value: { saveData: true } }));
        return context;
      };
      await use();
      browser.newContext = newContext;
    },
    { auto: true },
  ],

  /** The pages of `browser.newPage()` end with the test. One that stays in a chat would read there what the next test writes. */
  otherPages: [
    async ({ browser }, use) => {
      await use();
      for (const context of browser.contexts()) {
        await Promise.all(context.pages().map((page) => page.unrouteAll({ behavior: 'ignoreErrors' })));
        await context.close();
      }
    },
    { auto: true },
  ],

  /** Pages use the backend's time, also after a test has taken over their timers with `page.clock.install()`. */
  context: async ({ context, backend: _ }, use) => {
    const shift = await context.addInitScript(shiftDate, clock.offset);
    const install = context.clock.install.bind(context.clock);
    context.clock.install = async (options) => {
      await shift.dispose();
      await install({ time: clock.now(), ...options });
    };
    await use(context);
  },

  app: async ({ page, backend }, use) => {
    const app = new App(page, backend);
    // Who calls is often the test alone, which never says that it is still there, and a busy page answers late.
    const fields = { ringingTime: HOUR, longestSilence: HOUR };
    await backend.control('change', { kind: 'callSettings', id: 'calls', fields });
    await use(app);
    // A page that still loads something (a stream, a picture) would fail the test: the replies to its requests end with the test.
    await page.unrouteAll({ behavior: 'ignoreErrors' });
    expect(app.errors).toEqual([]);
  },

  keyboard: async ({ page }, use) => {
    const keyboard = new Keyboard(page);
    await keyboard.start();
    await use(keyboard);
    await keyboard.check();
  },
});
