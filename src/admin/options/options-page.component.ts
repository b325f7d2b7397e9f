/*
 * Lists the settings cards of one event, all rendered by the same component from their
 * declarations, and adds two YAML downloads and the active users below. The event is read here
 * only for the heading of a closed event. The block of active users is deferred until its
 * placeholder scrolls into view.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OrgArchiveFileDownloadService } from '@ui-kit/file-transfer/org-archive-file-download.service';
import { SettingsCardComponent } from '../card/settings-card.component';
import { adminEvent } from '../frame/admin-event';
import { adminOrgId } from '../frame/admin-org-id';
import { DownloadButtonComponent } from '../table/download-button.component';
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
  imports: [ActiveUsersComponent, DownloadButtonComponent, SettingsCardComponent],
  template: `
    @if (event()?.isDisabled) {
      <h2 i18n="@@config_lib.options.event_closed">Event closed, accessible for event admins</h2>
    }
    @for (card of cards; track card) {
      <mv-settings-card [card]="card" />
    }
    <div class="downloads">
      <mv-download-button [download]="downloadEvent">
        <ng-container i18n="@@config_lib.options.event_yaml">Event as YAML</ng-container>
      </mv-download-button>
      <mv-download-button [download]="downloadSponsors">
        <ng-container i18n="@@config_lib.options.sponsors_yaml">Sponsors as YAML</ng-container>
      </mv-download-button>
    </div>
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

    .downloads {
      display: flex;
      flex-wrap: wrap;
      gap: var(--mv-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OptionsPageComponent {
  private readonly archives = inject(OrgArchiveFileDownloadService);
  private readonly orgId = adminOrgId();

  /**
   * The template reads it with `?.`, so the heading is simply absent as long as there is no event.
   */
  protected readonly event = adminEvent();
  /**
   * The button receives the function itself, so nothing is downloaded until it is called. An arrow
   * function keeps `this`, which a method passed in this way would lose.
   */
  protected readonly downloadEvent = () => this.archives.downloadOrgYaml(this.orgId);
  protected readonly downloadSponsors = () => this.archives.downloadOrgVendorYaml(this.orgId);
  /**
   * The order here is the order on the page. The entries are constants, so `track card` finds the
   * same objects at each check and keeps their components.
   */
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
