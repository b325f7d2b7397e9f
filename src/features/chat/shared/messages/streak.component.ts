import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { BlurbAction, StreakItem } from '../chat-view';

/** Messages that one person has written in a row. */
@Component({
  selector: 'kiv-chat-lib-streak',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StreakComponent {
  readonly item = input.required<StreakItem>();
  readonly action = output<BlurbAction>();
}
