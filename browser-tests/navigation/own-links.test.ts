import { expect, test } from '../fixtures';

test('opens its own links inside the app, others in a new tab, and scripts not at all', async ({ app }) => {
  const { page } = app;
  await app.signIn('anna');
  await app.openWidgets('Formatted text');
  await page.getByRole('button', { name: 'Read more' }).click();
  const link = page.getByRole('link', { name: 'report of the pilot phase' });
  const click = async (address: string) => {
    await link.evaluate((element, address) => element.setAttribute('href', address), address);
    await link.click();
  };

  const tab = page.waitForEvent('popup');
  await click('/sample/terms');
  await expect(await tab).toHaveTitle('Terms of the sample events');

  await click('javascript:document.body.remove()');
  await expect(link).toBeVisible();

  await click('/go/expo');
  await expect(page).toHaveURL(/#\/org\/expo\//);
  await page.goBack();
  await expect(page).toHaveURL(/widgets/);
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

test('the phone app starts with the link that has opened it, and goes home from there', async ({ app }) => {
  const { page } = app;
  await app.signIn('anna');
  await page.route('/', async (route) => {
    const page = await route.fetch();
    await route.fulfill({
      response: page,
      body: (await page.text()).replace('name="application-name"', '$& data-mivora-target="android"'),
    });
  });
  await page.addInitScript(() => {
    const plugin = new Proxy({}, { get: () => () => Promise.resolve() });
    const universalLink = { listen: (listener: (address: string) => void) => listener(`${location.origin}/go/summit`) };
    const shell = new Proxy({ platform: 'android', universalLink }, { get: (target, name) => Reflect.get(target, name) ?? plugin });
    Object.assign(window, { mivoraShell: shell });
    setInterval(() => document.dispatchEvent(new Event('deviceready')), 100);
  });
  await app.open('/');
  await expect(page).toHaveURL(/#\/org\/summit\//, { timeout: 15_000 });
  await page.goBack();
  await expect(page).toHaveURL(/#\/org\//);
  await expect(page.getByRole('main')).toBeVisible();
});
