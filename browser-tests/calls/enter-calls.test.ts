/*
 * Brings two people into the same call, first that of a session and then that of a meeting, and
 * sends a chat message from one side of a booked call to the other. Each test changes the sample
 * data, signs both people in and lets them enter by buttons on the page. The second person's page
 * comes from `browser.newPage`, which has its own cookies and storage, so two accounts can be
 * signed in at once.
 */
import type { Page } from '@playwright/test';
import { testStart } from '../../src/core/time/test-start.testing';
import { HOUR } from '../../src/core/time/time-units';
import { App, expect, phone, test } from '../fixtures';

/**
 * Limited to the main part of the page and to the exact name, as the window of the call has
 * buttons too.
 */
const press = (page: Page, name: string) => page.getByRole('main').getByRole('button', { name, exact: true }).click();

test('two people meet in the call of a session, and then in that of a meeting', async ({ app, backend, browser }) => {
  const change = (kind: 'account' | 'session' | 'meeting', id: string, fields: object) => backend.control('change', { kind, id, fields });
  await change('account', 'ben', { locale: 'EN_US' });
  await change('session', 'session1', { phone: 'EVERYONE' });
  await change('meeting', 'meeting1', { rsvp: { anna: 'YES', ben: 'YES' } });
  const { page: anna } = app;
  const benApp = new App(await browser.newPage(phone), backend);
  const { page: ben } = benApp;
  // The lists are compared in order, and a page has its own person first: Anna's must read Anna,
  // Ben, and Ben's must read Ben, Anna.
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

  // Only the part after # changes, so the page is not loaded anew and the session's call goes on.
  // That is why joining the meeting first asks whether to leave.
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

test('what a visitor writes in a booked call reaches an admin of the exhibitor who has come without being assigned', async ({
  app,
  backend,
  browser,
}) => {
  // Vera is neither among the admins nor in the `rsvp` of this booking, which begins at the start
  // time of the test and lasts an hour.
  const fields = {
    ...{ creator: 'anna', admins: ['anna'], rsvp: { anna: 'YES' }, origin: 'VENDOR_USER-expo-exhibitor0-anna' },
    period: { start: testStart, end: testStart + HOUR },
  };
  await backend.control('change', { kind: 'meeting', id: 'booking4', fields });
  const vera = new App(await browser.newPage(), backend);
  await Promise.all([app.signIn('anna'), vera.signIn('vera')]);
  const call = ({ page }: App) => page.getByRole('region', { name: 'Video call' });
  for (const it of [app, vera]) {
    await it.open('/#/agenda/event/booking4');
    await press(it.page, 'Click to join video meeting');
    await call(it).getByRole('button', { name: 'Full screen' }).click();
  }
  const text = 'Could you turn the van round, please?';
  await call(app).getByRole('textbox').fill(text);
  await call(app).getByRole('textbox').press('Enter');
  await expect(call(vera).getByText(text)).toBeVisible();
  await vera.page.close();
  expect(vera.errors).toEqual([]);
});
