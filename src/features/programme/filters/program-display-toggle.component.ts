import { ChangeDetectionStrategy, Component, input, output, viewChildren } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import type { ProgramDisplayToggleView } from './program-display-toggle-view';
import type { ProgramFilterEvent } from './program-filter-event';

/** Switches between the programme displays that the event offers. */
@Component({
  selector: 'kiv-program-filter-lib-program-display-toggle',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ButtonToggleModule, MatIcon],
  template: `
    <mat-button-toggle-group
      name="programDisplay"
      aria-label="Display"
      i18n-aria-label="@@program_filter_lib.display_toggle.label"
      [value]="view().selection"
      (change)="action.emit({ type: 'SELECT_PROGRAM_DISPLAY', orgId: view().orgId, selection: $event.value })"
    >
      @for (button of view().displayButtons; track button.display) {
        <mat-button-toggle
          #toggle
          [value]="button.display"
          [title]="button.label"
          [aria-label]="button.label"
          (keydown)="moveFocus($event, $index)"
        >
          <mat-icon [svgIcon]="button.icon" />
        </mat-button-toggle>
      }
    </mat-button-toggle-group>
  `,
  styles: `
    :host {
      --mat-button-toggle-height: 42px;
      display: flex;
      flex: none;
    }

    :host([hidden]) {
      display: none;
    }

    mat-icon {
      width: 20px;
      height: 20px;
    }
  `,
  host: { '[hidden]': '!view().isToggleShown' },
})
export class ProgramDisplayToggleComponent {
  readonly view = input.required<ProgramDisplayToggleView>();
  readonly action = output<ProgramFilterEvent>();

  private readonly toggles = viewChildren<{ focus(): void }>('toggle');

  /** Each display is a page of its own: arrow keys only lead to it, and Enter or Space opens it. */
  protected moveFocus(event: KeyboardEvent, index: number): void {
    const step = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 }[event.key];
    if (!step) return;
    event.preventDefault();
    event.stopPropagation(); // the group would choose what gets the focus
    this.toggles()
      .at((index + step) % this.toggles().length)
      ?.focus();
  }
}
