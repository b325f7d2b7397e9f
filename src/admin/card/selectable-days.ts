import { type Period, PeriodCollection, type TimedPeriod } from '@core/time/period.api';
import type { EventSource } from '../frame/console-page';

/** When something can take place: on the days of the event, and where it is stored already. Undefined while the event has no days. */
export function selectableDays({ occurs }: Pick<EventSource, 'occurs'>, stored?: Period | null): TimedPeriod | undefined {
  return occurs.isEmpty() ? undefined : new PeriodCollection([...occurs.periods, ...(stored ? [stored] : [])]).boundingPeriod();
}
