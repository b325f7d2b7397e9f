import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { fromEvent, startWith, takeUntil, timer } from 'rxjs';
import { contentSize } from './content-size';

/** In pixels. So little at an end is no content, which an arrow would cover. */
const MARGIN = 16;

/**
 * A row that scrolls sideways by touch, wheel and arrow keys, with an arrow button at each end that has more content. A press on an
 * arrow scrolls one step; a long press keeps scrolling.
 */
@Component({
  selector: 'kiv-horizontal-scroll-lib-scroll-container',
  imports: [MatIcon, MatIconButton],
  templateUrl: './scroll-container.component.html',
  styleUrl: './scroll-container.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ScrollContainerComponent {
  /** The gap between the items, in pixels. */
  readonly contentGap = input(0);
  /** In pixels. */
  readonly scrollStep = input(200);

  private readonly viewport = viewChild.required<ElementRef<HTMLElement>>('viewport');
  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');
  private readonly destroyRef = inject(DestroyRef);

  protected readonly isAtStart = signal(true);
  protected readonly isAtEnd = signal(true);

  constructor() {
    afterNextRender(() =>
      contentSize(this.viewport().nativeElement, this.content().nativeElement)
        .pipe(takeUntilDestroyed(this.destroyRef))
        .subscribe(() => this.updateArrows()),
    );
  }

  /** Scrolls an item to the middle of the row. Unlike `scrollIntoView`, it does not scroll the page. */
  reveal(selector: string): void {
    const viewport = this.viewport().nativeElement;
    const middle = ({ left, width }: DOMRect) => left + width / 2;
    const element = viewport.querySelector(selector);
    if (element) viewport.scrollBy({ left: middle(element.getBoundingClientRect()) - middle(viewport.getBoundingClientRect()) });
  }

  protected updateArrows(): void {
    const { scrollLeft, clientWidth, scrollWidth } = this.viewport().nativeElement;
    this.isAtStart.set(scrollLeft < MARGIN);
    this.isAtEnd.set(scrollLeft + clientWidth > scrollWidth - MARGIN);
  }

  /** The browser scrolls to what has the focus only if it is cut, not if an arrow covers it. */
  protected showFocused({ target }: Event): void {
    (target as Element).scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }

  protected press(event: PointerEvent, direction: 1 | -1): void {
    if (event.button) return;
    const arrow = event.currentTarget as HTMLElement;
    arrow.setPointerCapture(event.pointerId); // also gets a release outside of the button
    timer(400, 100)
      .pipe(startWith(0), takeUntil(fromEvent(arrow, 'lostpointercapture')), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.viewport().nativeElement.scrollBy({ left: direction * this.scrollStep() }));
  }
}
