import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Day } from '@core/time/day.api';
import { DayFormatService } from '@core/time/day-format.service';
import type { TimeHeaderItem } from './list-items';

/** The day on which messages were written. */
@Component({
  selector: 'kiv-chat-lib-time-header-blurb',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '{{ day() }}',
  styleUrl: './separator.scss',
})
export class TimeHeaderBlurbComponent {
  readonly item = input.required<TimeHeaderItem>();

  private readonly format = inject(DayFormatService);
  private readonly referenceDate = toSignal(inject(CurrentTimeFacade).referenceDate, { requireSync: true });

  protected readonly day = computed(() => this.format.formatPastDay(this.item().day, Day.fromLocalDate(this.referenceDate().now)));
}
