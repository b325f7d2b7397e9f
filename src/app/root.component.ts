import { ChangeDetectionStrategy, Component, effect, inject, signal } from '@angular/core';
import { followPressedCode } from '@core/lazy-load/joined-build';
import { NavigationService } from '@navigation/router/navigation.service';
import { AccountDisabledComponent } from '@navigation/startup/account-disabled.component';
import { AccountDisabledService } from '@navigation/startup/account-disabled.service';
import { AvOverlayFloatingComponent } from '@ui-kit/av-overlay/av-overlay-floating.component';
import { AvOverlayService } from '@ui-kit/av-overlay/av-overlay.service';
import { UIView } from '@uirouter/angular';

/**
 * The root: shows the screen, or the notice that the account is disabled. Overlays for all screens (calls, chat windows, the
 * floating video) come after them.
 */
@Component({
  selector: 'kiv-mivora-app',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [AccountDisabledComponent, AvOverlayFloatingComponent, UIView],
  template: `
    <div aria-live="polite">
      @if (isFetching()) {
        <div class="mv-coming"><span class="cdk-visually-hidden" i18n="@@login_signin_lib.loading">Loading</span></div>
      }
    </div>
    @if (accountDisabled.isShutOut()) {
      @defer {
        <kiv-account-disabled />
      }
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
  private readonly navigation = inject(NavigationService);
  protected readonly video = inject(AvOverlayService);
  protected readonly isFetching = signal(false);

  constructor() {
    followPressedCode((isFetching) => this.isFetching.set(isFetching));
    // No video plays on beside the login, or for a disabled account.
    effect(() => {
      if (this.navigation.isPlain() || this.accountDisabled.isLocked()) this.video.stop();
    });
  }
}
