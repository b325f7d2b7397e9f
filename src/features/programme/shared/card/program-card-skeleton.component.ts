/*
 * Draws grey shapes in place of a card. It shares the layout stylesheet and the classes for look,
 * wide times and narrow rows with the real card, so a change to these must be made in both. Screen
 * readers skip it.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ClockService } from '@core/time/clock.service';
import type { ProgramCardLook } from './program-card.component';

/** The shape of a session's card, while sessions are loaded. */
@Component({
  selector: 'mv-program-card-skeleton',
  template: `
    <div class="time mv-bone"></div>
    <div class="spine mv-bone"></div>
    <div class="words">
      <div class="mv-bone"></div>
      <div class="mv-bone"></div>
    </div>
    <div class="portrait mv-bone"></div>
    <div class="end mv-bone"></div>
  `,
  styleUrls: ['./program-card-layout.scss', './program-card-skeleton.component.scss'],
  host: { 'aria-hidden': 'true', '[class]': 'look()', '[class.wide-times]': 'hasDayPeriod', '[class.narrow]': 'isPhone' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProgramCardSkeletonComponent {
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  protected readonly hasDayPeriod = inject(ClockService).here.hasDayPeriod;

  /**
   * Should equal the look of the cards that will follow, or the list shifts when they arrive.
   */
  readonly look = input<ProgramCardLook>('row');
}
