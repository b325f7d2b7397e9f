import { expect, test } from '../fixtures';

test('a panel takes the focus, keeps it, and gives it back', async ({ app }) => {
  await app.openWidgets('Panels and sheets');
  const button = app.page.getByRole('button', { name: 'Invite', exact: true });
  const panel = app.page.getByRole('dialog', { name: 'Invite' });
  await button.press('Enter');
  const email = panel.getByLabel('Email address');
  await expect(email).toBeFocused();
  await email.press('Shift+Tab');
  await expect(panel.getByRole('button', { name: 'Cancel' })).toBeFocused();
  await app.page.keyboard.press('Escape');
  await expect(panel).toBeHidden();
  await expect(button).toBeFocused();
});

test('a panel that shows on hovering can be reached, and goes when the pointer leaves', async ({ app }) => {
  await app.page.clock.install();
  await app.openWidgets('Panels and sheets');
  const { mouse } = app.page;
  const button = app.page.getByRole('button', { name: 'Ingrid Solheim', exact: true });
  const panel = app.page.getByRole('dialog', { name: 'Ingrid Solheim' });
  await button.hover();
  await expect(panel).toBeVisible();
  const { x, y, height } = (await button.boundingBox())!;
  await mouse.move(x + 10, y + height + 2); // between the two
  await mouse.move(x + 10, y + height + 20);
  await app.page.clock.runFor(400);
  await expect(panel).toBeVisible();
  await mouse.move(0, 0);
  await expect(panel).toBeHidden();
});

test('a row hides what has no room before anybody sees it, also from the keyboard', async ({ app }) => {
  const { page } = app;
  await page.addInitScript(() => {
    const frames: number[] = ((window as unknown as { frames: number[] }).frames = []);
    const look = () => {
      const row = document.querySelector('.resizable kiv-overflow-layout-lib-overflow-container');
      if (row) frames.push([...row.children].filter((item) => getComputedStyle(item).visibility === 'visible').length);
      requestAnimationFrame(look);
    };
    look();
  });
  await app.openWidgets('Rows that overflow');
  const row = page.locator('.resizable kiv-overflow-layout-lib-overflow-container');
  const more = row.getByRole('button', { name: 'More pages' });
  await expect(more).toBeVisible();
  const frames = () => page.evaluate(() => (window as unknown as { frames: number[] }).frames);
  await expect.poll(async () => (await frames()).length).toBeGreaterThan(0);
  expect(new Set(await frames()).size).toBe(1);

  const shown = await row.getByRole('button').allTextContents();
  await row.getByRole('button').nth(-2).press('Tab');
  await expect(more).toBeFocused();
  await more.press('Enter');
  const hidden = await page.getByRole('menuitem').allTextContents();
  expect([...shown.slice(0, -1), ...hidden]).toEqual([
    'Programme',
    'Participants',
    'Exhibitors',
    'Sponsors',
    'Products',
    'Posts',
    'Settings',
  ]);
  await page.keyboard.press('Escape');

  await row.locator('..').evaluate((box) => (box.style.width = '900px'));
  await expect(row.getByRole('button', { name: 'Settings' })).toBeVisible();
  await expect(more).toBeHidden();
});

test('an arrow scrolls one step, goes on while it is held, and hears the release anywhere', async ({ app }) => {
  await app.page.clock.install();
  await app.openWidgets('Rows that overflow');
  const { mouse } = app.page;
  const scroller = app.page.locator('kiv-horizontal-scroll-lib-scroll-container').first();
  const row = scroller.locator('.viewport');
  const position = () => row.evaluate((element) => element.scrollLeft);
  await scroller.locator('.content').evaluate((content) => (content.style.gap = '1000px'));

  await scroller.locator('button.end').click();
  await expect.poll(position).toBe(200);
  await app.page.clock.runFor(500);
  expect(await position()).toBe(200);

  await scroller.locator('button.end').hover();
  await mouse.down();
  await mouse.move(0, 0);
  await expect.poll(position).toBeGreaterThan(500);
  await mouse.up();
  const stopped = await position();
  await app.page.clock.runFor(400);
  expect(await position()).toBe(stopped);
  await expect(scroller.locator('button.end')).not.toHaveClass(/gone/); // not because the row has ended
});
