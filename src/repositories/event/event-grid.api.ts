import { call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { GridRequest, GridRest } from '../grid/grid.api';
import type { BoothEventType } from './event-booth.api';
import type { EventJson } from './event.api';

/**
 * For organisers: the meetings with the exhibitors of an event. The state filters by `vendorId`, `profileId`, `memberCount` and
 * `periodStart`, which is in milliseconds.
 */
export const eventGridApi = call<
  GridRequest & { readonly eventTypes: readonly BoothEventType[] },
  GridRest & { readonly events: readonly EventJson[] }
>()({
  url: '/api/v1/event/grid',
  log: 'Backend grid for events',
  reasonEnum: reasonEnum('GridEventReason'),
  isBackground: true,
  payload: ['events', 'total'],
});
