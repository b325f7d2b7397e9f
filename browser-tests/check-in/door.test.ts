import type { Page } from '@playwright/test';
import { rmSync } from 'node:fs';
import { enrollmentApi } from '../../src/repositories/enrollment/enrollment.api';
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';
import { cameraClip } from '../qr-scan/camera-clip';

// The camera opens its clip only when it starts, so a test can replace it before.
test.use({
  ...phone,
  launchOptions: async ({ launchOptions }, use) => {
    const clip = cameraClip('nothing');
    const camera = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream', `--use-file-for-fake-video-capture=${clip}`];
    await use({ ...launchOptions, args: camera });
    rmSync(clip);
  },
});

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const result = (page: Page, text: string) => page.getByRole(/Entry|Success/.test(text) ? 'alert' : 'alertdialog').filter({ hasText: text });

test('the scanner at the entrance lets good tickets in, and says what is wrong with others', async ({ app, context, page }) => {
  const logged: string[] = [];
  page.on('console', (message) => logged.push(message.text()));
  await app.signIn('olga');
  const other = await context.newPage();
  await other.goto('/#/org/expo/admin/start');
  const onSite = other.getByText(/^\d+ \/ \d+$/);
  const before = parseInt(await onSite.innerText());

  cameraClip('T1002');
  await app.open('/#/org/expo/admin/start');
  await page.getByRole('link', { name: 'On-site check-in' }).click();
  await expect(result(page, 'First Entry')).toContainText('Nina Caruana');
  await expect(onSite).toHaveText(new RegExp(`^${before + 1} /`));
  await expect(result(page, 'Re-Entry')).toBeVisible(); // again and again

  for (const [code, text] of [
    ['T1100', 'QR code expired'],
    ['T1008', 'Ticket not found'],
  ] as const) {
    await button(page, 'Manual check-in').click();
    await expect(page.getByRole('searchbox', { name: 'Search ticket' })).toBeVisible();
    cameraClip(code);
    await button(page, 'Back').click();
    await expect(result(page, 'Invalid Ticket')).toContainText(text);
  }
  expect(await violations(page)).toEqual([]);

  // The next one in the queue shows something else.
  await button(page, 'Manual check-in').click();
  await expect(page.getByRole('searchbox', { name: 'Search ticket' })).toBeVisible();
  cameraClip('T1006', 'https://other.test/');
  await button(page, 'Back').click();
  await expect(result(page, 'First Entry')).toBeVisible();
  await expect(result(page, 'Invalid Ticket')).toContainText('Not a valid ticket code');
  await expect(result(page, 'First Entry')).toBeHidden();

  await button(page, 'Manual check-in').click();
  await expect(page.getByRole('searchbox', { name: 'Search ticket' })).toBeVisible();
  cameraClip('T1005', 'Hello');
  await context.setOffline(true);
  await button(page, 'Back').click();
  await expect(result(page, 'Not checked in')).toContainText('Network connection failed');
  await expect(page.getByText('Not a valid ticket code')).toBeVisible();
  expect(logged.filter((line) => /T1\d\d\d|Hello/.test(line))).toEqual([]);
});

test('somebody without a code is found by name, and let in today from the list of any day', async ({ app, context, page }) => {
  await app.signIn('olga');
  await app.open('/#/org/expo/admin/start');
  await page.getByRole('link', { name: 'Manual check-in' }).click();
  await page.getByRole('searchbox', { name: 'Search ticket' }).fill('caruana');
  const tickets = page.getByRole('group', { name: 'Tickets' }).getByRole('button');
  await expect(tickets).toHaveText([/Nina Caruana/]);
  await tickets.click();
  await expect(button(page, 'Check in')).toBeVisible();
  await context.setOffline(true);
  await page.getByRole('searchbox', { name: 'Search ticket' }).fill('kjellgren');
  await expect(tickets).toHaveCount(0);
  await expect(button(page, 'Check in')).toBeHidden();
  await context.setOffline(false);
  await page.getByRole('searchbox', { name: 'Search ticket' }).fill('caruana');
  await expect(page.getByText('T1002')).toBeVisible();
  const days = page.getByRole('listbox', { name: 'Day' }).getByRole('option');
  const today = await days.and(page.locator('[aria-selected="true"]')).innerText();
  await days.last().click();
  expect(await violations(page)).toEqual([]);
  await button(page, 'Check in for today').click();
  await expect(result(page, 'First Entry')).toContainText('Nina Caruana');
  await expect(tickets).toContainText('Checked in');
  await expect(days.and(page.locator('[aria-selected="true"]'))).toHaveText(today);
  await expect(button(page, 'Check in')).toBeHidden();
});

test('at the door of a full session, the organiser decides', async ({ app, backend, page }) => {
  const session = { orgId: 'expo', eventId: 'session1' };
  await backend.control('change', { kind: 'session', id: session.eventId, fields: { capacity: 1 } });
  await backend.post(enrollmentApi.checkIn, { ...session, profileId: 'benPrf', force: true }, await backend.as('olga'));
  cameraClip('T1001');
  await app.signIn('olga');
  await app.open(`/#/org/expo/program/lecture/${session.eventId}`);
  await expect(page.getByText('1 / 1 Checked in')).toBeVisible();
  await button(page, 'Check in').click();
  await expect(result(page, 'Session beyond capacity: 1 / 1')).toContainText('Anna Wintermoor');
  expect(await violations(page)).toEqual([]);
  await button(page, 'Check in anyway').click();
  await expect(result(page, 'Success')).toContainText('Anna Wintermoor');
  await backend.control('change', { kind: 'session', id: session.eventId, fields: { eventState: 'CANCELED' } });
  await expect(page.getByText('Cancelled')).toBeVisible();
});
