import { analyticsApi } from '../../../src/core/analytics/analytics.api';
import { newId } from '../../records/entities';
import { clock } from '../../server/clock';
import { on, refuse } from '../../server/protocol';
import { viewed } from '../exhibitors/views.data';
import { findEvent, mayEnter, profileIdOf } from '../../records/event-access';

/** Views of exhibitors count for their figures, if the viewer takes part in the event. */
on(analyticsApi.send, ['LOGIN', 'ORG_ANON', 'ORG_EDIT', 'EVENT'], ({ events }, caller) => {
  if (!Array.isArray(events) || !events.every((event) => event?.duration >= 0)) return refuse('BAD_REQUEST');
  for (const { orgId } of events) findEvent(caller, orgId);
  const { claims, world } = caller;
  for (const event of events.filter(({ orgId }) => mayEnter(caller, orgId)))
    for (const view of viewed(world, event)) {
      const { orgId, duration, timestampOffset } = event;
      const id = newId();
      const viewer = claims?.accountId ? { profileId: profileIdOf(claims.accountId) } : { sessionId: claims?.sessionId };
      world.view.set(id, { id, orgId, ...viewer, time: clock.now() - timestampOffset, duration, ...view });
    }
  return {};
});
