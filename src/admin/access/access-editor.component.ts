/*
 * Shows the settings of an event's access as a column of cards. The card with the access code does
 * not wait for the event; the other two are drawn once `event` has a value, and the one for
 * visitor links only if the event allows anonymous access. For the opening times and the links, a
 * template receives the form control from the card and binds it to a list or grid of its own,
 * which also gets the event.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { CardFieldDirective } from '../card/card-field.directive';
import { SettingsCardComponent } from '../card/settings-card.component';
import { adminEvent } from '../frame/admin-event';
import { accessCodeCard, accessTimesCard, visitorLinksCard } from './access.cards';
import { AccessTimesGridComponent } from './access-times-grid.component';
import { NonRegisteredAccessListComponent } from './non-registered-access-list.component';
import { VisitorLinksService } from './visitor-links.service';

/** How people get into the event, and when. */
@Component({
  selector: 'kiv-org-admin-config-lib-access-editor-view',
  imports: [AccessTimesGridComponent, CardFieldDirective, NonRegisteredAccessListComponent, ReactiveFormsModule, SettingsCardComponent],
  providers: [VisitorLinksService],
  template: `
    <mv-settings-card [card]="codeCard" />
    @if (event(); as event) {
      <mv-settings-card [card]="timesCard">
        <ng-template mvCardField="openingDate" let-control>
          <kiv-org-admin-config-lib-access-times-grid [formControl]="control" [event]="event" />
        </ng-template>
      </mv-settings-card>
      @if (event.isAnonymousAccessEnabled) {
        <mv-settings-card [card]="linksCard">
          <ng-template mvCardField="links" let-control>
            <kiv-org-admin-anon-access-lib-non-registered-access-list [formControl]="control" [event]="event" />
          </ng-template>
        </mv-settings-card>
      }
    }
  `,
  styleUrl: '../general/cards-page.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccessEditorComponent {
  protected readonly codeCard = accessCodeCard;
  protected readonly timesCard = accessTimesCard;
  protected readonly linksCard = visitorLinksCard;
  /**
   * A signal that the template reads, so the cards follow the event although change detection is
   * OnPush.
   */
  protected readonly event = adminEvent();
}
