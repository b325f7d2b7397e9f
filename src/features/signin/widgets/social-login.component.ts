import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { FormControl } from '@angular/forms';
import { MatIcon } from '@angular/material/icon';
import { LoginVia } from '@core/session/login-via.api';
import { OAuthLoginService } from '@core/session/o-auth-login.service';
import { filter, map, startWith, switchMap } from 'rxjs';
import { SigninStore } from '../signin-store';

const providers = [
  { loginVia: LoginVia.APPLE, icon: 'kiv-provider-apple' },
  { loginVia: LoginVia.LINKEDIN, icon: 'kiv-provider-linkedin' },
  { loginVia: LoginVia.GOOGLE, icon: 'kiv-provider-google' },
  { loginVia: LoginVia.MSGRAPH2, icon: 'kiv-provider-microsoft' },
  { loginVia: LoginVia.FACEBOOK, icon: 'kiv-provider-facebook' },
];

/** The external login providers. Marks those used by the account of the e-mail address being typed. */
@Component({
  selector: 'kiv-social-login',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  templateUrl: './social-login.component.html',
  styleUrl: './social-login.component.scss',
})
export class SocialLoginComponent {
  readonly email = input.required<FormControl<string>>();

  private readonly store = inject(SigninStore);
  private readonly oAuth = inject(OAuthLoginService);

  protected readonly providers = providers.map((it) => ({ ...it, label: labelOf(this.oAuth.providers.get(it.loginVia)?.name) }));
  protected readonly used = toSignal(
    this.store.authInfo.pipe(
      map((info) => (info?.isRegistered ? [info.loginVia, ...info.providerLoginVia].map((it) => LoginVia.fromJson(it)) : [])),
    ),
    { initialValue: [] },
  );

  constructor() {
    toObservable(this.email)
      .pipe(
        switchMap((control) =>
          control.valueChanges.pipe(
            startWith(control.value),
            filter(() => control.valid),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((email) => this.store.authInfoEmail(email));
  }

  protected login(loginVia: LoginVia): void {
    void this.oAuth.loginVia(loginVia, undefined, this.store.currentUser.hyperlink);
  }
}

function labelOf(name?: string): string {
  return $localize`:@@login_widget_lib.social_login.log_in_with:Log in with ${name}:provider:`;
}
