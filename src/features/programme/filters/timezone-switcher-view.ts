import type { ProgramData } from '@repositories/program/lecture-program-data.service';

export interface TimezoneSwitcherView {
  readonly orgId: string;
  /** The zone in which the programme is shown, as in "Europe/Berlin". */
  readonly selected: string;
  /** Whether that is the zone of the device. */
  readonly isLocal: boolean;
  /** The zone to switch to. Absent if the event has no time zone that the browser knows. */
  readonly other?: string;
}

/** Undefined if the device is in the event's time zone. */
export function timezoneSwitcherView(
  { org, timezone }: Pick<ProgramData, 'org' | 'timezone'>,
  localTimezone: string,
): TimezoneSwitcherView | undefined {
  if (org.timezone === localTimezone) return undefined;
  const isLocal = timezone === localTimezone;
  return { orgId: org.orgId, selected: timezone, isLocal, other: isLocal ? org.timezone || undefined : localTimezone };
}
