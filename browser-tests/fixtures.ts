/// <reference lib="dom" />
import { APIRequestContext, test as base, expect, Locator, Page } from '@playwright/test';
import type { Mail, ReceivedCall } from '../sample-backend/server/backend';
import type { Controls } from '../sample-backend/controls/controls';
import { startServer } from '../sample-backend/server/server';
import type { Call, WireReply } from '../src/core/requests/call';
import { authApi, LoginData } from '../src/core/session/auth.api';
import { SESSION_STORAGE_KEY } from '../src/core/session/claims.api';

export { expect };

/** `test.use(phone)` shows the pages of a file or a `describe` as on a phone. */
export const phone = { viewport: { width: 390, height: 844 }, isMobile: true, hasTouch: true };

/** The sample backend of this test, fresh from a reset. */
export class SampleBackend {
  constructor(private readonly request: APIRequestContext) {}

  /** Makes calls fail or wait, sends a message, changes a record: `control('fail', { path: authApi.login.url, status: 503 })`. */
  async control<K extends keyof Controls>(name: K, data: Controls[K]): Promise<void> {
    const response = await this.request.post(`/sample/${name}`, { data });
    if (!response.ok()) throw new Error(await response.text());
  }

  /** The calls of a path that were received, oldest first. */
  async calls({ url }: Pick<Call<object, object>, 'url'>): Promise<readonly ReceivedCall[]> {
    return (await this.request.get('/sample/calls', { params: { path: url } })).json();
  }

  /** Sends a call as the client does. */
  async post<Req extends object, Rep extends object, R extends string>(
    call: Call<Req, Rep, string, R>,
    data: Req,
    headers: Readonly<Record<string, string>> = {},
  ): Promise<WireReply<Rep, R>> {
    return (await this.request.post(call.url, { data, headers })).json();
  }

  /** The e-mail that was sent last. */
  async newestMail(): Promise<Mail> {
    const outbox: readonly Mail[] = await (await this.request.get('/sample/outbox')).json();
    expect(outbox).not.toEqual([]);
    return outbox.at(-1)!;
  }

  /** The headers of calls by `anna`, `ben`, … */
  async as(name: string): Promise<{ readonly authorization: string }> {
    const reply = await this.login(name);
    if (!reply.success) throw new Error(`${name} cannot log in: ${reply.reason}`);
    return { authorization: `Bearer ${reply.jwt}` };
  }

  /** Logs in as `anna`, `ben`, … */
  async login(name: string, password = 'sample-password'): Promise<WireReply<LoginData, string>> {
    return this.post(authApi.login, { email: `${name}@sample.test`, password, locale: 'EN_US', timezone: 'Europe/Berlin' });
  }
}

/** The application in a page of its own. */
export class App {
  constructor(
    readonly page: Page,
    private readonly backend: SampleBackend,
  ) {}

  /** Opens an address such as "/#/ngx-signin/login/password". */
  async open(address = '/'): Promise<void> {
    await this.page.goto(address);
  }

  /** Opens one section of the widget page, alone: the other widgets would slow down what is measured. */
  async openWidgets(title: string): Promise<void> {
    await this.open('/#/ngx-debug/widgets');
    await this.page.getByRole('heading', { name: title, exact: true }).waitFor();
    await this.page.evaluate((title) => {
      for (const section of document.querySelectorAll<HTMLElement>('main > section'))
        section.hidden = section.querySelector('h2')?.textContent !== title;
    }, title);
  }

  /** What everybody who is logged in has: the button of their menu. A phone shows it on the first screen of each tab. */
  get userButton(): Locator {
    return this.page.getByRole('button', { name: 'Open settings popup' });
  }

  /** One of the five at the bottom of a phone. */
  tab(name: 'Posts' | 'Contacts' | 'Home' | 'Chats' | 'Calendar'): Locator {
    return this.page.getByRole('navigation', { name: 'Main' }).getByRole('button', { name });
  }

  async logOut(): Promise<void> {
    if (await this.page.evaluate(() => document.body.classList.contains('is-phone'))) await this.tab('Chats').click();
    await this.userButton.click();
    await this.page.getByRole('button', { name: 'Log out' }).click();
  }

  /** Puts the session of `anna`, `ben`, … into the storage, for the next address that is opened. */
  async signIn(name: string): Promise<void> {
    const reply = await this.backend.login(name);
    if (!reply.success) throw new Error(`${name} cannot log in: ${reply.reason}`);
    const session = JSON.stringify({ jwt: reply.jwt, email: reply.email });
    await this.page.goto('/favicon.svg');
    await this.page.evaluate(([key, text]) => localStorage.setItem(key, text), [SESSION_STORAGE_KEY, session] as const);
  }
}

interface TestFixtures {
  readonly backend: SampleBackend;
  readonly app: App;
}

export const test = base.extend<TestFixtures, { readonly serverUrl: string }>({
  serverUrl: [
    async ({}, use) => {
      const app = process.env['APP_FOLDER'] ?? 'dist';
      const server = await startServer({ app, password: 'sample-password', isUncompressed: true });
      await use(server.url);
      await server.close();
    },
    { scope: 'worker' },
  ],

  baseURL: ({ serverUrl }, use) => use(serverUrl),

  backend: async ({ request }, use) => {
    const backend = new SampleBackend(request);
    await backend.control('reset', {});
    await use(backend);
  },

  /** Fails the test for an uncaught error in the page, and for what the Content-Security-Policy had to stop. */
  app: async ({ page, backend }, use) => {
    const problems: string[] = [];
    page.on('pageerror', (error) => problems.push(error.stack ?? error.message));
    page.on('console', (message) => message.text().includes('Content Security Policy') && problems.push(message.text()));
    await use(new App(page, backend));
    expect(problems).toEqual([]);
  },
});
