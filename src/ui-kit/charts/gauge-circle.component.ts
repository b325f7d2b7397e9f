/*
 * Draws a percentage as an SVG ring that starts from a track, with a text in its middle.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** A percentage as a ring, with a short text inside. */
@Component({
  selector: 'kiv-gauge-circle',
  template: `
    <svg role="img" [attr.width]="size()" [attr.height]="size()" [attr.aria-label]="(percentage() ?? 0) + '%'">
      <circle class="track" cx="50%" cy="50%" [attr.r]="radius()" [attr.stroke-width]="strokeWidth()" />
      @if (percentage(); as percentage) {
        <circle
          class="value"
          cx="50%"
          cy="50%"
          pathLength="100"
          [attr.r]="radius()"
          [attr.stroke-width]="strokeWidth()"
          [attr.stroke-dasharray]="percentage + ' 100'"
        />
      }
      <text x="50%" y="50%" dy="0.35em" [attr.font-size]="size() * 0.27">{{ text() }}</text>
    </svg>
  `,
  styleUrl: './gauge-circle.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GaugeCircleComponent {
  /**
   * Undefined and 0 both leave only the track, labelled 0%. The path length is set to 100, so 25
   * gives the dash '25 100', a quarter of the ring.
   */
  readonly percentage = input<number>();
  readonly size = input(36);
  readonly strokeWidth = input(4);
  readonly text = input('');

  /**
   * A stroke is centred on its circle, so half of it lies outside the radius: (36 - 4) / 2 = 16,
   * and 16 + 2 just reaches the edge at 18.
   */
  protected readonly radius = computed(() => (this.size() - this.strokeWidth()) / 2);
}
