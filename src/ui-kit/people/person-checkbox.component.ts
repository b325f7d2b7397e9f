/*
 * Wraps a person's row in a button with the role of a checkbox, so the whole row can be pressed.
 * The component keeps no state of its own: a press emits `toggled`, and the tick changes only when
 * the parent sets `isChecked` anew. The styles read the tick from `aria-checked`, so what is seen
 * and what is announced cannot differ.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { type PersonBadge, PersonComponent, type PersonView } from './person.component';

/** A person in a list who can be ticked. Content stands below the name, or with `slot="end"` beside the tick. */
@Component({
  selector: 'mv-person-checkbox',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, PersonComponent],
  template: `
    <button type="button" role="checkbox" [attr.aria-checked]="isChecked()" [disabled]="isDisabled()" (click)="toggled.emit()">
      <mv-person [person]="person()" [badge]="badge()" [words]="words()"><ng-content /></mv-person>
      <ng-content select="[slot=end]" />
      <span class="tick"><mat-icon svgIcon="kiv-symbol-check" /></span>
    </button>
  `,
  styles: `
    @use 'person-row';

    :host {
      display: flex;
      flex: 1;
      align-self: stretch;
      min-width: 0;
    }

    button {
      @include person-row.button;
    }

    .tick {
      display: flex;
      padding: 2px;
      border: 2px solid var(--mv-control-line);
      border-radius: 50%;
      color: var(--mv-on-fill);
      transition: background-color var(--mv-fast);

      mat-icon {
        width: 16px;
        height: 16px;
        scale: 0;
        transition: scale var(--mv-fast);
      }
    }

    [aria-checked='true'] .tick {
      border-color: transparent;
      background: var(--mv-fill);

      mat-icon {
        scale: 1;
      }
    }

    :disabled {
      cursor: default;

      .tick {
        opacity: 0.5;
      }
    }
  `,
})
export class PersonCheckboxComponent {
  readonly person = input.required<PersonView>();
  /**
   * A parent that ignores `toggled` leaves the tick as it was.
   */
  readonly isChecked = input.required<boolean>();
  /**
   * Disables the native button, so presses emit nothing, while a tick that is set stays visible,
   * only paler.
   */
  readonly isDisabled = input(false);
  /** As for `mv-person`. */
  readonly badge = input<PersonBadge>();
  /**
   * Passed on for marking matches in the texts; by default there are none.
   */
  readonly words = input<readonly string[]>([]);
  /**
   * Carries no value: the parent knows which person the row stands for and works out the new
   * state.
   */
  readonly toggled = output();
}
