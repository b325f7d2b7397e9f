/*
 * Resolves an item's address, which is either a string or a function that fetches it, and turns
 * the outcome into signals for the template. Failure has two sources, the resource's own error and
 * the flag that `fail` sets. `tryAgain` clears both flags and reloads the address, and it also
 * runs when `connectedAt` emits again after a failure.
 */
import { ChangeDetectionStrategy, Component, computed, type ElementRef, inject, input, resource, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { log } from '@core/log/logger';
import { OnlineFacade } from '@core/requests/online.facade';
import { skip } from 'rxjs';
import type { PinchTransform, Size } from './pinch-zoom-model';
import type { ViewerItem } from './viewer-item';

/** One picture of the image viewer, as large as the screen allows; or an audio file. */
@Component({
  selector: 'mv-viewer-page',
  imports: [MatButton, MatProgressSpinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './viewer-page.component.html',
  styleUrl: './viewer-page.component.scss',
})
export class ViewerPageComponent {
  readonly item = input.required<ViewerItem>();
  /** Its neighbours are loaded in advance. */
  readonly isCurrent = input.required<boolean>();
  readonly transform = input<PinchTransform>();

  private readonly picture = viewChild<ElementRef<HTMLElement>>('picture');

  private readonly address = resource({
    params: () => this.item().url,
    loader: async ({ params: url }) => {
      return typeof url === 'string' ? url : url();
    },
  });
  protected readonly url = computed(() => (this.address.hasValue() ? this.address.value() : undefined));
  protected readonly isLoaded = signal(false);
  protected readonly isBroken = signal(false);
  /**
   * A reload can still carry the previous error, so the failure is hidden until the new attempt
   * ends.
   */
  protected readonly hasFailed = computed(() => this.isBroken() || (!!this.address.error() && !this.address.isLoading()));
  protected readonly css = computed(() => {
    const transform = this.transform();
    // The offset stands before the scale, so it stays in screen pixels: a dx of 30 moves the
    // picture by 30 px at scale 2, not by 60.
    return transform && `translate(${transform.dx}px, ${transform.dy}px) scale(${transform.scale})`;
  });

  constructor() {
    // The stream emits its current value on subscription, when the required inputs are not yet
    // set, so that first value is skipped.
    inject(OnlineFacade)
      .connectedAt.pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => this.hasFailed() && this.tryAgain());
  }

  /** Of the picture before it is zoomed. Undefined if there is none to see. */
  size(): Size | undefined {
    // Offset sizes ignore CSS transforms. `restingPlace` multiplies by the scale itself, so a
    // transformed size would count the zoom twice.
    const picture = this.picture()?.nativeElement;
    return picture && this.isLoaded() ? { width: picture.offsetWidth, height: picture.offsetHeight } : undefined;
  }

  protected tryAgain(): void {
    this.isBroken.set(false);
    this.isLoaded.set(false);
    this.address.reload();
  }

  protected fail(): void {
    log.warn('cannot load a picture or audio file');
    this.isBroken.set(true);
  }
}
