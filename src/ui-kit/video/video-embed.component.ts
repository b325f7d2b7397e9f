/*
 * Chooses how to show a video from its URL and its `isFile` flag, and swaps a poster with a play
 * button for the player once started. `source` works out the kind and, for a page, the frame, link
 * and site name; the template branches on it and on `isStarted`. Without `startsOnPress` the
 * player is there from the beginning, otherwise `start` puts it there. Streams and files pass
 * their failures on through `failed`, while a page whose frame is refused gets a text instead.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  computed,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { ForeignPageDirective } from '@core/links/foreign-page.directive';
import { IframeSanitizerService } from '@core/links/iframe-sanitizer.service';
import { frameAddress, parseUrl } from '@core/links/safe-address';
import { startedPlayer, watchAddress } from '@core/links/web-address';
import type { Video } from '@repositories/media/video';
import { NewTabLinkComponent } from '../controls/new-tab-link.component';
import { ArcadeComponent } from '../images/arcade.component';
import { HlsPlayerComponent } from './hls-player.component';
import { PlayButtonComponent } from './play-button.component';
import { videoKind } from './video-source';
import { VideoChoices, VideoStageComponent } from './video-stage.component';

/** Plays a stream, a video file, or the player of another site. As high as its width demands, unless the parent sets a height. */
@Component({
  selector: 'kiv-video-embed',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    ArcadeComponent,
    ForeignPageDirective,
    HlsPlayerComponent,
    MatProgressSpinner,
    NewTabLinkComponent,
    PlayButtonComponent,
    VideoStageComponent,
  ],
  providers: [VideoChoices],
  template: `
    <!-- A new player for each URL. Changing the URL of a frame would also add to the browser's history. -->
    @for (source of [source()]; track source.url) {
      @if (!isStarted() && (source.kind !== 'PAGE' || source.frame)) {
        @if (this.video().thumbnail; as poster) {
          <img alt="" [src]="poster" />
        } @else {
          <mv-arcade />
        }
        <mv-play-button (click)="start()" />
        @if (source.site; as site) {
          <small>{{ site }}</small>
        }
      } @else if (source.kind === 'STREAM') {
        @defer (on immediate) {
          <kiv-video-player-lib-hls [m3u8]="source.url" [poster]="this.video().thumbnail" (failed)="failed.emit($event)" />
        } @placeholder {
          @if (this.video().thumbnail; as poster) {
            <img alt="" [src]="poster" />
          }
          <mat-spinner diameter="32" aria-label="Loading the video" i18n-aria-label="@@video_player_lib.loading" />
        }
      } @else if (source.kind === 'FILE') {
        <mv-video-stage [url]="source.url" (reload)="reload(video, $event)" (failed)="failed.emit($event)">
          <video #video controls playsinline [src]="source.url" [attr.poster]="this.video().thumbnail"></video>
        </mv-video-stage>
      } @else {
        @if (source.frame; as frame) {
          <iframe
            mvForeignPage
            title="Video"
            i18n-title="@@video"
            allow="autoplay; encrypted-media; fullscreen; picture-in-picture"
            [src]="frame"
            [style.aspect-ratio]="ratio()"
          ></iframe>
        } @else {
          <p i18n="@@video_player_lib.refused">This video cannot be shown here.</p>
        }
        @if (source.page; as page) {
          <mv-new-tab-link [address]="page" />
        }
      }
    }
  `,
  styles: `
    :host {
      --mat-progress-spinner-active-indicator-color: white;
      position: relative;
      display: grid;
      grid-template: minmax(0, 1fr) / minmax(0, 1fr);
      place-items: center;
      min-height: 0; // a picture of another shape gets bars
      background: black;
      color: white;
      font: var(--mv-body);
    }

    video,
    iframe,
    img,
    mv-arcade {
      display: block;
      width: 100%;
      height: 100%;
      border: 0;
    }

    img {
      object-fit: cover;
    }

    img,
    mat-spinner {
      grid-area: 1 / 1;
    }

    // In a row of its own, so that it covers nothing of the player.
    mv-new-tab-link {
      display: var(--video-link, block);
      justify-self: end;
      margin-inline: var(--mv-3);
      color: inherit;
    }

    small {
      position: absolute;
      inset: auto auto var(--mv-3) var(--mv-3);
      padding: 2px var(--mv-2);
      border-radius: var(--mv-r-s);
      background: var(--mv-field);
      color: var(--mv-on-field);
      font: var(--mv-body-s);
    }
  `,
  host: { '[style.aspect-ratio]': 'isFramed() ? null : ratio()' },
})
export class VideoEmbedComponent {
  readonly video = input.required<Video>();
  /** For pages with several videos: they are loaded and played only when the user presses them. Until then, no other site learns of the user. */
  readonly startsOnPress = input(false, { transform: booleanAttribute });
  /** As that of `mv-video-stage`. */
  readonly failed = output<boolean>();

  /**
   * Set only while the template shows a plain file. It stays undefined for streams and pages, and
   * before the press.
   */
  private readonly file = viewChild<ElementRef<HTMLVideoElement>>('video');
  private readonly changes = inject(ChangeDetectorRef);
  private readonly sanitizer = inject(IframeSanitizerService);
  /**
   * Computed on its own so that a new `Video` object with the same URL changes nothing further on.
   * A new thumbnail or size then neither recreates `source` nor sends a started video back to its
   * poster.
   */
  private readonly url = computed(() => this.video().url);
  private readonly isFile = computed(() => this.video().isFile);

  /**
   * What the template needs to know of the video. Only a page has more than `url` and `kind`.
   */
  protected readonly source = computed(() => {
    const url = this.url();
    // The flag goes first: a video marked as a file is played as one, whatever its URL looks like.
    const kind = this.isFile() ? 'FILE' : videoKind(url);
    if (kind !== 'PAGE') return { url, kind };
    // With `startsOnPress` the user presses this component's button and not one inside the frame,
    // so the frame gets the address from `startedPlayer`. If the sanitizer yields nothing, the
    // template skips the play button and says at once that the video cannot be shown.
    const frame = this.sanitizer.sanitize(this.startsOnPress() ? startedPlayer(url) : url);
    // The site is the host name of the frame's address, shown beside the play button before
    // anything is loaded from there. Without a usable address it is undefined, and the label is
    // left out.
    return { url, kind, frame, page: watchAddress(url), site: parseUrl(frameAddress(url) ?? '')?.hostname };
  });
  /**
   * Can be set by a press, but starts over with each new URL. If the user has started one video
   * and the parent then passes another, `startsOnPress` makes that one wait for its own press.
   */
  protected readonly isStarted = linkedSignal({ source: this.url, computation: () => !this.startsOnPress() });
  /** The frame has the shape of the video, and the link below it comes on top. */
  protected readonly isFramed = computed(() => this.isStarted() && !!this.source().frame);
  /**
   * A CSS `aspect-ratio`: a size of 1080 by 1920 gives `1080 / 1920`, and a video without a size
   * gets `16 / 9`. It applies to the host, or to the frame while there is one.
   */
  protected readonly ratio = computed(() => {
    const { width, height } = this.video().size ?? { width: 16, height: 9 };
    return `${width} / ${height}`;
  });

  /** Has a file loaded within the press: iPhones would not play it otherwise. */
  protected start(): void {
    this.isStarted.set(true);
    // Renders the player now, not after the handler. Until then the template still has the poster,
    // and `file` would be undefined in the next line.
    this.changes.detectChanges();
    // Does nothing for a stream or a page, which have no such element.
    this.file()?.nativeElement.load();
  }

  /**
   * Loads the file again for the stage, from `start` in seconds if it is given.
   */
  protected reload(video: HTMLVideoElement, start?: number): void {
    // Loading resets the position, so it is set once the metadata is there: with a `start` of 42,
    // playback goes on at 42 seconds. Without a start, or with 0, the video begins anew. Assigning
    // the property replaces the handler of an earlier reload, whose position would otherwise be
    // applied too.
    video.onloadedmetadata = () => start && (video.currentTime = start);
    video.load();
  }
}
