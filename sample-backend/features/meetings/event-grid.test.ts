import { eventGridApi } from '../../../src/repositories/event/event-grid.api';
import type { GridCondition } from '../../../src/repositories/grid/grid-state.api';
import { expect, test } from '../../fixtures';

test('organisers look through the meetings with exhibitors, of one kind at a time', async ({ backend }) => {
  const [olga, vera] = [await backend.as('olga'), await backend.as('vera')];
  const ask = async (eventType: 'BOOTH' | 'PHONE_BOOTH', filters: readonly GridCondition[] = [], headers = olga) => {
    const state = { skip: 0, take: 50, sort: [], filter: { logic: 'and', filters } } as const;
    const reply = await backend.post(eventGridApi, { orgId: 'expo', state, eventTypes: [`EventType.${eventType}`] }, headers);
    return reply.success ? reply.events.map(({ eventId }) => eventId) : reply.reason;
  };
  expect(await ask('BOOTH', [], vera)).toBe('FORBIDDEN');
  const [onSite, virtual] = [await ask('BOOTH'), await ask('PHONE_BOOTH')];
  expect(onSite).toContain('booking0');
  expect(virtual).toEqual(['booking10', 'booking4', 'booking11']);
  expect(virtual?.filter((it) => onSite?.includes(it))).toEqual([]);

  const [start, end] = ['2026-06-18T00:00+02:00', '2026-06-19T00:00+02:00'].map((it) => Date.parse(it));
  for (const [filters, found] of [
    [[{ field: 'vendorId', operator: 'eq', value: 'exhibitor4' }], ['booking7', 'booking8']],
    [[{ field: 'profileId', operator: 'eq', value: 'person47Prf' }], ['booking6']],
    [
      [
        { field: 'memberCount', operator: 'lt', value: 2 },
        { field: 'periodStart', operator: 'gt', value: start! - 1 },
        { field: 'periodStart', operator: 'lt', value: end! },
      ],
      ['booking8', 'meeting3'],
    ],
  ] as const)
    expect(await ask('BOOTH', filters)).toEqual(found);
});
