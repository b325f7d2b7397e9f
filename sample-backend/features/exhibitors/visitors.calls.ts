import { vendorAnalyticsApi } from '../../../src/repositories/vendor/vendor-analytics.api';
import { on } from '../../server/protocol';
import { editable } from './exhibitor-access';
import { figuresOf, visitorsByDay, visitorsOf } from './visitors';

on(vendorAnalyticsApi.search, ['LOGIN'], ({ orgId, vendorId, visitors, limit }, caller) => {
  const exhibitor = editable(caller, orgId, vendorId);
  return {
    visitorsTotal: figuresOf(caller.world, exhibitor),
    visitorsByDay: visitorsByDay(caller.world, exhibitor).map(({ day, visitors }) => ({ day: day.toJson(), visitors })),
    ...(visitors && { visitors: visitorsOf(caller.world, exhibitor).slice(0, limit ?? undefined) }),
  };
});
