import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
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

  private readonly clock = inject(ClockService).here;
  private readonly referenceDate = toSignal(inject(CurrentTimeFacade).referenceDate, { requireSync: true });

  protected readonly day = computed(() => this.clock.pastDay(this.item().day, this.clock.dayOf(this.referenceDate().now)));
}
