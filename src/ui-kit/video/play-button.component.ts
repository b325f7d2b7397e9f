import { ChangeDetectionStrategy, Component } from '@angular/core';
import { MatIcon } from '@angular/material/icon';

/** Starts a video, with a `(click)`. It lies in the middle of the video's picture. */
@Component({
  selector: 'mv-play-button',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    <button type="button" aria-label="Play the video" i18n-aria-label="@@video_player_lib.play"><mat-icon svgIcon="kiv-play" /></button>
  `,
  styles: `
    button {
      position: absolute;
      inset: 0;
      width: 72px;
      height: 84px;
      margin: auto;
      border: 0;
      border-radius: 36px 36px 10px 10px;
      background: var(--mv-on-field);
      color: var(--mv-field);
      cursor: pointer;
    }

    mat-icon {
      width: 32px;
      height: 32px;
    }
  `,
})
export class PlayButtonComponent {}
