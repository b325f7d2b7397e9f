/*
 * Shows choices as chips and reports presses, without keeping a selection of its own: the parent
 * passes the chosen keys in and updates them after an event. Changes that come from the parent
 * also make a chip announce a new selection, so only those made by the user are passed on;
 * otherwise an update could toggle the keyword right back.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { ChipsModule } from '@ui-kit/material/chips';
import type { Choice } from './choices.component';

/** Many answers in little space, of which several can be chosen. Emits the key of the one that the user has pressed. */
@Component({
  selector: 'kiv-onboard-lib-keyword-chips',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChipsModule],
  template: `
    <mat-chip-listbox multiple [aria-label]="label()">
      @for (choice of choices(); track choice.key) {
        @let isChosen = chosen().includes(choice.key);
        <mat-chip-option
          [selected]="isChosen"
          [disabled]="isFull() && !isChosen"
          (selectionChange)="$event.isUserInput && choose.emit(choice.key)"
        >
          @if (choice.color; as color) {
            <span class="dot" [style.background-color]="color"></span>
          }
          {{ choice.label }}
        </mat-chip-option>
      }
    </mat-chip-listbox>
  `,
  styles: `
    mat-chip-option {
      --mat-chip-container-height: 40px;

      /* The tick has its place from the start, or the chips behind it would move under the pointer. */
      ::ng-deep .mdc-evolution-chip__graphic.mdc-evolution-chip__graphic {
        width: 20px;
        min-width: 20px;
        background:
          linear-gradient(var(--mv-muted) 0 0) center / 10px 1.5px no-repeat,
          linear-gradient(var(--mv-muted) 0 0) center / 1.5px 10px no-repeat;
      }

      &.mat-mdc-chip-selected ::ng-deep .mdc-evolution-chip__graphic.mdc-evolution-chip__graphic {
        background: none;
      }
    }

    .dot {
      display: inline-block;
      width: 8px;
      height: 8px;
      margin-inline-end: 6px;
      border-radius: 50%;
    }
  `,
})
export class KeywordChipsComponent {
  /**
   * The keys identify the chips when the list changes, so they have to be distinct.
   */
  readonly choices = input.required<readonly Choice[]>();
  /**
   * Keys that are not among the choices do no harm here; they just mark no chip. A chosen chip
   * stays enabled when the question is full, so that it can be taken back.
   */
  readonly chosen = input.required<readonly string[]>();
  /** No more can be chosen. */
  readonly isFull = input(false);
  /** The question, for screen readers. */
  readonly label = input.required<string>();
  /**
   * Fires for selecting and deselecting alike, with nothing to tell them apart. The parent
   * compares the key with what is chosen.
   */
  readonly choose = output<string>();
}
