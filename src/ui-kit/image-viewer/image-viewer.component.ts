import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  linkedSignal,
  signal,
  untracked,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { IosStatusBarService } from '@core/phone-shell/ios-status-bar.service';
import { NativeStatusBarService } from '@core/phone-shell/native-status-bar.service';
import { filter, type Observable } from 'rxjs';
import { PhotoBarComponent } from './photo-bar.component';
import { type PinchTransform, PinchZoomModel, restingPlace } from './pinch-zoom-model';
import { TwoTouchTracker } from './two-touch-tracker';
import type { ViewerItem } from './viewer-item';
import { ViewerPageComponent } from './viewer-page.component';

export interface ImageViewerData {
  readonly start: ViewerItem;
  readonly images: Observable<readonly ViewerItem[]>;
  readonly viewed?: (image: ViewerItem) => void;
}

/** In pixels. A shorter move, or one that goes rather up or down, does not lead to another picture. */
const shortestSwipe = 50;
/** In pixels: a mouse scrolls more than this with each notch of its wheel, a touchpad less with each of its many events. */
const wheelStep = 40;
const unzoomed: PinchTransform = { dx: 0, dy: 0, scale: 1 };

/** Pictures over the whole screen. A finger or the mouse drags them: a picture that is zoomed moves, else the next one comes. */
@Component({
  selector: 'kiv-media-lib-image-viewer',
  imports: [MatIcon, MatIconButton, PhotoBarComponent, ViewerPageComponent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './image-viewer.component.html',
  styleUrl: './image-viewer.component.scss',
  host: {
    '(pointerdown)': 'press($event)',
    '(pointermove)': 'move($event)',
    '(pointerup)': 'release($event)',
    '(pointercancel)': 'release($event)',
    '(touchmove)': 'preventFling($event)',
    '(wheel)': 'zoom($event)',
    '(window:resize)': 'settle()',
  },
})
export class ImageViewerComponent {
  protected readonly data = inject<ImageViewerData>(DIALOG_DATA);
  protected readonly dialog = inject<DialogRef<void>>(DialogRef);
  protected readonly isPhone = inject(DeviceDetectService).isPhone;

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly shownPages = viewChildren(ViewerPageComponent);

  private readonly touches = new TwoTouchTracker();
  private readonly model = new PinchZoomModel();
  private scrolled = 0;

  protected readonly images = toSignal(this.data.images.pipe(filter(({ length }) => length > 0)), { initialValue: [this.data.start] });
  /** Of the shown picture, wherever it moves in the list. One that is gone is followed by the next. */
  protected readonly index = linkedSignal<readonly ViewerItem[], number>({
    source: this.images,
    computation: (images, previous) => {
      const index = images.indexOf(previous?.source[previous.value] ?? this.data.start);
      return index < 0 ? Math.min(previous?.value ?? 0, images.length - 1) : index;
    },
  });
  protected readonly item = computed(() => this.images()[this.index()]!);
  /** The neighbours are there too, so that they are loaded when the user comes to them. */
  protected readonly pages = computed(() =>
    this.images()
      .map((item, index) => ({ item, index }))
      .filter(({ index }) => Math.abs(index - this.index()) < 2),
  );
  protected readonly isDragged = signal(false);
  protected readonly transform = signal(unzoomed);
  protected readonly isZoomed = computed(() => this.transform().scale > 1);
  protected readonly pictureTransform = computed(() => (this.isZoomed() ? this.transform() : { ...this.transform(), dx: 0, dy: 0 }));

  constructor() {
    effect(() => {
      const item = this.item();
      untracked(() => this.data.viewed?.(item));
    });
    this.dialog.keydownEvents.pipe(takeUntilDestroyed()).subscribe((event) => this.pressKey(event));

    const statusBar = inject(IosStatusBarService);
    inject(NativeStatusBarService).styleLightContent();
    inject(DestroyRef).onDestroy(() => statusBar.cancelHide());
  }

  protected step(by: 1 | -1): void {
    if (!this.images()[this.index() + by]) return;
    this.place(unzoomed);
    this.index.update((index) => index + by);
  }

  protected press(event: PointerEvent): void {
    const isOnButton = !!(event.target as Element).closest('button');
    // Swipes often begin at the edge of a phone, where the arrows are; a mouse only presses them.
    if (event.button || isPlayer(event) || (isOnButton && event.pointerType === 'mouse')) return;
    this.touches.stop(event.pointerId); // a menu of the browser may have kept the release of the mouse to itself
    if (!this.touches.start(event.pointerId, ...this.position(event))) return;
    if (!isOnButton) this.element.setPointerCapture(event.pointerId);
    this.isDragged.set(true);
    this.followTouches();
  }

  protected move(event: PointerEvent): void {
    if (!this.touches.move(event.pointerId, ...this.position(event))) return;
    const { n, x0, y0, x1, y1 } = this.touches;
    if (n === 1) this.model.move(x0, y0);
    else this.zoomAround((x0 + x1) / 2, (y0 + y1) / 2, () => this.model.move2(x0, y0, x1, y1));
    this.transform.set(this.model.copy());
  }

  protected release({ pointerId }: PointerEvent): void {
    const wasPinch = this.touches.nMax === 2;
    if (!this.touches.stop(pointerId)) return;
    if (this.touches.n) return this.followTouches();
    this.model.stop();
    this.isDragged.set(false);
    const { dx, dy } = this.model;
    const isSwipe = !wasPinch && !this.isZoomed() && Math.abs(dx) > Math.max(shortestSwipe, Math.abs(dy));
    if (isSwipe) this.step(dx < 0 ? 1 : -1);
    this.settle(wasPinch ? 1 : undefined);
  }

  /** After a swipe, Chromium takes the next tap for the end of a scroll, and no button gets it. */
  protected preventFling(event: TouchEvent): void {
    if (!isPlayer(event)) event.preventDefault();
  }

  protected zoom(event: WheelEvent): void {
    event.preventDefault();
    this.scrolled += event.deltaY * (event.deltaMode === WheelEvent.DOM_DELTA_PIXEL ? 1 : wheelStep);
    if (Math.abs(this.scrolled) < wheelStep) return;
    this.zoomAround(...this.position(event), () => this.model.zoom(-this.scrolled));
    this.scrolled = 0;
    this.settle();
  }

  /** Brings a picture back that a gesture has moved out of the screen. */
  protected settle(smallestScale?: number): void {
    const picture = this.shownPages()
      .find((page) => page.isCurrent())
      ?.size();
    const { clientWidth: width, clientHeight: height } = this.element;
    this.place(picture ? restingPlace(this.model, picture, { width, height }, smallestScale) : unzoomed);
  }

  private place({ dx, dy, scale }: PinchTransform): void {
    this.model.setScale(scale);
    this.model.shift(dx - this.model.dx, dy - this.model.dy);
    this.transform.set(this.model.copy());
  }

  private pressKey(event: KeyboardEvent): void {
    if (isPlayer(event)) return;
    if (event.key === 'ArrowRight') this.step(1);
    if (event.key === 'ArrowLeft') this.step(-1);
  }

  /** Begins a drag or a pinch with the fingers that are down now. */
  private followTouches(): void {
    const { n, x0, y0, x1, y1 } = this.touches;
    if (n === 1) this.model.start(x0, y0);
    else this.model.start2(x0, y0, x1, y1);
  }

  /** Keeps the point of the picture in its place that is under the pointer. */
  private zoomAround(x: number, y: number, change: () => void): void {
    const before = this.model.scale;
    change();
    const growth = this.model.scale / before;
    this.model.shift((x - this.model.dx) * (1 - growth), (y - this.model.dy) * (1 - growth));
  }

  /** From the middle of the screen. */
  private position({ clientX, clientY }: MouseEvent): [x: number, y: number] {
    const { clientWidth, clientHeight } = this.element;
    return [clientX - clientWidth / 2, clientY - clientHeight / 2];
  }
}

/** Its own controls are dragged, and react to keys. */
function isPlayer({ target }: Event): boolean {
  return target instanceof HTMLMediaElement;
}
