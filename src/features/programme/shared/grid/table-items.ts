import type { DayPart } from '@core/time/day-parts';
import { TimedPeriod } from '@core/time/period.api';
import type { ProgramItem } from '@repositories/program/lecture-program-data.service';
import type { VirtualTableOverlay } from '@ui-kit/virtual-table/virtual-table';
import { addHours, max, min } from 'date-fns';
import { ProgramCard } from '../card/lecture-card-view';

// What the grid of desktops and the table of phones have in common.

export const noRoom = $localize`:@@lecture_table_lib.no_room:No room`;

/** A session with the time that it is drawn for. */
export interface Slot {
  readonly item: ProgramItem;
  readonly period: TimedPeriod;
  readonly part?: DayPart;
}

/** Cuts a session that lasts several days to the hours in which something else begins or ends, as a day and its nights would be too long. */
export function withoutNights(slots: readonly Slot[], hours?: TimedPeriod): readonly Slot[] {
  const edges = slots.flatMap(({ period: { start, end }, part }) => {
    if (!part?.dayOf) return [start, end];
    return [...(part.start ? [start, addHours(start, 1)] : []), ...(part.end ? [addHours(end, -1), end] : [])];
  });
  if (hours) edges.push(hours.start, hours.end);
  if (!edges.length) return slots;
  const [first, last] = [min(edges), max(edges)];
  return slots.map((slot) => {
    const { start, end } = slot.period;
    return slot.part?.dayOf ? { ...slot, period: TimedPeriod.fromDates(max([start, first]), min([end, last])) } : slot;
  });
}

export class TableSession extends ProgramCard {
  readonly itemType = 'LECTURE';
  readonly trackBy = `${this.item.lecture.orgEventId}${this.part?.dayOf ? `-${this.part.day}` : ''}`;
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
