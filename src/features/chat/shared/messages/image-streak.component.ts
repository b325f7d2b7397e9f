/*
 * Shows a picture of a chat in a button whose size is computed from the dimensions in the blurb,
 * not from the loaded file. SignedUrlService supplies the address anew for each pair of blurb id
 * and attempt, so raising the attempt is how a failed picture is tried again. That happens on a
 * click or when the connection is back; a click on a picture that is not broken emits IMAGE_CLICK
 * instead.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatIcon } from '@angular/material/icon';
import { ChatBlurbId } from '@core/ids/chat-id';
import { OnlineFacade } from '@core/requests/online.facade';
import type { ImageBlurb } from '@repositories/chat/blurb-model';
import { SignedUrlService } from '@repositories/file/signed-url.service';
import { skip, switchMap, takeWhile } from 'rxjs';
import type { BlurbAction, BlurbDisplayStyle } from '../chat-view';

/** Of pictures whose size is unknown, in pixels. */
const DEFAULT = { width: 320, height: 240 };
/** Very wide and very high pictures are cropped. */
const [NARROWEST, WIDEST] = [0.4, 4];
/**
 * In pixels. The styles also limit the button to its container, where the aspect ratio keeps the
 * shape.
 */
const MAX_WIDTH = 450;

/** A picture. Its place has its final size from the start, so that nothing moves when it has loaded. */
@Component({
  selector: 'kiv-chat-lib-image-streak',
  imports: [MatIcon],
  template: `
    <button type="button" [style.width.px]="size().width" [style.aspect-ratio]="size().ratio" (click)="click()">
      @if (isBroken()) {
        <span i18n="@@chat-lib.blurb.image.failed">Failed to load image</span>
        <span class="retry" i18n="@@button_label.try_again">Try again</span>
      } @else if (file(); as file) {
        <img alt="Image" i18n-alt="@@image" [src]="file.url" (error)="isBroken.set(true)" />
      } @else {
        <mat-icon svgIcon="kiv-picture" aria-label="Image" i18n-aria-label="@@image" [aria-hidden]="false" />
      }
    </button>
  `,
  styles: `
    :host {
      display: block;
      max-width: 100%;
    }

    button {
      position: relative;
      display: grid;
      gap: var(--mv-1);
      place-content: center;
      justify-items: center;
      max-width: 100%;
      padding: 0;
      overflow: hidden;
      border: 0;
      border-radius: var(--mv-r-m);
      background: var(--mv-bone);
      color: var(--mv-muted);
      font: var(--mv-caption);
      cursor: pointer;
    }

    img {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      object-fit: cover;
    }

    .retry {
      color: var(--mv-accent);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageStreakComponent {
  readonly blurb = input.required<ImageBlurb>();
  readonly displayStyle = input.required<BlurbDisplayStyle>();
  readonly action = output<BlurbAction>();

  private readonly urls = inject(SignedUrlService);
  private readonly id = computed(() => ChatBlurbId.make(this.blurb().chatId, this.blurb().blurbId));
  private readonly attempt = signal(0);
  /**
   * Gives a new object whenever the id or the attempt changes, so a retry of the same picture
   * counts as a change too.
   */
  private readonly wanted = computed(() => ({ id: this.id(), attempt: this.attempt() }));
  /** One address for each attempt: a newer one would load the picture again. */
  protected readonly file = toSignal(
    toObservable(this.wanted).pipe(switchMap(({ id }) => this.urls.blurb(id, true).pipe(takeWhile((file) => !file, true)))),
  );
  /**
   * Set by the error event of the image, and back to false as soon as another picture or another
   * attempt is wanted.
   */
  protected readonly isBroken = linkedSignal({ source: this.wanted, computation: () => false });
  protected readonly size = computed(() => {
    const { mobileWidth, mobileHeight, desktopWidth, desktopHeight } = this.blurb();
    return pictureSize(
      ...(this.displayStyle() === 'CONDENSED' ? ([mobileWidth, mobileHeight] as const) : ([desktopWidth, desktopHeight] as const)),
    );
  });

  constructor() {
    // The first value is skipped, so that only later connections lead to a retry, and only if the
    // picture is broken.
    inject(OnlineFacade)
      .connectedAt.pipe(skip(1), takeUntilDestroyed())
      .subscribe(() => this.isBroken() && this.tryAgain());
  }

  protected click(): void {
    if (this.isBroken()) this.tryAgain();
    else this.action.emit({ type: 'IMAGE_CLICK', chatBlurbId: this.id() });
  }

  private tryAgain(): void {
    // The number itself has no meaning; its change renews `wanted`, which requests an address and
    // clears isBroken.
    this.attempt.update((count) => count + 1);
  }
}

/** The width at which a picture of so many pixels is shown, and its width divided by its height. */
export function pictureSize(width: number, height: number): { readonly width: number; readonly ratio: number } {
  // One missing side is enough to fall back to 320 × 240, since no ratio can be had from the other
  // alone.
  const given = width > 0 && height > 0 ? { width, height } : DEFAULT;
  // 2000 × 100 has a ratio of 20 and is held at 4; 100 × 1000 has 0.1 and is raised to 0.4.
  const ratio = Math.min(Math.max(given.width / given.height, NARROWEST), WIDEST);
  // The smallest of three widths: its own, so that nothing is enlarged, the one its height allows
  // at the cropped ratio, and the maximum. 2000 × 100 gives min(2000, 400, 450) = 400, and 1600 ×
  // 1200 gives min(1600, 1600, 450) = 450.
  return { width: Math.min(given.width, given.height * ratio, MAX_WIDTH), ratio };
}
