import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SettingsCardComponent } from '../card/settings-card.component';
import { videoUnconferenceCard } from './feature.cards';

@Component({
  selector: 'kiv-org-admin-config-lib-menu-editor-view',
  imports: [SettingsCardComponent],
  template: `<mv-settings-card [card]="card" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MenuEditorComponent {
  protected readonly card = videoUnconferenceCard;
}
