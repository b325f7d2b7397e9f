/// <reference lib="dom" />
import type { BrowserContext, Page } from '@playwright/test';
import { MINUTE, SECOND } from '../../src/core/time/time-units';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { phoneApi } from '../../src/repositories/phone/phone.api';
import { answersShown, expect, pendingRequests, type SampleBackend, test as base } from '../fixtures';
import { freeze } from '../freeze';
import { Network } from './network';

/** The page reaches the backend through a network, the test does so directly. */
const test = base.extend<{ readonly network: Network }>({
  network: async ({ serverUrl }, use) => {
    const network = new Network(serverUrl);
    await use(network);
    network.close();
  },
  baseURL: async ({ network }, use) => use(await network.start()),
  request: async ({ playwright, serverUrl }, use) => {
    const request = await playwright.request.newContext({ baseURL: serverUrl });
    await use(request);
    await request.dispose();
  },
});

interface Scene {
  readonly context: BrowserContext;
  readonly network: Network;
  readonly page: Page;
  /** Lets time pass for page and network. */
  pass(time: number): Promise<void>;
}

/** For so long a call rings. */
const RINGING = 45 * SECOND;
const SOON = 15 * SECOND;
const STEP = 5 * SECOND;

const changeTo =
  (habit: Network['habit']) =>
  ({ network }: Scene) => {
    network.habit = habit;
    network.break();
    return () => void (network.habit = 'passes on');
  };

interface Trouble {
  /** The page is loaded in it. */
  readonly isThereBefore?: true;
  /** Some connections work, so news come soon all the same. */
  readonly bringsNews?: true;
  /** The page reads what it has missed, but of a call it would hear only while it rings. */
  readonly missesCalls?: true;
  /** Returns how it ends. */
  begin(scene: Scene): unknown;
}

const troubles: Readonly<Record<string, Trouble>> = {
  'a proxy that holds streamed answers back': {
    isThereBefore: true,
    bringsNews: true,
    begin: (scene) => {
      const end = changeTo('holds back')(scene);
      return async () => {
        end();
        // Who leaves such a network for another one is offline for a moment.
        await scene.context.setOffline(true);
        await scene.context.setOffline(false);
      };
    },
  },
  'a proxy that cuts each connection after 30 seconds': {
    isThereBefore: true,
    bringsNews: true,
    begin: changeTo('cuts off after 30 seconds'),
  },
  'a connection that dies in silence': { bringsNews: true, begin: ({ network }) => network.forget() },
  'a Wi-Fi that shows its own login page': {
    begin: async (scene) => {
      const end = changeTo('sends its login page')(scene);
      await scene.pass(MINUTE);
      return end;
    },
  },
  'no network': {
    begin: async ({ context, pass }) => {
      await context.setOffline(true);
      await pass(MINUTE);
      return () => context.setOffline(false);
    },
  },
  'a sleeping phone': {
    missesCalls: true,
    begin: async ({ network, page }) => {
      const wake = await freeze(page);
      network.forget();
      await page.clock.setSystemTime(await page.evaluate((time) => Date.now() + time, 10 * MINUTE));
      return wake;
    },
  },
};

for (const [trouble, { isThereBefore, bringsNews, missesCalls, begin }] of Object.entries(troubles))
  test(`a message, a call and a changed session reach an open page soon, in spite of ${trouble}`, async ({
    app,
    backend,
    context,
    network,
    page,
  }) => {
    // Only a proxy that holds it back leaves the stream without an answer. Otherwise, the page reads what it has missed once the stream is there.
    const requests = pendingRequests(page, isThereBefore && /push-stream$/);
    /** Until the page has read what was sent to it, and has the answers to what it then asked. */
    const settled = async () => {
      await answersShown(page, requests);
      await page.evaluate(() => fetch('/favicon.svg', { cache: 'no-store' }).catch(() => undefined));
      await answersShown(page, requests);
    };
    const pass = async (time: number) => {
      for (let passed = 0; passed < time; passed += STEP) {
        network.pass(STEP);
        await page.clock.fastForward(STEP);
        await settled();
      }
    };
    const call = page.getByRole('alertdialog', { name: 'Ben Adeyami' });
    const missing = async (news: string, isCalled = true) => {
      const chats = await page.locator('kiv-inbox-lib-inbox-list').innerText();
      const unseen = [`${news}?`, `${news}: kerb plans`].filter((it) => !chats.includes(it));
      return isCalled && !(await call.isVisible()) ? [...unseen, 'call'] : unseen;
    };
    const expectWithin = async (time: number, news: string, isCalled = true) => {
      await settled();
      for (let passed = 0; passed < time && (await missing(news, isCalled)).length; passed += STEP) await pass(STEP);
      expect(await missing(news, isCalled), `what of "${news}" is missing`).toEqual([]);
      if (!isCalled) return;
      await call.getByRole('button', { name: 'Decline' }).click();
      await expect(call).toBeHidden();
    };

    await app.signIn('anna');
    await page.clock.install();
    const scene = { context, network, page, pass };
    let end = isThereBefore && begin(scene);
    await app.open('/#/inbox/list');
    await page.getByText('Build a kerb plan in ninety minutes').last().waitFor();
    await settled();
    end ||= await begin(scene);

    if (bringsNews) {
      // Until the page knows its network, a call can get lost, as nothing that it could read again tells of calls.
      await tellNews(backend, 'At once', false);
      await expectWithin(RINGING, 'At once', false);
      await tellNews(backend, 'Then');
      await expectWithin(RINGING, 'Then');
      await pass(MINUTE);
      await tellNews(backend, 'Later', false);
      await expectWithin(RINGING, 'Later', false);
    }
    await tellNews(backend, 'Meanwhile', !missesCalls);
    if (end instanceof Function) await end();
    await expectWithin(SOON, 'Meanwhile', !missesCalls);

    // From then on, news are pushed again. The page's clock nearly stands, so that no other answer brings them.
    await pass(SOON);
    await app.withoutHeartbeat();
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 5000));
    await tellNews(backend, 'Afterwards');
    await expect.poll(() => page.clock.runFor(50).then(() => missing('Afterwards')), { intervals: [500] }).toEqual([]);
  });

/** Somebody renames a session, and Ben writes to Anna and calls her. */
async function tellNews(backend: SampleBackend, news: string, isCall = true): Promise<void> {
  const ben = await backend.as('ben');
  const [chatId, room] = ['PAIR-anna-ben', { orgId: null, profileId: null, videoId: null }];
  const blurb = { blurbType: 'TEXT', preview: `${news}?`, fulltext: null } as const;
  await backend.control('change', { kind: 'session', id: 'session1', fields: { nameSource: { EN_US: `${news}: kerb plans` } } });
  expect(await backend.post(chatApi.addBlurb, { chatId, progressId: news, blurb }, ben)).toMatchObject({ success: true });
  if (isCall)
    expect(await backend.post(phoneApi.create, { chatId, eventId: null, phoneType: null, room }, ben)).toMatchObject({ success: true });
}
