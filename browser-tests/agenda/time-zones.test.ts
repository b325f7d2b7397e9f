/*
 * Shows one poll to Sam in the default browser page and to Olga in a browser set to New York, each
 * of whom adds the zone of the other. Both must read the same moment, with their own zone first,
 * and Olga's choice must outlast a reload.
 */
import { as, entry } from '../../sample-backend/features/meetings/meetings.testing';
import { violations } from '../accessibility';
import { App, expect, phone, test } from '../fixtures';

test('people in New York and Berlin read the same moment in both zones', async ({ app, backend, browser }) => {
  const anna = await as(backend, 'anna');
  const start = Date.parse('2026-06-18T15:00+02:00');
  // Two periods of one hour, at the same time on consecutive days. The first starts at 15:00 with
  // an offset of two hours, which is 13:00 UTC and 9:00 in New York in June.
  const periods = [0, 24].map((later) => ({ start: start + later * 3_600_000, end: start + (later + 1) * 3_600_000 }));
  const eventId = await anna.arrange({ participant: ['anna', 'olga', 'sam'].map((id) => entry(id)), periodCollection: { periods } });

  const vote = async ({ page }: App, zones: string) => {
    await page.getByRole('button', { name: 'Vote', exact: true }).click();
    // A locator is looked up anew at each use, so it finds the header as it reads after the
    // choice, and again after the reload.
    const times = page.getByRole('columnheader', { name: /[AP]M/ });
    await page.getByRole('button', { name: 'Time zones' }).click();
    const dialog = page.getByRole('dialog', { name: 'Time zones' });
    await dialog.getByRole('searchbox').fill(zones);
    await dialog.getByRole('checkbox').first().check();
    expect(await violations(page)).toEqual([]);
    await dialog.getByRole('button', { name: 'OK' }).click();
    return times.first();
  };
  await app.signIn('sam');
  await app.open(`/#/agenda/event/${eventId}`);
  await expect(await vote(app, 'new york')).toHaveText('3:00 – 4:00 PM New York: 9:00 – 10:00 AM');

  const olga = new App(await browser.newPage({ ...phone, timezoneId: 'America/New_York' }), backend);
  await olga.signIn('olga');
  await olga.open(`/#/agenda/event/${eventId}`);
  const times = await vote(olga, 'germany berlin');
  await expect(times).toHaveText('9:00 – 10:00 AM Berlin: 3:00 – 4:00 PM');
  await olga.page.reload();
  await expect(times).toHaveText('9:00 – 10:00 AM Berlin: 3:00 – 4:00 PM');
  expect(olga.errors).toEqual([]);
});
