import type { Clock } from '@core/time/clock';
import type { Period } from '@core/time/period.api';
import { zoneCity } from '@core/time/zone-city';
import { tzOffset } from '@date-fns/tz/tzOffset';

/** A place where it may be another time. */
export interface Elsewhere {
  /** As in "Europe/Berlin"; empty if it is not known. */
  readonly zone: string;
  /** Who or what is there; the zone's city if absent. */
  readonly name?: string;
}

/**
 * "Berlin: 18 Jun, 6:00 – 6:30 AM", with the day only if it is another one, or if there are several. Nothing for whole days, and where the
 * clocks agree.
 */
export function timesElsewhere(period: Period, { zone, name }: Elsewhere, here: Clock): string | undefined {
  const { start, isTimed } = period;
  if (!zone || !isTimed || Number.isNaN(tzOffset(zone, start))) return undefined;
  const there = here.in(zone);
  if (!there.zoneUnlike(here, period)) return undefined;
  const place = name ?? zoneCity(zone, here.language);
  if (here.isLong(period) || there.isLong(period)) return `${place}: ${there.period(period)}`;
  const day = there.dayOf(start).equals(here.dayOf(start)) ? '' : `${there.shortDay(start)}, `;
  return `${place}: ${day}${there.times(period).replace(/\s/g, '\u00a0')}`; // no line ends within the times
}
