import type { ProgramData } from '@repositories/program/lecture-program-data.service';
import { tzOffset } from '@date-fns/tz/tzOffset';

export interface TimezoneSwitcherView {
  readonly orgId: string;
  /** The zone in which the programme is shown, as in "Europe/Berlin". */
  readonly selected: string;
  /** Whether that is the zone of the device. */
  readonly isLocal: boolean;
  /** The zone to switch to. Absent if the event has no time zone that the browser knows. */
  readonly other?: string;
}

/** Undefined if it is the same time at the event as where the device is, on the event's days. */
export function timezoneSwitcherView(
  { org, clock: { timezone }, referenceDate }: Pick<ProgramData, 'org' | 'clock' | 'referenceDate'>,
  localTimezone: string,
): TimezoneSwitcherView | undefined {
  const days = org.occurs.isEmpty() ? [referenceDate.now] : [org.occurs.start, org.occurs.end];
  if (org.timezone && days.every((day) => tzOffset(org.timezone, day) === tzOffset(localTimezone, day))) return undefined;
  const isLocal = timezone === localTimezone;
  return { orgId: org.orgId, selected: timezone, isLocal, other: isLocal ? org.timezone || undefined : localTimezone };
}
