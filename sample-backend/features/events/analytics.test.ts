/*
 * Closes an event and checks that a logged-in user who does not take part in it cannot report a
 * view there.
 */
import { analyticsApi, type ViewEventJson } from '../../../src/core/analytics/analytics.api';
import { expect, test } from '../../fixtures';

test('nobody reports views of an event that is closed to them', async ({ backend }) => {
  // The view is valid in itself, with a duration of 1, so only the closed event can be the reason
  // for the refusal.
  const view: ViewEventJson = { type: 'AppPage', orgId: 'summit', pageId: 'travel', duration: 1, isLocal: false, timestampOffset: 1 };
  await backend.control('change', { kind: 'event', id: 'summit', fields: { isPublic: false } });
  expect(await backend.post(analyticsApi.send, { events: [view] }, await backend.as('nina'))).toMatchObject({ reason: 'FORBIDDEN' });
});
