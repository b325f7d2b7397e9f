/*
 * Draws the phone's header from one view object: the space for the status bar, the style of that
 * bar, the header bar and the drawer with the user menu. Presses, choices in the menu and the
 * closing of the drawer all go to `handle` of the view model, which changes its state and so leads
 * to a new view. The user menu is deferred until the drawer first opens, with its code prefetched
 * after five seconds.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SafeAreaComponent } from '@ui-kit/phone/safe-area.component';
import { StatusBarComponent } from '@ui-kit/phone/status-bar.component';
import { MenuLoadingComponent } from '../menu/menu-loading.component';
import { UserMenuComponent } from '../user-menu/user-menu.component';
import { HeaderBarComponent } from './header-bar.component';
import { MobileHeaderViewModel } from './mobile-header.view-model';
import { PortalDrawerComponent } from './portal-drawer.component';

/** The top of the frame on a phone, as the screen has described it with `showMobileHeader`. */
@Component({
  selector: 'mobile-lib-header',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [HeaderBarComponent, MenuLoadingComponent, PortalDrawerComponent, SafeAreaComponent, StatusBarComponent, UserMenuComponent],
  providers: [MobileHeaderViewModel],
  template: `
    <kiv-status-bar-lib-safe-area side="top" />
    @if (view(); as view) {
      <kiv-status-bar-lib-ios-layout [bar]="view.statusBar" />
      <mobile-lib-header-bar [view]="view.bar" (action)="viewModel.handle($event)"><ng-content /></mobile-lib-header-bar>
      <mobile-lib-portal-drawer [isOpen]="view.isMenuOpen" (closed)="viewModel.handle({ type: 'CLOSE_MENU' })">
        @defer (when view.isMenuOpen; prefetch on timer(5s)) {
          <kiv-user-menu-lib-container (chosen)="viewModel.handle({ type: 'CLOSE_MENU' })" />
        } @loading (after 300ms) {
          <kiv-menu-loading />
        }
      </mobile-lib-portal-drawer>
    }
  `,
  styles: `
    :host {
      flex: none;
      background: var(--mv-sheet);
    }

    :host(.on-field) {
      background: var(--mv-field);
    }

    kiv-user-menu-lib-container {
      flex: 1;
      box-sizing: border-box;
      width: auto;
      padding: var(--mv-3) var(--mv-1) var(--mv-2);
    }

    kiv-menu-loading {
      margin: var(--mv-2);
    }
  `,
  host: { role: 'banner', '[class.on-field]': 'view()?.bar?.backgroundStyle === "FIELD"' },
})
export class MobileHeaderComponent {
  /**
   * Provided by this component, so the open or closed state of the menu belongs to this header and
   * ends with it.
   */
  protected readonly viewModel = inject(MobileHeaderViewModel);
  protected readonly view = toSignal(this.viewModel.view);
}
