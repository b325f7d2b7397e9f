/*
 * Checks how the opening days of an event are written on a ticket.
 */
import { PeriodCollection } from '@core/time/period.api';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import { ticketView } from './ticket-view';

it('tells the holder of a ticket on which days the event is open', () => {
  // 12 and 13 July are neighbours and become one range, while 20 July stands alone. `Date.UTC`
  // counts months from 0, so 6 is July.
  const occurs = PeriodCollection.fromJson(
    [12, 13, 20].map((day) => ({ start: Date.UTC(2026, 6, day, 9), end: Date.UTC(2026, 6, day, 18) })),
  );
  const event = { isNormal: () => true, occurs, timezone: 'UTC', ticketLabels: new Map(), categoryLabels: new Map() };
  expect(ticketView({}, event as unknown as OrganizationModel, 'en-GB').dates).toBe('12–13 Jul 2026, 20 Jul 2026');
});
