import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ButtonToggleModule } from '../material/button-toggle';

/** Stands for no letter filter. */
export const allLetters = 'ALL';

export interface LetterFilterView {
  readonly available: readonly string[];
  readonly selected: string;
}

/** Narrows a list down to an initial letter. */
@Component({
  selector: 'kiv-alphabet-letter-select',
  imports: [ButtonToggleModule],
  template: `
    <mat-button-toggle-group
      aria-label="Initial letter"
      i18n-aria-label="@@common_lib.alphabet.label"
      [value]="view().selected"
      (change)="letterSelect.emit($event.value)"
    >
      @for (letter of view().available; track letter) {
        <mat-button-toggle [value]="letter">{{ letter === allLetters ? allLettersText : letter }}</mat-button-toggle>
      }
    </mat-button-toggle-group>
  `,
  styleUrl: './alphabet-letter-select.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AlphabetLetterSelectComponent {
  readonly view = input.required<LetterFilterView>();
  readonly letterSelect = output<string>();

  protected readonly allLetters = allLetters;
  protected readonly allLettersText = $localize`:@@common_lib.alphabet.ALL:ALL`;
}
