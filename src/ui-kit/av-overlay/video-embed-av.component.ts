import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  type Signal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { debounceTime, type Observable, switchAll } from 'rxjs';
import { ArcadeComponent } from '../images/arcade.component';
import { focusPlace } from '../layout/focus-place';
import { PlayButtonComponent } from '../video/play-button.component';
import { VideoEmbedComponent } from '../video/video-embed.component';
import { isForeignPlayer } from '../video/video-source';
import { AvOverlayService, type VideoPage } from './av-overlay.service';
import { isOnScreen } from './is-on-screen';
import type { VideoView } from './video-view';

/**
 * The place of a page's video. On a desktop the video plays on in a floating panel when it is scrolled away or its page is left. During a
 * call it waits until the user presses it.
 */
@Component({
  selector: 'kiv-video-embed-av',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ArcadeComponent, PlayButtonComponent, VideoEmbedComponent],
  template: `
    @if (isPhone && !isHeld()) {
      @if (current(); as view) {
        <kiv-video-embed [video]="view.video" (failed)="view.onFailure?.($event)" />
      }
    } @else {
      <!-- Seen while the player is loaded or elsewhere. -->
      @if (current()?.video?.thumbnail; as picture) {
        <img alt="" [src]="picture" />
      } @else {
        <mv-arcade />
      }
      <div #place class="place"></div>
      @if (hasVideo() && (isPhone || overlay.page() !== page())) {
        <mv-play-button (click)="play()" />
        @if (overlay.isInCall()) {
          <p i18n="@@av_overlay_lib.in_call">Paused while you are in a call</p>
        }
      }
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      aspect-ratio: 16 / 9;
      background: var(--mv-field);
    }

    /* Room for the link below another site's player. */
    :host(.foreign) {
      padding-bottom: 44px;
    }

    .place,
    kiv-video-embed,
    img,
    mv-arcade {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
    }

    img {
      object-fit: cover;
    }

    p {
      position: absolute;
      inset: auto 0 0;
      margin: 0;
      padding: var(--mv-2) var(--mv-4);
      background: rgb(0 0 0 / 70%);
      color: white;
      font: var(--mv-body-s);
      text-align: center;
    }
  `,
  host: { '[class.foreign]': 'isForeign()' },
})
export class VideoEmbedAvComponent {
  /** Undefined while the page has no video. On a desktop the stream is followed for as long as its video plays, also on other pages. */
  readonly view = input.required<Observable<VideoView | undefined>>();

  protected readonly overlay = inject(AvOverlayService);
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  private readonly element = viewChild<ElementRef<HTMLElement>>('place');
  private readonly place = signal<HTMLElement | undefined>(undefined);

  protected readonly current = toSignal(toObservable(this.view).pipe(switchAll()));
  private readonly url = computed(() => this.current()?.video.url);
  protected readonly isForeign = computed(() => {
    const video = this.current()?.video;
    return !!video && isForeignPlayer(video);
  });
  protected readonly hasVideo = computed(() => !!this.current());
  private readonly isLive = computed(() => !!this.current()?.isLive);
  /** On a phone, the video waits. */
  protected readonly isHeld = linkedSignal({ source: this.url, computation: () => untracked(this.overlay.isInCall) });
  /** The place, also while it is out of sight. Undefined after the user has left the page. */
  private readonly shown = signal<HTMLElement | undefined>(undefined);
  protected readonly page = computed<VideoPage>(() => videoPage(this.view(), this.place, this.shown));

  constructor() {
    if (this.isPhone) {
      effect(() => {
        const isInCall = this.overlay.isInCall();
        if (untracked(this.isLive))
          this.isHeld.set(isInCall && !this.overlay.canWait()); // a stream that is late might begin in the call
        else if (isInCall && untracked(this.isForeign)) this.isHeld.set(true); // cannot be paused
      });
      return;
    }
    // A page begins with its video in sight, also one that takes the place of another.
    afterRenderEffect((onCleanup) => {
      this.page();
      const element = this.element()!.nativeElement;
      this.place.set(element);
      this.shown.set(element);
      const sight = isOnScreen(element)
        .pipe(debounceTime(300))
        .subscribe((isSeen) => this.place.set(isSeen ? element : undefined));
      onCleanup(() => sight.unsubscribe());
    });
    inject(DestroyRef).onDestroy(() => {
      this.place.set(undefined);
      this.shown.set(undefined);
    });
    effect(() => {
      const page = this.page();
      // After a call, only what goes on meanwhile starts again.
      const isInCall = this.isLive() ? this.overlay.isInCall() : untracked(this.overlay.isInCall);
      if (this.hasVideo() && !isInCall) untracked(() => this.overlay.play(page));
    });
  }

  protected play(): void {
    if (this.isPhone) this.isHeld.set(false);
    else this.overlay.play(this.page());
  }
}

/** Outside of the component, which its functions would hold in memory while the video plays on elsewhere. */
function videoPage(views: VideoPage['views'], place: VideoPage['place'], shown: Signal<HTMLElement | undefined>): VideoPage {
  const show = () => {
    shown()?.scrollIntoView({ block: 'center' });
    focusPlace(shown());
  };
  return { views, place, show };
}
