/*
 * Connects the header to its view model: what the model emits goes down as the view, and what the
 * user does comes back up to its handler. The model is provided here, so it lives and ends with
 * this component.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { HeaderMainMenuComponent } from './header-main-menu.component';
import { HeaderMainMenuViewModel } from './header-main-menu.view-model';

/** The header above every screen on a desktop. */
@Component({
  selector: 'kiv-menu-lib-header-main-menu-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [HeaderMainMenuComponent],
  providers: [HeaderMainMenuViewModel],
  host: { role: 'banner' },
  template: `
    @if (view(); as view) {
      <kiv-menu-lib-header-main-menu [view]="view" (action)="viewModel.handle($event)" />
    }
  `,
})
export class HeaderMainMenuViewComponent {
  protected readonly viewModel = inject(HeaderMainMenuViewModel);
  /**
   * Undefined until the model first emits, and until then no header is drawn. The subscription
   * ends with the component.
   */
  protected readonly view = toSignal(this.viewModel.view);
}
