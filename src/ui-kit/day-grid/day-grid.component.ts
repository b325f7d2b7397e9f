import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { Day } from '@core/time/day.api';
import type { Period } from '@core/time/period.api';

/** A month on which days are chosen by pressing them and, if `allowMultiDays`, several in a row by dragging. The owner keeps what is chosen. */
@Component({
  selector: 'kiv-day-multiselect',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class DayGridComponent {
  /** Marks the days of these periods. Those of several whole days show as a box over their days. */
  readonly chosen = input<readonly Period[]>([]);
  readonly allowMultiDays = input(false);
  /** Days on which the user has something planned get a mark. */
  readonly isPlanned = input<(day: Day) => boolean>(() => false);

  /** A day was pressed, whether it is chosen or not. */
  readonly daySelect = output<Day>();
  readonly multiDaySelect = output<{ readonly startDay: Day; readonly endDay: Day }>();
}
