import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { debounceTime, Observable, switchAll } from 'rxjs';
import { ArcadeComponent } from '../images/arcade.component';
import { focusPlace } from '../layout/focus-place';
import { PlayButtonComponent } from '../video/play-button.component';
import { VideoEmbedComponent } from '../video/video-embed.component';
import { AvOverlayService, VideoPage } from './av-overlay.service';
import { isOnScreen } from './is-on-screen';
import { VideoView } from './video-view';

/** The place of a page's video. On a desktop the video plays on in a floating panel when it is scrolled away or its page is left. */
@Component({
  selector: 'kiv-video-embed-av',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ArcadeComponent, PlayButtonComponent, VideoEmbedComponent],
  template: `
    @if (isPhone) {
      @if (current(); as view) {
        <kiv-video-embed [video]="view.video" />
      }
    } @else {
      <!-- Seen while the player is loaded or elsewhere. -->
      @if (current()?.video?.thumbnail; as picture) {
        <img alt="" [src]="picture" />
      } @else {
        <mv-arcade />
      }
      <div #place class="place"></div>
      @if (hasVideo() && overlay.page() !== page()) {
        <mv-play-button (click)="overlay.play(page())" />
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

    .place,
    kiv-video-embed,
    img,
    mv-arcade {
      width: 100%;
      height: 100%;
    }

    img,
    mv-arcade {
      position: absolute;
      inset: 0;
      object-fit: cover;
    }

    .place {
      position: relative;
    }
  `,
})
export class VideoEmbedAvComponent {
  /** Undefined while the page has no video. On a desktop the stream is followed for as long as its video plays, also on other pages. */
  readonly view = input.required<Observable<VideoView | undefined>>();

  protected readonly overlay = inject(AvOverlayService);
  protected readonly isPhone = inject(DeviceDetectService).isPhone;
  private readonly element = viewChild<ElementRef<HTMLElement>>('place');
  private readonly place = signal<HTMLElement | undefined>(undefined);

  protected readonly current = toSignal(toObservable(this.view).pipe(switchAll()));
  protected readonly hasVideo = computed(() => !!this.current());
  protected readonly page = computed<VideoPage>(() => ({
    views: this.view(),
    place: this.place,
    show: () => {
      const element = this.element()?.nativeElement;
      element?.scrollIntoView({ block: 'center' });
      focusPlace(element);
    },
  }));

  constructor() {
    if (this.isPhone) return;
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const element = this.element()!.nativeElement;
      this.place.set(element);
      isOnScreen(element)
        .pipe(debounceTime(300), takeUntilDestroyed(destroyRef))
        .subscribe((isSeen) => this.place.set(isSeen ? element : undefined));
    });
    destroyRef.onDestroy(() => this.place.set(undefined));
    effect(() => {
      const page = this.page();
      if (this.hasVideo()) untracked(() => this.overlay.play(page));
    });
  }
}
