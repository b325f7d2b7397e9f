/*
 * Shows one speaker at a time and moves on by a timer, if an interval is set and there is more
 * than one. The timer only counts up; the visible speaker is derived from that count and the list,
 * so the two cannot get out of step.
 */
import { MediaMatcher } from '@angular/cdk/layout';
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, linkedSignal } from '@angular/core';
import { CardHoverDirective } from '@features/participants/shared/card/card-hover.directive';
import { PortraitComponent } from '@ui-kit/images/portrait.component';
import type { SpeakerItem } from './speaker-items';

/** Shows the speakers of a session one after the other, in the space of one picture. */
@Component({
  selector: 'kiv-lecture-participant-lib-speaker-list',
  imports: [CardHoverDirective, PortraitComponent],
  template: `
    <mv-portrait
      kivProfileOverlayLibCardHover
      [cardOrgProfileId]="shown()?.orgProfileId"
      [photo]="shown()?.photo"
      [size]="size()"
      [hasMore]="hasSeveral() && size() >= 48"
    />
  `,
  styles: ':host { display: block; flex: none; }',
  host: { role: 'img', '[attr.aria-label]': 'names()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SpeakerListComponent {
  private readonly media = inject(MediaMatcher);

  readonly speakers = input.required<readonly SpeakerItem[]>();
  /** The width of the picture, in pixels. */
  readonly size = input(48);
  /** How long each speaker is shown, in milliseconds; 0 turns the rotation off. */
  readonly rotationInterval = input(0);

  /**
   * Returns to 0 when a new list comes in, so that it starts with its first speaker.
   */
  private readonly turn = linkedSignal({ source: this.speakers, computation: () => 0 });
  protected readonly hasSeveral = computed(() => this.speakers().length > 1);
  /**
   * The remainder makes the count wrap: with 2 speakers, turn 3 shows index 1. For an empty list 0
   * % 0 is NaN, which `at` treats as 0, giving undefined.
   */
  protected readonly shown = computed(() => this.speakers().at(this.turn() % this.speakers().length));
  /**
   * Names all speakers at once, so the label does not change with each turn.
   */
  protected readonly names = computed(() =>
    this.speakers()
      .map(({ name }) => name)
      .join(', '),
  );

  constructor() {
    // Runs again when the interval changes or the list starts or stops having several speakers.
    effect((onCleanup) => {
      const interval = this.rotationInterval();
      if (!interval || !this.hasSeveral() || this.media.matchMedia('(prefers-reduced-motion: reduce)').matches) return;
      const timer = setInterval(() => this.turn.update((turn) => turn + 1), interval);
      // Stops the old timer before the next run and on destruction; otherwise two timers would
      // advance the same count.
      onCleanup(() => clearInterval(timer));
    });
  }
}
