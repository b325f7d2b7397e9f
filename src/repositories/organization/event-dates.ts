import { Clock } from '@core/time/clock';
import { distinctDays } from './event-days';
import type { OrganizationModel } from './organization.service';

/** The first and the last day of an event, in its time zone: "12 – 14 May 2026" */
export function eventDates({ occurs, timezone }: Pick<OrganizationModel, 'occurs' | 'timezone'>, language: string): string | undefined {
  const days = distinctDays(occurs.periods.flatMap((it) => it.daysIn(timezone)));
  return days.length ? new Clock(timezone, language).date(days[0]!, days.at(-1)) : undefined;
}
