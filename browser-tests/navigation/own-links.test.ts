import { encodeHyperlink, type HyperlinkAction } from '../../src/core/hyperlinks/hyperlink.api';
import { type App, expect, phone, test } from '../fixtures';

test('opens its own links inside the app, others in a new tab, also where a tool blocks `window.open`, and scripts not at all', async ({
  app,
}) => {
  const { page } = app;
  await app.signIn('anna');
  await app.openWidgets('Formatted text');
  await page.getByRole('button', { name: 'Read more' }).click();
  const link = page.getByRole('link', { name: 'report of the pilot phase' });
  // One rendered link serves all the cases: its address is replaced just before each click, so the
  // app's own click handling is what gets tested.
  const click = async (address: string) => {
    await link.evaluate((element, address) => element.setAttribute('href', address), address);
    await link.click();
  };

  // Returning null is what `window.open` does when a popup is blocked, so the new tab has to come
  // about in another way.
  await page.evaluate(() => (window.open = () => null));
  const tab = page.waitForEvent('popup');
  await click('/sample/terms');
  await expect(await tab).toHaveTitle('Terms of the sample events');

  await click('javascript:document.body.remove()');
  // Had the script run, the body would be gone and the link with it.
  await expect(link).toBeVisible();

  await click('/go/expo');
  await expect(page).toHaveURL(/#\/org\/expo\//);
  await page.goBack();
  await expect(page).toHaveURL(/widgets/);
  // The two pages are the app and the tab with the terms; neither the script nor the app's own
  // link may have opened a third.
  expect(page.context().pages()).toHaveLength(2);
});

test('says that a link is broken, and leads home', async ({ app }) => {
  const { page } = app;
  await app.signIn('anna');
  await app.open('/#/join/nowhere');
  await expect(page.getByRole('heading', { name: 'Link invalid.' })).toBeVisible();
  await page.getByRole('button', { name: 'Go Home' }).click();
  await expect(page).toHaveURL(/#\/org\/expo\//);
});

/** Serves the page as it is built into the phone app. */
function inPhoneApp({ page }: App): Promise<unknown> {
  // Only the start page is intercepted. The real reply supplies status and headers, and the body
  // gets one more attribute.
  return page.route('/', async (route) => {
    const page = await route.fetch();
    // In the replacement, `$&` stands for the matched text, so `name="application-name"` stays and
    // the new attribute follows it.
    await route.fulfill({
      response: page,
      body: (await page.text()).replace('name="application-name"', '$& data-mivora-target="android"'),
    });
  });
}

/** Starts the phone app by a link, which it gets from the phone at once, or when the first screen shows already. */
async function startAppBy(app: App, link: string, isLate = false): Promise<void> {
  const { page } = app;
  await inPhoneApp(app);
  await page.addInitScript(
    ([link, isLate]) => {
      // Whatever the app calls on this object is a function that returns a resolved promise, so
      // plugins that do not matter here do nothing and do not fail.
      const plugin = new Proxy({}, { get: () => () => Promise.resolve() });
      const listen = (listener: (address: string) => void) => {
        // A late link waits for the first heading, looking every 100 milliseconds; otherwise the
        // listener is called as soon as it is registered.
        if (isLate && !document.querySelector('h1')) setTimeout(() => listen(listener), 100);
        else listener(`${location.origin}${link}`);
      };
      const universalLink = { listen };
      // Properties that the shell really has come first, and any other name falls back to the
      // plugin that does nothing.
      const shell = new Proxy({ platform: 'android', universalLink }, { get: (target, name) => Reflect.get(target, name) ?? plugin });
      Object.assign(window, { mivoraShell: shell });
      // The event is repeated because a single one could fire before the app listens for it.
      setInterval(() => document.dispatchEvent(new Event('deviceready')), 100);
    },
    [link, isLate] as const,
  );
  // Waiting for the commit only is essential for the test with the held image, where the load
  // event cannot come until the image is let go.
  await page.goto('/', { waitUntil: 'commit' });
}

test('the phone app starts with the link that has opened it, and goes home from there', async ({ app, page }) => {
  await app.signIn('anna');
  const letGo = await app.hold({ url: '/late.png' }); // the page is still loading when the link comes
  // A page's load event waits for its images, so this held one keeps the page loading for as long
  // as the test needs.
  await page.addInitScript(() => void (new Image().src = '/late.png'));
  await startAppBy(app, '/go/summit');
  await page.waitForURL(/#\/org\/summit\//, { waitUntil: 'commit' }); // `expect` would count as a press of the user
  letGo();
  // The link was the start of the app, yet Back must find a home screen inside the app and not
  // leave it.
  await page.goBack();
  await expect(page).toHaveURL(/#\/org\//);
  await expect(page.getByRole('main')).toBeVisible();
});

test.describe('on a phone', () => {
  test.use(phone);

  for (const starter of ['link', 'notification'])
    test(`the first screen is the one that the ${starter} names with which the phone has started the app`, async ({ app, page }) => {
      const hyperlink = encodeHyperlink({ actionType: 'CHAT', chatId: 'PAIR-anna-ben', actionTarget: 'VIEW' }, 'x'.repeat(43));
      await app.signIn('anna');
      await inPhoneApp(app);
      await page.addInitScript(
        ([hyperlink, starter]) => {
          const plugin = new Proxy({}, { get: () => () => Promise.resolve() });
          const universalLink = {
            listen: (listener: (address: string) => void) =>
              starter === 'link' && void setTimeout(() => listener(`${location.origin}/#/action/${hyperlink}`), 20),
          };
          // The app asks for a notification in both cases; undefined tells it that none was tapped
          // and that it has to rely on the link.
          const getInitialPushPayload = () =>
            new Promise((resolve) => void setTimeout(() => resolve(starter === 'link' ? undefined : { wasTapped: true, hyperlink }), 30));
          const push = new Proxy(
            { getInitialPushPayload },
            { get: (target, name) => Reflect.get(target, name) ?? (() => Promise.resolve()) },
          );
          const shell = { platform: 'android', universalLink, push };
          Object.assign(window, { mivoraShell: new Proxy(shell, { get: (target, name) => Reflect.get(target, name) ?? plugin }) });
          setTimeout(() => setInterval(() => document.dispatchEvent(new Event('deviceready')), 100), 2_000);
        },
        [hyperlink, starter] as const,
      );
      const opened: string[] = [];
      // The event also fires when only the part after "#" changes, so the list records each screen
      // address in turn, with an empty string where there is no such part.
      page.on('framenavigated', (frame) => opened.push(frame.url().split('#')[1] ?? ''));
      await app.open('/');
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Ben Adeyami');
      // The heading alone would not show a detour. Exactly one phone address may appear, so no
      // other screen was opened before the chat.
      expect(opened.filter((it) => it.startsWith('/m/'))).toEqual(['/m/inbox/chat/PAIR-anna-ben']);
    });

  test('a notification that is tapped while nobody is logged in opens its target after the login', async ({ app, page }) => {
    // The login wants a signature.
    const links = await (await page.request.get('/sample/')).text();
    // The expression takes what stands between "action/" and the closing quote of the link
    // labelled "CHAT, VIEW", signature included.
    const hyperlink = /action\/([^"]+)">CHAT, VIEW/.exec(links)![1]!;
    await inPhoneApp(app);
    await page.addInitScript(() => {
      const plugin = new Proxy({}, { get: () => () => Promise.resolve() });
      // The app's own listener is kept as `window.tap`, so the test can play the tap at a moment
      // of its choice.
      const onNotification = (listener: unknown) => Object.assign(window, { tap: listener });
      const push = { onNotification, getInitialPushPayload: () => Promise.resolve(), clearAllNotifications: () => Promise.resolve() };
      const shell = new Proxy({ platform: 'android', push }, { get: (target, name) => Reflect.get(target, name) ?? plugin });
      Object.assign(window, { mivoraShell: shell });
      setInterval(() => document.dispatchEvent(new Event('deviceready')), 100);
    });
    await app.open('/');
    await page.getByRole('heading', { level: 1 }).waitFor();
    // The listener is registered some time after the first heading may show, and calling `tap`
    // earlier would fail.
    await page.waitForFunction(() => 'tap' in window);
    await page.evaluate(
      (hyperlink) => (window as unknown as { tap: (payload: object) => void }).tap({ wasTapped: true, hyperlink }),
      hyperlink,
    );
    await page.getByLabel('Email address').fill('anna@sample.test');
    await page.getByRole('button', { name: 'Login with email and password' }).click();
    await page.getByLabel('Password', { exact: true }).fill('sample-password');
    await page.keyboard.press('Enter');
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Ben Adeyami');
  });

  for (const [action, title, list] of [
    [{ actionType: 'CHAT', chatId: 'PAIR-anna-ben', actionTarget: 'VIEW' }, 'Ben Adeyami', /inbox\/list$/],
    [
      { actionType: 'POST', orgId: 'expo', postId: 'post6', actionTarget: 'VIEW' },
      'Four in the morning, in eight seconds',
      /expo\/news\/list$/,
    ],
  ] as const satisfies readonly [HyperlinkAction, string, RegExp][])
    test(`the arrow leads from the target of a link to its list: ${action.actionType}`, async ({ app, page }) => {
      await app.signIn('anna');
      // With `true` the link arrives when a first screen already shows, so the history holds that
      // screen before the target. The arrow must nevertheless lead to the list that the target
      // belongs to.
      await startAppBy(app, `/#/action/${encodeHyperlink(action, 'x'.repeat(43))}`, true);
      await expect(page.getByRole('heading', { level: 1 })).toHaveText(title);
      // `tap` needs a device with touch, which the phone options provide.
      await page.getByRole('banner').getByRole('button', { name: 'Back' }).tap();
      await expect(page).toHaveURL(list);
    });
});
