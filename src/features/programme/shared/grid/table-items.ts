import type { TimedPeriod } from '@core/time/period.api';
import type { ProgramItem } from '@repositories/program/lecture-program-data.service';
import type { VirtualTableOverlay } from '@ui-kit/virtual-table/virtual-table';
import { ProgramCard } from '../card/lecture-card-view';

// What the grid of desktops and the table of phones have in common.

export const noRoom = $localize`:@@lecture_table_lib.no_room:No room`;

/** A session with the time that it is drawn for. */
export interface Slot {
  readonly item: ProgramItem;
  readonly localized: TimedPeriod;
}

export class TableSession extends ProgramCard {
  readonly itemType = 'LECTURE';
  readonly trackBy = this.item.lecture.orgEventId.toString();
  readonly isPublished = this.item.lecture.orgIsPublished;
}

/** The line of the current time. */
export interface TimeLine extends VirtualTableOverlay {
  readonly itemType: 'TIME_LINE';
  readonly isLectureLiveNow: boolean;
}
