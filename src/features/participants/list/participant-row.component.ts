/*
 * Draws a person as a row with two separate targets, a large button that opens the profile and the
 * star beside it, and reports both through `action`. The row stores no favourite: the star follows
 * the context, which the list passes down again after a change. Score and star wait until the row
 * is complete, while name, photo and company show at once.
 */
import { ChangeDetectionStrategy, Component, input, linkedSignal, output } from '@angular/core';
import { percentText } from '@core/locale/number-text';
import { GaugeCircleComponent } from '@ui-kit/charts/gauge-circle.component';
import { FavoriteButtonComponent } from '@ui-kit/controls/favorite-button.component';
import { MarkedTextComponent } from '@ui-kit/marked-text/marked-text.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import type { FoundPerson } from '../data/participant-search.service';
import type { CardContext, ParticipantCardEvent } from './participant-list.view-model';

/** A person in the list of a phone. Without a person, a loading skeleton. */
@Component({
  selector: 'kiv-participant-lib-participant-mobile-list-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FavoriteButtonComponent, GaugeCircleComponent, MarkedTextComponent, PersonComponent],
  template: `
    @if (participant(); as participant) {
      @let profile = participant.profile;
      @let orgProfileId = profile.orgProfileId;
      @let words = context()?.words ?? [];
      <h2>
        <button type="button" class="open" (click)="action.emit({ type: 'PARTICIPANT_CLICK', orgProfileId })">
          <mv-person [person]="{ photo: profile.photo, fullName: profile.fullName, secondLine: profile.jobTitle }" [words]="words">
            <mv-marked-text class="company" keepsMatch [text]="profile.companyName" [words]="words" />
            <ng-content />
          </mv-person>
          @if (isComplete() && participant.score; as score) {
            <kiv-gauge-circle [percentage]="score" [size]="40" [text]="percent(score)" />
          }
        </button>
      </h2>
      @if (isComplete() && context()?.favorites; as favorites) {
        <mv-favorite-button
          [name]="profile.fullName"
          [isFavorite]="favorites.contains(orgProfileId.profileId)"
          (isFavoriteChange)="action.emit({ type: 'FAVORITE_CHANGE', orgProfileId, isFavorite: $event })"
        />
      }
    } @else {
      <div class="open"><mv-person /></div>
    }
  `,
  styleUrl: './participant-row.component.scss',
})
export class ParticipantRowComponent {
  /**
   * The gauge depends on a truthy score, so none is drawn for a score that is missing or 0.
   */
  readonly participant = input<FoundPerson>();
  /**
   * Without it no words are marked and there is no star, which also waits for the favourites to be
   * known.
   */
  readonly context = input<CardContext>();
  /** The user is jumping through the list: the score and the star are drawn only once it stops. */
  readonly isPassing = input(false);
  readonly action = output<ParticipantCardEvent>();
  protected readonly percent = percentText;

  /** Once drawn, they stay, as the star may have the focus. */
  protected readonly isComplete = linkedSignal<boolean, boolean>({
    source: this.isPassing,
    // Looks at its own last value, which a computed signal cannot do. A row created during a jump
    // starts with isPassing true and no value before, so false; when the jump stops it becomes
    // true; at the next jump the value before is true, so it remains true.
    computation: (isPassing, before) => !isPassing || !!before?.value,
  });
}
