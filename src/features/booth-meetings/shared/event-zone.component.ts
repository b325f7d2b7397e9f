import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { TimezoneService } from '@core/time/timezone.service';
import { zoneName } from '@core/time/time-zones';

/** Says beside an event's times in which zone they are, to users whose device is in another one. */
@Component({
  selector: 'mv-event-zone',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (zone(); as zone) {
      <ng-container i18n="@@time_lib.period_select.zone">Times in the time zone {{ zone }}</ng-container>
    }
  `,
  styles: `
    :host {
      display: block;
      color: var(--mv-muted);
      font: var(--mv-caption);
    }

    :host:empty {
      display: none;
    }
  `,
})
export class EventZoneComponent {
  readonly timezone = input.required<string>();

  private readonly own = inject(TimezoneService).local().olsonName;
  protected readonly zone = computed(() => this.timezone() !== this.own && zoneName(this.timezone()));
}
