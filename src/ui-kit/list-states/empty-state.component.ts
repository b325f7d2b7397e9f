/*
 * Lays out a drawing, a heading, an optional text and the projected content in one centred column.
 * It holds no state: what shows depends on the two inputs and on what the parent puts inside. The
 * drawing is hidden from screen readers, and the low-window mixin can drop it.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Shown in place of an empty list. Its content is the suggested action: at most one outlined button. */
@Component({
  selector: 'mv-empty-state',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 150 84" aria-hidden="true">
      <circle cx="75" cy="26" r="15" fill="var(--mv-lamp)" />
      <path fill="var(--mv-tint)" d="M6 84V50a21 21 0 0 1 42 0v34ZM102 84V50a21 21 0 0 1 42 0v34Z" />
      <path fill="var(--mv-accent)" d="M50 84V47a25 25 0 0 1 50 0v37Z" />
    </svg>
    <h2>{{ heading() }}</h2>
    @if (text()) {
      <p>{{ text() }}</p>
    }
    <ng-content />
  `,
  styles: `
    @use '../../styles/low-window';

    :host {
      display: grid;
      justify-items: center;
      gap: 6px;
      padding: var(--mv-6) var(--mv-5);
      text-align: center;
    }

    svg {
      width: 150px;
      margin-bottom: var(--mv-3);

      @include low-window.lowest {
        display: none;
      }
    }

    h2 {
      color: var(--mv-ink);
      font: var(--mv-title-m);
    }

    p {
      max-width: 34ch;
      margin-bottom: var(--mv-3);
      color: var(--mv-muted);
    }
  `,
})
export class EmptyStateComponent {
  /**
   * Reading it before the parent has bound it throws, so it cannot be used in a constructor.
   */
  readonly heading = input.required<string>();
  /**
   * A falsy value leaves out the whole paragraph along with its margin.
   */
  readonly text = input<string>();
}
