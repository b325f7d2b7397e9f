import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** A bar chart. It fills the available width, and is 160 px high unless the page sets a height. */
@Component({
  selector: 'kiv-svg-bars',
  template: `
    <svg role="list">
      @for (bar of bars(); track $index) {
        <g role="listitem">
          <title>{{ bar.label }}: {{ bar.caption }}</title>
          <text y="100%" dy="20" class="label" [attr.x]="bar.middle + '%'">{{ bar.label }}</text>
          <text dy="-9" [attr.x]="bar.middle + '%'" [attr.y]="bar.top + '%'">{{ bar.caption }}</text>
          <rect
            class="bar"
            [attr.x]="bar.left + '%'"
            [attr.y]="bar.top + '%'"
            [attr.width]="bar.width + '%'"
            [attr.height]="100 - bar.top + '%'"
          />
          <rect class="cap" height="3" rx="1.5" [attr.x]="bar.left + '%'" [attr.y]="bar.top + '%'" [attr.width]="bar.width + '%'" />
        </g>
      }
    </svg>
  `,
  styleUrl: './svg-bars.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SvgBarsComponent<Label = string> {
  /** One value for each bar. */
  readonly xAxis = input.required<readonly number[]>();
  readonly xAxisLabels = input<readonly Label[]>([]);
  /** The caption above a bar: a few characters. */
  readonly captionFormatter = input<(value: number) => string>(String);
  readonly labelFormatter = input<(label: Label) => string>(String);
  /** The gap between two bars, as a fraction of the space for one bar. */
  readonly xAxisGap = input(0.05);
  /** In per cent of the chart. */
  readonly barMaxWidth = input(100);

  protected readonly bars = computed(() => {
    const values = this.xAxis();
    const labels = this.xAxisLabels();
    const highest = Math.max(...values, 0) || 1;
    const room = 100 / values.length;
    const width = Math.min(room * (1 - this.xAxisGap()), this.barMaxWidth());
    return values.map((value, index) => {
      const middle = room * (index + 0.5);
      return {
        width,
        middle,
        left: middle - width / 2,
        top: 100 - (100 * value) / highest,
        caption: this.captionFormatter()(value),
        label: index < labels.length ? this.labelFormatter()(labels[index]!) : '',
      };
    });
  });
}
