import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The line of the current time, across the box that it is placed in, or only its tip. */
@Component({
  selector: 'kiv-lecture-table-lib-time-line',
  template: `
    @if (isTip()) {
      <div></div>
    }
  `,
  styles: `
    :host {
      position: absolute;
      inset: 0 0 auto;
      height: 2px;
      color: var(--mv-accent);
      pointer-events: none;
      forced-color-adjust: none;
    }

    :host(.live) {
      color: var(--mv-error);
    }

    :host(:not(.tip)) {
      background: currentColor;
    }

    div {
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

      div {
        top: var(--header-height);
        border: 5px solid transparent;
        border-block: 8px solid currentColor;
        border-block-end: 0;
        transform: translateX(-4px);
      }
    }
  `,
  host: { 'aria-hidden': 'true', '[class.live]': 'isLive()', '[class.vertical]': 'isVertical()', '[class.tip]': 'isTip()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GridTimeLineComponent {
  /** A session is running now. */
  readonly isLive = input.required<boolean>();
  /** For a table whose time runs from left to right. */
  readonly isVertical = input(false, { transform: booleanAttribute });
  readonly isTip = input(false, { transform: booleanAttribute });
}
