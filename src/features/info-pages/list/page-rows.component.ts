import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { FavoritesToggleComponent } from '@ui-kit/directory/favorites-toggle.component';
import { FavoriteMemoComponent } from '@ui-kit/favorites/favorite-memo.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import type { PageListEvent, PageListView } from './page-list.view-model';

/** The info pages to choose from. */
@Component({
  selector: 'kiv-page-lib-page-sidebar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmptyStateComponent, FavoriteMemoComponent, FavoritesToggleComponent, LoadErrorComponent],
  templateUrl: './page-rows.component.html',
  styleUrl: './page-rows.component.scss',
})
export class PageRowsComponent {
  readonly view = input.required<PageListView>();
  readonly action = output<PageListEvent>();

  protected readonly isPhone = inject(DeviceDetectService).isPhone;
}
