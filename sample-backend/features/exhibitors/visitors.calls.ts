/*
 * Reports an exhibitor's totals, its visitors by day and, on request, the visitors themselves,
 * once administered has accepted the caller.
 */
import { vendorAnalyticsApi } from '../../../src/repositories/vendor/vendor-analytics.api';
import { on } from '../../server/protocol';
import { administered } from './exhibitor-access';
import { figuresOf, visitorsByDay, visitorsOf } from './visitors';

on(vendorAnalyticsApi.search, ['LOGIN'], ({ orgId, vendorId, visitors, limit, before = Infinity }, caller) => {
  const exhibitor = administered(caller, orgId, vendorId);
  // Includes the given time itself, so a page that continues from the last visitor starts with
  // that visitor again.
  const seen = visitors && visitorsOf(caller.world, exhibitor).filter(({ lastSeen }) => lastSeen <= before);
  return {
    visitorsTotal: figuresOf(caller.world, exhibitor),
    visitorsByDay: visitorsByDay(caller.world, exhibitor).map(({ day, visitors }) => ({ day: day.toJson(), visitors })),
    ...(seen && { visitors: seen.slice(0, limit ?? undefined) }),
  };
});
