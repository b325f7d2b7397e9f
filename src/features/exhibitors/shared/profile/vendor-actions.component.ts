/*
 * Shows the buttons of an exhibitor's header and reports clicks on its own buttons and stars
 * through a single output, without changing any data itself. Which buttons exist is mostly decided
 * beforehand: an optional part of the view that is undefined has no button, and only the switch to
 * the participant view depends on the audience. Requests for information, stars and ratings share
 * one rule: when their part of the view carries an orgAnonConfigId, the click asks for
 * registration instead of the action. Meeting buttons and external links are left to their own
 * component and directive.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { log } from '@core/log/logger';
import { ExternalLinkDirective } from '@core/links/external-link.directive';
import { MeetingButtonsComponent } from '@features/booth-meetings/shared/request/meeting-buttons.component';
import { FiveStarRatingComponent } from '@ui-kit/rating/five-star-rating.component';
import type { VendorDisplayAudience, VendorDisplayEvent, VendorHeaderView } from './vendor-display-view';

/** What the user can do with an exhibitor, as buttons in a row. */
@Component({
  selector: 'kiv-vendor-display-lib-actions',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ExternalLinkDirective, FiveStarRatingComponent, MatButton, MatIcon, MeetingButtonsComponent],
  template: `
    @let header = view();
    @if (header.hasMeetings) {
      <mv-meeting-buttons [orgVendorId]="header.orgVendorId" [isSimulated]="audience() === 'SIMULATE_PARTICIPANT'" />
    }
    @if (header.leadListJoin; as join) {
      <button
        type="button"
        [matButton]="join.isInLeadList ? 'tonal' : 'filled'"
        title="A staff member will contact you after the event for further details"
        i18n-title="@@vendor_detail_lib.lead_list_button.help"
        (click)="requestInformation($event)"
      >
        @if (join.isInLeadList) {
          <mat-icon svgIcon="kiv-check" />
        }
        @if (join.isInLeadList) {
          <ng-container i18n="@@vendor_detail_lib.lead_list_button.yes">You have requested further information</ng-container>
        } @else {
          <ng-container i18n="@@vendor_detail_lib.lead_list_button.no">Request more information</ng-container>
        }
      </button>
    }
    @if (header.leadListDownload; as download) {
      <button matButton="outlined" type="button" (click)="action.emit({ type: 'LEAD_LIST_DOWNLOAD', ...download })">
        <mat-icon svgIcon="kiv-download" />
        <ng-container i18n="@@vendor_detail_lib.lead_list_button.download">Download lead list</ng-container>
      </button>
    }
    @if (header.vipSpotApply; as vipSpot) {
      <button matButton="outlined" type="button" (click)="action.emit({ type: 'VIP_SPOT_APPLY', vipSpot })">
        <mat-icon svgIcon="kiv-meeting" />{{ vipSpot.label }}
      </button>
    }
    @if (header.rating; as rating) {
      <button matButton="outlined" type="button" (click)="rate()">
        @if (rating.spent === undefined) {
          <ng-container i18n="@@vendor_detail_lib.rating_button.new">Spend {{ rating.unit }}</ng-container>
        } @else {
          <ng-container i18n="@@vendor_detail_lib.rating_button.used">You spent {{ rating.spent }} {{ rating.unit }}</ng-container>
        }
      </button>
    }
    @if (header.stars; as stars) {
      <!-- The title changes with the first star, and must not move the stars away from the mouse. -->
      <div class="stars">
        <kiv-rating-lib-five-star-rating [ariaLabel]="starsTitle()" [value]="stars.own" (ratingChange)="giveStars($event)" />
        <strong>{{ starsTitle() }}</strong>
      </div>
    }
    @if (audience() === 'ADMIN') {
      <button matButton="outlined" type="button" (click)="action.emit({ type: 'DISPLAY_AUDIENCE', audience: 'SIMULATE_PARTICIPANT' })">
        <mat-icon svgIcon="kiv-visibility" />
        <ng-container i18n="@@vendor_detail_lib.admin_preview.admin.button">Switch to participant view</ng-container>
      </button>
    }
    @for (button of header.buttons; track $index) {
      <a matButton="outlined" [kivDeviceLibExternalLink]="button.url">{{ button.label }}</a>
    }
  `,
  host: { '[class.row]': 'isRow()' },
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--mv-2);
    }

    :host(.row) {
      flex: 1;
      flex-wrap: nowrap;
    }

    .stars {
      display: flex;
      flex: none;
      align-items: center;
      gap: var(--mv-1);
      margin-inline-end: var(--mv-2);
    }

    strong {
      font: var(--mv-label);
    }

    :host-context(.is-phone) {
      --mat-button-outlined-container-height: 44px;
      --mat-button-filled-container-height: 44px;
      --mat-button-tonal-container-height: 44px;

      button,
      a {
        flex: 1 0 auto;
      }
    }
  `,
})
export class VendorActionsComponent {
  /**
   * The host has to pass a new view after an action has taken effect; with OnPush and no state
   * kept here, the buttons change only through the inputs.
   */
  readonly view = input.required<VendorHeaderView>();
  /**
   * ADMIN adds the button for the preview, and SIMULATE_PARTICIPANT makes the meeting buttons
   * simulated.
   */
  readonly audience = input.required<VendorDisplayAudience>();
  /** In one row, which its host can scroll. */
  readonly isRow = input(false, { transform: booleanAttribute });
  readonly action = output<VendorDisplayEvent>();

  /**
   * No stars and 0 stars both read 'Rate partner'; from the first star on it is 'My rating'. The
   * text also serves as the label for screen readers.
   */
  protected readonly starsTitle = computed(() =>
    this.view().stars?.own
      ? $localize`:@@participant_lib.speaker_rating.own:My rating`
      : $localize`:@@vendor_detail_lib.rating_button.stars:Rate partner`,
  );

  /** A request stays, unless the Shift key is held. */
  protected requestInformation({ shiftKey }: MouseEvent): void {
    const { orgVendorId, leadListJoin } = this.view();
    // The defaults cover a view without leadListJoin, though the button that leads here is only
    // rendered with it.
    const { isInLeadList = false, orgAnonConfigId } = leadListJoin ?? {};
    // Registration comes first, since a visitor without an account cannot be put on the list.
    // After that, a plain click on an existing request is only logged, while with Shift it emits
    // isInLeadList false, which withdraws the request. Without a request, either click emits true.
    if (orgAnonConfigId) this.action.emit({ type: 'REGISTER_ANON', orgAnonConfigId });
    else if (isInLeadList && !shiftKey) log.debug('you already requested more information');
    else this.action.emit({ type: 'LEAD_LIST', orgVendorId, isInLeadList: !isInLeadList });
  }

  protected giveStars(stars: number): void {
    // The inner default keeps the destructuring from failing when the view has no stars;
    // orgAnonConfigId is then undefined.
    const { orgVendorId, stars: { orgAnonConfigId } = {} } = this.view();
    // The chosen number is not carried over to registration, so a visitor has to give the stars
    // again afterwards.
    this.action.emit(orgAnonConfigId ? { type: 'REGISTER_ANON', orgAnonConfigId } : { type: 'STARS', orgVendorId, stars });
  }

  protected rate(): void {
    const { orgVendorId, rating } = this.view();
    const orgAnonConfigId = rating?.orgAnonConfigId;
    // Unlike STARS, this event has no amount: it only says that the user wants to rate, and
    // whoever handles it has to find out how much is spent.
    this.action.emit(orgAnonConfigId ? { type: 'REGISTER_ANON', orgAnonConfigId } : { type: 'RATING', orgVendorId });
  }
}
