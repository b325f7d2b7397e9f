/*
 * Connects the desktop layout of the programme to a `ProgramListViewModel` of its own, whose
 * stream the template reads as a signal. The same component serves the list and the line-up; a
 * parent turns it into the latter by passing a row template.
 */
import { ChangeDetectionStrategy, Component, inject, input, type TemplateRef } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { BackgroundPictureDirective } from '@ui-kit/layout/background-picture.directive';
import { CenterContainerComponent } from '@ui-kit/layout/center-container.component';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { SidebarContainerComponent } from '@ui-kit/layout/sidebar-container.component';
import { FavoritesToggleComponent } from '@ui-kit/directory/favorites-toggle.component';
import { FilterButtonComponent } from '@ui-kit/directory/filter-button.component';
import { PickedHintsComponent } from '@ui-kit/directory/picked-hints.component';
import { SwitchedOffComponent } from '@ui-kit/list-states/switched-off.component';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { VendorCardTickerComponent } from '@features/exhibitors/shared/ticker/vendor-card-ticker.component';
import { CalendarDaysComponent } from '../shared/days/calendar-days.component';
import { ProgramDisplayToggleComponent } from '../filters/program-display-toggle.component';
import { QuickFilterButtonsComponent } from '../filters/quick-filter-buttons.component';
import { TreeFiltersComponent } from '../filters/tree-filters.component';
import { ProgramListViewModel } from './program-list.view-model';
import { type LineUpRowContext, SessionRowsComponent } from './session-rows.component';

/** The programme on a desktop: the list between its filters and the sponsors. With `lineUpRow`, it is a line-up without the sponsors. */
@Component({
  selector: 'kiv-program-lib-list-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    BackgroundPictureDirective,
    CalendarDaysComponent,
    CenterContainerComponent,
    ContentContainerComponent,
    FavoritesToggleComponent,
    FilterButtonComponent,
    PickedHintsComponent,
    ProgramDisplayToggleComponent,
    QuickFilterButtonsComponent,
    SearchInputComponent,
    SessionRowsComponent,
    SidebarContainerComponent,
    SwitchedOffComponent,
    TreeFiltersComponent,
    VendorCardTickerComponent,
  ],
  providers: [ProgramListViewModel],
  templateUrl: './program-list.component.html',
  styleUrl: './program-list.component.scss',
})
export class ProgramListComponent {
  /**
   * This input affects only how rows are drawn. Whether the view model builds `LineUpRow` or
   * `ProgramListRow` objects depends on the current screen, so the template has to be passed
   * exactly where that screen is the desktop line-up.
   */
  readonly lineUpRow = input<TemplateRef<LineUpRowContext>>();

  /**
   * Provided by this component, so each list on a page has its own scroll stream and drawer state,
   * and both end with the component.
   */
  protected readonly viewModel = inject(ProgramListViewModel);
  /**
   * Undefined until the event, the filters and the search words have each emitted once; the
   * sessions do not delay it, as they start with a loading state.
   */
  protected readonly view = toSignal(this.viewModel.view);
}
