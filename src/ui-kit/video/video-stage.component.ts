import { afterNextRender, ChangeDetectionStrategy, Component, contentChild, type ElementRef, output, signal } from '@angular/core';
import { LoadErrorComponent } from '../list-states/load-error.component';
import { PlayButtonComponent } from './play-button.component';

/**
 * Starts the `<video #video>` inside it as soon as that has a picture. Shows a button where the browser does not start a video by itself,
 * and says when the video cannot be played.
 */
@Component({
  selector: 'mv-video-stage',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [LoadErrorComponent, PlayButtonComponent],
  template: `
    <ng-content />
    @switch (obstacle()) {
      @case ('REFUSED') {
        <mv-play-button (click)="start()" />
      }
      @case ('FAILED') {
        <mv-load-error (retry)="tryAgain()" i18n="@@video_player_lib.failed">The video could not be loaded.</mv-load-error>
      }
      @case ('AWAITED') {
        <mv-load-error (retry)="tryAgain()" i18n="@@video_player_lib.awaited">The video could not be loaded. We keep trying.</mv-load-error>
      }
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      width: 100%;
      height: 100%;
    }

    mv-load-error {
      position: absolute;
      inset: 0 var(--mv-4);
      box-sizing: border-box;
      height: fit-content;
      max-height: 100%;
      margin-block: auto;
      overflow-y: auto; /* in a small player */
    }
  `,
})
export class VideoStageComponent {
  readonly retry = output();

  private readonly video = contentChild.required<ElementRef<HTMLVideoElement>>('video');
  protected readonly obstacle = signal<'REFUSED' | 'FAILED' | 'AWAITED' | undefined>(undefined);

  constructor() {
    afterNextRender(() => {
      const video = this.video().nativeElement;
      video.style.objectFit = 'cover'; // of the poster, which may have another shape; the video itself is not cropped
      video.addEventListener('loadeddata', () => void this.start());
      video.addEventListener('playing', () => {
        video.style.objectFit = '';
        this.obstacle.set(undefined);
      });
      video.addEventListener('error', () => this.fail());
    });
  }

  fail(): void {
    this.obstacle.set('FAILED');
  }

  /** For who tries again by itself. */
  wait(): void {
    this.obstacle.set('AWAITED');
  }

  protected async start(): Promise<void> {
    const video = this.video().nativeElement;
    if (!video.isConnected) return; // it was left while it was loading, and would be heard without being seen
    try {
      await video.play();
    } catch (error) {
      // Browsers play sound only after the user has pressed something on the page. Any other reason is no obstacle, or has its own event.
      if ((error as DOMException).name === 'NotAllowedError') this.obstacle.set('REFUSED');
    }
  }

  protected tryAgain(): void {
    this.obstacle.set(undefined);
    this.retry.emit();
  }
}
