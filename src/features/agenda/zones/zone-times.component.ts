import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ClockService } from '@core/time/clock.service';
import type { Period } from '@core/time/period.api';
import { ShownZonesService } from './shown-zones.service';
import { timesElsewhere } from '../shared/times-elsewhere';

/** A time of day in the event's zone and those that the user has chosen, a line for each. Nothing for whole days, or where it would be the same. */
@Component({
  selector: 'mv-zone-times',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (line of lines(); track $index) {
      <span>{{ line }}</span>
    }
  `,
  styles: `
    :host {
      display: grid;
      color: var(--mv-muted);
      font: var(--mv-caption);
      text-wrap: balance;
    }

    :host:empty {
      display: none;
    }
  `,
})
export class ZoneTimesComponent {
  readonly period = input.required<Period>();
  /** That of the event in which the meeting takes place. */
  readonly eventZone = input<string>();

  private readonly clock = inject(ClockService).here;
  private readonly shown = inject(ShownZonesService);
  protected readonly lines = computed(() => {
    const zones = new Set([this.eventZone() ?? '', ...this.shown.zones()]);
    return [...zones].flatMap((zone) => timesElsewhere(this.period(), { zone }, this.clock) ?? []);
  });
}
