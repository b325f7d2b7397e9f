/*
 * Draws a button for each entry and emits the action of the one pressed; carrying it out is left
 * to the parent. Entries are tracked by icon, so no two in a list should share one. Disabled
 * buttons stay interactive, which is why `press` checks the state again.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { labelOf } from '@ui-kit/controls/label-of';
import { AWAITED_ACTION, type ContactAction, type ContactButton } from './contact-buttons';

/** The buttons of `contactButtons`. */
@Component({
  selector: 'kiv-participant-lib-contact-buttons',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, MatIconButton],
  template: `
    @for (button of buttons(); track button.icon) {
      @if (isCompact()) {
        <button
          type="button"
          matIconButton
          disabledInteractive
          [title]="labelOf(button)"
          [disabled]="button.isDisabled"
          [attr.aria-busy]="button.action === awaited()"
          (click)="press($event, button)"
        >
          <mat-icon [svgIcon]="button.icon" />
        </button>
      } @else {
        <button
          type="button"
          disabledInteractive
          [matButton]="$first ? 'filled' : 'outlined'"
          [disabled]="button.isDisabled"
          [attr.aria-busy]="button.action === awaited()"
          (click)="press($event, button)"
        >
          <mat-icon [svgIcon]="button.icon" />{{ button.label }}
        </button>
      }
    }
  `,
  styleUrl: './contact-buttons.component.scss',
  host: { '[class.compact]': 'isCompact()' },
})
export class ContactButtonsComponent<A = ContactAction> {
  readonly buttons = input.required<readonly ContactButton<A>[]>();
  /** Icons only. */
  readonly isCompact = input(false);
  /** In a list of people, whom these contact. */
  readonly name = input<string>();
  readonly action = output<A>();

  /**
   * A signal shared through the injector. Actions are compared by identity, so an equal action
   * that was built anew does not count as awaited.
   */
  protected readonly awaited = inject(AWAITED_ACTION);

  /**
   * Adds the person's name, since the same label recurs on each row of a list. The inner call goes
   * to the imported function, not to this method.
   */
  protected labelOf({ label }: ContactButton<A>): string {
    const name = this.name();
    return name ? labelOf(label, name) : label;
  }

  /** The buttons may lie on a card or row that is a link. */
  protected press(event: Event, { action, isDisabled }: ContactButton<A>): void {
    // Both calls come before the check below, so that pressing a disabled button does not follow
    // the surrounding link either.
    event.preventDefault();
    event.stopPropagation();
    if (!isDisabled && action !== this.awaited()) this.action.emit(action);
  }
}
