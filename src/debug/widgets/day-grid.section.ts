/*
 * Shows a day picker twice, once for single days and once for spans as well. Each sample keeps its
 * chosen periods in a signal, hands them to the picker, and replaces them with what toggled
 * returns for the picked day or span.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { Day } from '@core/time/day.api';
import { AllDayPeriod, type Period } from '@core/time/period.api';
import { DayGridComponent } from '@ui-kit/day-grid/day-grid.component';
import { SampleComponent } from './sample.component';

const inDays = (days: number) => Day.makeFutureDay(Day.today(), days);

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DayGridComponent, SampleComponent],
  template: `
    <mv-sample caption="Days to choose; on those with a dot, the user has something planned">
      <kiv-day-multiselect [chosen]="days()" [isPlanned]="isPlanned" (daySelect)="days.set(toggled(days(), $event))" />
    </mv-sample>
    <mv-sample caption="Several days in a row too, by dragging or by Shift with the arrow keys">
      <kiv-day-multiselect
        [allowMultiDays]="true"
        [chosen]="spans()"
        (daySelect)="spans.set(toggled(spans(), $event))"
        (multiDaySelect)="spans.set(toggled(spans(), $event.startDay, $event.endDay))"
      />
    </mv-sample>
  `,
})
export class DayGridSection {
  protected readonly days = signal<readonly Period[]>([AllDayPeriod.fromDays(inDays(1))]);
  protected readonly spans = signal<readonly Period[]>([
    AllDayPeriod.fromDays(inDays(1), inDays(6)),
    AllDayPeriod.fromDays(inDays(5), inDays(8)),
  ]);

  /**
   * The picker gets this as a bare function, so it must not rely on the component instance; a day
   * numbered 10 gives true, 12 gives false.
   */
  protected isPlanned(this: void, day: Day): boolean {
    return day.day % 5 === 0;
  }

  /** A day within a chosen period stands for that. */
  protected toggled(chosen: readonly Period[], startDay: Day, endDay = startDay): readonly Period[] {
    const period = AllDayPeriod.fromDays(startDay, endDay);
    // An equal period goes, whatever its length; a single day also removes the periods around it.
    // With both initial spans chosen, picking the day five days ahead drops both, while drawing
    // the first span again drops only that one.
    const rest = chosen.filter((it) => !it.equals(period) && !(period.isSingleDay() && it.containsPeriod(period)));
    return rest.length < chosen.length ? rest : [...chosen, period];
  }
}
