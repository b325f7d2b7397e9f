import { analyticsApi } from '../../../src/core/analytics/analytics.api';
import { findEvent } from './event-access';
import { on, refuse } from '../../server/protocol';

// The views are not evaluated here; /sample/calls shows what was received.
on(analyticsApi.send, ['LOGIN', 'ORG_ANON', 'ORG_EDIT', 'EVENT'], ({ events }, caller) => {
  if (!Array.isArray(events) || !events.every((event) => event?.duration >= 0)) return refuse('BAD_REQUEST');
  for (const { orgId } of events) findEvent(caller, orgId);
  return {};
});
