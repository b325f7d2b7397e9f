import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { GaugeCircleComponent } from '@ui-kit/charts/gauge-circle.component';
import { SvgBarsComponent } from '@ui-kit/charts/svg-bars.component';
import { SampleComponent } from './sample.component';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [GaugeCircleComponent, MatButton, SampleComponent, SvgBarsComponent],
  template: `
    <mv-sample caption="Gauge: a share of a hundred">
      <div class="abreast">
        <kiv-gauge-circle [percentage]="0" text="0%" [size]="48" />
        <kiv-gauge-circle [percentage]="score()" [text]="score() + '%'" [size]="48" [strokeWidth]="6" />
        <kiv-gauge-circle [percentage]="100" text="100%" [size]="72" [strokeWidth]="6" />
        <kiv-gauge-circle [percentage]="score()" />
        <button matButton="outlined" (click)="score.set(score() === 87 ? 20 : 87)">Other score</button>
      </div>
    </mv-sample>
    <mv-sample caption="Visitors of a stand by day">
      <kiv-svg-bars
        [xAxis]="[184, 1240, 96, 0, 412, 388, 27]"
        [xAxisLabels]="days"
        [captionFormatter]="inThousands"
        [xAxisGap]="0.2"
        [barMaxWidth]="10"
      />
    </mv-sample>
  `,
})
export class ChartsSection {
  protected readonly score = signal(87);
  protected readonly days = ['6 Mar', '7 Mar', '8 Mar', '9 Mar', '10 Mar', '11 Mar', '12 Mar'];
  protected readonly inThousands = (value: number) => (value < 1000 ? String(value) : `${(value / 1000).toFixed(1)}k`);
}
