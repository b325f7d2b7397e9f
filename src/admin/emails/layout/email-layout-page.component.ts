import { ChangeDetectionStrategy, Component } from '@angular/core';
import { CardFieldDirective } from '../../card/card-field.directive';
import { SettingsCardComponent } from '../../card/settings-card.component';
import { adminEvent } from '../../frame/admin-event';
import { emailLayoutCard } from '../branding/email-branding.cards';
import { LayoutPreviewComponent } from './layout-preview.component';

/** How the e-mails of the event look. */
@Component({
  selector: 'kiv-org-admin-email-layout-view',
  imports: [CardFieldDirective, LayoutPreviewComponent, SettingsCardComponent],
  template: `
    <mv-settings-card [card]="card">
      <ng-template mvCardField="preview" let-values="values">
        @if (event(); as event) {
          <mv-email-layout-preview [event]="event" [layout]="$any(values)" />
        }
      </ng-template>
    </mv-settings-card>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailLayoutPageComponent {
  protected readonly card = emailLayoutCard;
  protected readonly event = adminEvent();
}
