import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, input, type OnDestroy, output, type TemplateRef, viewChild } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DayFormatService } from '@core/time/day-format.service';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { type PositionQuery, VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { type Observable } from 'rxjs';
import { ProgramCardSkeletonComponent } from '../shared/card/program-card-skeleton.component';
import { ProgramCardComponent } from '../shared/card/program-card.component';
import { TimezoneSwitcherComponent } from '../filters/timezone-switcher.component';
import type { LineUpRow } from '../shared/data/program-list-rows';
import type { ProgramListEvent, ProgramListView, SessionsRow } from './program-list.view-model';

const emptyTexts = {
  NO_SESSIONS: {
    heading: $localize`:@@program_lib.list.no_sessions:No sessions yet`,
    text: $localize`:@@program_lib.list.no_sessions_text:The programme shows here as soon as the organisers publish it.`,
  },
  NO_FAVORITES: {
    heading: $localize`:@@program_lib.list.no_favorites:No favourites here`,
    text: $localize`:@@program_lib.list.no_favorites_text:Open a session and press its star to keep it here.`,
  },
  NO_MATCH: {
    heading: $localize`:@@program_lib.list.no_match:No sessions found`,
    text: $localize`:@@program_lib.list.no_match_text:Try other words, another day or fewer filters.`,
  },
};

export interface LineUpRowContext {
  /** Absent while the first sessions are loaded. */
  readonly $implicit?: LineUpRow;
  readonly searchWords: readonly string[];
}

/** The list itself, as the pages of both devices show it. */
@Component({
  selector: 'kiv-program-lib-session-rows',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    EmptyStateComponent,
    LoadErrorComponent,
    MatButton,
    NgTemplateOutlet,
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
  /** Draws a row of the line-up. */
  readonly lineUpRow = input<TemplateRef<LineUpRowContext>>();
  readonly action = output<ProgramListEvent>();

  private readonly viewport = viewChild<VirtualScrollViewportComponent<SessionsRow>>(VirtualScrollViewportComponent);

  protected readonly dayFormat = inject(DayFormatService);
  protected readonly emptyTexts = emptyTexts;
  protected readonly id = (row: SessionsRow) => row.id;
  protected readonly kind = (row: SessionsRow) => (row.itemType === 'LINE_UP' ? row.cards.length : row.itemType);

  ngOnDestroy(): void {
    const seen = this.viewport()?.visibility();
    if (seen?.first) this.action.emit({ type: 'LEAVE', place: { rowId: seen.first.id, offset: seen.firstOffset } });
  }
}
