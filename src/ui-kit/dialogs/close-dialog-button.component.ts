/*
 * Shows a round close button and passes its click on; closing is left to the owner. By default it
 * reaches 12 pixels over the corner, so the surface of a dialog that contains it must not clip.
 * Where the window is low or `:has` is not supported, it moves 8 pixels inside instead. The styles
 * are not encapsulated, since they also address the dialog surface, which lies outside this
 * component's template.
 */
import { ChangeDetectionStrategy, Component, output, ViewEncapsulation } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';

/** A round close button on the top right corner of its container. */
@Component({
  selector: 'mv-close-dialog-button',
  imports: [MatIcon, MatIconButton],
  template: `
    <button
      matIconButton
      type="button"
      i18n-aria-label="@@common_lib.dialog_actions.close"
      aria-label="Close"
      (click)="buttonClick.emit($event)"
    >
      <mat-icon svgIcon="kiv-close" />
    </button>
  `,
  styles: `
    @use '../../styles/low-window';

    .mat-mdc-dialog-surface:has(mv-close-dialog-button) {
      overflow: visible;
    }
    mv-close-dialog-button {
      position: absolute;
      z-index: 1;
      top: -12px;
      right: -12px;
      display: flex;
      border-radius: 50%;
      background: var(--mv-raised);
      box-shadow: var(--mv-shadow-1);
      --mat-icon-button-state-layer-size: 24px;
      --mat-icon-button-icon-size: 16px;

      mat-icon {
        width: 16px;
        height: 16px;
      }
    }
    /* The surface cuts what reaches over its edge, where it scrolls and in Firefox 115. */
    @include low-window.low {
      .mat-mdc-dialog-surface:has(mv-close-dialog-button) {
        overflow: auto;
      }
      mv-close-dialog-button {
        top: 8px;
        right: 8px;
      }
    }
    @supports not selector(:has(a)) {
      mv-close-dialog-button {
        top: 8px;
        right: 8px;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CloseDialogButtonComponent {
  /**
   * Carries the original event, so that the owner can still stop it.
   */
  readonly buttonClick = output<MouseEvent>();
}
