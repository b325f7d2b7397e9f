/*
 * Lays out the desktop page around a single view model: the filters, the search field with its
 * hints, the row of set filters and the results. All data comes down from one `view` signal, and
 * all events go back into `viewModel.handle`. Those of the page and its filters are wrapped as
 * DIRECTORY events, while the results send theirs already in the form that the view model takes.
 * If the list is switched off, only a notice with its title is shown.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DirectoryPageComponent } from '@ui-kit/directory/directory-page.component';
import { DirectorySearchFieldComponent } from '@ui-kit/directory/directory-search-field.component';
import { PickedHintsComponent } from '@ui-kit/directory/picked-hints.component';
import { SwitchedOffComponent } from '@ui-kit/list-states/switched-off.component';
import { vendorHintKinds } from './vendor-filters-view';
import { VendorFiltersComponent } from './vendor-filters.component';
import { VendorListViewModel } from './vendor-list.view-model';
import { VendorResultsComponent } from './vendor-results.component';

/** The exhibitors, the sponsors or the networking tables of an event on a desktop. */
@Component({
  selector: 'kiv-vendor-lib-vendor-search',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DirectoryPageComponent,
    DirectorySearchFieldComponent,
    PickedHintsComponent,
    SwitchedOffComponent,
    VendorFiltersComponent,
    VendorResultsComponent,
  ],
  providers: [VendorListViewModel],
  template: `
    @if (view()?.isOff) {
      <mv-switched-off [page]="view()!.title" />
    } @else if (view(); as view) {
      <mv-directory-page
        #page
        [heading]="view.title"
        [isFiltered]="view.isFiltered"
        [onlyFavorites]="view.query.onlyFavorites"
        (action)="viewModel.handle({ type: 'DIRECTORY', action: $event })"
      >
        <kiv-vendor-lib-vendor-search-filters
          filters
          [view]="view.filters"
          (action)="viewModel.handle({ type: 'DIRECTORY', action: $event })"
        />
        <mv-directory-search-field
          tools
          placeHolder="Search by name, place or category"
          i18n-placeHolder="@@vendor_lib.list.search"
          [text]="view.query.text"
          [kinds]="hintKinds"
          [hints]="view.hints"
          [records]="view.records"
          (textChange)="viewModel.handle({ type: 'DIRECTORY', action: { type: 'NARROW', changes: { text: $event } } })"
          (pick)="viewModel.handle({ type: 'DIRECTORY', action: { type: 'NARROW', changes: $event.changes } })"
          (open)="viewModel.handle({ type: 'VENDOR_CLICK', orgVendorId: $event.id })"
        />
        @if (view.picked.length) {
          <mv-picked-hints
            [hints]="view.picked"
            (remove)="viewModel.handle({ type: 'DIRECTORY', action: { type: 'NARROW', changes: $event.without } })"
          />
        }
        <kiv-vendor-lib-search-results
          [view]="view"
          [scroller]="page.scroller"
          [scrollPosition]="viewModel.scrollPosition"
          (action)="viewModel.handle($event)"
        />
      </mv-directory-page>
    }
  `,
  styles: `
    mv-picked-hints {
      margin-bottom: var(--mv-4);
    }
  `,
})
export class VendorListComponent {
  /**
   * Comes from this component's own `providers`, so it is created and destroyed with the page. It
   * has to stand before `view`, whose initialiser reads it.
   */
  protected readonly viewModel = inject(VendorListViewModel);
  /**
   * Undefined until the view model has emitted for the first time. Neither branch of the template
   * applies then, so the page stays blank. The subscription ends when the component is destroyed.
   */
  protected readonly view = toSignal(this.viewModel.view);
  /**
   * Templates reach only members of the class, hence this field for an imported constant.
   */
  protected readonly hintKinds = vendorHintKinds;
}
