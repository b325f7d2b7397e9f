import type { Page } from '@playwright/test';
import { App, expect, phone, test } from '../fixtures';

const press = (page: Page, name: string) => page.getByRole('main').getByRole('button', { name, exact: true }).click();

test('two people meet in the call of a session, and then in that of a meeting', async ({ app, backend, browser }) => {
  const change = (kind: 'account' | 'session' | 'meeting', id: string, fields: object) => backend.control('change', { kind, id, fields });
  await change('account', 'ben', { locale: 'EN_US' });
  await change('session', 'session1', { phone: 'EVERYONE' });
  await change('meeting', 'meeting1', { rsvp: { anna: 'YES', ben: 'YES' } });
  const { page: anna } = app;
  const benApp = new App(await browser.newPage(phone), backend);
  const { page: ben } = benApp;
  const expectBothInRoom = async (title: string) => {
    await expect(anna.getByRole('region', { name: 'Video call' }).getByRole('heading')).toHaveText(title);
    // Each sees the other.
    await expect(anna.frameLocator('iframe').getByRole('listitem')).toHaveText([/Anna Wintermoor/, /Ben Adeyami/]);
    await expect(ben.frameLocator('iframe').getByRole('listitem')).toHaveText([/Ben Adeyami/, /Anna Wintermoor/]);
  };
  await Promise.all([app.signIn('anna'), benApp.signIn('ben')]);

  await Promise.all([app, benApp].map((it) => it.open('/#/org/expo/program/lecture/session1')));
  await press(anna, 'Enter session');
  await press(ben, 'Enter session');
  await expectBothInRoom('Build a kerb plan in ninety minutes');
  await expect(ben.getByRole('button', { name: 'Joining online' })).toBeVisible();

  await anna.goto('/#/agenda/event/meeting1');
  await press(anna, 'Click to join video meeting');
  await anna.getByRole('button', { name: 'Leave the call' }).click();
  await ben.goto('/#/inbox/chat/EVENT-meeting1');
  await ben.getByRole('button', { name: 'Join video call' }).click();
  await ben.getByRole('button', { name: 'Leave the call' }).click();
  await expectBothInRoom('Slides for tomorrow');
  await ben.close();
  expect(benApp.errors).toEqual([]);
});
