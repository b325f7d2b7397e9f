/*
 * Draws a close button and the embedded video, and adapts the phone's status bar while the layer
 * exists. It does not close itself: a press only emits `closeOverlay`, and the opener closes the
 * dialog on that. The constructor calls `styleLightContent`, and destruction calls `cancelHide`,
 * whichever way the dialog was closed.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, output } from '@angular/core';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { IosStatusBarService } from '@core/phone-shell/ios-status-bar.service';
import { NativeStatusBarService } from '@core/phone-shell/native-status-bar.service';
import type { Video } from '@repositories/media/video';
import { VideoEmbedComponent } from './video-embed.component';

/** A dark layer over the whole screen with one video. `VideoOverlayPlayerService` opens it. */
@Component({
  selector: 'kiv-video-player-overlay',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon, MatIconButton, VideoEmbedComponent],
  template: `
    <button
      matIconButton
      type="button"
      aria-label="Close"
      i18n-aria-label="@@common_lib.dialog_actions.close"
      (click)="closeOverlay.emit()"
    >
      <mat-icon svgIcon="kiv-close" />
    </button>
    @if (video(); as video) {
      <kiv-video-embed [video]="video" />
    }
  `,
  styles: `
    :host {
      --mat-icon-button-icon-color: white;
      --mat-icon-button-state-layer-color: white;
      display: block;
      box-sizing: border-box;
      width: 100%;
      height: 100%;
      padding: calc(60px + env(safe-area-inset-top)) 0 env(safe-area-inset-bottom);
      background: rgb(0 0 0 / 0.9);
    }

    :host-context(.is-phone) {
      background: black;
    }

    button {
      position: absolute;
      top: calc(10px + env(safe-area-inset-top));
      right: 10px;
    }

    kiv-video-embed {
      width: 100%;
      height: 100%;
      background: none;
    }
  `,
})
export class VideoPlayerOverlayComponent {
  /**
   * Empty until the opener sets it, which happens after the component has been created, so the
   * template draws no player before that.
   */
  readonly video = input<Video>();
  readonly closeOverlay = output();

  constructor() {
    // Fetched now because `inject` throws outside an injection context, and the destroy callback
    // runs outside one.
    const statusBar = inject(IosStatusBarService);
    inject(NativeStatusBarService).styleLightContent();
    inject(DestroyRef).onDestroy(() => statusBar.cancelHide());
  }
}
