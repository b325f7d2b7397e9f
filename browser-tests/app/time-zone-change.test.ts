/// <reference lib="dom" />
import { eventApi } from '../../src/repositories/event/event.api';
import { shiftDate } from '../../src/core/time/test-start.testing';
import { App, clock, expect, test } from '../fixtures';

test('after a flight, a form is saved as it was filled in, and the page then shows the times of the new zone, and what was typed', async ({
  backend,
  browser,
}) => {
  // Leaves the time zone to the devtools session below, which can change it while the page is
  // open, as a flight does.
  const page = await browser.newPage({ timezoneId: undefined });
  // Runs before the scripts of the page at each load, so the shifted date also holds after the
  // reload.
  await page.addInitScript(shiftDate, clock.offset);
  const device = await page.context().newCDPSession(page);
  const land = (timezoneId: string) => device.send('Emulation.setTimezoneOverride', { timezoneId });
  const popup = page.getByRole('dialog', { name: 'Your time zone has changed' });
  const app = new App(page, backend);
  await land('Asia/Tokyo');
  await app.signIn('anna');
  await app.open('/#/inbox/chat/PAIR-anna-ben');
  const message = page.getByRole('textbox', { name: 'Write to Ben Adeyami' });
  await message.fill('Are you awake?');
  await page.getByRole('button', { name: 'Plan a meeting' }).click();
  await page.getByLabel('Subject').fill('Breakfast');

  await land('America/New_York');
  await expect(popup).toContainText('the times of Tokyo. Load it again to see those of New York.');
  await popup.getByRole('button', { name: 'Reload' }).click();
  await page.getByRole('dialog', { name: 'You have changed content' }).getByRole('button', { name: 'Edit' }).click();
  // Typed after the landing, but still meant in the time of Tokyo, because the form was opened
  // there and the reload was put off.
  await page.getByLabel('Start time').fill('9:00 PM');
  await page.getByRole('button', { name: 'Send' }).click();
  const chat = page.locator('kiv-chat-lib-conversation');
  await expect(chat.getByText('9:00 – 9:30 PM').last()).toBeVisible();
  const [call] = await backend.calls(eventApi.createGeneric);
  // 21:00 in Tokyo is 12:00 UTC, hence 8:00 AM in New York, which the chat shows after the reload.
  // The word boundary keeps a longer number with the same beginning from matching.
  expect(JSON.stringify(call)).toMatch(new RegExp(`"start":${Date.parse('2026-06-17T21:00+09:00')}\\b`));

  // Stands for coming back to the page, after which the popup is expected again.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await popup.getByRole('button', { name: 'Reload' }).click();
  await expect(chat.getByText('8:00 – 8:30 AM').last()).toBeVisible();
  await expect(popup).toHaveCount(0);
  // The unsent message has to outlive the reload.
  await expect(message).toHaveValue('Are you awake?');
  expect(app.errors).toEqual([]);
});
