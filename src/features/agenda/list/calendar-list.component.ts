import { ChangeDetectionStrategy, Component, computed, inject, input, output, viewChild } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ClockService } from '@core/time/clock.service';
import { ChooseByPressDirective } from '@ui-kit/controls/choose-by-press.directive';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { type PositionQuery, VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import type { Observable } from 'rxjs';
import { CalendarEventComponent, type CalendarEventEvent } from './calendar-event.component';
import type { CalendarListEvent, CalendarListView } from './calendar-list.view-model';
import type { CalendarRow } from './calendar-rows';

/** The user's meetings and sessions by day. Fills its flex parent, which needs a limited height. */
@Component({
  selector: 'kiv-agenda-lib-calendar-list',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ButtonToggleModule,
    CalendarEventComponent,
    ChooseByPressDirective,
    EmptyStateComponent,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    MatIconButton,
    SearchInputComponent,
    TagComponent,
    VirtualScrollForDirective,
    VirtualScrollViewportComponent,
  ],
  templateUrl: './calendar-list.component.html',
  styleUrl: './calendar-list.component.scss',
})
export class CalendarListComponent {
  readonly view = input.required<CalendarListView>();
  readonly scrollPosition = input.required<Observable<PositionQuery<CalendarRow>>>();
  readonly action = output<CalendarListEvent>();

  private readonly viewport = viewChild<VirtualScrollViewportComponent<CalendarRow>>(VirtualScrollViewportComponent);
  /** On a phone, the button is in the header. */
  protected readonly hasCreateButton = !inject(DeviceDetectService).isPhone;
  /** At the first letter, there are no `words` until the rows are those that the search has found. */
  protected readonly found = computed(() => {
    const { rows, words, hasFailed, isLoading } = this.view();
    return hasFailed || isLoading || !words.length ? undefined : rows.filter(({ kind }) => kind === 'EVENT').length;
  });
  protected readonly clock = inject(ClockService).here;
  protected readonly idOf = (row: CalendarRow) => row.id;
  protected readonly kindOf = (row: CalendarRow) => row.kind;

  protected handleEvent(action: CalendarEventEvent): void {
    const seen = this.viewport()?.visibility();
    this.action.emit({ type: 'EVENT', action, place: seen?.first && { rowId: seen.first.id, offset: seen.firstOffset } });
  }
}
