/*
 * Checks when the settings warn about unsaved input, on a desktop and on a phone. Each test fills
 * in or restores fields and then passes a way of leaving to asks, which performs it, discards the
 * input if a question appears, and reports whether one did. Because asks ends on the next page,
 * the steps after it go on from there.
 */
import type { Page } from '@playwright/test';
import { expect, phone, test } from '../fixtures';

const question = (page: Page) => page.getByRole('dialog', { name: 'You have changed content of this form' });

/** Leaves the page, and returns whether anything was asked before. */
async function asks(page: Page, leave: () => Promise<unknown>): Promise<boolean> {
  // Read before leaving, as the arrival is recognised by a different heading. Two pages with the
  // same heading could not be told apart.
  const title = await page.getByRole('heading', { level: 1 }).textContent();
  await leave();
  const isLeft = page.getByRole('heading', { level: 1 }).filter({ hasNotText: title! });
  // Waits for whichever comes first. isVisible below does not wait, and would answer false too
  // early without this line.
  await expect(question(page).or(isLeft)).toBeVisible();
  const isAsked = await question(page).isVisible();
  if (isAsked) await question(page).getByRole('button', { name: 'Discard' }).click();
  await expect(isLeft).toBeVisible();
  return isAsked;
}

test('the settings ask before typed text is lost, and not about what is saved at once or was taken back', async ({ app, page }) => {
  await app.signIn('anna');
  await app.open('/#/settings/account');
  const tab = (name: string) => page.getByRole('navigation', { name: 'Settings' }).getByRole('link', { name });
  await page.getByLabel('Company').fill('Varnholm');
  await page.getByLabel('City').fill('Varnholm');
  expect(await asks(page, () => tab('Notifications').click())).toBe(true);
  await page.getByRole('radio', { name: 'None' }).click();
  await page.getByRole('switch').first().click();
  // The radio button and the switch are saved at once, so nothing can be lost.
  expect(await asks(page, () => page.goBack())).toBe(false);

  await expect(page.getByLabel('Company')).not.toHaveValue('Varnholm');
  const city = page.getByLabel('City');
  const before = await city.inputValue();
  await city.fill('Varnholm');
  // Typing the former value back leaves no difference, and hence no reason to ask.
  await city.fill(before);
  await page.getByLabel('Add another email address').fill('a');
  await page.getByLabel('Add another email address').fill('');
  // As a password manager does.
  await page.getByLabel('Add another email address').evaluate((field: HTMLInputElement) => {
    // Setting the value from a script fires no event, so the input event is dispatched by hand.
    field.value = 'anna@home.test';
    field.dispatchEvent(new Event('input', { bubbles: true }));
  });
  await page.getByRole('radio', { name: /Team/ }).click();
  await page.getByRole('radio', { name: /Business/ }).click();
  expect(await asks(page, () => tab('Security').click())).toBe(false);
  await page.getByLabel('Old password').fill('sample-password');
  expect(await asks(page, () => tab('Bug Report').click())).toBe(false);
  await page.getByLabel('Short error description').fill('The chat is slow');
  expect(await asks(page, () => page.goBack())).toBe(true);
});

test.describe('on a phone', () => {
  test.use(phone);

  test('the arrow and Back ask before the typed name is lost, and not once it is saved', async ({ app, page }) => {
    await app.signIn('anna');
    await app.open('/#/m/settings/list');
    const name = page.getByLabel('Last name');
    const arrow = () => page.getByRole('button', { name: 'Back', exact: true }).click();
    // Both ways back are tried with a fresh change, as asks discards the one before.
    for (const leave of [arrow, () => page.goBack()]) {
      await page.getByRole('button', { name: 'Account' }).click();
      await name.fill('Winter');
      expect(await asks(page, leave)).toBe(true);
    }
    await page.getByRole('button', { name: 'Account' }).click();
    await expect(name).not.toHaveValue('Winter');
    await name.fill('Winter');
    await page.getByRole('button', { name: 'Save' }).first().click();
    // Leaving before the answer has come would test an unfinished save.
    await expect(page.getByText('Saved', { exact: true })).toBeVisible();
    expect(await asks(page, arrow)).toBe(false);
  });
});
