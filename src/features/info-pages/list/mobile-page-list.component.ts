import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { PageListViewModel } from './page-list.view-model';
import { PageRowsComponent } from './page-rows.component';

/** The info pages of one tab, on a phone. */
@Component({
  selector: 'kiv-page-lib-mobile-list-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmptyStateComponent, PageRowsComponent],
  providers: [PageListViewModel],
  template: `
    @if (view(); as view) {
      <kiv-page-lib-page-sidebar class="phone" [view]="view" (action)="viewModel.handle($event)" />
      @if (view.empty; as empty) {
        <mv-empty-state [heading]="empty.heading" [text]="empty.text" />
      }
    }
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
      overflow: hidden auto;
      background: var(--mv-sheet);
    }
  `,
})
export class MobilePageListComponent {
  protected readonly viewModel = inject(PageListViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    showMobileHeader(
      () => this.view()?.header,
      (event) => this.viewModel.handle(event),
    );
  }
}
