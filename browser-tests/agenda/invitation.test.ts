/*
 * Follows an invitation from the side of the person invited, first as a message in a chat and then
 * on the page of the meeting. In the first test Ben creates the meeting through the backend while
 * both have the chat open, so the message, the answer and the confirmation have to travel between
 * two browsers. The second test checks the hint on whether there is time, using a session that
 * belongs to a different event from the one visited last.
 */
import type { Page } from '@playwright/test';
import { HOUR } from '../../src/core/time/time-units';
import { eventApi, type EventCreation } from '../../src/repositories/event/event.api';
import { violations } from '../accessibility';
import { as, entry } from '../../sample-backend/features/meetings/meetings.testing';
import { App, clock, expect, test } from '../fixtures';

const invitation = (page: Page) => page.locator('kiv-chat-lib-event-invitation-blurb').filter({ hasText: 'Where the vans may stand' });

async function openChat(app: App, name: string): Promise<void> {
  await app.signIn(name);
  await app.open('/#/inbox/chat/PAIR-anna-ben');
  // The text box marks the chat as ready; an invitation created after this has to arrive in an
  // open chat.
  await app.page.getByRole('main').getByRole('textbox').waitFor();
}

test('An invitation is accepted in the chat, and both read that the meeting is confirmed', async ({ app, backend, browser, page }) => {
  const ben = new App(await browser.newPage(), backend);
  await Promise.all([openChat(app, 'anna'), openChat(ben, 'ben')]);
  // Counted from the clock of the fixtures rather than from the system time. The meeting lasts
  // from 8 to 9 hours after now, and answers are due by its start.
  const start = clock.now() + 8 * HOUR;
  const meeting: EventCreation = {
    progressId: 'vans',
    eventType: 'EventType.GENERIC',
    originChatId: 'PAIR-anna-ben',
    name: 'Where the vans may stand',
    place: 'Hall 3',
    address: '',
    note: 'Two vans on the slope.\nFour at the gate?',
    periodCollection: { periods: [{ start, end: start + HOUR }] },
    dueDate: start,
    photo: null,
    permission: 'CLOSED',
    newGroupName: null,
    participant: [{ accountId: 'anna', firstName: '', lastName: '', email: null, source: 'MIVORA' }],
    admins: [],
  };
  const created = await backend.post(eventApi.createGeneric, meeting, await backend.as('ben'));
  const eventId = created.success ? created.eventId : '';
  await expect(invitation(page)).toContainText('You seem to have time');
  // The second line of the note has to appear, and not twice within the same message.
  await expect(invitation(page).getByText('Four at the gate?')).toHaveCount(1);
  await expect(invitation(ben.page).getByRole('button')).toHaveCount(1);
  expect(await violations(page)).toEqual([]);

  const accept = invitation(page).getByRole('button', { name: 'Accept' });
  // The first answer is refused, so Accept has to remain usable after the error is dismissed.
  await backend.control('fail', { path: eventApi.rsvp.url, reason: 'BAD_REQUEST', times: 1 });
  await accept.click();
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  await accept.press('Enter');
  // The button that had the focus disappears with the answer. The focus must move to the result,
  // or keyboard users would lose their place.
  await expect(invitation(page).locator(':focus')).toHaveText('Meeting confirmed');
  await expect(accept).toBeHidden();
  await expect(invitation(ben.page)).toContainText('Termin bestätigt');

  // The invitation gets a preview text after it was answered. The reload then builds the message
  // from the stored state, which has to show the confirmation along with both preview and note.
  await backend.control('change', { kind: 'meeting', id: eventId, fields: { invitation: { preview: 'Do you have time?' } } });
  for (const it of [page, ben.page]) {
    await it.reload();
    await invitation(it).waitFor();
  }
  await expect(invitation(page)).toContainText('Meeting confirmed');
  await expect(invitation(ben.page)).toContainText('Termin bestätigt');
  for (const text of ['Do you have time?', 'Four at the gate?']) await expect(invitation(page)).toContainText(text);
  await ben.page.close();
});

test('Whoever has a seat in a session of another event has no time for a meeting', async ({ app, backend, page }) => {
  // Half an hour on 17 June, with a fixed offset so that it meets the session in any time zone.
  const [start, end] = ['12:30', '13:00'].map((time) => Date.parse(`2026-06-17T${time}+02:00`));
  const ben = await as(backend, 'ben');
  const eventId = await ben.arrange({ participant: [entry('anna')], periodCollection: { periods: [{ start: start!, end: end! }] } });
  await app.signIn('anna');
  // Another event is visited first, so the clash has to be found although its session is not part
  // of that event.
  await app.open('/#/org/forum/program/list');
  await page.getByRole('heading', { level: 1 }).waitFor();
  await app.open(`/#/agenda/event/${eventId}`);
  await expect(page.getByRole('main')).toContainText('You do not seem to have time');
  await expect(page.getByRole('list', { name: 'Your calendar' })).toContainText('Build a kerb plan');
  await page.getByRole('button', { name: 'Go to my calendar' }).click();
  await expect(page.getByRole('article', { name: 'Build a kerb plan' })).toContainText('Sample Expo');
});
