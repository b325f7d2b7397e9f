import { ChangeDetectionStrategy, Component, signal } from '@angular/core';

/**
 * Lets the keyboard skip the header, a side column and filters. Shows only while it has the focus.
 * The frames and `layout-lib-content-container` contain it, so a screen has nothing to add.
 */
@Component({
  selector: 'mv-skip-links',
  template: `
    <button type="button" (click)="focus(content())" i18n="@@layout_lib.skip.content">Skip to content</button>
    @if (hasList()) {
      <button type="button" (click)="focus(list())" i18n="@@layout_lib.skip.list">Skip to results</button>
    }
  `,
  styles: `
    :host {
      position: absolute;
      z-index: 100;
    }

    button {
      position: absolute;
      top: var(--mv-2);
      left: var(--mv-2);
      padding: var(--mv-3) var(--mv-4);
      border: 0;
      border-radius: var(--mv-r-m);
      outline: 2px solid var(--mv-focus);
      background: var(--mv-raised);
      box-shadow: var(--mv-shadow-2);
      color: var(--mv-ink);
      font: var(--mv-body);
      white-space: nowrap;

      &:not(:focus) {
        clip-path: inset(50%);
      }
    }
  `,
  host: { '(focusin)': 'hasList.set(!!list())' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SkipLinksComponent {
  protected readonly hasList = signal(false);

  /** The middle column of the screen, or the whole screen where it has no columns. */
  protected content(): HTMLElement | null {
    return document.querySelector('main layout-lib-content-container > .content:not([inert])') ?? document.querySelector('main');
  }

  protected list(): HTMLElement | null {
    return this.content()?.querySelector('virtual-scroll-viewport') ?? null;
  }

  protected focus(target: HTMLElement | null): void {
    if (!target) return;
    if (!target.hasAttribute('tabindex')) {
      target.tabIndex = -1;
      target.style.outline = 'none';
      // Otherwise a click on the target would take the focus from its scrolling ancestor, which needs it for keyboard scrolling.
      target.addEventListener('blur', () => target.removeAttribute('tabindex'), { once: true });
    }
    target.focus({ preventScroll: true });
  }
}
