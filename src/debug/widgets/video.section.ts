/*
 * Plays sample videos in the page, embedded, several side by side, and over the whole screen. Two
 * signals start out undefined, so those players don't exist until a button sets an address or a
 * view. The full-screen player is opened through a service instead and has no state here.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { VideoEmbedAvComponent } from '@ui-kit/av-overlay/video-embed-av.component';
import type { VideoView } from '@ui-kit/av-overlay/video-view';
import { VideoEmbedComponent } from '@ui-kit/video/video-embed.component';
import { VideoOverlayPlayerService } from '@ui-kit/video/video-overlay-player.service';
import { of } from 'rxjs';
import { SampleComponent } from './sample.component';

const stream = '/sample/media/stream/index.m3u8';
const file = '/sample/media/talk.mp4';

@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, SampleComponent, VideoEmbedAvComponent, VideoEmbedComponent],
  template: `
    <mv-sample caption="A page's video. On a desktop it floats when it is scrolled away">
      @if (pageVideo(); as video) {
        <kiv-video-embed-av class="video" [view]="video" />
      } @else {
        <button matButton="outlined" (click)="pageVideo.set(talk)">Open the session</button>
      }
    </mv-sample>
    <mv-sample caption="A stream, a file, the page of another site, and what cannot be shown">
      @if (embedded(); as url) {
        <kiv-video-embed class="video" [video]="{ url }" />
      }
      <div class="abreast">
        @for (video of videos; track video.url) {
          <button matButton="outlined" (click)="embedded.set(video.url)">{{ video.label }}</button>
        }
      </div>
    </mv-sample>
    <mv-sample caption="Several on one page: each starts when it is pressed, and pauses the one before">
      <kiv-video-embed class="video" startsOnPress [video]="{ url: file, thumbnail: '/sample/media/photos/depot.jpg' }" />
      <kiv-video-embed class="video" startsOnPress [video]="{ url: stream }" />
    </mv-sample>
    <mv-sample caption="Over the whole screen">
      <button matButton="outlined" (click)="fullScreen.open({ url: file })">Show the video</button>
    </mv-sample>
  `,
  styles: `
    .video {
      max-width: 560px;
      margin-bottom: var(--mv-3);
    }
  `,
})
export class VideoSection {
  protected readonly fullScreen = inject(VideoOverlayPlayerService);
  /**
   * Templates see members of the class but not constants of the module, hence these two copies.
   */
  protected readonly file = file;
  protected readonly stream = stream;
  /**
   * The list is tracked by URL, so each address must occur once. It mixes addresses that play with
   * ones that can't, to show how the player answers both.
   */
  protected readonly videos = [
    { label: 'Stream', url: stream },
    { label: 'File', url: file },
    { label: 'Page', url: '/sample/polls' },
    { label: 'Missing stream', url: '/sample/media/missing.m3u8' },
    { label: 'Unsafe address', url: 'javascript:alert(1)' },
  ];
  /**
   * Holds the address pressed last. Going from one address to another keeps the same player and
   * changes its input.
   */
  protected readonly embedded = signal<string | undefined>(undefined);

  /**
   * An observable of one view rather than the view itself, because that is what the page's player
   * takes as its input.
   */
  protected readonly talk = of<VideoView>({
    uniqueId: 'talk',
    title: 'Cold chains, warm cities',
    isLive: true,
    // Looks up the player at the time of the click and brings it back to the middle of the window.
    // If there is none, nothing happens.
    onBackClick: () => document.querySelector('kiv-video-embed-av')?.scrollIntoView({ block: 'center' }),
    video: { url: stream },
  });
  /**
   * Set by the button and not cleared again, so the button gives way to the player for as long as
   * the section lives.
   */
  protected readonly pageVideo = signal<typeof this.talk | undefined>(undefined);
}
