/*
 * Connects the phone layout of the programme to a `ProgramListViewModel` of its own. The view
 * model's stream becomes a signal for the template and for the header, and presses on header
 * buttons go back to the view model's `handle`. Filters, search and sessions thus share one state,
 * although the header's buttons are declared apart from the page's template.
 */
import { CdkScrollable } from '@angular/cdk/scrolling';
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { PortalDrawerComponent } from '@navigation/mobile/portal-drawer.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { PickedHintsComponent } from '@ui-kit/directory/picked-hints.component';
import { isWindowLow } from '@ui-kit/layout/low-window';
import { SwitchedOffComponent } from '@ui-kit/list-states/switched-off.component';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { CalendarDaysComponent } from '../shared/days/calendar-days.component';
import { ProgramDisplayToggleComponent } from '../filters/program-display-toggle.component';
import { QuickFilterButtonsComponent } from '../filters/quick-filter-buttons.component';
import { TreeFiltersComponent } from '../filters/tree-filters.component';
import { ProgramListViewModel } from './program-list.view-model';
import { SessionRowsComponent } from './session-rows.component';

/** The programme on a phone: search and favourites are buttons of the header, and the filters are in a drawer. */
@Component({
  selector: 'kiv-program-lib-mobile-list-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CalendarDaysComponent,
    CdkScrollable,
    NgTemplateOutlet,
    PickedHintsComponent,
    PortalDrawerComponent,
    ProgramDisplayToggleComponent,
    QuickFilterButtonsComponent,
    SearchInputComponent,
    SessionRowsComponent,
    SwitchedOffComponent,
    TreeFiltersComponent,
  ],
  providers: [ProgramListViewModel],
  templateUrl: './mobile-program-list.component.html',
  styleUrl: './mobile-program-list.component.scss',
})
export class MobileProgramListViewComponent {
  /**
   * Provided by this component, so it starts afresh each time the page is created and ends with
   * it.
   */
  protected readonly viewModel = inject(ProgramListViewModel);
  /**
   * Undefined until the view model emits for the first time, so readers need the `?.`.
   */
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly isLowest = toSignal(isWindowLow('lowest'));

  constructor() {
    // The header is passed as a function and not as a value, because its title, dots and button
    // events change with each view.
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}
