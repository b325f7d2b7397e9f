import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The line of the current time, across the box that it is placed in. */
@Component({
  selector: 'kiv-lecture-table-lib-time-line',
  template: '<div class="tip"></div>',
  styles: `
    :host {
      position: absolute;
      inset: 0 0 auto;
      height: 2px;
      background: var(--line-color);
      color: var(--line-color);
      pointer-events: none;
      forced-color-adjust: none;
      --line-color: var(--mv-accent);
    }

    :host(.live) {
      --line-color: var(--mv-error);
    }

    .tip {
      position: sticky;
      inset-inline-start: var(--header-width);
      width: 0;
      height: 0;
      border: 5px solid transparent;
      border-inline: 8px solid currentColor;
      border-inline-end: 0;
      transform: translateY(-4px);
    }

    :host(.vertical) {
      inset: 0 auto 0 0;
      width: 2px;
      height: auto;

      .tip {
        top: var(--header-height);
        border: 5px solid transparent;
        border-block: 8px solid currentColor;
        border-block-end: 0;
        transform: translateX(-4px);
      }
    }
  `,
  host: { 'aria-hidden': 'true', '[class.live]': 'isLive()', '[class.vertical]': 'isVertical()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GridTimeLineComponent {
  /** A session is running now. */
  readonly isLive = input.required<boolean>();
  /** For a table whose time runs from left to right. */
  readonly isVertical = input(false);
}
