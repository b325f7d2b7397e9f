/*
 * Renders a finished view of the basket: a row per line with its text and price, then the total.
 * It calculates nothing and holds no state, as quantities, sums and formatted prices come in
 * through the one input. With OnPush, a new view object brings a change to the screen.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatIcon } from '@angular/material/icon';
import type { BasketView } from './checkout-view';

/** What is in the basket, and what it costs. */
@Component({
  selector: 'kiv-ticket-shop-checkout-lib-basket',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatIcon],
  template: `
    <ul>
      @for (line of view().lines; track line.id) {
        <li>
          <mat-icon svgIcon="kiv-ticket" />
          <span>{{ line.text }}</span>
          <span class="price" [class.free]="line.isFree">{{ line.price }}</span>
        </li>
      }
    </ul>
    <p>
      <span i18n="@@checkout_lib.shopping_cart.button.total">Total: </span>
      <span class="price">{{ view().total }}</span>
    </p>
  `,
  styles: `
    :host {
      display: block;
    }

    ul {
      margin: 0;
      padding: 0;
    }

    li,
    p {
      display: flex;
      gap: var(--mv-2);
      padding: var(--mv-2) 0;
    }

    mat-icon {
      flex: none;
      width: 20px;
      height: 20px;
      color: var(--mv-accent);
    }

    span {
      min-width: 0;
      overflow-wrap: anywhere;
    }

    .price {
      flex: none;
      margin-inline-start: auto;
      white-space: nowrap;
    }

    .free {
      color: var(--mv-success);
    }

    p {
      padding-top: var(--mv-3);
      border-top: 1px solid var(--mv-line);
      color: var(--mv-ink);
      font: var(--mv-title-s);
    }

    li + li {
      border-top: 1px solid var(--mv-line);
    }
  `,
})
export class BasketComponent {
  /**
   * Must be bound by the parent, since reading a required input without a value throws. Line ids
   * have to be unique, because the list tracks rows by them.
   */
  readonly view = input.required<BasketView>();
}
