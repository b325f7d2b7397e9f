/*
 * Draws counts over time on a canvas with Chart.js and builds the whole chart anew whenever an
 * input that it reads changes. The x axis is a plain linear one in milliseconds: `timeTicks`
 * decides where its marks are, and the clock words them, as it does the title of the tooltip.
 * `chart` holds the one living instance, which is destroyed before the next is made and with the
 * component.
 */
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  viewChild,
} from '@angular/core';
import type { Clock } from '@core/time/clock';
import { Chart, Filler, Legend, LinearScale, LineController, LineElement, PointElement, Tooltip } from 'chart.js';
import zoom from 'chartjs-plugin-zoom';
import { timeTicks } from './time-ticks';

// Chart.js knows just the parts that are registered. Without the controller, the elements or the
// scale that a line needs, `new Chart` throws.
Chart.register(Filler, Legend, LinearScale, LineController, LineElement, PointElement, Tooltip, zoom);

export interface LinePoint {
  /** In milliseconds. */
  readonly time: number;
  readonly count: number;
}

/** A line over time. It is moved by dragging, and zoomed by two fingers, or by the wheel with Ctrl: alone, the wheel scrolls the page. */
@Component({
  selector: 'mv-line-chart',
  template: '<canvas #canvas role="img" [attr.aria-label]="label()"></canvas>',
  styles: `
    :host {
      position: relative;
      display: block;
      height: 320px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LineChartComponent {
  /** What is counted. */
  readonly name = input.required<string>();
  /** For screen readers, in a sentence. */
  readonly label = input.required<string>();
  readonly points = input.required<readonly LinePoint[]>();
  readonly clock = input.required<Clock>();
  readonly isByDay = input.required<boolean>();

  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private chart?: Chart<'line'>;

  constructor() {
    // Runs after rendering, when the canvas is there and has its styles. The signals that `draw`
    // reads are tracked, so a change of points, clock or name draws again.
    afterRenderEffect(() => this.draw());
    inject(DestroyRef).onDestroy(() => this.chart?.destroy());
  }

  private draw(): void {
    const { nativeElement: canvas } = this.canvas();
    // A canvas can't resolve CSS variables, so their values are looked up here and passed on as
    // plain colours.
    const style = getComputedStyle(canvas);
    const color = (name: string) => style.getPropertyValue(name);
    const [clock, isByDay] = [this.clock(), this.isByDay()];
    const textOf = (time: Date) => (isByDay ? clock.shortDay(time) : clock.named(`${clock.shortDay(time)}, ${clock.time(time)}`, time));
    const ticks = { color: color('--mv-muted'), font: { family: style.fontFamily } };
    const grid = { color: color('--mv-line') };
    // Chart.js refuses a canvas that another chart still uses. As the new chart starts afresh, a
    // zoomed or moved view goes back to the full range.
    this.chart?.destroy();
    this.chart = new Chart(canvas, {
      type: 'line',
      data: {
        datasets: [
          {
            label: this.name(),
            data: this.points().map(({ time, count }) => ({ x: time, y: count })),
            ...{ borderColor: color('--sys-primary'), backgroundColor: color('--mv-tint'), fill: true },
            ...{ cubicInterpolationMode: 'monotone', pointRadius: 0, pointHitRadius: 8, borderWidth: 2 },
          },
        ],
      },
      options: {
        ...{ animation: false, maintainAspectRatio: false, interaction: { mode: 'nearest', axis: 'x', intersect: false } },
        scales: {
          x: {
            ...{ type: 'linear', bounds: 'data' },
            // Replaces the marks of the linear scale, which would be round numbers of milliseconds
            // and not whole hours or days. It runs on each update of the axis, with the range then
            // visible, so zooming in from days to a few hours also brings finer marks.
            afterBuildTicks: (axis) => {
              axis.ticks = timeTicks(axis.min, axis.max, clock.timezone).map((value) => ({ value }));
            },
            ticks: { ...ticks, maxRotation: 0, autoSkipPadding: 24, callback: (time) => textOf(new Date(Number(time))) },
            grid,
          },
          y: { beginAtZero: true, ticks: { ...ticks, precision: 0 }, grid },
        },
        plugins: {
          legend: { labels: ticks },
          tooltip: { callbacks: { title: ([item]) => textOf(new Date(item!.parsed.x ?? 0)) } },
          zoom: {
            pan: { enabled: true, mode: 'x' },
            zoom: { mode: 'x', wheel: { enabled: true, modifierKey: 'ctrl' }, pinch: { enabled: true } },
          },
        },
      },
    });
  }
}
