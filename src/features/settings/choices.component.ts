import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';

export interface Choice<T> {
  readonly value: T;
  readonly label: string;
}

/** A setting with few values. Where it changes as soon as one is chosen, add `mvChooseByPress`. `labelledBy` is the id of its heading. */
@Component({
  selector: 'kiv-settings-lib-choices',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatRadioButton, MatRadioGroup],
  template: `
    <mat-radio-group [attr.aria-labelledby]="labelledBy()" [value]="value()" (change)="choose.emit($event.value)">
      @for (choice of choices(); track choice.value) {
        <mat-radio-button [value]="choice.value">{{ choice.label }}</mat-radio-button>
      }
    </mat-radio-group>
  `,
  styles: `
    mat-radio-group {
      display: grid;
      margin: -8px 0 -8px -10px; // the buttons have a margin of their own
    }
  `,
})
export class ChoicesComponent<T> {
  readonly choices = input.required<readonly Choice<T>[]>();
  readonly value = input.required<T | undefined>();
  readonly labelledBy = input.required<string>();
  readonly choose = output<T>();
}
