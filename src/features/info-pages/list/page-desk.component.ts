import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ContentContainerComponent } from '@ui-kit/layout/content-container.component';
import { showFromTop } from '@ui-kit/layout/show-from-top';
import { SidebarContainerComponent } from '@ui-kit/layout/sidebar-container.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { PageDetailComponent } from '../detail/page-detail.component';
import { PageListViewModel } from './page-list.view-model';
import { PageRowsComponent } from './page-rows.component';

/** The info pages of one tab on a desktop: their list beside the open one. It is kept when the user switches pages. */
@Component({
  selector: 'kiv-page-lib-page-desk',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ContentContainerComponent,
    EmptyStateComponent,
    MatButton,
    MatIcon,
    PageDetailComponent,
    PageRowsComponent,
    SidebarContainerComponent,
  ],
  providers: [PageListViewModel],
  templateUrl: './page-desk.component.html',
  styleUrl: './page-desk.component.scss',
})
export class PageDeskComponent {
  protected readonly viewModel = inject(PageListViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  private readonly page = viewChild(ContentContainerComponent);
  private readonly list = viewChild(SidebarContainerComponent);

  constructor() {
    showFromTop(
      () => this.view()?.selected,
      () => this.page()?.element,
      this.list,
    );
  }
}
