import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { MovableDirective } from './movable.directive';

/** Moves the window that it is in by the keyboard, and shows that it can be moved. */
@Component({
  selector: 'mv-move-handle',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton],
  template: `
    <button
      matIconButton
      type="button"
      aria-label="Move the window with the arrow keys"
      i18n-aria-label="@@jitsi_lib.embed.move"
      (keydown)="window.press($event)"
    >
      <mat-icon svgIcon="kiv-drag" />
    </button>
  `,
  styles: `
    button {
      margin-inline: -8px;
      color: var(--mv-muted);
      cursor: inherit;
    }
  `,
})
export class MoveHandleComponent {
  protected readonly window = inject(MovableDirective);
}
