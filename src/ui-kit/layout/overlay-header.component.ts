import { afterNextRender, ChangeDetectionStrategy, Component, DestroyRef, ElementRef, inject, signal } from '@angular/core';

/** A compact header for a long page. Place it below the full header; it appears at the top edge once that has scrolled away. */
@Component({
  selector: 'kiv-sticky-scroll-lib-overlay-header',
  template: `<div [hidden]="!isVisible()"><ng-content /></div>`,
  styles: `
    // A sticky line that leaves the viewport only when it sticks just above the top edge.
    :host {
      position: sticky;
      top: -2px;
      bottom: 0;
      z-index: 2; // the labels of buttons have 1
      display: block;
      height: 1px;
      margin-bottom: -1px;
    }

    div {
      position: absolute;
      inset: 2px 0 auto;
      border-radius: 0 0 var(--mv-r-l) var(--mv-r-l);
      background: var(--mv-sheet);
      box-shadow: var(--mv-shadow-2);
    }

    // What gets the focus scrolls to below this header, not behind it.
    :host ~ ::ng-deep * :is(a, button, input, textarea, summary, h2) {
      scroll-margin-top: 84px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OverlayHeaderComponent {
  protected readonly isVisible = signal(false);

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const observer = new IntersectionObserver((entries) => {
      const { isIntersecting, boundingClientRect } = entries.at(-1)!;
      this.isVisible.set(!isIntersecting && boundingClientRect.top < innerHeight); // not if the whole page is below the window
    });
    afterNextRender(() => observer.observe(nativeElement));
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
