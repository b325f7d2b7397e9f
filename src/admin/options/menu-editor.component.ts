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
        Tickets, bookings and proposals for sessions are switched on by our support team: {{ supportEmail }}
      </p>
    }
  `,
  styleUrl: '../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuEditorComponent {
  protected readonly card = videoUnconferenceCard;
  protected readonly supportEmail = inject(ConfigService).supportEmail;
  /** They have a page with all features. */
  protected readonly mayEnable = inject(LoginService).isAdmin();
}
