import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import type { PageListEvent, PageListView } from './page-list.view-model';

/** The info pages to choose from. */
@Component({
  selector: 'kiv-page-lib-page-sidebar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LoadErrorComponent],
  templateUrl: './page-rows.component.html',
  styleUrl: './page-rows.component.scss',
})
export class PageRowsComponent {
  readonly view = input.required<PageListView>();
  readonly action = output<PageListEvent>();
}
