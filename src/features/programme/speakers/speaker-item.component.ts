/*
 * Draws one speaker as a button with picture and text, and tells the parent which profile was
 * clicked. The second line is rendered only if it is not empty, and its title gives the full text
 * on hovering.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import type { SpeakerClickEvent, SpeakerItem } from './speaker-items';

/** A speaker with picture, name and job, who can be opened. */
@Component({
  selector: 'kiv-lecture-participant-lib-speaker-item',
  imports: [PortraitComponent],
  template: `
    <button type="button" (click)="speakerClick.emit({ type: 'SPEAKER_CLICK', orgProfileId: speaker().orgProfileId })">
      <mv-portrait [photo]="speaker().photo" />
      <span class="words">
        <span class="name">{{ speaker().name }}</span>
        @if (speaker().secondLine; as secondLine) {
          <span class="second-line" [title]="secondLine">{{ secondLine }}</span>
        }
      </span>
    </button>
  `,
  styleUrl: './speaker-item.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpeakerItemComponent {
  /**
   * Must be set by the parent, as the template reads it straight away.
   */
  readonly speaker = input.required<SpeakerItem>();
  /**
   * Emits the profile id only; navigation is left to the parent.
   */
  readonly speakerClick = output<SpeakerClickEvent>();
}
