/*
 * Checks that changes at the backend reach all open tabs while a single one of them holds the
 * connection. The tests learn which tab that is from the response to its stream, end it, wait for
 * another tab to connect, and look for the next change in the tabs that remain. Waits for a new
 * stream are set up before the tab ends, since a quick successor would otherwise be missed.
 */
import type { BrowserContext, Page, Response } from '@playwright/test';
import { channelApi } from '../../src/core/push/channel.api';
import { SECOND } from '../../src/core/time/time-units';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { expect, test } from '../fixtures';
import { freeze } from '../freeze';

const isStream = (response: Response) => response.url().endsWith('/push-stream');
/** Before a tab would give up waiting for a connection that is silent. */
const AT_ONCE = 30 * SECOND;

/** Ends a tab as when its memory runs out. Others of the same process end with it. */
async function crash(page: Page): Promise<void> {
  const devTools = await page.context().newCDPSession(page);
  // The crash event, not a reply to the command, tells that the tab is gone.
  const end = page.waitForEvent('crash');
  devTools.send('Page.crash').catch(() => undefined); // nobody is left to answer
  await end;
}

/** Tells which tab has the connection for all. On a busy machine, another one can take it over. */
function connectedTab(context: BrowserContext): () => Page {
  let tab: Page;
  // A response is reported as soon as its headers arrive, so a stream that stays open counts at
  // once. The latest one wins; before the first, there is no tab to return.
  context.on('response', (response) => isStream(response) && (tab = response.frame().page()));
  return () => tab;
}

test('a change reaches twelve tabs at once, whatever becomes of the one that is connected', async ({ app, backend, context }) => {
  const tabs = new Set<Page>();
  const connected = connectedTab(context);
  await app.signIn('anna');
  const open = async () => {
    const tab = await context.newPage();
    // A crash can take several tabs with it. Each removes itself from the set, so that
    // `expectName` asks only those that are still alive.
    tab.on('crash', () => tabs.delete(tab));
    await tab.goto('/#/org/expo/info/info/unknown');
    await expect(tab).toHaveTitle(/Sample Expo/);
    tabs.add(tab);
  };
  // Opens tabs in threes until twelve are alive. If one were lost on the way, eleven would lead to
  // another round and fourteen tabs.
  while (tabs.size < 12) await Promise.all([open(), open(), open()]);
  // From here on, what the tabs do has to work without a heartbeat that succeeds.
  await context.route(`**${channelApi.heartbeat.url}`, (route) => route.fulfill({ status: 500 }));

  const rename = (name: string) => backend.control('change', { kind: 'event', id: 'expo', fields: { name } });
  const expectName = async (name: string) => {
    for (const tab of tabs) await expect(tab).toHaveTitle(new RegExp(name));
  };
  await rename('Expo of twelve');
  await expectName('Expo of twelve');

  let frozen: { readonly tab: Page; wake(): Promise<void> } | undefined;
  // Each round ends whichever tab is connected at that time, so the later ones hit a successor
  // from the round before.
  for (const [state, end] of Object.entries({
    closed: (tab: Page) => tab.close(),
    frozen: async (tab: Page) => (frozen = { tab, wake: await freeze(tab) }),
    crashed: crash,
  })) {
    const next = context.waitForEvent('response', { predicate: isStream, timeout: AT_ONCE });
    const tab = connected();
    // Taken out before it ends, as a tab that is closed, frozen or crashed cannot show the new
    // name.
    tabs.delete(tab);
    await end(tab);
    // What is missed in the few milliseconds in which a tab closes is not worth reading everything again.
    if (state === 'closed') await next;
    // After a freeze or a crash, the name changes without waiting for a new connection. The
    // successor has to catch up on what happened in the gap.
    await rename(`Expo without the ${state} tab`);
    await next;
    await expectName(`Expo without the ${state} tab`);
  }
  // This tab slept through the last change and is no longer in the set, so it is checked by
  // itself: once awake, it must arrive at the newest name.
  await frozen!.wake();
  await expect(frozen!.tab).toHaveTitle(/Expo without the crashed tab/);
});

test('two tabs go on hearing of the chats that they show, each of its own', async ({ app, backend, context }) => {
  const write = async (session: string, preview: string) => {
    const blurb = { blurbType: 'TEXT', preview, fulltext: null } as const;
    const request = { chatId: `LECTURE-expo-${session}`, progressId: preview, blurb };
    // Ben writes straight to the backend, past the tabs. Checking the answer here keeps a refused
    // message from looking like one that a tab has missed.
    expect(await backend.post(chatApi.addBlurb, request, await backend.as('ben'))).toMatchObject({ success: true });
  };
  const open = async (tab: Page, session: string) => {
    await tab.goto(`/#/inbox/chat/LECTURE-expo-${session}`);
    await tab.getByRole('main').getByRole('textbox').waitFor();
    return tab.getByRole('log', { name: 'Messages' });
  };
  const connected = connectedTab(context);
  await app.signIn('anna');
  const [first, second] = [await context.newPage(), await context.newPage()];
  const logs = { session0: await open(first, 'session0'), session2: await open(second, 'session2') };
  await context.route(`**${channelApi.heartbeat.url}`, (route) => route.fulfill({ status: 500 }));
  for (const [session, log] of Object.entries(logs)) {
    await write(session, 'Is this on?');
    await expect(log).toContainText('Is this on?');
  }
  const next = context.waitForEvent('response', { predicate: isStream, timeout: AT_ONCE });
  // The chat of the tab that stays open: if the first tab is connected, it is closed along with
  // `session0`, and `session2` is left. This is worked out before the closing, after which
  // `connected` may name the other tab.
  const left = connected() === first ? 'session2' : 'session0';
  await connected().close();
  await next; // as above
  await write(left, 'Still there?');
  await expect(logs[left]).toContainText('Still there?');
});
