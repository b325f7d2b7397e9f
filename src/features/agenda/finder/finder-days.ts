import type { Clock } from '@core/time/clock';
import type { Day } from '@core/time/day.api';
import { type Period } from '@core/time/period.api';
import type { ReferenceDate } from '@core/time/reference-date';
import type { EventModel } from '@repositories/event/event.service';
import { EventType, isVideocall } from '@repositories/organization/event-type';
import { isConfirmed } from '../shared/reply-status';
import type { EventStatusBadgeView } from '../shared/status-badge';
import { type Elsewhere, timesElsewhere } from '../zones/times-elsewhere';

/** A free time that the user can choose. */
export interface TimeOption {
  readonly key: string;
  readonly period: Period;
  readonly times: string;
  /** The same time where the other person, or the meeting, is. Absent where the clocks agree. */
  readonly timesThere?: string;
}

/** One of the user's own events, at whose time nothing is free. */
export interface Blocker {
  readonly key: string;
  readonly name: string;
  readonly times: string;
  readonly kind: 'LECTURE' | 'VIDEOCALL' | 'GENERIC';
  /** The colour of a session's format. */
  readonly color?: string;
  readonly isConfirmed: boolean;
  /** The user has invited to it. */
  readonly isOwn: boolean;
  /** The meeting that is being moved. */
  readonly isCurrent: boolean;
  readonly badge?: EventStatusBadgeView;
}

/** In the order of the day: free times, up to the next event. */
export type DayPart =
  | { readonly type: 'FREE'; readonly key: string; readonly options: readonly TimeOption[] }
  | { readonly type: 'BLOCKER'; readonly key: string; readonly blocker: Blocker };

export interface FinderDay {
  readonly key: number;
  readonly label: string;
  readonly parts: readonly DayPart[];
}

export interface DaysInput {
  readonly available: readonly Period[];
  readonly now: ReferenceDate;
  /** The user's events that the finder has named. */
  readonly events: readonly EventModel[];
  /** The ids of the meetings that the exhibitor has declined. */
  readonly declined: readonly string[];
  /** The colours of sessions, by event id. */
  readonly colors: ReadonlyMap<string, string | undefined>;
  readonly accountId: string | undefined;
  readonly movedEventId: string | undefined;
  /** Where the other person, or the meeting, is. */
  readonly there: Elsewhere;
}

type Entry = { readonly period: Period; readonly event?: EventModel };

/** The free times that are still to come, and the user's events between them, by day in the device's time zone. */
export function finderDays(input: DaysInput, clock: Clock): readonly FinderDay[] {
  const days = new Map<number, { readonly day: Day; readonly entries: Entry[] }>();
  const free = input.available.filter(({ start }) => input.now.isFuture(start)).map((period): Entry => ({ period }));
  const events = input.events.flatMap((event): Entry[] => (event.period ? [{ period: event.period, event }] : []));
  for (const entry of [...free, ...events].sort(byTime)) {
    const day = entry.period.startDay;
    if (!days.has(day.key)) days.set(day.key, { day, entries: [] });
    days.get(day.key)?.entries.push(entry);
  }
  return [...days.values()].map(({ day, entries }) => ({
    key: day.key,
    label: clock.day(day),
    parts: partsOf(entries, input, clock),
  }));
}

/** What lasts longer comes first, so that an event of the whole day stands at its top. */
function byTime({ period: a }: Entry, { period: b }: Entry): number {
  return +a.start - +b.start || +b.end - +a.end;
}

function partsOf(entries: readonly Entry[], input: DaysInput, clock: Clock): readonly DayPart[] {
  const parts: DayPart[] = [];
  let options: TimeOption[] = [];
  for (const { period, event } of entries) {
    if (event) {
      parts.push({ type: 'BLOCKER', key: event.eventId, blocker: blockerOf(event, period, input, clock) });
      options = [];
    } else {
      if (!options.length) parts.push({ type: 'FREE', key: period.key, options });
      options.push(timeOption(period, input.there, clock));
    }
  }
  return parts;
}

export function timeOption(period: Period, there: Elsewhere, clock: Clock): TimeOption {
  return { key: period.key, period, times: clock.times(period), timesThere: timesElsewhere(period, there, clock) };
}

function blockerOf(event: EventModel, period: Period, input: DaysInput, clock: Clock): Blocker {
  const { eventId, eventType, name } = event;
  return {
    key: eventId,
    name,
    times: period.isTimed ? clock.times(period) : $localize`:@@agenda_lib.pair_finder.blocker_event.all_day:All day`,
    kind: kindOf(eventType),
    color: input.colors.get(eventId),
    isConfirmed: isConfirmed(event, input.accountId),
    isOwn: event.creator === input.accountId,
    isCurrent: eventId === input.movedEventId,
    badge: input.declined.includes(eventId) ? declinedBadge(eventType) : undefined,
  };
}

function kindOf(eventType: EventType): Blocker['kind'] {
  if (eventType === EventType.LECTURE) return 'LECTURE';
  return isVideocall(eventType) ? 'VIDEOCALL' : 'GENERIC';
}

function declinedBadge(eventType: EventType): EventStatusBadgeView {
  return {
    message:
      eventType === EventType.BOOTH
        ? $localize`:@@agenda_lib.pair_finder.declined.meeting:Meeting canceled by partner company`
        : $localize`:@@agenda_lib.pair_finder.declined.video_call:Video call canceled by partner company`,
    tone: 'error',
    icon: 'kiv-close',
  };
}
