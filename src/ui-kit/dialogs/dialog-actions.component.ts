/*
 * Turns a list of actions into buttons and emits the type of the one that was pressed; what
 * follows from that is left to the parent. The type of an action selects a caption and a theme
 * from a table of defaults, and the action's own `label` or `theme` goes before these. The theme
 * becomes a CSS class that sets a single custom property, from which the button takes the colours
 * of its text and its state layer.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';

export type DialogActionType = 'cancel' | 'close' | 'continue' | 'ok' | 'yes' | 'no';
export type DialogActionTheme = 'secondary' | 'primary' | 'warn' | 'accent' | 'success';

export interface DialogAction {
  /**
   * Also the key by which the template tracks the buttons, so a type belongs in a list only once.
   */
  readonly type: DialogActionType;
  readonly theme?: DialogActionTheme;
  /**
   * Replaced by the default only if absent: an empty string counts as a caption.
   */
  readonly label?: string;
}

/**
 * `Record` demands an entry for each type, so the lookup in the template cannot miss. { type:
 * 'ok', theme: 'warn' } gives the caption "OK" with the class `warn`.
 */
const defaults: Record<DialogActionType, { readonly label: string; readonly theme: DialogActionTheme }> = {
  cancel: { label: $localize`:@@common_lib.dialog_actions.cancel:Cancel`, theme: 'secondary' },
  close: { label: $localize`:@@common_lib.dialog_actions.close:Close`, theme: 'secondary' },
  continue: { label: $localize`:@@common_lib.dialog_actions.continue:Continue`, theme: 'primary' },
  ok: { label: $localize`:@@common_lib.dialog_actions.ok:OK`, theme: 'secondary' },
  yes: { label: $localize`:@@common_lib.dialog_actions.yes:Yes`, theme: 'primary' },
  no: { label: $localize`:@@common_lib.dialog_actions.no:No`, theme: 'secondary' },
};

/** A row of text buttons at the right, for dialogs with a layout of their own. */
@Component({
  selector: 'kiv-dialog-actions',
  imports: [MatButton],
  template: `
    @for (action of actions(); track action.type) {
      <button matButton type="button" [class]="action.theme ?? defaults[action.type].theme" (click)="actionClick.emit(action.type)">
        {{ action.label ?? defaults[action.type].label }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      justify-content: flex-end;
      gap: var(--mv-2);
    }
    button {
      --mat-button-text-label-text-color: var(--theme);
      --mat-button-text-state-layer-color: var(--theme);
    }
    .secondary {
      --theme: var(--mv-text);
    }
    .primary {
      --theme: var(--mv-accent);
    }
    .warn {
      --theme: var(--mv-error);
    }
    .accent {
      --theme: var(--mv-warning);
    }
    .success {
      --theme: var(--mv-success);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DialogActionsComponent {
  readonly actions = input<readonly DialogAction[]>([{ type: 'cancel' }, { type: 'close' }, { type: 'continue' }]);
  readonly actionClick = output<DialogActionType>();

  /**
   * A template reaches members of its class, not constants of the module.
   */
  protected readonly defaults = defaults;
}
