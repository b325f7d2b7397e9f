import ICAL from 'ical.js';
import { readFile } from 'node:fs/promises';
import { violations } from '../accessibility';
import { type App, expect, test } from '../fixtures';

async function download({ page }: App, button: string) {
  const started = page.waitForEvent('download');
  await page.getByRole('button', { name: button, exact: true }).click();
  const file = await started;
  return { name: file.suggestedFilename(), content: await readFile(await file.path()) };
}

test('a participant downloads a calendar file, and reads why there is no spreadsheet for them', async ({ app }) => {
  await app.signIn('anna');
  await app.openWidgets('Downloads');
  const { name, content } = await download(app, 'Add to calendar');
  const event = new ICAL.Component(ICAL.parse(content.toString())).getFirstSubcomponent('vevent');
  expect([name, event?.getFirstPropertyValue('summary')]).toEqual(['event.ics', 'Build a kerb plan in ninety minutes']);

  await app.page.getByRole('button', { name: 'Participants', exact: true }).click();
  await expect(app.page.getByRole('dialog')).toContainText('The file could not be downloaded.');
  expect(await violations(app.page)).toEqual([]);
});

test('an organiser downloads a spreadsheet', async ({ app }) => {
  await app.signIn('olga');
  await app.openWidgets('Downloads');
  const { name, content } = await download(app, 'Participants');
  expect([name, content.subarray(0, 2).toString()]).toEqual(['participants.xlsx', 'PK']);
});
