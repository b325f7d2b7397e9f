/*
 * Lays out the settings page for sessions from card definitions, in a fixed order: programme
 * views, sessions, details, seat credits and deadlines. Only the first card brings a template for
 * its field, which passes the value of the control to a component of its own and writes changes
 * back with setValue.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { CardFieldDirective } from '../card/card-field.directive';
import { SettingsCardComponent } from '../card/settings-card.component';
import { lectureFeatureCard, lectureFilesExpiryCard, lecturesCard, programDisplaysCard } from './lecture.cards';
import { ProgramDisplaysComponent } from './program-displays.component';
import { seatCreditsCard } from './seat-credits.card';

@Component({
  selector: 'kiv-org-admin-lecture-lib-lectures-settings-view',
  imports: [CardFieldDirective, ProgramDisplaysComponent, SettingsCardComponent],
  template: `
    <mv-settings-card [card]="displaysCard">
      <ng-template mvCardField="displays" let-control>
        <mv-program-displays [value]="control.value" (valueChange)="control.setValue($event)" />
      </ng-template>
    </mv-settings-card>
    @for (card of cards; track card) {
      <mv-settings-card [card]="card" />
    }
    <mv-settings-card [card]="creditsCard" />
    <mv-settings-card [card]="deadlinesCard" />
  `,
  styleUrl: '../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LecturesSettingsComponent {
  protected readonly displaysCard = programDisplaysCard;
  /**
   * These cards need no template of their own. They are constants of their module, so tracking
   * them by identity is stable.
   */
  protected readonly cards = [lecturesCard, lectureFeatureCard];
  protected readonly creditsCard = seatCreditsCard;
  protected readonly deadlinesCard = lectureFilesExpiryCard;
}
