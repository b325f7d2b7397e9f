import { vendorAnalyticsApi } from '../../../src/repositories/vendor/vendor-analytics.api';
import { on } from '../../server/protocol';
import { editable } from './exhibitor-access';
import { figuresOf, visitorsByDay } from './visitors';

on(vendorAnalyticsApi.search, ['LOGIN'], ({ orgId, vendorId }, caller) => {
  const exhibitor = editable(caller, orgId, vendorId);
  return {
    visitorsTotal: figuresOf(caller.world, exhibitor),
    visitorsByDay: visitorsByDay(caller.world, exhibitor).map(({ day, visitors }) => ({ day: day.toJson(), visitors })),
  };
});
