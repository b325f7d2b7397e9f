import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { NgUiUrlHandlingService } from '@navigation/routers/ng-ui-url-handling.service';
import { AccountDisabledComponent } from '@navigation/startup/account-disabled.component';
import { AccountDisabledService } from '@navigation/startup/account-disabled.service';
import { UIView } from '@uirouter/angular';

/**
 * The root: shows one of the two routers, or the notice that the account is disabled. Overlays for all screens (calls, chat windows, a
 * floating video) are added after them.
 */
@Component({
  selector: 'kiv-mivora-app',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AccountDisabledComponent, RouterOutlet, UIView],
  template: `
    @if (accountDisabled.isLocked()) {
      <kiv-account-disabled />
    } @else if (urls.isNgRoute()) {
      <router-outlet />
    } @else {
      <ui-view />
    }
  `,
})
export class RootComponent {
  protected readonly accountDisabled = inject(AccountDisabledService);
  protected readonly urls = inject(NgUiUrlHandlingService);
}
