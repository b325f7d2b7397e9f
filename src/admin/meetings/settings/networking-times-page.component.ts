/*
 * Shows the two networking cards once the event is known, each with an editor for its times. Under
 * the editor, a note says that meetings of this sort are switched off, unless networking tables
 * are enabled, in which case no note appears. If meetings on site are on but the event has no
 * spots, the card on site links to the page where they are added. The two notes exclude each
 * other.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { SpotService } from '@repositories/spot/spot.service';
import { CardFieldDirective } from '../../card/card-field.directive';
import { PeriodCollectionComponent } from '../../card/period-collection.component';
import { SettingsCardComponent } from '../../card/settings-card.component';
import { adminEvent } from '../../frame/admin-event';
import { adminOrgId } from '../../frame/admin-org-id';
import { PageLinkDirective } from '../../frame/page-link.directive';
import { networkingCards } from './meeting.cards';

/** When participants can meet each other. */
@Component({
  selector: 'kiv-org-admin-participant-meetings-lib-participant-meetings-settings-view',
  imports: [CardFieldDirective, PageLinkDirective, PeriodCollectionComponent, ReactiveFormsModule, SettingsCardComponent],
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
            @if (!(card === onSite ? event.isSpotEnabled : event.isPhoneSpotEnabled)) {
              @if (!event.isVipSpotEnabled) {
                <p i18n="@@org_admin.networking.off">
                  These meetings are switched off in this event. The times apply once they are switched on.
                </p>
              }
            } @else if (card === onSite && hasNoSpots()) {
              <p i18n="@@org_admin.networking.no_spots">
                Participants also need a place to meet, and the event has none yet. <a mvPageLink="MEETING_SPOTS">Add meeting spots</a>
              </p>
            }
          </ng-template>
        </mv-settings-card>
      }
    }
  `,
  styleUrl: '../../general/cards-page.scss',
  styles: 'p { margin: var(--mv-3) 0 0; }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NetworkingTimesPageComponent {
  protected readonly cards = networkingCards;
  protected readonly event = adminEvent();
  /**
   * The template compares each card with this one by identity to choose between the flags for on
   * site and video calls, so it must be the same object as in `cards`.
   */
  protected readonly onSite = networkingCards[0];
  /**
   * Undefined until the list first emits. `toSignal` also ends the subscription together with the
   * component.
   */
  private readonly spots = toSignal(inject(SpotService).list(adminOrgId(), true));
  /**
   * An empty array counts only once the list is complete. While it loads, or if it cannot be read,
   * the page does not claim that there are no spots.
   */
  protected readonly hasNoSpots = computed(() => this.spots()?.status === 'COMPLETE' && !this.spots()?.array.length);
}
