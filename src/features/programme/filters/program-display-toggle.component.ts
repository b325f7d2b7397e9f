/*
 * Draws one icon button for each display in the view and reports a choice as a
 * `SELECT_PROGRAM_DISPLAY` event. Nothing is stored here: the parent handles the event and passes
 * a view with the new selection. With fewer than two displays the host gets the `hidden`
 * attribute, which needs its own style rule, as `display: flex` on the host would otherwise
 * override it.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import { ChooseByPressDirective } from '@ui-kit/controls/choose-by-press.directive';
import { ButtonToggleModule } from '@ui-kit/material/button-toggle';
import type { ProgramDisplayToggleView } from './program-display-toggle-view';
import type { ProgramFilterEvent } from './program-filter-event';

/** Switches between the programme displays that the event offers. */
@Component({
  selector: 'kiv-program-filter-lib-program-display-toggle',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ButtonToggleModule, ChooseByPressDirective, MatIcon],
  template: `
    <mat-button-toggle-group
      mvChooseByPress
      name="programDisplay"
      aria-label="Display"
      i18n-aria-label="@@program_filter_lib.display_toggle.label"
      [value]="view().selection"
      (change)="action.emit({ type: 'SELECT_PROGRAM_DISPLAY', orgId: view().orgId, selection: $event.value })"
    >
      @for (button of view().displayButtons; track button.display) {
        <mat-button-toggle [value]="button.display" [title]="button.label" [aria-label]="button.label">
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
  /**
   * Its `orgId` goes back out with the event, so the handler knows whose display was chosen.
   */
  readonly view = input.required<ProgramDisplayToggleView>();
  readonly action = output<ProgramFilterEvent>();
}
