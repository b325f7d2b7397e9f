/*
 * Shows one speaker as a button and reports a click with the profile id, leaving it to the parent
 * to open the profile. The same id goes to the hover directive, so both refer to the same person.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { PersonComponent } from '@ui-kit/people/person.component';
import type { SpeakerClickEvent, SpeakerItem } from './speaker-items';

/** A clickable speaker with picture, name and job. */
@Component({
  selector: 'kiv-lecture-participant-lib-speaker-item',
  imports: [CardHoverDirective, PersonComponent],
  template: `
    <button
      type="button"
      kivProfileOverlayLibCardHover
      [cardOrgProfileId]="speaker().orgProfileId"
      (click)="action.emit({ type: 'SPEAKER_CLICK', orgProfileId: speaker().orgProfileId })"
    >
      <mv-person [person]="{ photo: speaker().photo, fullName: speaker().name, secondLine: speaker().secondLine }" />
    </button>
  `,
  styleUrl: './speaker-item.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpeakerItemComponent {
  /**
   * Required, because the template reads its properties without a check for undefined.
   */
  readonly speaker = input.required<SpeakerItem>();
  /**
   * Carries only the id; the parent needs no reference to the item.
   */
  readonly action = output<SpeakerClickEvent>();
}
