import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SettingsCardComponent } from '../card/settings-card.component';
import { lectureFeatureCard, lectureFilesExpiryCard, lecturesCard } from './lecture.cards';

@Component({
  selector: 'kiv-org-admin-lecture-lib-lectures-settings-view',
  imports: [SettingsCardComponent],
  template: `
    @for (card of cards; track card) {
      <mv-settings-card [card]="card" />
    }
  `,
  styleUrl: '../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LecturesSettingsComponent {
  protected readonly cards = [lecturesCard, lectureFeatureCard, lectureFilesExpiryCard];
}
