/*
 * Composes the security page of the settings from three sections, stacked as password change,
 * blocked users and login history. The class holds no state and passes no inputs, so the sections
 * have to get their data themselves.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { BlockedUsersComponent } from './blocked-users.component';
import { ChangePasswordComponent } from './change-password.component';
import { LoginHistoryComponent } from './login-history.component';

@Component({
  selector: 'kiv-settings-lib-security-prefs-view',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [BlockedUsersComponent, ChangePasswordComponent, LoginHistoryComponent],
  template: `
    <kiv-settings-lib-change-password />
    <kiv-settings-lib-blocked-users />
    <kiv-settings-lib-login-history />
  `,
  styleUrl: '../settings-page.scss',
})
export class SecurityPrefsViewComponent {}
