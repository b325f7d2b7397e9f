import { computed, Injectable, type Signal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, type Observable, Subscription } from 'rxjs';
import { isEndless, isForeignPlayer, SILENCED } from '../video/video-source';
import type { VideoView } from './video-view';

/** A page that has a video. */
export interface VideoPage {
  /** The page's current video, also after the user has left the page. */
  readonly views: Observable<VideoView | undefined>;
  /** The element that shows the video. Undefined while that is out of sight, or after the user has left the page. */
  readonly place: Signal<HTMLElement | undefined>;
  /** Brings that element into sight and focuses it, unless the user has left the page. */
  readonly show: () => void;
}

/**
 * Holds the one video that plays on when the user leaves its page. `kiv-av-overlay-floating` plays it. Also sees to it that in the whole app
 * only one video or audio file plays at a time.
 */
@Injectable({ providedIn: 'root' })
export class AvOverlayService {
  private readonly currentPage = signal<VideoPage | undefined>(undefined);
  private readonly currentView = signal<VideoView | undefined>(undefined);
  private readonly calls = signal(0);
  private subscription = Subscription.EMPTY;

  /** The user is in a call, in which a video would be heard. */
  readonly isInCall = computed(() => this.calls() > 0);
  readonly page = this.currentPage.asReadonly();
  readonly view = this.currentView.asReadonly();

  constructor() {
    fromEvent(document, 'play', { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe(({ target }) => this.pauseOthers(target as HTMLMediaElement));
  }

  /** Plays a page's video in place of the current one, which goes on if it is the same. */
  play(page: VideoPage): void {
    this.subscription.unsubscribe();
    this.currentPage.set(page);
    let first: VideoView | undefined;
    const subscription = (this.subscription = new Subscription(() => first?.onDestroy?.()));
    subscription.add(
      page.views.subscribe((view) => {
        if (!view) return this.stop();
        this.currentView.set(view);
        if (first) return;
        first = view;
        view.onInit?.();
      }),
    );
  }

  stop(): void {
    this.subscription.unsubscribe();
    this.currentPage.set(undefined);
    this.currentView.set(undefined);
  }

  /**
   * Stops every video and audio file, because a call begins. A recording waits at its place until the user goes on with it. Returns what to do
   * when the call ends.
   */
  silence(): () => void {
    if (!this.canWait()) this.stop();
    this.pauseAllBut();
    this.calls.update((count) => count + 1);
    return () => this.calls.update((count) => count - 1);
  }

  /**
   * Whether the video can go on later where it is. Not a live stream, nor one that still loads and would end in the call, nor another site's
   * player, which cannot be paused. A session that is live may show a recording.
   */
  canWait(): boolean {
    const player = document.querySelector<HTMLVideoElement>('kiv-av-overlay-floating video, kiv-video-embed-av video');
    return !!player && player.currentTime > 0 && !isEndless(player);
  }

  private pauseOthers(playing: HTMLMediaElement): void {
    if (playing.srcObject) return;
    const view = this.currentView();
    if (view && isForeignPlayer(view.video)) this.stop(); // another site's player cannot be paused
    this.pauseAllBut(playing);
  }

  /** Leaves the pictures of cameras alone, which have a `srcObject`. */
  private pauseAllBut(playing?: HTMLMediaElement): void {
    for (const other of document.querySelectorAll<HTMLMediaElement>('video, audio'))
      if (other !== playing && !other.srcObject) {
        other.pause();
        other.dispatchEvent(new Event(SILENCED));
      }
  }
}
