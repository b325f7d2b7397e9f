/*
 * Renders the ratings of a proposal as rows of a person and their stars, or the state that stands
 * in for them. It fetches nothing itself: the parent passes the rows in, and clicks go out as
 * events for the view model of the page.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { Absence } from '@core/store/absence';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import { FiveStarRatingComponent } from '@ui-kit/rating/five-star-rating.component';
import type { ProposalPageEvent, RatingRow } from './proposal-page.view-model';

/** Who has rated a proposal, and how. */
@Component({
  selector: 'mv-proposal-ratings',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FiveStarRatingComponent, LoadErrorComponent, PersonComponent],
  template: `
    @let rows = ratings();
    @if (typeof rows !== 'string') {
      <p role="status">
        <ng-container i18n="@@proposal_lib.ratings.count">{rows.length, plural,
          =0 {Nobody has rated it yet}
          =1 {1 rating}
          other {{{ rows.length }} ratings}
        }</ng-container>
      </p>
      @for (row of rows; track row.orgProfileId) {
        <div class="row">
          <button type="button" (click)="action.emit({ type: 'PERSON', action: { type: 'OPEN', orgProfileId: row.orgProfileId } })">
            <mv-person [person]="row.person" />
          </button>
          <kiv-rating-lib-five-star-rating [readonly]="true" [value]="row.stars" />
        </div>
      }
    } @else if (rows === 'LOADING') {
      @for (bone of [1, 2, 3]; track bone) {
        <div class="row"><mv-person /></div>
      }
    } @else if (rows === 'FORBIDDEN') {
      <p i18n="@@proposal_lib.ratings.forbidden">Only the organisers see who has rated it.</p>
    } @else {
      <mv-load-error (retry)="action.emit({ type: 'RETRY_RATINGS' })">
        <ng-container i18n="@@proposal_lib.ratings.failed">The ratings could not be loaded.</ng-container>
      </mv-load-error>
    }
  `,
  styles: `
    @use '../../../ui-kit/people/person-row';

    :host {
      display: block;
    }

    p {
      color: var(--mv-muted);
    }

    .row {
      @include person-row.row;
    }

    button {
      @include person-row.button;
    }
  `,
})
export class ProposalRatingsComponent {
  /**
   * An array means the ratings were read, and an empty one says that nobody has rated yet. A
   * string is a state: LOADING shows three placeholder rows and FORBIDDEN an explanation, while
   * any other ends up as an error with a retry, so a new kind of absence would too. Rows are
   * tracked by `orgProfileId`, which should therefore occur once per list.
   */
  readonly ratings = input.required<readonly RatingRow[] | Absence>();
  /**
   * A click on a person sends the id of the row, so it works before the profile has loaded.
   */
  readonly action = output<ProposalPageEvent>();
}
