/*
 * Follows bookings through two browsers at once: Anna's agenda, and the list of booth meetings on
 * Vera's phone. The bookings are posted straight to the backend, answered in Vera's page, and then
 * looked up in Anna's agenda, which has stayed open and must update by itself. At the end Vera
 * changes a setting, and the recorded request shows what was sent.
 */
import { vendorBoothRosterApi } from '../../src/repositories/booth-roster/vendor-booth-roster.api';
import { eventBoothApi } from '../../src/repositories/event/event-booth.api';
import { finderApi } from '../../src/repositories/finder/finder.api';
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';

const vendor = { orgId: 'expo', vendorId: 'exhibitor0' };

test('On her phone, Vera confirms one meeting that Anna has booked, declines the other, and changes the settings', async ({
  app,
  backend,
  browser,
  page,
}) => {
  // A page made by the browser has its own context, so Vera's login does not replace Anna's.
  const vera = new App(await browser.newPage(phone), backend);
  await Promise.all([app.signIn('anna'), vera.signIn('vera')]);
  await Promise.all([app.open('/#/agenda/all'), vera.open('/#/org/expo/booth-meetings/list/exhibitor0')]);
  await vera.page.getByRole('radio', { name: 'Unconfirmed' }).click();
  // Two meetings already wait for an answer. The counts below build on this: 2 + 2 booked = 4, and
  // after one is confirmed and one declined, 2 again.
  await expect(vera.page.getByText('+ Please confirm!')).toHaveCount(2);

  const anna = await backend.as('anna');
  const free = await backend.post(finderApi.booth, { ...vendor, isLocal: true, onBehalfOf: null }, anna);
  // Two different times, so that the bookings do not compete for one.
  const times = free.success ? free.available.slice(0, 2) : [];
  for (const [i, name] of ['A ride to the harbour', 'A ride home'].entries()) {
    const slot = { ...vendor, eventType: 'EventType.BOOTH', name, note: 'Two pallets', onBehalfOf: null, progressId: name } as const;
    await backend.post(eventBoothApi.create, { ...slot, periodCollection: { periods: [times[i]!] } }, anna);
  }
  await expect(vera.page.getByText('+ Please confirm!')).toHaveCount(4);
  // The name matches as a part, and so finds both rides.
  const booked = page.getByRole('article', { name: 'A ride' });
  await expect(booked).toHaveCount(2);

  await vera.page.getByRole('button', { name: 'A ride to the harbour' }).click();
  await expect(vera.page.getByText('Anna Wintermoor, Freight Planner @ City of Elmsund')).toBeVisible();
  await vera.page.getByRole('combobox', { name: 'Staff member' }).click();
  await vera.page.getByRole('option', { name: 'Luca Jankovic' }).click();
  await vera.page.getByRole('combobox', { name: 'Location' }).click();
  await vera.page.getByRole('option', { name: 'A10' }).click();
  expect(await violations(vera.page)).toEqual([]);
  await vera.page.getByRole('button', { name: 'Confirm' }).click();

  await vera.page.getByRole('button', { name: 'A ride home' }).click();
  await vera.page.getByRole('button', { name: 'Decline' }).click();
  const warning = vera.page.getByRole('dialog', { name: 'This action is irreversible' });
  // Refuses the next update once. The dialog has to stay open with an alert, and the same button
  // must work at the second press.
  await backend.control('fail', { path: eventBoothApi.update.url, reason: 'FORBIDDEN', times: 1 });
  await warning.getByRole('button', { name: 'Yes, decline meeting' }).click();
  await expect(warning.getByRole('alert')).toBeVisible();
  await warning.getByRole('button', { name: 'Yes, decline meeting' }).click();
  await expect(vera.page.getByText('+ Please confirm!')).toHaveCount(2);

  // The list is compared in order: the ride to the harbour first, then the ride home.
  await expect(booked).toContainText([/Hall 1, A10.*Meeting confirmed/, 'Meeting cancelled']);

  await vera.page.getByRole('button', { name: 'Settings' }).click();
  await vera.page.getByRole('radio', { name: 'Video call' }).click();
  await vera.page.getByRole('switch', { name: 'Confirm bookings automatically' }).click();
  await vera.page.getByRole('button', { name: 'Save' }).click();
  await expect(vera.page.getByRole('heading', { name: 'Partner meetings' })).toBeVisible();
  const [update] = await backend.calls(vendorBoothRosterApi.update);
  // Just the changed field goes along with the two ids; a request that repeated the other settings
  // would fail here.
  expect(update!.body).toEqual({ ...vendor, phoneAutoConfirm: false });
  await vera.page.close();
});
