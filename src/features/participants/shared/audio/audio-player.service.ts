import { inject, Injectable } from '@angular/core';
import { ProfileFileId } from '@core/ids/org-ids';
import { log } from '@core/log/logger';
import { ViewState } from '@core/view-model/view-state';
import type { MediaItem } from '@repositories/media/media-list';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import type { Observable } from 'rxjs';

/** What the player is doing. After a failure it has stopped, and says why. */
export interface Playback {
  readonly status: 'STOPPED' | 'LOADING' | 'PLAYING' | 'PAUSED';
  readonly audio?: MediaItem;
  /** In seconds, as is the duration, which is 0 until it is known. */
  readonly position: number;
  readonly duration: number;
  readonly error?: string;
}

const stopped: Playback = { status: 'STOPPED', position: 0, duration: 0 };

/** Plays the recordings of people, one at a time in the whole app. */
@Injectable({ providedIn: 'root' })
export class AudioPlayerService {
  private readonly signedUrls = inject(SignedUrlService);
  private readonly element = new Audio();
  private readonly state = new ViewState(stopped);
  private context?: AudioContext;
  private analyser?: AnalyserNode;
  private readonly levels = new Uint8Array(128);
  /** The recording that was started last, until it stops. */
  private audio?: MediaItem;

  readonly playback: Observable<Playback> = this.state;

  constructor() {
    const { element } = this;
    element.crossOrigin = 'anonymous'; // browsers hand over the sound of other servers only with their permission
    document.body.append(element); // `AvOverlayService` pauses it when a video starts
    for (const event of ['playing', 'waiting', 'pause', 'timeupdate', 'seeked', 'durationchange'])
      element.addEventListener(event, () => this.follow());
    element.addEventListener('ended', () => this.stop());
    element.addEventListener('error', () => this.audio && this.fail(`media error ${element.error?.code}`));
  }

  /** Starts from the beginning. To be called on a press: browsers refuse sound without one. */
  async play(profileId: string, recording: MediaItem): Promise<void> {
    this.stop();
    const audio = { ...recording }; // a copy, which differs from that of any other start
    this.audio = audio;
    this.state.next({ ...stopped, status: 'LOADING', audio });
    void this.openContext().resume();
    const file = await this.signedUrls.fresh(ProfileFileId.make(profileId, audio.fileId!)).catch((error: Error) => error);
    if (this.audio !== audio) return; // stopped, or another one was started
    if (file instanceof Error) return this.fail('no address', file.message);
    this.element.src = file.url;
    // Rejects with an AbortError when it is stopped before it is heard.
    await this.element.play().catch(({ name }: Error) => {
      if (this.audio === audio && name !== 'AbortError') this.fail(name);
    });
  }

  pause(): void {
    this.element.pause();
  }

  stop(): void {
    this.audio = undefined;
    this.element.pause();
    this.element.removeAttribute('src');
    this.element.load(); // ends the download
    this.state.next(stopped);
  }

  seek(seconds: number): void {
    this.element.currentTime = seconds;
  }

  /** How loud each of 128 pitches is now, from 0 to 255. The array is reused. */
  spectrum(): Uint8Array | undefined {
    if (this.context?.state !== 'running') return undefined;
    this.analyser?.getByteFrequencyData(this.levels);
    return this.levels;
  }

  private follow(): void {
    const { audio, element } = this;
    if (!audio || !element.src) return; // `currentSrc` would still be that of the recording before
    const isHeard = element.readyState >= HTMLMediaElement.HAVE_FUTURE_DATA || element.ended;
    const status = element.paused && !element.ended ? 'PAUSED' : isHeard ? 'PLAYING' : 'LOADING';
    const duration = Number.isFinite(element.duration) ? element.duration : 0; // of a recording without a length in its header
    this.state.next({ status, audio, position: element.currentTime, duration });
  }

  private fail(
    reason: string,
    error = $localize`:@@audio_player_lib.failed:This recording could not be played. Please try again later.`,
  ): void {
    log.warn('a recording has failed:', reason);
    const { audio } = this;
    this.stop();
    this.state.next({ ...stopped, audio, error });
  }

  private openContext(): AudioContext {
    if (this.context) return this.context;
    this.context = new AudioContext();
    this.analyser = new AnalyserNode(this.context, { fftSize: 2 * this.levels.length });
    this.context.createMediaElementSource(this.element).connect(this.analyser).connect(this.context.destination);
    return this.context;
  }
}
