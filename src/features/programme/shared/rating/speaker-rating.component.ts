/*
 * Draws one speaker's rating from a ready-made state and turns a press on the stars into an event
 * for the parent. Nothing is saved or remembered here: the parent has to handle the event and pass
 * in a new state before the user's own stars change. The same state decides whether the stars
 * accept input, which value they show and whether the average appears beside them.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { LocaleService } from '@core/locale/locale.service';
import { FiveStarRatingComponent } from '@ui-kit/rating/five-star-rating.component';
import type { SpeakerRatingEvent, SpeakerRatingState } from './speaker-rating-state';

/** The stars of one speaker: the user's own rating, or the average if the user cannot rate. */
@Component({
  selector: 'kiv-rating-lib-speaker-rating',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FiveStarRatingComponent],
  template: `
    @let state = speakerRating();
    @if (!speakerName() && title()) {
      <strong>{{ title() }}</strong>
    }
    <kiv-rating-lib-five-star-rating
      [ariaLabel]="speakerName() ?? title()"
      [readonly]="!state.canRate"
      [value]="state.canRate ? state.own : (state.pub?.stars ?? 0)"
      (ratingChange)="choose($event)"
    />
    @if (state.pub; as pub) {
      <span>
        <ng-container i18n="@@rating_lib.speaker_rating.average">{pub.count, plural,
          =1 {{{ average() }} from one rating}
          other {{{ average() }} from {{ pub.count }} ratings}
        }</ng-container>
      </span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 var(--mv-2);
    }

    strong {
      margin-right: var(--mv-2);
      color: var(--mv-ink);
      font: var(--mv-label);
    }

    span {
      color: var(--mv-muted);
      font: var(--mv-caption);
    }
  `,
})
export class SpeakerRatingComponent {
  readonly speakerRating = input.required<SpeakerRatingState>();
  /** The speaker's name, if it is shown above the stars; the title is then omitted. */
  readonly speakerName = input<string>();
  /**
   * The parent must pass this on to whoever rates or registers.
   */
  readonly action = output<SpeakerRatingEvent>();

  /**
   * Built once, with the locale at creation. One decimal is forced, so 3.46 shows as 3.5 and 4 as
   * 4.0 in English.
   */
  private readonly tenths = new Intl.NumberFormat(inject(LocaleService).acceptLanguage(), {
    minimumFractionDigits: 1,
    maximumFractionDigits: 1,
  });

  /**
   * Empty when the user cannot rate, which also removes the heading from the template. An own
   * value of 0 counts as not yet rated.
   */
  protected readonly title = computed(() => {
    const { canRate, own } = this.speakerRating();
    if (!canRate) return '';
    return own
      ? $localize`:@@participant_lib.speaker_rating.own:My rating`
      : $localize`:@@participant_lib.speaker_rating.rate_speaker:Rate speaker`;
  });
  /**
   * The 0 is only a fallback for the type: the template reads this inside the block that needs
   * pub.
   */
  protected readonly average = computed(() => this.tenths.format(this.speakerRating().pub?.stars ?? 0));

  /**
   * A visitor's choice of stars is dropped, since the registration event has no room for it. The
   * visitor's id is tested first because the state carries an orgProfileId as well.
   */
  protected choose(stars: number): void {
    const { orgProfileId, orgAnonConfigId } = this.speakerRating();
    this.action.emit(orgAnonConfigId ? { type: 'REGISTER_ANON', orgAnonConfigId } : { type: 'RATE_SPEAKER', orgProfileId, stars });
  }
}
