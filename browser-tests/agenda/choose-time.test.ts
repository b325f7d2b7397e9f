/*
 * Drives the page of a vote in a browser as its organiser, from the proposed times to a settled
 * one. Each test builds the meeting through backend clients, adjusts votes or the deadline with
 * backend.control, and signs in once that state is in place. The first test then lets two requests
 * fail while a time is chosen, and compares page, chat and call count. The second lets the vote
 * run out and starts over with another time.
 */
import { as, entry, inHours } from '../../sample-backend/features/meetings/meetings.testing';
import { chatApi } from '../../src/repositories/chat/chat.api';
import { eventApi } from '../../src/repositories/event/event.api';
import { violations } from '../accessibility';
import { expect, phone, test } from '../fixtures';

test.use(phone);

const people = ['anna', 'ben', 'sam', 'vera', 'person0', 'person6', 'person7', 'person9', 'person12', 'person14'];

test('the organiser sees on a phone who of ten can come, and chooses a time with a message that arrives once', async ({ app, backend }) => {
  const { page } = app;
  const anna = await as(backend, 'anna');
  const participant = people.map((id) => entry(id));
  const eventId = `${await anna.arrange({ originChatId: null, participant, periodCollection: { periods: [20, 30, 40].map(inHours) } })}`;
  // The index (i * j) % 3 picks each vote. For ben, i = 1, it runs 0, 1, 2: YES, MAYBE, NO; for
  // sam, i = 2, it runs 0, 2, 1: YES, NO, MAYBE. The first time thus suits all eight, and the last
  // two of the ten get no vote.
  const votes = Object.fromEntries(people.slice(0, 8).map((id, i) => [id, ['YES', 'MAYBE', 'NO'].map((_, j, all) => all[(i * j) % 3])]));
  await backend.control('change', { kind: 'meeting', id: eventId, fields: { votes } });
  await app.signIn('anna');
  await app.open(`/#/agenda/event/${eventId}`);

  const choose = page.getByRole('button', { name: /^Choose / });
  await expect(choose).toHaveCount(3);
  for (const it of [...(await choose.all()), ...(await page.getByRole('list', { name: 'Yes' }).getByRole('listitem').all())]) {
    const { x, width } = (await it.boundingBox())!;
    expect(x + width).toBeLessThanOrEqual(390);
  }
  await choose.nth(1).click();
  const dialog = page.getByRole('dialog');
  await expect(dialog).toContainText('You seem to have time');
  await dialog.getByLabel('Message to all participants').fill('Bring boots');
  expect(await violations(page)).toEqual([]);

  // The choice takes effect although its reply is a 504, while the message that follows is refused
  // once. The dialog must therefore close with the time chosen and leave the message to be sent by
  // Try again.
  await backend.control('fail', { path: eventApi.selectPeriod.url, isCarriedOut: true, status: 504, times: 1 });
  await backend.control('fail', { path: chatApi.addBlurb.url, reason: 'BAD_REQUEST', times: 1 });
  await dialog.getByRole('button', { name: 'Choose time' }).click();
  await expect(dialog).toBeHidden();
  await expect(page.getByRole('button', { name: 'Change time' })).toBeVisible();
  await expect(page.getByRole('alert')).toContainText('has not been sent yet');

  await page.getByRole('button', { name: 'Open chat' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Bring boots')).toHaveCount(1);
  // Without a match the result is null, which fails the length check and makes the poll try again.
  await expect.poll(async () => `${await anna.latest(`EVENT-${eventId}`, 9)}`.match(/anna TEXT/g)).toHaveLength(1);
  expect(await backend.calls(eventApi.selectPeriod)).toHaveLength(1);
});

test('the organiser of a vote in which nobody else can come sets another time, about which everybody is asked', async ({
  app,
  backend,
}) => {
  const { page } = app;
  const participant = ['anna', 'ben', 'sam'].map((id) => entry(id));
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  const eventId = `${await anna.arrange({ participant, periodCollection: { periods: [20, 30].map(inHours) } })}`;
  await ben.vote(eventId, 'NO', 'NO');
  // The deadline is moved into the past after Ben has voted, so the vote ends with his two
  // refusals and nothing from Sam.
  await backend.control('change', { kind: 'meeting', id: eventId, fields: { dueDate: inHours(-1).start } });
  await app.signIn('anna');
  await app.open(`/#/agenda/event/${eventId}`);
  await expect(page.getByRole('status').filter({ hasText: 'You cannot meet at these times.' })).toBeVisible();
  expect(await violations(page)).toEqual([]);
  await page.getByRole('button', { name: 'Set another time' }).click();
  await page.getByLabel('Start', { exact: true }).fill('2026-06-20');
  await page.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Waiting for confirmation')).toBeVisible();
  // A count of zero also holds on a page still loading, so the new state has to be visible first.
  await expect(page.getByText(/You cannot meet|Chosen time/)).toHaveCount(0);
  expect(await ben.read(eventId)).toMatchObject({ eventState: 'SCHEDULED', rsvp: { anna: 'YES', ben: 'NONE', sam: 'NONE' } });
});
