import type { Locator } from '@playwright/test';
import { violations } from '../accessibility';
import { type App, expect, moveFingers, phone, test } from '../fixtures';

async function open(app: App, name: string): Promise<Locator> {
  await app.openWidgets('Galleries and documents');
  await app.page.getByRole('button', { name, exact: true }).click();
  const viewer = app.page.getByRole('dialog', { name: 'Pictures' });
  await viewer.waitFor();
  await expect(viewer.getByRole('progressbar')).toHaveCount(0);
  return viewer;
}

/** Where the shown picture is. */
const place = async (viewer: Locator) => (await viewer.locator('mv-viewer-page:not([inert]) img').boundingBox())!;

test('on a desktop, a picture is zoomed, dragged and left by keys', async ({ app }) => {
  const { page } = app;
  const viewer = await open(app, 'Picture 1');
  const before = await place(viewer);
  expect(before.width === 1440 || before.height === 900).toBe(true);
  expect(await violations(page)).toEqual([]);

  // The point under the mouse stays there.
  const mouse = { x: 800, y: 400 };
  await page.mouse.move(mouse.x, mouse.y);
  for (let i = 0; i < 10; i++) await page.mouse.wheel(0, -100);
  await expect.poll(async () => (await place(viewer)).width / before.width).toBeCloseTo(1.1 ** 10, 1);
  const zoomed = await place(viewer);
  const under = ({ x, width }: typeof before) => (mouse.x - x) / width;
  expect(under(zoomed)).toBeCloseTo(under(before), 2);

  await page.mouse.down();
  await page.mouse.move(mouse.x - 50, mouse.y - 30);
  await expect.poll(() => place(viewer)).toMatchObject({ x: zoomed.x - 50, y: zoomed.y - 30 });
  await page.mouse.move(-5000, -5000);
  await page.mouse.up();
  const corner = ({ x, y, width, height }: typeof before) => [x + width, y + height];
  await expect.poll(async () => corner(await place(viewer))).toEqual([expect.closeTo(1440, -1), expect.closeTo(900, -1)]);

  await page.mouse.down();
  await page.keyboard.press('ArrowRight');
  await page.mouse.move(mouse.x, mouse.y);
  await page.mouse.up();
  await expect(viewer.getByText('2 of 5')).toBeAttached();
  await page.keyboard.press('ArrowLeft');
  await expect.poll(() => place(viewer)).toEqual(before);

  await page.keyboard.press('Escape');
  await expect(viewer).toBeHidden();
  await expect(page.getByRole('button', { name: 'Picture 1' })).toBeFocused();
});

test('a picture that is gone says so', async ({ app }) => {
  const viewer = await open(app, 'Show the pictures');
  await expect(viewer.getByText('Original')).toBeVisible();
  await viewer.getByRole('button', { name: 'Next' }).click();
  await expect(viewer.getByRole('alert')).toHaveText('This picture could not be loaded.');
  await viewer.getByRole('button', { name: 'Close' }).click();
  await expect(viewer).toBeHidden();
});

test("a gallery's video plays over the whole screen", async ({ app }) => {
  await app.openWidgets('Galleries and documents');
  await app.page.getByRole('button', { name: 'Video 2' }).click();
  const player = app.page.getByRole('dialog', { name: 'Video' });
  await expect.poll(() => player.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime)).toBeGreaterThan(0);
  expect((await player.boundingBox())!).toMatchObject({ width: 1440, height: 900 });
  await player.getByRole('button', { name: 'Close' }).click();
  await expect(player).toBeHidden();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('fingers zoom a picture, move it, and lead to the next one', async ({ app }) => {
    const { page } = app;
    const viewer = await open(app, 'Picture 1');
    const before = await place(viewer);
    const touch = (...fingers: readonly (readonly [from: number, to: number])[]) =>
      moveFingers(page, ...fingers.map((way) => way.map((x) => ({ x, y: 400 }))));

    await touch([150, 50], [250, 350]);
    await expect.poll(async () => (await place(viewer)).width / before.width).toBeCloseTo(3, 1);
    const { x } = await place(viewer);
    await touch([200, 100]);
    await expect.poll(async () => (await place(viewer)).x).toBeCloseTo(x - 100, 0);
    await touch([50, 200], [350, 210]);
    await expect.poll(() => place(viewer)).toEqual(before);

    await touch([350, 100]); // from the arrow
    await expect(viewer.getByText('2 of 5')).toBeAttached();
    await touch([100, 300]);
    await expect(viewer.getByText('1 of 5')).toBeAttached();

    await expect(viewer.getByRole('button', { name: 'Close' })).toHaveCount(0);
    await viewer.getByRole('button', { name: 'Back' }).tap();
    await expect(viewer).toBeHidden();
  });
});
