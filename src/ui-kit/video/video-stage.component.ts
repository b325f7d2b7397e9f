import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  contentChild,
  DestroyRef,
  type ElementRef,
  inject,
  Injectable,
  input,
  output,
  signal,
} from '@angular/core';
import { SECOND } from '@core/time/time-units';
import { LoadErrorComponent } from '../list-states/load-error.component';
import { LivePlaylist } from './live-playlist';
import { PlayButtonComponent } from './play-button.component';
import { isEndless, isStream, SILENCED } from './video-source';

/** How long the picture may stand still while nothing arrives. */
const PATIENCE = 10 * SECOND;
const [FIRST_PAUSE, LONGEST_PAUSE] = [2 * SECOND, 10 * SECOND];
/** How often a file is loaded again that has never had a picture. A stream may still begin. */
const FILE_ATTEMPTS = 3;

/** What the viewer has chosen for a video, also for the next address of it. */
@Injectable()
export class VideoChoices {
  /** It was paused: by the user, or because something else is to be heard. */
  isHeld = false;
  muted = false;
  volume = 1;
}

/**
 * Starts the `<video #video>` inside it as soon as that has a picture, and shows a button where the browser does not start a video by itself.
 * Decides when the video has failed, which is when the viewer has no picture, says so, and has it loaded again until it plays: a recording from
 * where it was, a live stream from now on, as soon as that goes on.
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
      @case ('LOST') {
        <mv-load-error (retry)="tryAgain()" i18n="@@video_player_lib.failed">The video could not be loaded.</mv-load-error>
      }
      @case ('FAILED') {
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
  readonly url = input.required<string>();
  /** Asks to load the video anew, from this second on if there is one. */
  readonly reload = output<number | undefined>();
  /** Emits with each attempt, as the video may have got another address; `true` if the user has pressed "Try again". */
  readonly failed = output<boolean>();

  private readonly choices = inject(VideoChoices, { optional: true }) ?? new VideoChoices();
  private readonly video = contentChild.required<ElementRef<HTMLVideoElement>>('video');
  protected readonly obstacle = signal<'REFUSED' | 'FAILED' | 'LOST' | undefined>(undefined);

  /** Where the viewer is. */
  private place = 0;
  private isLive = false;
  /** The player has given up, but the picture may still run on from what has arrived. */
  private isBroken = false;
  private patience?: ReturnType<typeof setTimeout>;
  private attempt?: ReturnType<typeof setTimeout>;
  private attempts = 0;
  private playlist?: LivePlaylist;

  constructor() {
    afterNextRender(() => {
      const video = this.video().nativeElement;
      const on = (type: keyof HTMLMediaElementEventMap, act: () => void) => video.addEventListener(type, act);
      video.style.objectFit = 'cover'; // of the poster, which may have another shape; the video itself is not cropped
      const { muted, volume } = this.choices;
      Object.assign(video, { muted, volume });
      on('volumechange', () => Object.assign(this.choices, { muted: video.muted, volume: video.volume }));
      // iPhones load no picture before the video is to play.
      const begin = () => void (!this.choices.isHeld && video.paused && this.start());
      if (video.src) begin();
      on('loadedmetadata', begin);
      on('loadeddata', () => {
        this.isLive = isStream(this.url()) && isEndless(video);
        this.obstacle.set(undefined);
        begin();
      });
      on('playing', () => {
        video.style.objectFit = '';
        this.runs();
      });
      on('timeupdate', () => {
        if (video.readyState < HTMLMediaElement.HAVE_CURRENT_DATA) return;
        if (this.place !== video.currentTime && this.hasRunningPicture()) this.runs();
        this.place = video.currentTime;
      });
      on('play', () => (this.choices.isHeld = false));
      video.addEventListener(SILENCED, () => (this.choices.isHeld = true));
      on(
        'pause',
        () => (this.choices.isHeld ||= video.isConnected && video.readyState >= HTMLMediaElement.HAVE_CURRENT_DATA && !video.ended),
      );
      for (const type of ['waiting', 'stalled'] as const) on(type, () => (this.isBroken ? this.check() : this.wait()));
      on('progress', () => {
        this.isBroken = false;
        if (this.patience) this.wait();
      });
      on('error', () => this.fail());
      on('ended', () => this.isLive && this.recover()); // the next session may be streamed from the same address
    });
    inject(DestroyRef).onDestroy(() => this.rest());
  }

  /** For a player that cannot go on by itself. */
  fail(): void {
    this.isBroken = true;
    this.check();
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
    this.rest();
    this.attempts = 0;
    this.choices.isHeld = false;
    this.obstacle.set(undefined);
    this.failed.emit(true);
    this.load();
  }

  private hasRunningPicture(): boolean {
    const { paused, readyState } = this.video().nativeElement;
    return !paused && readyState > HTMLMediaElement.HAVE_CURRENT_DATA;
  }

  private runs(): void {
    this.rest();
    this.attempts = 0;
    this.playlist = undefined;
    this.obstacle.set(undefined);
  }

  private rest(): void {
    clearTimeout(this.patience);
    clearTimeout(this.attempt);
    this.patience = this.attempt = undefined;
  }

  /** On a slow network, each further attempt has more time. */
  private wait(): void {
    clearTimeout(this.patience);
    this.patience = setTimeout(() => this.check(), PATIENCE * (this.attempts + 1));
  }

  /** Whoever has paused a video that still has its picture misses nothing. */
  private check(): void {
    const { error, paused, readyState } = this.video().nativeElement;
    const isLeftAlone = paused && readyState >= HTMLMediaElement.HAVE_CURRENT_DATA;
    if (error || !(isLeftAlone || this.hasRunningPicture())) this.recover();
  }

  /** All viewers of a stream lose it at the same moment, so each waits for a time of their own. */
  private recover(): void {
    if (this.attempt) return;
    if (!this.place && this.attempts === FILE_ATTEMPTS && !isStream(this.url())) return this.obstacle.set('LOST');
    if (!this.video().nativeElement.ended) this.obstacle.set('FAILED');
    this.failed.emit(false);
    const pause = Math.min(FIRST_PAUSE * 2 ** this.attempts++, LONGEST_PAUSE);
    const attempt = setTimeout(
      async () => {
        const hasStream = !this.isLive || (await (this.playlist ??= new LivePlaylist(this.url())).hasMoved());
        if (this.attempt !== attempt) return; // it runs again by itself, or was left
        this.rest();
        if (hasStream) this.load();
        else this.recover();
      },
      (pause * (1 + Math.random())) / 2,
    );
    this.attempt = attempt;
  }

  private load(): void {
    this.isBroken = false;
    this.reload.emit(this.isLive ? undefined : this.place || undefined);
  }
}
