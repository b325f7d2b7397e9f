import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CardFieldDirective } from '../../card/card-field.directive';
import { PeriodCollectionComponent } from '../../card/period-collection.component';
import { SettingsCardComponent } from '../../card/settings-card.component';
import { adminEvent } from '../../frame/admin-event';
import { networkingCards } from './meeting.cards';

/** When participants can meet each other. */
@Component({
  selector: 'kiv-org-admin-participant-meetings-lib-participant-meetings-settings-view',
  imports: [CardFieldDirective, PeriodCollectionComponent, ReactiveFormsModule, SettingsCardComponent],
  template: `
    @if (event(); as event) {
      @for (card of cards; track card) {
        <mv-settings-card [card]="card">
          <ng-template mvCardField="times" let-control let-hint="hint">
            <form-widget-lib-date-time-range-collection
              suggestedTimeModel="MEETING_SPOT"
              [emptyNote]="hint"
              [formControl]="control"
              [occurs]="event.occurs"
              [timezone]="event.timezone"
            />
          </ng-template>
        </mv-settings-card>
      }
    }
  `,
  styleUrl: '../../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NetworkingTimesPageComponent {
  protected readonly cards = networkingCards;
  protected readonly event = adminEvent();
}
