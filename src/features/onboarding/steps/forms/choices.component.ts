import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';

export interface Choice {
  readonly key: string;
  readonly label: string;
  readonly logo?: string;
  /** That organisers have picked. */
  readonly color?: string;
}

/** Answers as large rows: one can be chosen, or several with `isMultiple`. Emits the key of the row that the user has pressed. */
@Component({
  selector: 'kiv-onboard-lib-choices',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatCheckbox, MatRadioButton, MatRadioGroup],
  templateUrl: './choices.component.html',
  styleUrl: './choices.component.scss',
})
export class ChoicesComponent {
  readonly choices = input.required<readonly Choice[]>();
  readonly chosen = input.required<readonly string[]>();
  readonly isMultiple = input(false);
  /** No more can be chosen. */
  readonly isFull = input(false);
  /** The question, for screen readers. */
  readonly label = input.required<string>();
  readonly choose = output<string>();
}
