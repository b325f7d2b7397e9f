/*
 * Shows a single settings card and, to users who are not administrators, a note below it about the
 * features that only the support team switches on, with the address to write to.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { LoginService } from '@core/session/login.service';
import { SettingsCardComponent } from '../card/settings-card.component';
import { videoUnconferenceCard } from './feature.cards';

@Component({
  selector: 'kiv-org-admin-config-lib-menu-editor-view',
  imports: [SettingsCardComponent],
  template: `
    <mv-settings-card [card]="card" />
    @if (!mayEnable) {
      <p i18n="@@org_admin.config_lib.more_features">
        Our support team switches on tickets, bookings and proposals for sessions, and sets whether the event takes place on site, online or
        both: {{ supportEmail }}
      </p>
    }
  `,
  styleUrl: '../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuEditorComponent {
  protected readonly card = videoUnconferenceCard;
  /**
   * This is read once, when the component is created, as is `isAdmin()` below; the note does not
   * follow later changes.
   */
  protected readonly supportEmail = inject(ConfigService).supportEmail;
  /** They have a page with all features. */
  protected readonly mayEnable = inject(LoginService).isAdmin();
}
