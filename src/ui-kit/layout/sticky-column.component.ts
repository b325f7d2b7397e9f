import { afterNextRender, ChangeDetectionStrategy, Component, DestroyRef, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { contentSize } from './content-size';

/**
 * A column in the content of a page that stays in view while a longer one beside it scrolls. If it is higher than the window, it scrolls
 * along until its end is in view. `--top` keeps space free above it.
 */
@Component({
  selector: 'kiv-sticky-scroll-lib-sticky-scroll-column',
  template: `<ng-content />`,
  styles: `
    :host {
      position: sticky;
      top: min(var(--top, 0px), 100cqh - var(--height, 0px));
      display: flex;
      flex-direction: column;
      align-self: start;
    }
  `,
  host: { '[style.--height.px]': 'height()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StickyColumnComponent {
  protected readonly height = signal(0);

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const destroyRef = inject(DestroyRef);
    afterNextRender(() =>
      contentSize(nativeElement)
        .pipe(takeUntilDestroyed(destroyRef))
        .subscribe(() => this.height.set(nativeElement.offsetHeight)),
    );
  }
}
