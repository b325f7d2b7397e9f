import type { Clock } from '@core/time/clock';
import { type DayPart, fillsDay } from '@core/time/day-parts';
import { TimedPeriod } from '@core/time/period.api';
import type { ProgramItem } from '@repositories/program/lecture-program-data.service';
import type { VirtualTableOverlay } from '@ui-kit/virtual-table/virtual-table';
import { addHours, max, min } from 'date-fns';
import { ProgramCard } from '../card/lecture-card-view';
import { TimeAxis } from './time-axis';

// What the grid of desktops and the table of phones have in common.

export const noRoom = $localize`:@@lecture_table_lib.no_room:No room`;

/** A session with the time that it is drawn for. */
export interface Slot {
  readonly item: ProgramItem;
  readonly period: TimedPeriod;
  readonly part?: DayPart;
}

/**
 * Cuts a session that lasts all day, or several days, to the steps of the table in which something else begins or ends, as a day and its nights would
 * be too long. With the given hours of organisers, one of a single day stays whole, so that they can move it.
 */
export function withoutNights(slots: readonly Slot[], stepMinutes: number, clock: Clock, hours?: TimedPeriod): readonly Slot[] {
  const isCut = ({ part }: Slot) => !!part && (!!part.dayOf || (!hours && fillsDay(part)));
  const edges = slots.flatMap((slot) => {
    const { period, part } = slot;
    const { start, end } = period;
    if (!part || !isCut(slot)) return [start, end];
    return [...(part.start ? [start, addHours(start, 1)] : []), ...(part.end ? [addHours(end, -1), end] : [])];
  });
  if (hours) edges.push(hours.start, hours.end);
  if (!edges.length) return slots;
  const { roundedFirst: first, roundedLast: last } = new TimeAxis(min(edges), max(edges), stepMinutes, clock);
  return slots.map((slot) => {
    const { start, end } = slot.period;
    return isCut(slot) ? { ...slot, period: TimedPeriod.fromDates(max([start, first]), min([end, last])) } : slot;
  });
}

export class TableSession extends ProgramCard {
  readonly itemType = 'LECTURE';
  /** With the day, unless that has all of it. */
  readonly trackBy = `${this.item.lecture.orgEventId}${this.part && !(this.part.start && this.part.end) ? `-${this.part.day}` : ''}`;
  readonly isPublished = this.item.lecture.orgIsPublished;
}

/** The line of the current time, or the tip at its start. */
export interface TimeLine extends VirtualTableOverlay {
  readonly itemType: 'TIME_LINE' | 'TIME_TIP';
  readonly isLectureLiveNow: boolean;
}

/** The line runs below the sessions, which it would strike out. Its tip shows also where they cover all of it. */
export function withTimeLine<T>(items: readonly T[], line?: Omit<TimeLine, 'itemType' | 'trackBy'>): readonly (T | TimeLine)[] {
  if (!line) return items;
  const part = (itemType: TimeLine['itemType']): TimeLine => ({ ...line, itemType, trackBy: itemType });
  return [part('TIME_LINE'), ...items, part('TIME_TIP')];
}
