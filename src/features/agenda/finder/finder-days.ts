import type { Clock } from '@core/time/clock';
import { type DayPart, dayParts, partsAhead, timesOnDay } from '@core/time/day-parts';
import type { Day } from '@core/time/day.api';
import type { Period } from '@core/time/period.api';
import type { ReferenceDate } from '@core/time/reference-date';
import type { EventModel } from '@repositories/event/event.service';
import { isConfirmed } from '@repositories/event/meeting-status';
import { distinctDays } from '@repositories/organization/event-days';
import { EventType, isVideocall } from '@repositories/organization/event-type';
import type { AgendaEntry } from '../shared/calendars/agenda-entry';
import type { EventStatusBadgeView } from '../shared/status-badge';
import { type Elsewhere, timesElsewhere } from '../shared/times-elsewhere';

/** A free time that the user can choose. */
export interface TimeOption {
  readonly key: string;
  readonly period: Period;
  readonly times: string;
  /** The same time elsewhere. Absent where the clocks agree. */
  readonly timesThere?: string;
}

/** Something that the user has planned. */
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
export type FinderDayPart =
  | { readonly type: 'FREE'; readonly key: string; readonly options: readonly TimeOption[] }
  | { readonly type: 'BLOCKER'; readonly key: string; readonly blocker: Blocker };

export interface FinderDay {
  readonly key: number;
  readonly label: string;
  readonly parts: readonly FinderDayPart[];
}

/** An event has a few days. A community can have times on every day of a year, of which a week is listed to begin with. */
export const DAYS_AT_ONCE = 7;

export interface FinderDays {
  readonly days: readonly FinderDay[];
  /** Also on days that are not listed. */
  readonly hasFree: boolean;
  /** Of more days than are listed at once: the first and the last one, and from which on they are listed. */
  readonly span?: { readonly first: Day; readonly last: Day; readonly from: Day };
  /** Others follow those that are listed. */
  readonly hasMore: boolean;
}

/** Which part of a long list the user looks at. */
export interface ListedDays {
  readonly from?: Day;
  readonly count: number;
}

/** An entry of any of the user's calendars. */
export interface Planned extends Pick<AgendaEntry, 'id' | 'title' | 'period'> {
  /** Absent if it is from a calendar of the phone. */
  readonly event?: EventModel;
}

/** How times are written. */
export interface FinderClocks {
  /** The device's; for exhibitors the event's, also for video calls, as on their pages. */
  readonly clock: Clock;
  /** Where the other person is, or the meeting; for exhibitors, where the device is. */
  readonly there: Elsewhere;
}

export interface DaysInput extends FinderClocks {
  readonly listed: ListedDays;
  readonly available: readonly Period[];
  readonly now: ReferenceDate;
  /** The user's events that the finder has named: nothing is free at their times. */
  readonly events: readonly EventModel[];
  /** What else the user has planned, and can leave for a meeting. */
  readonly planned: readonly Planned[];
  /** The ids of the meetings that the exhibitor has declined. */
  readonly declined: readonly string[];
  /** The colours of sessions, by event id. */
  readonly colors: ReadonlyMap<string, string | undefined>;
  readonly accountId: string | undefined;
  readonly movedEventId: string | undefined;
}

/** What stands on a day. */
interface Entry {
  readonly period: Period;
  readonly part: DayPart;
  readonly planned?: Planned;
}

/** The free times that are still to come, and what the user has planned on these days between them, by day. */
export function finderDays(input: DaysInput): FinderDays {
  const { available, clock, events, listed, now } = input;
  const today = clock.dayOf(now.now);
  const free = freeDays(
    available.filter(({ start }) => now.isFuture(start)),
    clock,
  );
  const named = events.flatMap((event) => (event.period ? { id: event.eventId, title: event.name, period: event.period, event } : []));
  const others = input.planned.filter(({ id, period }) => now.isFuture(period.end) && !named.some((it) => it.id === id));
  const planned = [...named, ...others].map((it) => ({ period: it.period, planned: it }));
  const daysOf = (period: Period) => partsAhead(dayParts(period, today, clock), now).map(({ day }) => day);
  const all = distinctDays([...free.values()].map(({ day }) => day).concat(named.flatMap(({ period }) => daysOf(period))));
  const start = Math.max(
    all.findIndex((it) => !listed.from || !it.isEarlierThan(listed.from)),
    0,
  );
  const end = start + listed.count;
  const days = all.slice(start, end).map((day): FinderDay => {
    const entries = [...(free.get(day.key)?.periods ?? []).map((period) => ({ period })), ...planned];
    const onDay = entries.flatMap((entry): readonly Entry[] => {
      const part = dayParts(entry.period, day, clock).find((it) => it.day.equals(day));
      return part ? [{ ...entry, part }] : [];
    });
    return { key: day.key, label: clock.heading(day), parts: partsOf(onDay.sort(byTime), input) };
  });
  const [first, last, from] = [all[0], all.at(-1), all[start]];
  return {
    days,
    hasFree: free.size > 0,
    span: all.length > DAYS_AT_ONCE && first && last && from ? { first, last, from } : undefined,
    hasMore: end < all.length,
  };
}

/** By the day on which they start. There can be thousands, and it takes long to find the day of each. */
function freeDays(times: readonly Period[], clock: Clock): ReadonlyMap<number, { readonly day: Day; readonly periods: readonly Period[] }> {
  const days: { readonly day: Day; readonly end: Date; readonly periods: Period[] }[] = [];
  for (const period of [...times].sort((a, b) => +a.start - +b.start)) {
    let last = days.at(-1);
    if (!last || period.start >= last.end) {
      const day = clock.dayOf(period.start);
      last = { day, end: day.endDate(clock.timezone), periods: [] };
      days.push(last);
    }
    last.periods.push(period);
  }
  return new Map(days.map((it) => [it.day.key, it]));
}

/** What is planned comes before the free times that begin with it, and what lasts longer first. */
function byTime(a: Entry, b: Entry): number {
  return +a.part.from - +b.part.from || Number(!a.planned) - Number(!b.planned) || +b.part.until - +a.part.until;
}

function partsOf(entries: readonly Entry[], input: DaysInput): readonly FinderDayPart[] {
  const parts: FinderDayPart[] = [];
  let options: TimeOption[] = [];
  for (const { period, part, planned } of entries) {
    if (planned) {
      parts.push({ type: 'BLOCKER', key: planned.id, blocker: blockerOf(planned, part, input) });
      options = [];
    } else {
      if (!options.length) parts.push({ type: 'FREE', key: period.key, options });
      options.push(timeOption(period, input));
    }
  }
  return parts;
}

export function timeOption(period: Period, { clock, there }: FinderClocks): TimeOption {
  return { key: period.key, period, times: clock.times(period), timesThere: timesElsewhere(period, there, clock) };
}

function blockerOf({ id, title, period, event }: Planned, part: DayPart, input: DaysInput): Blocker {
  return {
    key: id,
    name: title,
    times: timesOnDay(period, part, input.clock),
    kind: event ? kindOf(event.eventType) : 'GENERIC',
    color: input.colors.get(id),
    isConfirmed: !event || isConfirmed(event, input.accountId),
    isOwn: event?.creator === input.accountId,
    isCurrent: id === input.movedEventId,
    badge: event && input.declined.includes(id) ? declinedBadge(event.eventType) : undefined,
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
