/*
 * Takes reports of what somebody has looked at and for how long, and adds them to the figures. The
 * whole batch is checked before the first view is added, so a refused batch leaves nothing behind.
 */
import { analyticsApi } from '../../../src/core/analytics/analytics.api';
import { clock } from '../../server/clock';
import { on, refuse } from '../../server/protocol';
import { addViews, viewed } from '../exhibitors/views.data';
import { findEvent, mayEnter } from '../../records/event-access';

/** Views of exhibitors count for their figures, if the viewer takes part in the event. */
on(analyticsApi.send, ['LOGIN', 'ORG_ANON', 'ORG_EDIT', 'EVENT'], ({ events }, caller) => {
  // The comparison also fails for a missing duration, as undefined >= 0 is false.
  if (!Array.isArray(events) || !events.every((event) => event?.duration >= 0)) return refuse('BAD_REQUEST');
  // One event that is missing or closed to the caller refuses the whole batch.
  for (const { orgId } of events) findEvent(caller, orgId);
  // Anybody may see a public event, but views by those who do not take part are dropped without an
  // error.
  for (const event of events.filter(({ orgId }) => mayEnter(caller, orgId))) {
    const { orgId, duration, timestampOffset } = event;
    // The client tells how long ago the view was, and the time is counted back from the server's
    // clock.
    addViews(caller, viewed(caller.world, event), { orgId, time: clock.now() - timestampOffset, duration });
  }
  return {};
});
