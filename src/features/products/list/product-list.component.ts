import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MarkBreadcrumbsComponent } from '@features/tags/shared/mark-breadcrumbs.component';
import { DirectoryPageComponent } from '@ui-kit/directory/directory-page.component';
import { DirectorySearchFieldComponent } from '@ui-kit/directory/directory-search-field.component';
import { SwitchedOffComponent } from '@ui-kit/list-states/switched-off.component';
import { MenuModule } from '@ui-kit/material/menu';
import { markHintKinds } from '../shared/marks/mark-hints';
import { ProductFiltersComponent } from './product-filters.component';
import { ProductListViewModel } from './product-list.view-model';
import { ProductResultsComponent } from './product-results.component';

/** The products of a catalogue on a desktop. */
@Component({
  selector: 'kiv-product-lib-search',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    DirectoryPageComponent,
    DirectorySearchFieldComponent,
    MarkBreadcrumbsComponent,
    MatButton,
    MatIcon,
    MenuModule,
    ProductFiltersComponent,
    ProductResultsComponent,
    SwitchedOffComponent,
  ],
  providers: [ProductListViewModel],
  templateUrl: './product-list.component.html',
  styles: `
    .above {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: 40px;
      margin-bottom: var(--mv-2);
    }

    kiv-tag-lib-mark-breadcrumbs {
      min-width: 0;
    }

    .above > button {
      flex: none;
    }
  `,
})
export class ProductListComponent {
  protected readonly viewModel = inject(ProductListViewModel);
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly hintKinds = markHintKinds;
}
