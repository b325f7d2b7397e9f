import { Location } from '@angular/common';
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { fromEvent } from 'rxjs';
import { MovableDirective } from '../layout/movable.directive';
import { MoveHandleComponent } from '../layout/move-handle.component';
import { TagComponent } from '../tags/tag.component';
import { VideoEmbedComponent } from '../video/video-embed.component';
import { AvOverlayService } from './av-overlay.service';

/** Moves an element without loading the frames in it anew. Safari does not have it. */
type MoveBefore = { readonly moveBefore?: (element: Element, before: Element | null) => void };

/**
 * Plays the video of `AvOverlayService`: in its page, and in a floating panel while the user is elsewhere. There is one player, which moves
 * between the two, so that the video is not interrupted. The panel has a bar of its own below the screen, so that it covers nothing, until
 * the user moves it.
 */
@Component({
  selector: 'kiv-av-overlay-floating',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, MatIconButton, MovableDirective, MoveHandleComponent, TagComponent, VideoEmbedComponent],
  templateUrl: './av-overlay-floating.component.html',
  styleUrl: './av-overlay-floating.component.scss',
  host: { '[class.docked]': 'isDocked()' },
})
export class AvOverlayFloatingComponent {
  protected readonly overlay = inject(AvOverlayService);
  protected readonly untitled = $localize`:@@video:Video`;
  protected readonly isFloating = signal(false);
  private readonly window = viewChild(MovableDirective);
  protected readonly isDocked = computed(() => this.isFloating() && !this.window()?.moved());

  private readonly panel = viewChild<ElementRef<HTMLElement>>('panel');
  private readonly player = viewChild('player', { read: ElementRef<HTMLElement> });
  private readonly changes = signal(0);

  constructor() {
    afterRenderEffect(() => {
      this.changes();
      this.showPlayer(this.overlay.page()?.place());
    });
    afterRenderEffect((onCleanup) => {
      if (!this.isDocked()) return;
      document.body.classList.add('mv-video-docked');
      onCleanup(() => document.body.classList.remove('mv-video-docked'));
    });
    effect((onCleanup) => {
      const player = this.player()?.nativeElement;
      onCleanup(() => player?.remove()); // Angular removes only the panel
    });

    // Comes before the page is removed. A frame that was removed with it would load anew.
    const listener = inject(Location).subscribe(() => {
      this.showPlayer(undefined);
      this.changes.update((count) => count + 1); // the page may have stayed
    });
    inject(DestroyRef).onDestroy(() => listener.unsubscribe());
    // A video that starts while it is out of sight.
    fromEvent(document, 'playing', { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.changes.update((count) => count + 1));

    fromEvent(document, 'ended', { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe(({ target }) => this.isFloating() && this.player()?.nativeElement.contains(target as Node) && this.overlay.stop());

    inject(DeviceDetectService)
      .sizeCategory.pipe(takeUntilDestroyed())
      .subscribe(({ isPhone }) => isPhone && this.overlay.stop());
  }

  protected close(): void {
    this.overlay.stop();
  }

  /**
   * Moves the player to its place in the page, else into the panel. A video that has not started stays in its page, and ends with it. So
   * does a frame in Safari, for as long as the page is there.
   */
  private showPlayer(place: HTMLElement | undefined): void {
    const [player, panel] = [this.player()?.nativeElement, this.panel()?.nativeElement];
    if (!player || !panel) return this.isFloating.set(false);
    const isFrame = !!player.querySelector('iframe');
    const video = player.querySelector('video');
    const hasStarted = isFrame || (!!video && (!video.paused || video.played.length > 0));
    if (!place && player.parentElement !== panel && !hasStarted) {
      if (!player.isConnected) this.overlay.stop();
      return;
    }
    const target: HTMLElement & MoveBefore = place ?? panel;
    const staysInPage = !place && isFrame && !target.moveBefore && player.isConnected;
    if (player.parentElement !== target && !staysInPage) {
      const focused = player.contains(document.activeElement) ? (document.activeElement as HTMLElement) : undefined;
      if (target.moveBefore && player.isConnected) target.moveBefore(player, null);
      else target.append(player);
      focused?.focus({ preventScroll: true });
    }
    this.isFloating.set(player.parentElement === panel);
  }
}
