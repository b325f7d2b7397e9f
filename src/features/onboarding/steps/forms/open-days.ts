import type { Day } from '@core/time/day.api';
import { eventDays, eventToday } from '@repositories/organization/event-days';
import type { OrganizationModel } from '@repositories/organization/organization.service';

/** The days of an event that people can still plan, and those that they have chosen before. After the event, all of its days. */
export function openDays(event: Pick<OrganizationModel, 'occurs' | 'timezone'>, chosen: readonly Day[], now: Date): readonly Day[] {
  const [days, today] = [eventDays(event), eventToday(event, now)];
  const open = days.filter((it) => !it.isEarlierThan(today) || chosen.some((day) => day.equals(it)));
  return open.length ? open : days;
}
