/*
 * Shows a vote in progress while the organiser changes the proposed times. Ben acts through
 * requests to the backend, Anna in the browser, and her stored ballot is read at the end.
 */
import { as, inHours } from '../../sample-backend/features/meetings/meetings.testing';
import type { PeriodJson } from '../../src/core/time/period.api';
import { eventApi } from '../../src/repositories/event/event.api';
import { expect, test } from '../fixtures';

test('who votes sees at once how the organiser changes the times, and keeps what is chosen', async ({ app, backend }) => {
  const { page } = app;
  const [anna, ben] = [await as(backend, 'anna'), await as(backend, 'ben')];
  const [first, second, third, fourth] = [inHours(20), inHours(25), inHours(30), inHours(40)];
  const eventId = (await ben.arrange({ periodCollection: { periods: [first, second, third] } }))!;
  // Replaces the whole list of times, so a time that is left out is removed from the poll.
  const update = (...periods: readonly PeriodJson[]) => ben.post(eventApi.updatePoll, { eventId, periodCollection: { periods } });
  await app.withoutHeartbeat();
  await app.signIn('anna');
  await app.open(`/#/agenda/event/${eventId}`);
  await page.getByRole('button', { name: 'Vote', exact: true }).click();
  const options = page.getByRole('dialog').getByRole('radiogroup');
  await options.nth(0).getByRole('radio', { name: 'No' }).click();
  await options.nth(2).getByRole('radio', { name: 'Maybe' }).click();

  // The first time goes and a fourth comes, so “Maybe” for the third time moves from the last
  // place to the middle. The “No” disappears with its time instead of passing to the next one.
  await update(second, third, fourth);
  const chosen = () =>
    options.evaluateAll((all) => all.map((it) => it.querySelector('[aria-checked=true], :checked')?.getAttribute('aria-label')));
  await expect.poll(chosen).toEqual([undefined, 'Maybe', undefined]);
  await page.getByRole('dialog').getByRole('button', { name: 'Send' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // Times without a choice are sent as NONE.
  expect((await anna.ballot(eventId))?.votes.map((it) => it['anna'])).toEqual(['NONE', 'MAYBE', 'NONE']);
});
