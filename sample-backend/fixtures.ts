import { type APIRequestContext, test as base, expect } from '@playwright/test';
import type { Call, WireReply } from '../src/core/requests/call';
import { authApi, type LoginData } from '../src/core/session/auth.api';
import { testStart } from '../src/core/time/test-start.testing';
import { tempFileApi } from '../src/repositories/file/temp-file.api';
import type { Controls } from './controls/controls';
import type { Mail, ReceivedCall } from './server/backend';
import { clock } from './server/clock';
import { startServer } from './server';
import { Tokens } from './server/tokens';

export { clock, expect };

// Set at import too, for values that a test file computes while it is loaded.
clock.set(testStart);

/** The headers of calls by a visitor of the Sample Expo, who has no account. */
export const visitor = {
  authorization: `Bearer ${new Tokens('sample-password').sign({ sub: 'anon', scope: ['ORG_ANON'], sessionId: 's', orgId: 'expo' })}`,
};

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

  /** Uploads a file as the client does, and returns its temporary id. */
  async upload(data: Buffer, type: string, headers: Readonly<Record<string, string>>): Promise<string> {
    const tempFileType = 'GENERIC';
    const created = await this.post(tempFileApi.create, { tempFileType }, headers);
    if (!created.success) throw new Error(created.reason);
    const { tempFileId, filename } = created;
    await this.request.put(`/storage/${filename}`, { data, headers: { ...headers, 'content-type': type } });
    expect(await this.post(tempFileApi.finish, { tempFileType, tempFileId }, headers)).toMatchObject({ success: true });
    return tempFileId;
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
    return this.post(authApi.login, {
      email: `${name}@sample.test`,
      password,
      hyperlink: null,
      locale: 'EN_US',
      timezone: 'Europe/Berlin',
    });
  }
}

/** Each worker has a server of its own, which also serves the app if there is a build. */
export const test = base.extend<{ readonly backend: SampleBackend }, { readonly serverUrl: string }>({
  serverUrl: [
    async ({}, use) => {
      const server = await startServer({ app: process.env['APP_FOLDER'], password: 'sample-password', isUncompressed: true });
      await use(server.url);
      await server.close();
    },
    { scope: 'worker' },
  ],

  baseURL: ({ serverUrl }, use) => use(serverUrl),

  backend: async ({ request }, use) => {
    const backend = new SampleBackend(request);
    clock.set(testStart);
    await backend.control('reset', {});
    await use(backend);
  },
});
