/*
 * Connects the grid page to its view model: the state comes in as a signal, and the template has
 * the view model at hand for its events. The component itself holds no programme data and makes no
 * decisions about it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ClockService } from '@core/time/clock.service';
import { BackgroundPictureDirective } from '@ui-kit/layout/background-picture.directive';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { SwitchedOffComponent } from '@ui-kit/list-states/switched-off.component';
import { CalendarDaysComponent } from '../shared/days/calendar-days.component';
import { ProgramDisplayToggleComponent } from '../filters/program-display-toggle.component';
import { TimezoneSwitcherComponent } from '../filters/timezone-switcher.component';
import { ProgramTableViewModel } from './program-table.view-model';
import { SessionGridComponent } from '../shared/grid/session-grid.component';

/** The programme on a desktop as a grid of rooms and hours, one day at a time. */
@Component({
  selector: 'kiv-program-table-lib-view',
  imports: [
    BackgroundPictureDirective,
    CalendarDaysComponent,
    EmptyStateComponent,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    ProgramDisplayToggleComponent,
    SessionGridComponent,
    SwitchedOffComponent,
    TimezoneSwitcherComponent,
  ],
  providers: [ProgramTableViewModel],
  templateUrl: './program-table.component.html',
  styleUrl: './program-table.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProgramTableComponent {
  /**
   * Provided by this component, so each instance gets its own and it is destroyed along with the
   * page.
   */
  protected readonly viewModel = inject(ProgramTableViewModel);
  /**
   * Undefined until the view model emits for the first time, which takes an organisation, a
   * programme and rooms. The subscription ends with the component.
   */
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly clock = inject(ClockService).here;
  /**
   * Measures the element that has the listener, even if an icon inside it was clicked. It must be
   * called while the event is being handled, because the browser clears `currentTarget`
   * afterwards. The result is relative to the viewport.
   */
  protected readonly boxOf = ({ currentTarget }: Event) => (currentTarget as Element).getBoundingClientRect();
}
