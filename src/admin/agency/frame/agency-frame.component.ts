/*
 * Lays out the back office around the current page and hands each chosen menu item to the view
 * model. The same view fills the phone's menu bar, the bar of pages and the mobile header's title.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MenuBarComponent } from '@navigation/header/menu-bar.component';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { PageBarComponent } from '../../frame/page-bar.component';
import { PageComponent } from '../../frame/page.component';
import { useSmallOverlays } from '../../frame/small-overlays';
import { AgencyMenuViewModel } from './agency-menu.view-model';
import { leaveWithoutAgencyRights } from './agency-rights';

/** The pages of an agency. Phones, which have no sidebar, show its areas above them. */
@Component({
  selector: 'kiv-agency-lib-frame',
  imports: [MenuBarComponent, PageBarComponent, PageComponent],
  template: `
    @if (isPhone) {
      <nav i18n-aria-label="@@screens.admin" aria-label="Administration">
        <kiv-menu-lib-menu-bar [items]="view()?.areas ?? []" (action)="viewModel.handle($event)" />
      </nav>
    }
    <mv-admin-page-bar [menu]="view()" (action)="viewModel.handle($event)" />
    <mv-admin-page />
  `,
  styleUrl: '../../frame/pages.scss',
  host: { '[class.mv-console]': '!isPhone' },
  providers: [AgencyMenuViewModel],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AgencyFrameComponent {
  protected readonly viewModel = inject(AgencyMenuViewModel);
  /**
   * Undefined until the menu first emits, hence the fallbacks to an empty list and an empty title.
   */
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly isPhone = injectScreen().isPhone;

  constructor() {
    // Has to run in the constructor, as it injects services and ends its subscription with this
    // component.
    leaveWithoutAgencyRights();
    if (!this.isPhone) useSmallOverlays();
    // Passed as a function, so the title is read from the signal when the header asks and not
    // fixed now.
    showMobileHeader(() => ({ title: this.view()?.title ?? '', showGoBackButton: true }));
  }
}
