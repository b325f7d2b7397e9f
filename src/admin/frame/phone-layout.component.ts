/*
 * Frames the console's pages on a phone. One menu view model, provided here, feeds the page bar
 * and the title in the phone's header, and it receives the items chosen in the bar. The
 * constructor also does what the sidebar's components do on desktops: it registers the icons and
 * watches the user's rights.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { registerConsoleIcons } from './console-icons';
import { ConsoleMenuViewModel } from './console-menu.view-model';
import { leaveWithoutRights } from './console-rights';
import { PageBarComponent } from './page-bar.component';
import { PageComponent } from './page.component';

/** The pages of the console on a phone. */
@Component({
  selector: 'kiv-org-admin-menu-lib-phone-layout',
  imports: [PageBarComponent, PageComponent],
  template: `
    <mv-admin-page-bar [menu]="view()" (action)="viewModel.handle($event)" />
    <mv-admin-page />
  `,
  styleUrl: './pages.scss',
  providers: [ConsoleMenuViewModel],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PhoneLayoutComponent {
  protected readonly viewModel = inject(ConsoleMenuViewModel);
  private readonly history = inject(HistoryRouteService);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    // Phones have no console sidebar, which registers the icons on desktops.
    registerConsoleIcons();
    leaveWithoutRights();
    // The start page, which is in no area, has a header of its own.
    showMobileHeader(
      () => {
        // The signal is undefined until the view model emits. No header is described until there
        // is a title.
        const title = this.view()?.title;
        return title ? { title, showGoBackButton: true, backEvent: 'BACK' } : undefined;
      },
      () => void this.history.back(() => this.viewModel.handle('MOBILE_ORG_ADMIN_MENU')),
    );
  }
}
