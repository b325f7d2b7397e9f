import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { contentOfScreen, focusPlace } from './focus-place';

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

  protected readonly content = contentOfScreen;
  protected readonly focus = focusPlace;

  protected list(): HTMLElement | null {
    return this.content()?.querySelector('virtual-scroll-viewport') ?? null;
  }
}
