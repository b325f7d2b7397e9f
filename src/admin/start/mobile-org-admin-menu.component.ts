/*
 * Puts together the first page of the console on a phone from two view models: one for the count
 * of participants with its day buttons, one for the menu areas. They are provided by the component
 * itself, so they live and end with the page. The constructor sets the header.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { showMobileHeader } from '@navigation/mobile/show-mobile-header';
import { TilesDirective } from '@ui-kit/layout/tiles.directive';
import { DayButtonsComponent } from '../check-in/day/day-buttons.component';
import { EventDayViewModel } from '../check-in/day/event-day.view-model';
import { ConsoleMenuViewModel } from '../frame/console-menu.view-model';
import { MobileOrgAdminMenuViewModel } from './mobile-org-admin-menu.view-model';

/** The console's first page on a phone: how many participants are on site, and the areas of the console. */
@Component({
  selector: 'kiv-org-admin-menu-lib-mobile-org-admin-menu',
  imports: [DayButtonsComponent, MatIcon, TilesDirective],
  templateUrl: './mobile-org-admin-menu.component.html',
  styleUrl: './mobile-org-admin-menu.component.scss',
  providers: [ConsoleMenuViewModel, EventDayViewModel, MobileOrgAdminMenuViewModel],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MobileOrgAdminMenuComponent {
  protected readonly menu = inject(ConsoleMenuViewModel);
  protected readonly viewModel = inject(MobileOrgAdminMenuViewModel);
  /**
   * Undefined until the view model first emits.
   */
  protected readonly view = toSignal(this.viewModel.view);
  protected readonly areas = toSignal(this.menu.view);

  constructor() {
    const title = $localize`:@@org_admin_mobile_menu.event_administration:Event Administration`;
    // Called in the constructor, where Angular still allows injection. The title is read once
    // above, and the function gives the header its current settings.
    showMobileHeader(() => ({ title, showGoBackButton: true }));
  }
}
