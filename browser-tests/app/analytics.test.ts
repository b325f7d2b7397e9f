/*
 * Opens a session, pretends that the tab is hidden, and checks that the backend receives exactly
 * one report of the visit.
 */
import { analyticsApi } from '../../src/core/analytics/analytics.api';
import { expect, test } from '../fixtures';

test('the backend hears how long a session was looked at, as soon as the tab is hidden', async ({ app, backend }) => {
  const { page } = app;
  await app.signIn('anna');
  await app.open('/#/org/expo/program/lecture/session2');
  await page.getByRole('main').getByRole('heading', { level: 1 }).waitFor();
  // Waits from before the event, since the report may be sent at once.
  const answer = page.waitForResponse(analyticsApi.send.url);
  await page.evaluate(() => {
    // The state is overridden before the event is sent, so that listeners already read `hidden`.
    Object.defineProperty(document, 'visibilityState', { value: 'hidden' });
    document.dispatchEvent(new Event('visibilitychange'));
  });

  expect(await (await answer).json()).toMatchObject({ success: true });
  expect(await backend.calls(analyticsApi.send)).toMatchObject([
    { body: { events: [{ type: 'AppLecture', orgId: 'expo', eventId: 'session2', isLocal: true }] } },
  ]);
});
