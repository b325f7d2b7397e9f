/*
 * Shows one day's `GridView` in a virtual table and reports what the user does there through a
 * single output. The parent tells the events apart by their `type` and acts on them, as nothing is
 * saved here. The scroll position is the one thing that the grid holds for later: it is sent when
 * the grid is destroyed.
 */
import { ChangeDetectionStrategy, Component, input, type OnDestroy, output } from '@angular/core';
import type { VirtualTableScrollPosition, VirtualTableVisibility } from '@ui-kit/virtual-table/virtual-table';
import {
  VirtualTableComponent,
  VirtualTableLeftHeaderDirective,
  VirtualTableOverlayDirective,
  VirtualTableTopHeaderDirective,
} from '@ui-kit/virtual-table/virtual-table.component';
import { addMinutes } from 'date-fns';
import type { ProgramItemEvent } from '../card/lecture-card-view';
import { type DrawnSession, DrawSessionDirective } from './draw-session.directive';
import type { GridView, HourRow, Placeholder } from './grid-layout';
import { SessionBoxComponent } from './session-box.component';
import { GridTimeLineComponent } from './time-line.component';

/**
 * `CARD` wraps its action because that has a `type` of its own, such as `LECTURE_CLICK`. `DRAWN`
 * has the fields of the drawn session directly beside its `type`.
 */
export type SessionGridEvent =
  | { readonly type: 'CARD'; readonly action: ProgramItemEvent }
  /** An organiser draws a new session, or gives up. */
  | { readonly type: 'DRAW'; readonly placeholder?: Placeholder }
  | ({ readonly type: 'DRAWN' } & DrawnSession)
  | { readonly type: 'LEAVE'; readonly position: VirtualTableScrollPosition };

/** One day of the programme: hours from top to bottom, rooms from left to right. */
@Component({
  selector: 'kiv-lecture-table-lib-lecture-table',
  imports: [
    DrawSessionDirective,
    SessionBoxComponent,
    GridTimeLineComponent,
    VirtualTableComponent,
    VirtualTableLeftHeaderDirective,
    VirtualTableOverlayDirective,
    VirtualTableTopHeaderDirective,
  ],
  templateUrl: './session-grid.component.html',
  styleUrl: './session-grid.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SessionGridComponent implements OnDestroy {
  readonly view = input.required<GridView>();
  /** Names the table for assistive technology. */
  readonly label = input.required<string>();
  /** In minutes: see `DrawSessionDirective`. */
  readonly drawStep = input<number>();
  /** The user can take and leave seats. */
  readonly hasSeatButtons = input(true);
  /**
   * `LEAVE` is emitted during destruction, so its handler must not count on the grid afterwards.
   */
  readonly action = output<SessionGridEvent>();

  /**
   * A row that starts at 9:00 gives 9:30. `addMinutes` returns a new date, so the row keeps its
   * start.
   */
  protected readonly halfHour = ({ start }: HourRow) => addMinutes(start, 30);
  /**
   * Undefined until there is a scroll position to report.
   */
  protected visibility?: VirtualTableVisibility;

  /**
   * A grid that goes before `visibility` is set emits nothing, so a position that the parent
   * already has is not replaced by an empty one.
   */
  ngOnDestroy(): void {
    if (this.visibility) this.action.emit({ type: 'LEAVE', position: this.visibility.scrollPosition });
  }
}
