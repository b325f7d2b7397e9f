/*
 * Shows when the user has logged in and marks the session in use. It takes the finished rows from
 * its view model as a signal and adds no logic of its own.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { LoginHistoryViewModel } from './login-history.view-model';

/**
 * Rows are tracked by position because they carry no id. Until the account is loaded, logins is
 * undefined and the list stays empty.
 */
@Component({
  selector: 'kiv-settings-lib-login-history',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TagComponent],
  providers: [LoginHistoryViewModel],
  template: `
    <section>
      <h2 i18n="@@settings_lib.settings.security_prefs.logins">Login history</h2>
      <p class="hint" i18n="@@settings_lib.settings.security_prefs.logins_hint">
        If you do not recognise one of these, change your password.
      </p>
      <ul>
        @for (login of view()?.logins; track $index) {
          <li class="row">
            {{ login.time }}
            @if (login.isCurrent) {
              <mv-tag tone="tint" i18n="@@settings_lib.settings.security_prefs.current_login">This device</mv-tag>
            }
          </li>
        }
      </ul>
    </section>
  `,
  styleUrl: '../settings-page.scss',
})
export class LoginHistoryComponent {
  protected readonly view = toSignal(inject(LoginHistoryViewModel).view);
}
