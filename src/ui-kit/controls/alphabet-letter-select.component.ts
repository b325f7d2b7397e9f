/*
 * Offers a row of toggles for filtering a list by initial letter, with one more for no filter. The
 * selection comes in with the view and a press only goes out as an event, so the parent has to
 * pass a new view, for instance from `letterFilter`.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ButtonToggleModule } from '../material/button-toggle';
import { ChooseByPressDirective } from './choose-by-press.directive';

/** Stands for no letter filter. */
export const allLetters = 'ALL';

export interface LetterFilterView {
  readonly available: readonly string[];
  readonly selected: string;
}

/** Offers the letters from A to Z. */
export function letterFilter(selected: string): LetterFilterView {
  // `letterFilter('B')` gives 27 entries, `ALL` first, with `B` selected. The argument is not
  // checked against them.
  return { available: [allLetters, ...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'], selected };
}

/** Narrows a list down to an initial letter. */
@Component({
  selector: 'kiv-alphabet-letter-select',
  imports: [ButtonToggleModule, ChooseByPressDirective],
  template: `
    <mat-button-toggle-group
      mvChooseByPress
      aria-label="Initial letter"
      i18n-aria-label="@@common_lib.alphabet.label"
      [value]="view().selected"
      (change)="letterSelect.emit($event.value)"
    >
      @for (letter of view().available; track letter) {
        @if (letter === allLetters) {
          <mat-button-toggle class="all" i18n="@@common_lib.alphabet.ALL" [value]="letter">ALL</mat-button-toggle>
        } @else {
          <mat-button-toggle [value]="letter">{{ letter }}</mat-button-toggle>
        }
      }
    </mat-button-toggle-group>
  `,
  styleUrl: './alphabet-letter-select.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AlphabetLetterSelectComponent {
  readonly view = input.required<LetterFilterView>();
  /**
   * Also emits `allLetters`, which a listener has to treat as no filter rather than as a letter.
   */
  readonly letterSelect = output<string>();

  /**
   * Templates see only members of the class, not constants of the module.
   */
  protected readonly allLetters = allLetters;
}
