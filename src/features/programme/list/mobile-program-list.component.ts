import { CdkScrollable } from '@angular/cdk/scrolling';
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { favoriteMobileHeaderButton, filterMobileHeaderButton, searchMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { MobileFacade, type MobileHeaderConfig, type MobileHeaderEvent } from '@navigation/mobile/mobile.facade';
import { PortalDrawerComponent } from '@navigation/mobile/portal-drawer.component';
import { SearchInputComponent } from '@ui-kit/search-input/search-input.component';
import { switchMap } from 'rxjs';
import { CalendarDaysComponent } from '../filters/calendar-days.component';
import { ProgramDisplayToggleComponent } from '../filters/program-display-toggle.component';
import { ProgramFiltersViewModel } from '../filters/program-filters.view-model';
import { QuickFilterButtonsComponent } from '../filters/quick-filter-buttons.component';
import { TreeFiltersComponent } from '../filters/tree-filters.component';
import { type ProgramListView, ProgramListViewModel } from './program-list.view-model';
import { SessionRowsComponent } from './session-rows.component';

/** The programme on a phone: search and favourites are buttons of the header, and the filters lie in a drawer. */
@Component({
  selector: 'kiv-program-lib-mobile-list-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CalendarDaysComponent,
    CdkScrollable,
    PortalDrawerComponent,
    ProgramDisplayToggleComponent,
    QuickFilterButtonsComponent,
    SearchInputComponent,
    SessionRowsComponent,
    TreeFiltersComponent,
  ],
  providers: [ProgramFiltersViewModel, ProgramListViewModel],
  templateUrl: './mobile-program-list.component.html',
  styleUrl: './mobile-program-list.component.scss',
})
export class MobileProgramListViewComponent {
  protected readonly viewModel = inject(ProgramListViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly isDrawerOpen = signal(false);
  /** Only a search that the user has just opened brings up the keyboard. */
  protected readonly wasSearchPressed = signal(false);

  constructor() {
    const mobile = inject(MobileFacade);
    this.viewModel.view
      .pipe(
        switchMap((view) => mobile.setLayout(header(view))),
        takeUntilDestroyed(),
      )
      .subscribe((event) => this.press(event));
  }

  private press({ type, button }: MobileHeaderEvent): void {
    if (type === 'filter') this.isDrawerOpen.update((isOpen) => !isOpen);
    if (type === 'favorite') this.viewModel.handle({ type: 'SET_ONLY_FAVORITES', onlyFavorites: !button?.isActive });
    if (type === 'search') {
      this.wasSearchPressed.set(true);
      this.viewModel.handle({ type: 'TOGGLE_MOBILE_SEARCH', isSearchShown: !button?.isActive });
    }
  }
}

function header({ title, filters, searchWords }: ProgramListView): MobileHeaderConfig {
  const { isAnyFilterApplied, isSearchShown, onlyFavorites } = filters;
  return {
    title,
    showGoBackButton: true,
    leftButtons: [filterMobileHeaderButton({ hasDot: isAnyFilterApplied })],
    rightButtons: [
      searchMobileHeaderButton({ isActive: isSearchShown, hasDot: searchWords.length > 0 }),
      favoriteMobileHeaderButton({ isActive: onlyFavorites, hasDot: onlyFavorites }),
    ],
  };
}
