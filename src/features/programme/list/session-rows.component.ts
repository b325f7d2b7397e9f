import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  input,
  type OnDestroy,
  output,
  signal,
  type TemplateRef,
  viewChild,
} from '@angular/core';
import { FavoriteMemoComponent } from '@ui-kit/favorites/favorite-memo.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { type PositionQuery, VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import type { Observable } from 'rxjs';
import { ProgramCardSkeletonComponent } from '../shared/card/program-card-skeleton.component';
import { ProgramCardComponent } from '../shared/card/program-card.component';
import { NoSessionsComponent } from '../filters/no-sessions.component';
import { TimezoneSwitcherComponent } from '../filters/timezone-switcher.component';
import type { LineUpRow } from '../shared/data/program-list-rows';
import type { ProgramListEvent, ProgramListView, SessionsRow } from './program-list.view-model';

export interface LineUpRowContext {
  /** Absent while the first sessions are loaded. */
  readonly $implicit?: LineUpRow;
  readonly searchWords: readonly string[];
  readonly isPassing: boolean;
}

/** How many pixels of a day's heading can leave the window before its text does. */
const HEADING_PADDING = 12;

/** The list itself, as the pages of both devices show it. */
@Component({
  selector: 'kiv-program-lib-session-rows',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    FavoriteMemoComponent,
    LoadErrorComponent,
    NgTemplateOutlet,
    NoSessionsComponent,
    ProgramCardComponent,
    ProgramCardSkeletonComponent,
    TimezoneSwitcherComponent,
    VirtualScrollForDirective,
    VirtualScrollViewportComponent,
  ],
  templateUrl: './session-rows.component.html',
  styleUrl: './session-rows.component.scss',
})
export class SessionRowsComponent implements OnDestroy {
  readonly view = input.required<ProgramListView>();
  /** The part of the page that scrolls. */
  readonly scroller = input.required<HTMLElement>();
  readonly scrollPosition = input.required<Observable<PositionQuery<SessionsRow>>>();
  /** Draws a row of the line-up, whose code the list does not contain. */
  readonly lineUpRow = input<TemplateRef<LineUpRowContext>>();
  readonly action = output<ProgramListEvent>();

  private readonly viewport = viewChild<VirtualScrollViewportComponent<SessionsRow>>(VirtualScrollViewportComponent);

  /** That of the uppermost session, once its heading is out of sight. */
  protected readonly dayInView = signal<string | undefined>(undefined);
  protected readonly id = (row: SessionsRow) => row.id;
  protected readonly kind = (row: SessionsRow) => (row.itemType === 'LINE_UP' ? row.cards.length : row.itemType);

  constructor() {
    afterRenderEffect(() => {
      const { first, firstOffset = 0 } = this.viewport()?.visibility() ?? {};
      const isHeadingGone = first && (first.itemType !== 'DATE_HEADER' || firstOffset > HEADING_PADDING);
      this.dayInView.set(isHeadingGone ? first.clock.heading(first.day) : undefined);
    });
  }

  ngOnDestroy(): void {
    const seen = this.viewport()?.visibility();
    if (seen?.first) this.action.emit({ type: 'LEAVE', place: { rowId: seen.first.id, offset: seen.firstOffset } });
  }
}
