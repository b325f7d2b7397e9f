/*
 * Lists calls of the spot service with the path and body that each has to send. The limit of 250
 * is the service's `pageSize`, the dates of 1 and 2 milliseconds become plain numbers, and `ann`
 * is sent without the organisation. Event types travel with their `EventType.` prefix.
 */
import { OrgSpotId } from '@core/ids/org-ids';
import { TimedPeriod } from '@core/time/period.api';
import { ann, get, orgId, wireFormat } from '../wire-format.testing';
import { SpotService } from './spot.service';

const pier = OrgSpotId.make(orgId, 'pier');

wireFormat([
  ['/api/v1/org/spot/read', () => get(SpotService).spotModel(pier, true), { orgId, spotIdList: ['pier'], source: false }],
  ['/api/v1/org/spot/list', () => get(SpotService).list(orgId, true), { orgId, limit: 250, cursor: null }],
  ['/api/v1/org/spot/delete', () => get(SpotService).remove(pier), { orgId, spotId: 'pier' }],
  [
    '/api/v1/org/spot/find',
    () => get(SpotService).find(orgId, TimedPeriod.fromDates(new Date(1), new Date(2)), [ann]),
    { orgId, between: { start: 1, end: 2 }, profileIds: ['ann'] },
  ],
  [
    '/api/v1/org/spot/events',
    () => get(SpotService).reservations(orgId, true),
    { orgId, eventTypeList: ['EventType.VIP_SPOT', 'EventType.PHONE_VIP_SPOT'] },
  ],
]);
