import { MINUTE } from '../../src/core/time/time-units';
import { clock, expect, phone, test } from '../fixtures';

test.beforeEach(async ({ app, page }) => {
  await app.openWidgets('Long forms');
  await page.getByRole('button', { name: 'Edit a session' }).click();
  await expect(page.getByRole('dialog')).toBeFocused();
});

test('the navigation of a long form follows its scrolling, and goes to its parts', async ({ page }) => {
  const current = page.locator('nav [aria-current=true]');
  await expect(current).toHaveText('Basic data');
  // The last part is too short to scroll to the top.
  for (const name of ['Website', 'Contributors']) {
    await page.getByRole('navigation').getByRole('button', { name }).click();
    await expect(page.getByRole('group', { name })).toBeFocused();
    await expect(page.getByRole('heading', { name })).toBeInViewport();
    await expect(current).toHaveText(name);
  }
  await page.keyboard.press('Home');
  await expect(current).toHaveText('Basic data');
});

test('what is typed while it saves stays, and is saved next', async ({ page }) => {
  const save = page.getByRole('button', { name: 'Save', exact: true });
  await page.clock.install();
  await page.clock.pauseAt(clock.now() + MINUTE);
  await save.click();
  await page.getByLabel('Speakers').fill('Ingrid Solheim');
  await page.clock.resume();
  await expect(page.getByText('What you have changed since is not saved yet.')).toBeVisible();
  await expect(page.getByLabel('Speakers')).toHaveValue('Ingrid Solheim');
  await save.click();
  await expect(page.getByRole('dialog')).toBeHidden();
});

test('a period is chosen with the keyboard, in a dialog as well', async ({ page }) => {
  const start = page.getByRole('textbox', { name: 'Start', exact: true });
  const before = await start.inputValue();
  await start.press('Alt+ArrowDown');
  await expect(page.locator('.mat-calendar-body-active')).toBeFocused();
  await page.keyboard.press('ArrowRight');
  await page.keyboard.press('Enter');
  await expect(start).toBeFocused();
  await expect(start).not.toHaveValue(before);
  await expect(page.getByRole('textbox', { name: 'End', exact: true })).toHaveValue(await start.inputValue());

  // Escape closes the list, then leads out of the form, and takes no time away.
  const time = page.getByRole('combobox', { name: 'Start time' });
  await time.press('ArrowDown');
  await time.press('Escape');
  await time.press('Escape');
  await page.getByRole('dialog', { name: 'You have changed content of this form' }).getByRole('button', { name: 'Close' }).click();
  await expect(time).not.toHaveValue('');
  await time.fill('');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(time).toBeFocused();
});

test.describe('on a phone', () => {
  test.use(phone);

  test('a long form fits, and shows in its navigation where one is', async ({ page }) => {
    await page.getByRole('spinbutton', { name: 'Seats' }).scrollIntoViewIfNeeded();
    await expect(page.locator('nav [aria-current=true]')).toBeInViewport({ ratio: 1 });
    expect(await page.locator('.segments').evaluate((form) => form.scrollWidth - form.clientWidth)).toBe(0);
  });
});
