import { CdkScrollable } from '@angular/cdk/scrolling';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MarkBreadcrumbsComponent } from '@features/tags/shared/mark-breadcrumbs.component';
import { PortalDrawerComponent } from '@navigation/mobile/portal-drawer.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { DirectorySearchFieldComponent } from '@ui-kit/directory/directory-search-field.component';
import { FilterPanelComponent } from '@ui-kit/directory/filter-panel.component';
import { ScrollContainerComponent } from '@ui-kit/layout/scroll-container.component';
import { ProductFiltersComponent } from './product-filters.component';
import { hintKinds, ProductListViewModel } from './product-list.view-model';
import { ProductResultsComponent } from './product-results.component';

/** The products of a catalogue on a phone: search, favourites and order are buttons of the header, and the filters are in a drawer. */
@Component({
  selector: 'kiv-product-lib-mobile-search',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    CdkScrollable,
    DirectorySearchFieldComponent,
    FilterPanelComponent,
    MarkBreadcrumbsComponent,
    PortalDrawerComponent,
    ProductFiltersComponent,
    ProductResultsComponent,
    ScrollContainerComponent,
  ],
  providers: [ProductListViewModel],
  template: `
    @if (view(); as view) {
      <mobile-lib-portal-drawer
        label="Filters"
        i18n-label="@@lecture_list_lib.program_filter.title"
        [isOpen]="view.isDrawerOpen"
        (closed)="viewModel.handle({ type: 'SHOW_DRAWER', isOpen: false })"
      >
        <mv-filter-panel
          showCloseButton
          [isFiltered]="view.isFiltered"
          (clear)="viewModel.handle({ type: 'RESET_FILTERS' })"
          (closed)="viewModel.handle({ type: 'SHOW_DRAWER', isOpen: false })"
        >
          <kiv-product-lib-search-filters [view]="view.filters" (action)="viewModel.handle($event)" />
        </mv-filter-panel>
      </mobile-lib-portal-drawer>

      @if (view.isSearchShown) {
        <mv-directory-search-field
          placeHolder="Search products"
          i18n-placeHolder="@@product_lib.list.search"
          [focusOnCreate]="!view.query.text"
          [text]="view.query.text"
          [kinds]="hintKinds"
          [hints]="view.hints"
          (textChange)="viewModel.handle({ type: 'TEXT_INPUT', text: $event })"
          (pick)="viewModel.handle({ type: 'MARK_SELECT', mark: $event.mark })"
        />
      }
      @if (view.crumbs.length) {
        <kiv-horizontal-scroll-lib-scroll-container>
          <kiv-tag-lib-mark-breadcrumbs
            [view]="view.crumbs"
            (markSelect)="viewModel.handle({ type: 'MARK_SELECT', mark: $event.mark || undefined })"
          />
        </kiv-horizontal-scroll-lib-scroll-container>
      }
      <div #page class="page" cdkScrollable>
        <kiv-product-lib-search-results
          [view]="view"
          [scroller]="page"
          [scrollPosition]="viewModel.scrollPosition"
          (action)="viewModel.handle($event)"
        />
      </div>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      height: 100%;
      overflow: hidden;
      background: var(--mv-sheet);
    }

    mv-directory-search-field {
      padding: var(--mv-1) var(--mv-4) var(--mv-2);
    }

    kiv-tag-lib-mark-breadcrumbs {
      padding: 0 var(--mv-3);
    }

    .page {
      flex: 1;
      min-height: 0;
      overflow: hidden auto;
    }
  `,
})
export class MobileProductListComponent {
  protected readonly viewModel = inject(ProductListViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly hintKinds = hintKinds;

  constructor() {
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}
