import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SettingsCardComponent } from '../card/settings-card.component';
import { adminEvent } from '../frame/admin-event';
import { ActiveUsersComponent } from './active-users/active-users.component';
import {
  anonymousAccessCard,
  colorSchemeCard,
  mapCard,
  networkCard,
  postsCard,
  productsCard,
  publicEventCard,
  videoCallCard,
} from './feature.cards';
import { generalFeaturesCard } from './general-features.card';

/** Where platform administrators decide what an event can do. */
@Component({
  selector: 'kiv-org-admin-config-lib-options-view',
  imports: [ActiveUsersComponent, SettingsCardComponent],
  template: `
    @if (event()?.isDisabled) {
      <h2 i18n="@@config_lib.options.event_closed">Event closed, accessible for event admins</h2>
    }
    @for (card of cards; track card) {
      <mv-settings-card [card]="card" />
    }
    @defer (on viewport) {
      <mv-active-users />
    } @placeholder {
      <div class="mv-bone"></div>
    }
  `,
  styleUrl: '../general/cards-page.scss',
  styles: `
    h2 {
      color: var(--mv-ink);
      font: var(--mv-title-m);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionsPageComponent {
  protected readonly event = adminEvent();
  protected readonly cards = [
    generalFeaturesCard,
    productsCard,
    postsCard,
    networkCard,
    videoCallCard,
    mapCard,
    colorSchemeCard,
    publicEventCard,
    anonymousAccessCard,
  ];
}
