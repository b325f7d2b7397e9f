import { afterNextRender, DestroyRef, Directive, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { repeat, takeWhile } from 'rxjs';
import { contentSize } from './content-size';

/** For the `.tiles` of _tiles.scss: when one of them has no room for its icon before its text, all have it above. */
@Directive({ selector: '[mvTiles]' })
export class TilesDirective {
  private readonly tiles = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      contentSize(this.tiles)
        .pipe(
          // The change is one of the size again, which browsers report as a ResizeObserver loop error, so unsubscribe meanwhile.
          takeWhile(() => !this.align()),
          repeat({ delay: 0 }),
          takeUntilDestroyed(destroyRef),
        )
        .subscribe();
    });
  }

  /** Returns whether that has changed. */
  private align(): boolean {
    const { classList } = this.tiles;
    const wasHigh = classList.contains('high');
    classList.remove('high');
    const texts = [...this.tiles.querySelectorAll<HTMLElement>('.text')];
    const isHigh = texts.some((text) => text.offsetLeft <= (text.previousElementSibling as HTMLElement).offsetLeft);
    classList.toggle('high', isHigh);
    return isHigh !== wasHigh;
  }
}
