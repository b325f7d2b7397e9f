/*
 * Renders a scrollable row of chips, one for each day, and emits the day that is clicked. Which
 * chip is selected comes in with the buttons, so the parent has to answer a choice with an updated
 * list. An empty list renders nothing.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { Day } from '@core/time/day.api';
import { ScrollContainerComponent } from '@ui-kit/layout/scroll-container.component';
import { ChipsModule } from '@ui-kit/material/chips';
import type { DayButton } from './event-day.view-model';

/** Chooses one of the event's days. */
@Component({
  selector: 'kiv-day-select-lib-day-single-select-buttons',
  imports: [ChipsModule, ScrollContainerComponent],
  template: `
    @if (buttons().length) {
      <kiv-horizontal-scroll-lib-scroll-container>
        <mat-chip-listbox aria-label="Day" i18n-aria-label="@@org_admin_mobile_menu.day">
          @for (button of buttons(); track button.day.key) {
            <mat-chip-option [selected]="button.isSelected" (click)="chosen.emit(button.day)">{{ button.label }}</mat-chip-option>
          }
        </mat-chip-listbox>
      </kiv-horizontal-scroll-lib-scroll-container>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DayButtonsComponent {
  /**
   * Chips are tracked by the key of their day, so each day should occur once.
   */
  readonly buttons = input.required<readonly DayButton[]>();
  readonly chosen = output<Day>();
}
