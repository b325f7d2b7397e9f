import { Clock } from '@core/time/clock';
import type { Day } from '@core/time/day.api';
import { distinctDays, eventDays } from './event-days';
import type { OrganizationModel } from './organization.service';

type Event = Pick<OrganizationModel, 'occurs' | 'timezone'>;

/** The first and the last day of an event, in its time zone: "12 – 14 May 2026" */
export function eventDates({ occurs, timezone }: Event, language: string): string | undefined {
  const days = distinctDays(occurs.periods.flatMap((it) => it.daysIn(timezone)));
  return days.length ? new Clock(timezone, language).date(days[0]!, days.at(-1)) : undefined;
}

/** The same for whoever plans to come, and so needs to know on which days the event is closed: "12 – 13 May 2026, 20 May 2026" */
export function openDates(event: Event, language: string): string | undefined {
  const runs: Day[][] = [];
  for (const day of eventDays(event)) {
    if (runs.at(-1)?.at(-1)?.nextDay().equals(day)) runs.at(-1)!.push(day);
    else runs.push([day]);
  }
  const clock = new Clock(event.timezone, language);
  return runs.map((days) => clock.date(days[0]!, days.at(-1))).join(', ') || undefined;
}
