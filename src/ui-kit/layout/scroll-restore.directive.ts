import { afterNextRender, DestroyRef, Directive, ElementRef, inject, InjectionToken, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge, takeUntil } from 'rxjs';
import { contentSize } from './content-size';

const OFFSETS = new InjectionToken('scroll offsets', { factory: () => new Map<string, { readonly left: number; readonly top: number }>() });

/** Restores an element's scroll position when it is shown again, until the next page load: `<div kivScrollRestore="home">`. */
@Directive({ selector: '[kivScrollRestore]', host: { '(scroll)': 'remember()' } })
export class ScrollRestoreDirective {
  /** Undefined: the position is not kept. */
  readonly name = input.required<string | undefined>({ alias: 'kivScrollRestore' });

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly offsets = inject(OFFSETS);
  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    afterNextRender(() => this.restore());
  }

  protected remember(): void {
    const name = this.name();
    if (name) this.offsets.set(name, { left: this.element.scrollLeft, top: this.element.scrollTop });
  }

  /** Follows content that loads late, also above what was seen, until the user does something. */
  private restore(): void {
    const { element } = this;
    const offset = this.offsets.get(this.name() ?? '');
    if (!offset) return;
    contentSize(...element.children)
      .pipe(
        takeUntil(merge(...['pointerdown', 'wheel', 'keydown'].map((type) => fromEvent(element, type, { passive: true })))),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => element.scrollTo(offset));
  }
}
