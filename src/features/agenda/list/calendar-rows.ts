import type { Clock } from '@core/time/clock';
import { Day } from '@core/time/day.api';
import { byTimeOfDay, type DayPart, dayParts } from '@core/time/day-parts';
import type { Period } from '@core/time/period.api';
import type { BallotModel, Vote } from '@repositories/ballot/period-ballot.service';
import { EventState } from '@repositories/event/event-readers';
import type { EventModel } from '@repositories/event/event.service';
import { isPollRunning } from '@repositories/event/meeting-status';

export type CalendarRow = CalendarDayRow | EventRow;

export interface CalendarDayRow {
  readonly kind: 'DAY';
  readonly id: string;
  readonly day: Day;
  readonly isToday: boolean;
  readonly isTomorrow: boolean;
}

/** An event on one of its days. */
export interface EventRow extends Pick<DayPart, 'start' | 'end' | 'dayOf'> {
  readonly kind: 'EVENT';
  readonly id: string;
  readonly event: EventModel;
  /** What the user has said to this time, one of those that are voted on: that they can come, or perhaps. */
  readonly vote?: Vote;
  readonly isOver: boolean;
  readonly isRunning: boolean;
  /** Whether it is the first, or the last, of its day. */
  readonly isFirst: boolean;
  readonly isLast: boolean;
}

interface Part extends DayPart, Pick<EventRow, 'event' | 'vote'> {}

/** What the user has voted on the times of meetings. */
export interface OwnVotes {
  readonly accountId: string | undefined;
  readonly ballots: ReadonlyMap<string, Pick<BallotModel, 'getVote' | 'hasVotedOnAll' | 'listAcceptableFor'>>;
}

/** The events by day, as the device's clock shows them, under a heading for each day that has any. */
export function calendarRows(events: readonly EventModel[], now: Date, clock: Clock, votes?: OwnVotes): readonly CalendarRow[] {
  const today = Day.fromDate(now);
  const tomorrow = today.nextDay();
  const parts = events.flatMap((event) => partsOf(event, now, clock, votes));
  parts.sort((a, b) => a.day.key - b.day.key || byTimeOfDay(a, b) || +a.until - +b.until);
  return parts.flatMap(({ event, day, from, until, start, end, dayOf, vote }, i): CalendarRow[] => {
    const isOver = until <= now;
    const row: EventRow = {
      kind: 'EVENT',
      id: `${event.eventId} - ${vote ? `${+from} - ${+until}` : day}`,
      event,
      start,
      end,
      dayOf,
      vote,
      isOver,
      isRunning: !event.isTimePoll && event.eventState !== EventState.CANCELED && from <= now && !isOver,
      isFirst: !parts[i - 1]?.day.equals(day),
      isLast: !parts[i + 1]?.day.equals(day),
    };
    const heading = { kind: 'DAY', id: `${day}`, day, isToday: day.equals(today), isTomorrow: day.equals(tomorrow) } as const;
    return row.isFirst ? [heading, row] : [row];
  });
}

/**
 * The row at which the list opens: today, or what has run on since yesterday, with the heading if that is right above; without either the next day
 * that has anything.
 */
export function openingRow(rows: readonly CalendarRow[], now: Date): CalendarRow | undefined {
  const today = Day.fromDate(now);
  const i = rows.findIndex((row) => (row.kind === 'DAY' ? !row.day.isEarlierThan(today) : row.isRunning));
  const row = rows[i];
  return row?.kind === 'EVENT' && row.isFirst ? rows[i - 1] : row;
}

function partsOf(event: EventModel, now: Date, clock: Clock, votes?: OwnVotes): Part[] {
  return event.period ? partsAt(event.period, event, now, clock) : pollParts(event, now, clock, votes);
}

function partsAt(period: Period, event: EventModel, now: Date, clock: Clock, vote?: Vote): Part[] {
  return dayParts(period, Day.fromDate(now), clock).map((part) => ({ ...part, event, vote }));
}

/** Whoever has voted sees the times that they keep free in place of the deadline, which the organisers go on seeing. */
function pollParts(event: EventModel, now: Date, clock: Clock, votes?: OwnVotes): Part[] {
  const ballot = isPollRunning(event) ? votes?.ballots.get(event.eventId) : undefined;
  if (!ballot || !votes?.accountId) return [pollPart(event, now)];
  const { accountId } = votes;
  const today = Day.fromDate(now);
  const kept = ballot
    .listAcceptableFor(accountId)
    .flatMap((period) => partsAt(period, event, now, clock, ballot.getVote(accountId, period)));
  const ahead = kept.filter(({ day }) => !day.isEarlierThan(today));
  return ballot.hasVotedOnAll(accountId, now) && !event.iAmAdmin ? ahead : [...ahead, pollPart(event, now)];
}

/** A vote stands where it ends. After that it stands at the first proposed time, until its organiser has chosen one. */
function pollPart(event: EventModel, now: Date): Part {
  const { dueDate, periodCollection } = event;
  const time = dueDate > now || periodCollection.isEmpty() ? dueDate : periodCollection.start;
  return { event, day: Day.fromDate(time), from: time, until: time };
}
