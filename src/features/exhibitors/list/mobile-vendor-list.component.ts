import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MobileDirectoryPageComponent } from '@navigation/mobile/directory-page.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { DirectorySearchFieldComponent } from '@ui-kit/directory/directory-search-field.component';
import { PickedHintsComponent } from '@ui-kit/directory/picked-hints.component';
import { ScrollContainerComponent } from '@ui-kit/layout/scroll-container.component';
import { SwitchedOffComponent } from '@ui-kit/list-states/switched-off.component';
import { vendorHintKinds } from './vendor-filters-view';
import { VendorFiltersComponent } from './vendor-filters.component';
import { VendorListViewModel } from './vendor-list.view-model';
import { VendorResultsComponent } from './vendor-results.component';

/** The exhibitors, the sponsors or the networking tables of an event on a phone. */
@Component({
  selector: 'kiv-vendor-lib-mobile-search',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DirectorySearchFieldComponent,
    MobileDirectoryPageComponent,
    PickedHintsComponent,
    ScrollContainerComponent,
    SwitchedOffComponent,
    VendorFiltersComponent,
    VendorResultsComponent,
  ],
  providers: [VendorListViewModel],
  template: `
    @if (view()?.isOff) {
      <mv-switched-off [page]="view()!.title" />
    } @else if (view(); as view) {
      <mobile-lib-directory-page
        #page
        [isFiltered]="view.isFiltered"
        [isDrawerOpen]="view.isDrawerOpen"
        (action)="viewModel.handle({ type: 'DIRECTORY', action: $event })"
      >
        <kiv-vendor-lib-vendor-search-filters
          filters
          [view]="view.filters"
          (action)="viewModel.handle({ type: 'DIRECTORY', action: $event })"
        />
        @if (view.isSearchShown) {
          <mv-directory-search-field
            tools
            placeHolder="Search by name, place or category"
            i18n-placeHolder="@@vendor_lib.list.search"
            [focusOnCreate]="!view.query.text"
            [text]="view.query.text"
            [kinds]="hintKinds"
            [hints]="view.hints"
            (textChange)="viewModel.handle({ type: 'DIRECTORY', action: { type: 'NARROW', changes: { text: $event } } })"
            (pick)="viewModel.handle({ type: 'DIRECTORY', action: { type: 'NARROW', changes: $event.changes } })"
          />
        }
        @if (view.picked.length) {
          <kiv-horizontal-scroll-lib-scroll-container>
            <mv-picked-hints
              [hints]="view.picked"
              (remove)="viewModel.handle({ type: 'DIRECTORY', action: { type: 'NARROW', changes: $event.without } })"
            />
          </kiv-horizontal-scroll-lib-scroll-container>
        }
        <kiv-vendor-lib-search-results
          [view]="view"
          [scroller]="page.scroller"
          [scrollPosition]="viewModel.scrollPosition"
          (action)="viewModel.handle($event)"
        />
      </mobile-lib-directory-page>
    }
  `,
  styles: `
    mv-picked-hints {
      flex-wrap: nowrap;
      padding: var(--mv-2) var(--mv-4);
    }

    // A scrolling row extends this far beyond its box, for focus rings.
    kiv-horizontal-scroll-lib-scroll-container {
      margin-right: var(--mv-1);
    }
  `,
})
export class MobileVendorListComponent {
  protected readonly viewModel = inject(VendorListViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly hintKinds = vendorHintKinds;

  constructor() {
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}
