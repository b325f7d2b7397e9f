/*
 * Connects the planning template to a view model that lives and ends with the page. The view model
 * and the mover are provided here, so each page has its own pair of them, and the view arrives as
 * a signal, which suits the OnPush strategy.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ClockService } from '@core/time/clock.service';
import { CalendarDaysComponent } from '@features/programme/shared/days/calendar-days.component';
import { SessionGridComponent } from '@features/programme/shared/grid/session-grid.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { HoursPickerComponent } from './hours-picker.component';
import { QUARTER } from './move/free-slot';
import { MoveSessionDirective } from './move/move-session.directive';
import { SessionMover } from './move/session-mover';
import { PlanningViewModel } from './planning.view-model';

/** The programme of an event by room and time, for its organisers. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-lecture-table-view',
  imports: [
    CalendarDaysComponent,
    HoursPickerComponent,
    LoadErrorComponent,
    MatButton,
    MatIcon,
    MoveSessionDirective,
    SessionGridComponent,
  ],
  providers: [PlanningViewModel, SessionMover],
  templateUrl: './planning-page.component.html',
  styleUrl: './planning-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PlanningPageComponent {
  protected readonly viewModel = inject(PlanningViewModel);
  /**
   * Undefined until the view model emits for the first time. The subscription starts here and ends
   * when the page is destroyed.
   */
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly clock = inject(ClockService).here;
  /**
   * The template can reach members of the class but not an imported constant.
   */
  protected readonly quarter = QUARTER;
}
