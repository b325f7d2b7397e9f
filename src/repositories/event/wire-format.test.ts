/*
 * Pairs endpoint paths with service calls and the request bodies that belong to them, so that a
 * change in how the services turn ids, enums and periods into JSON shows up here. The calls go
 * through injected services and start from model objects, while the expected bodies are plain
 * JSON. A separate test replaces the reply to look at the way back, from an answer to the result
 * that a caller gets.
 */
import { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, TimedPeriod } from '@core/time/period.api';
import { lastValueFrom } from 'rxjs';
import { EventType } from '../organization/event-type';
import { get, orgId, wireFormat } from '../wire-format.testing';
import { EventBoothService } from './event-booth.service';
import { EventGridService } from './event-grid.service';
import { EventService } from './event.service';

/**
 * Input that is left out has a fixed form: `createSpot` sends null for a missing spot or
 * exhibitor, and a membership change fills its unused lists with empty ones. A single proposed
 * time still travels as a collection; `timesOf` turns it into a fixed period just for the stored
 * event. Months count from zero in `Day` but go out by name, so 5 becomes JUN.
 */
const wire = wireFormat([
  ['/api/v1/event/delete', () => get(EventService).remove('talk'), { eventId: 'talk' }],
  [
    '/api/v1/event/membership',
    () => get(EventService).changeMembership('talk', { removeMembers: ['ann'] }),
    { eventId: 'talk', addMembers: [], removeMembers: ['ann'], addAdmins: [], removeAdmins: [] },
  ],
  [
    '/api/v1/event/spot/create',
    () =>
      get(EventService).createSpot({
        ...{ progressId: '1', orgProfileId: OrgProfileId.make(orgId, 'ann'), eventType: EventType.SPOT, name: 'Kerbs', message: 'Hello' },
        period: TimedPeriod.fromDates(new Date(5), new Date(6)),
      }),
    {
      ...{ progressId: '1', orgId, profileId: 'ann', eventType: 'EventType.SPOT', period: { start: 5, end: 6 } },
      ...{ spotId: null, vipVendorId: null, name: 'Kerbs', message: 'Hello' },
    },
  ],
  [
    '/api/v1/event/counter-proposal',
    () => get(EventService).proposeTimes('talk', [TimedPeriod.fromDates(new Date(5), new Date(6))], new Date(4)),
    { eventId: 'talk', dueDate: 4, periodCollection: { periods: [{ start: 5, end: 6 }] } },
  ],
  [
    '/api/v1/event/update-poll',
    () => get(EventService).updatePoll('talk', [AllDayPeriod.fromDays(new Day(2026, 5, 17))]),
    { eventId: 'talk', periodCollection: { periods: [{ startDay: [2026, 'JUN', 17], endDay: [2026, 'JUN', 17] }] } },
  ],
  [
    '/api/v1/event/grid',
    () => get(EventGridService).grid(orgId, { skip: 0, take: 50, sort: [] }, 'EventType.BOOTH'),
    { orgId, state: { skip: 0, take: 50, sort: [] }, eventTypes: ['EventType.BOOTH'] },
  ],
]);

it('answers a new booth slot with its id alone', async () => {
  // The reply carries no event, so the id is all that the result can be made from.
  wire.reply = () => ({ success: true, eventId: 'slot' });
  const slot = {
    progressId: '1',
    eventType: 'EventType.BOOTH',
    name: '',
    note: '',
    periodCollection: { periods: [] },
    onBehalfOf: null,
  } as const;
  const created = get(EventBoothService).createBooth(OrgVendorId.make(orgId, 'quayline'), slot);
  // `lastValueFrom` waits for the stream to complete, so this checks the final result: the bare
  // id, wrapped with its status.
  expect(await lastValueFrom(created)).toEqual({ status: 'SUCCESS', model: 'slot' });
});
