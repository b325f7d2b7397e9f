import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MarkBreadcrumbsComponent } from '@features/tags/shared/mark-breadcrumbs.component';
import { MobileDirectoryPageComponent } from '@navigation/mobile/directory-page.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { DirectorySearchFieldComponent } from '@ui-kit/directory/directory-search-field.component';
import { ScrollContainerComponent } from '@ui-kit/layout/scroll-container.component';
import { SwitchedOffComponent } from '@ui-kit/list-states/switched-off.component';
import { markHintKinds } from '../shared/marks/mark-hints';
import { ProductFiltersComponent } from './product-filters.component';
import { ProductListViewModel } from './product-list.view-model';
import { ProductResultsComponent } from './product-results.component';

/** The products of a catalogue on a phone: search, favourites and order are buttons of the header, and the filters are in a drawer. */
@Component({
  selector: 'kiv-product-lib-mobile-search',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DirectorySearchFieldComponent,
    MarkBreadcrumbsComponent,
    MobileDirectoryPageComponent,
    ProductFiltersComponent,
    ProductResultsComponent,
    ScrollContainerComponent,
    SwitchedOffComponent,
  ],
  providers: [ProductListViewModel],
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
        <kiv-product-lib-search-filters filters [view]="view.filters" (action)="viewModel.handle({ type: 'DIRECTORY', action: $event })" />
        @if (view.isSearchShown) {
          <mv-directory-search-field
            tools
            placeHolder="Search by name or category"
            i18n-placeHolder="@@product_lib.list.search"
            [focusOnCreate]="!view.query.text"
            [text]="view.query.text"
            [kinds]="hintKinds"
            [hints]="view.hints"
            (textChange)="viewModel.handle({ type: 'DIRECTORY', action: { type: 'NARROW', changes: { text: $event } } })"
            (pick)="viewModel.handle({ type: 'DIRECTORY', action: { type: 'NARROW', changes: { mark: $event.id, text: '' } } })"
          />
        }
        @if (view.crumbs.length) {
          <kiv-horizontal-scroll-lib-scroll-container tools>
            <kiv-tag-lib-mark-breadcrumbs
              [view]="view.crumbs"
              (markSelect)="
                viewModel.handle({ type: 'DIRECTORY', action: { type: 'NARROW', changes: { mark: $event.mark || undefined, text: '' } } })
              "
            />
          </kiv-horizontal-scroll-lib-scroll-container>
        }
        <kiv-product-lib-search-results
          [view]="view"
          [scroller]="page.scroller"
          [scrollPosition]="viewModel.scrollPosition"
          (action)="viewModel.handle($event)"
        />
      </mobile-lib-directory-page>
    }
  `,
  styles: `
    kiv-tag-lib-mark-breadcrumbs {
      padding: 0 var(--mv-3);
    }
  `,
})
export class MobileProductListComponent {
  protected readonly viewModel = inject(ProductListViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly hintKinds = markHintKinds;

  private readonly mark = computed(() => this.view()?.query.mark);
  private readonly path = viewChild(ScrollContainerComponent);

  constructor() {
    afterRenderEffect(() => {
      if (this.mark()) this.path()?.reveal('[aria-current="true"]');
    });
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}
