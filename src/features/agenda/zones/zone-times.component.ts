import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Period } from '@core/time/period.api';

/** A time of day in the zones that the user has chosen, a line for each. Nothing for whole days, or where it would be the same. */
@Component({
  selector: 'mv-zone-times',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '',
})
export class ZoneTimesComponent {
  readonly period = input.required<Period>();
}
