import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';

/** Stops the logos that move below it, and lets them go on. */
@Component({
  selector: 'mv-pause-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton],
  template: `
    <button matIconButton type="button" [title]="isPaused() ? playLabel : pauseLabel" (click)="isPausedChange.emit(!isPaused())">
      <mat-icon [svgIcon]="isPaused() ? 'kiv-play' : 'kiv-pause'" />
    </button>
  `,
  styles: `
    :host {
      position: absolute;
      top: -8px;
      right: 0;
      z-index: 1;
      display: grid;
    }

    button {
      --mat-icon-button-state-layer-size: 32px;
      padding: 6px;
      background: var(--mv-page);
    }

    mat-icon {
      width: 20px;
      height: 20px;
    }
  `,
})
export class PauseButtonComponent {
  readonly isPaused = input.required<boolean>();
  readonly isPausedChange = output<boolean>();

  protected readonly playLabel = $localize`:@@audio_player_lib.play:Play`;
  protected readonly pauseLabel = $localize`:@@audio_player_lib.pause:Pause`;
}
