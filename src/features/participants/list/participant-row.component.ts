import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { GaugeCircleComponent } from '@ui-kit/charts/gauge-circle.component';
import { MarkedTextComponent } from '@ui-kit/marked-text/marked-text.component';
import { PersonComponent } from '@ui-kit/people/person.component';
import type { FoundPerson } from '../data/participant-search.service';
import type { CardContext, ParticipantCardEvent } from './participant-list.view-model';

/** A person in the list of a phone. Without a person, a loading skeleton. */
@Component({
  selector: 'kiv-participant-lib-participant-mobile-list-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [GaugeCircleComponent, MarkedTextComponent, MatIcon, MatIconButton, PersonComponent],
  template: `
    @if (participant(); as participant) {
      @let profile = participant.profile;
      @let orgProfileId = profile.orgProfileId;
      @let words = context()?.words ?? [];
      <button type="button" class="open" (click)="action.emit({ type: 'PARTICIPANT_CLICK', orgProfileId })">
        <mv-person [person]="{ photo: profile.photo, fullName: profile.fullName, secondLine: profile.jobTitle }" [words]="words">
          <mv-marked-text class="company" [text]="profile.companyName" [words]="words" />
        </mv-person>
        @if (participant.score; as score) {
          <kiv-gauge-circle [percentage]="score" [size]="40" [text]="score + '%'" />
        }
      </button>
      @if (context()?.favorites; as favorites) {
        @let isFavorite = favorites.contains(orgProfileId.profileId);
        <button
          matIconButton
          type="button"
          class="star"
          aria-label="Favourite"
          i18n-aria-label="@@inbox_lib.chat_header.favorite"
          [attr.aria-pressed]="isFavorite"
          (click)="action.emit({ type: 'FAVORITE_CHANGE', orgProfileId, isFavorite: !isFavorite })"
        >
          <mat-icon [svgIcon]="isFavorite ? 'kiv-star-favorite-filled' : 'kiv-star-favorite'" />
        </button>
      }
    } @else {
      <div class="open"><mv-person /></div>
    }
  `,
  styleUrl: './participant-row.component.scss',
})
export class ParticipantRowComponent {
  readonly participant = input<FoundPerson>();
  readonly context = input<CardContext>();
  readonly action = output<ParticipantCardEvent>();
}
