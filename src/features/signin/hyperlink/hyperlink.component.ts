/*
 * Shows a spinner while it opens the link given by the route parameters, which hold a locale and
 * an encoded hyperlink. It first takes this address out of the way back, then switches the locale,
 * then decodes the link and hands it to the hyperlink service. If one of the last steps fails, the
 * stored hyperlink is removed and the user ends up on the home screen with an error popup.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { ActivatedRoute, Params } from '@angular/router';
import { HyperlinkError } from '@core/hyperlinks/hyperlink-error';
import { decodeHyperlink } from '@core/hyperlinks/hyperlink.api';
import { LocaleSwitchService } from '@core/locale/locale-switch.service';
import { Locale } from '@core/locale/locale.api';
import { log } from '@core/log/logger';
import { StartFrameComponent } from '@navigation/layouts/start-frame.component';
import { LoginDependentHomeRouteService } from '@navigation/guards/login-dependent-home-route.service';
import { HyperlinkService } from '@navigation/hyperlinks/hyperlink.service';
import { LoginBackRouteService } from '@navigation/signin/login-back-route.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { SigninStore } from '../signin-store';

/** Opens the link of its address. */
@Component({
  selector: 'kiv-login-signin-lib-hyperlink-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatProgressSpinner, StartFrameComponent],
  template: `
    <kiv-start-frame>
      <mat-spinner diameter="64" aria-label="Loading" i18n-aria-label="@@login_signin_lib.loading" />
    </kiv-start-frame>
  `,
  styles: 'mat-spinner { margin: auto; }',
})
export class HyperlinkViewComponent {
  private readonly back = inject(LoginBackRouteService);
  private readonly localeSwitch = inject(LocaleSwitchService);
  private readonly hyperlinks = inject(HyperlinkService);
  private readonly store = inject(SigninStore);
  private readonly home = inject(LoginDependentHomeRouteService);
  private readonly errors = inject(ErrorNotificationService);

  constructor() {
    // Angular can keep this component when only the parameters change, so it subscribes to them
    // instead of reading a snapshot; a second link is then opened too.
    inject(ActivatedRoute)
      .params.pipe(takeUntilDestroyed())
      .subscribe((params) => void this.open(params));
  }

  private async open({ locale, hyperlink }: Params): Promise<void> {
    await this.back.doNotGoBackToCurrentState();
    try {
      // Comes before the link is opened, so that the screens it leads to start in the link's
      // language. It sits inside the try, so a failure over the locale is handled like a broken
      // link.
      this.localeSwitch.switchWithoutReload(Locale.fromJson(locale), false);
      await this.hyperlinks.openLink(decodeHyperlink(hyperlink));
    } catch (error) {
      log.error('cannot open the link of the address:', error);
      this.store.removeInvalidHyperlink();
      // Awaited, so that the popup is requested only after the navigation home is done.
      await this.home.goHome();
      const invalid = $localize`:@@login_signin_lib.login_password.error.hyperlink.invalid:Link invalid.`;
      // Only a HyperlinkError brings its own text to the user; other errors, such as a failed
      // decoding, get the general one and keep their details in the log.
      await this.errors.showErrorPopup(error instanceof HyperlinkError ? error.message : invalid);
    }
  }
}
