import { ChangeDetectionStrategy, Component, effect, inject } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { NgUiUrlHandlingService } from '@navigation/routers/ng-ui-url-handling.service';
import { AccountDisabledComponent } from '@navigation/startup/account-disabled.component';
import { AccountDisabledService } from '@navigation/startup/account-disabled.service';
import { AvOverlayFloatingComponent } from '@ui-kit/av-overlay/av-overlay-floating.component';
import { AvOverlayService } from '@ui-kit/av-overlay/av-overlay.service';
import { UIView } from '@uirouter/angular';

/**
 * The root: shows one of the two routers, or the notice that the account is disabled. Overlays for all screens (calls, chat windows, the
 * floating video) come after them.
 */
@Component({
  selector: 'kiv-mivora-app',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AccountDisabledComponent, AvOverlayFloatingComponent, RouterOutlet, UIView],
  template: `
    @if (accountDisabled.isLocked()) {
      @defer {
        <kiv-account-disabled />
      }
    } @else if (urls.isNgRoute()) {
      <router-outlet />
    } @else {
      <ui-view />
    }
    @defer (when video.view()) {
      <kiv-av-overlay-floating />
    }
  `,
})
export class RootComponent {
  protected readonly accountDisabled = inject(AccountDisabledService);
  protected readonly urls = inject(NgUiUrlHandlingService);
  protected readonly video = inject(AvOverlayService);

  constructor() {
    // No video plays on beside the login, or for a disabled account.
    effect(() => {
      if (this.urls.isNgRoute() || this.accountDisabled.isLocked()) this.video.stop();
    });
  }
}
