import type { TimedPeriod } from '@core/time/period.api';
import { EventType } from '@repositories/organization/event-type';
import type { SpotEvent } from '@repositories/spot/spot.service';
import type { SpotSource } from './spot-fields';

type Meeting = Pick<SpotEvent, 'eventType' | 'time' | 'profiles' | 'vendors'>;

/** What decides who can meet at a spot. */
export interface SpotRules {
  readonly capacity: number | null;
  readonly owners: readonly Pick<SpotSource['owners'][number], 'time' | 'vendors' | 'profiles' | 'isVip'>[];
}

/**
 * The meetings at a spot that lose their place by a change of its rules: too many take place there at the same time, or it is kept for others.
 * `staffOf` gives the profiles of those who work for an exhibitor.
 */
export function displaced<M extends Meeting>(
  meetings: readonly M[],
  before: SpotRules,
  after: SpotRules,
  staffOf: (vendorId: string) => readonly string[],
): readonly M[] {
  const countAt = (time: Date) => meetings.filter((it) => isDuring(time, it.time)).length;
  const hasPlace = ({ capacity }: SpotRules, { time }: M) =>
    meetings.every(({ time: { start } }) => !isDuring(start, time) || countAt(start) <= (capacity ?? 1));
  const isOpen = ({ owners }: SpotRules, { eventType, time, profiles, vendors }: M) => {
    const isTable = eventType === EventType.VIP_SPOT;
    const kept = owners.filter((it) => it.time.overlaps(time));
    const isTheirs = kept.some((it) => {
      if (it.isVip !== isTable) return false;
      return isTable
        ? it.vendors.some((id) => vendors.includes(id))
        : [...it.profiles, ...it.vendors.flatMap(staffOf)].some((id) => profiles.includes(id));
    });
    return isTheirs || (!kept.length && !isTable);
  };
  return meetings.filter((it) => [hasPlace, isOpen].some((rule) => rule(before, it) && !rule(after, it)));
}

function isDuring(time: Date, { start, end }: TimedPeriod): boolean {
  return start <= time && time < end;
}
