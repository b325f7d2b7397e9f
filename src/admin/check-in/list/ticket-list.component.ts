/*
 * Shows the tickets that can be let in by hand and passes what the user does to
 * TicketListViewModel. The view models are provided by the component, so each opened list starts
 * with its own text, selection and day, which end with it. Rows and selection come back through
 * `view`, and the header's back button takes the same way through handle().
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { LoadingPeopleComponent } from '@ui-kit/people/loading-people.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import type { RowRange } from '@ui-kit/virtual-scroll/row-layout';
import { VirtualScrollForDirective } from '@ui-kit/virtual-scroll/virtual-scroll-for.directive';
import { VirtualScrollViewportComponent } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { leaveWithoutRights } from '../../frame/console-rights';
import { DayButtonsComponent } from '../day/day-buttons.component';
import { EventDayViewModel } from '../day/event-day.view-model';
import { type TicketListEvent, TicketListViewModel, type TicketRow } from './ticket-list.view-model';

/** Lets people in who have no code to scan. */
@Component({
  selector: 'kiv-ticket-scan-lib-mobile-list-view',
  imports: [
    DayButtonsComponent,
    EmptyStateComponent,
    LoadErrorComponent,
    LoadingPeopleComponent,
    MatButton,
    MatIcon,
    PersonComponent,
    SearchInputComponent,
    VirtualScrollForDirective,
    VirtualScrollViewportComponent,
  ],
  providers: [EventDayViewModel, TicketListViewModel],
  templateUrl: './ticket-list.component.html',
  styleUrl: './ticket-list.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TicketListComponent {
  protected readonly viewModel = inject(TicketListViewModel);
  /**
   * Undefined until the event, the tickets and their profiles have arrived, as the view needs them
   * all.
   */
  protected readonly view = toSignal(this.viewModel.view);
  /**
   * The rows are new objects in every view, so they are told apart by the ticket's id.
   */
  protected readonly idOf = (row: TicketRow) => row.orgTicketId;

  constructor() {
    leaveWithoutRights();
    const title = $localize`:@@ticket_scan_lib.list.title:Manual check-in`;
    showMobileHeader<TicketListEvent>(
      () => ({ title, showGoBackButton: true, backEvent: { type: 'BACK' } }),
      (event) => this.viewModel.handle(event),
    );
  }

  /**
   * `end` counts the rows up to the end of the range: with 20 rows loaded it must be 20, not 19.
   * `isLoading` is also true when more rows are merely available, so a list that is complete asks
   * for nothing.
   */
  protected loadMoreAtEnd({ end }: RowRange): void {
    const view = this.view();
    if (view?.isLoading && end === view.rows.length) this.viewModel.handle({ type: 'LOAD_MORE' });
  }
}
