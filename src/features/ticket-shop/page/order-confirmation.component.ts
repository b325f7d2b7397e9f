/*
 * Shows the result of a finished order and offers what can be done next. The component does
 * nothing with the order itself: each button emits an event without data, and the receiver takes
 * the order number or the link from its own checkout. The order number and its copy button appear
 * together, and just when there is a number.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, type ElementRef, input, output, viewChild } from '@angular/core';
import { MatButton, MatIconButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import type { ConfirmationView } from './checkout-view';
import type { CheckoutEvent } from './checkout.view-model';

/** Says that the tickets are ordered, and where they are. */
@Component({
  selector: 'kiv-ticket-shop-checkout-lib-order-confirmation',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton, MatIcon, MatIconButton],
  template: `
    @let order = view();
    <mat-icon class="done" svgIcon="kiv-check" />
    <h2 #title tabindex="-1" i18n="@@ticket_shop.confirmation.title">Thank you for your order</h2>
    @if (order.purchaseOrderId; as id) {
      <p class="number">
        <span i18n="@@ticket_shop.confirmation.number">Order number</span>
        <strong>{{ id }}</strong>
        <button
          matIconButton
          type="button"
          i18n-aria-label="@@ticket_shop.confirmation.copy"
          aria-label="Copy the order number"
          (click)="action.emit({ type: 'COPY_ORDER' })"
        >
          <mat-icon svgIcon="kiv-copy" />
        </button>
      </p>
    }
    <p>{{ summary(order.ticketCount, order.email) }}</p>
    <div class="buttons">
      @if (isLoggedIn() && order.hasLink) {
        <button matButton="filled" type="button" (click)="action.emit({ type: 'SHOW_TICKETS' })">
          <mat-icon svgIcon="kiv-ticket" />
          <ng-container i18n="@@ticket_shop.confirmation.use">Use your tickets</ng-container>
        </button>
      }
      <button matButton="outlined" type="button" (click)="action.emit({ type: 'ADD_TO_CALENDAR' })">
        <mat-icon svgIcon="kiv-calendar" />
        <ng-container i18n="@@checkout_lib.shopping_cart.order_now.add_to_calendar">Add to calendar</ng-container>
      </button>
    </div>
    <p class="closing">{{ order.ticketCount === 1 ? closing.one : closing.several }}</p>
    <button matButton type="button" (click)="action.emit({ type: 'BUY_MORE' })" i18n="@@ticket_shop.confirmation.buy_more">
      Buy more tickets
    </button>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-4);
      justify-items: center;
      text-align: center;
    }

    .done {
      width: 32px;
      height: 32px;
      padding: var(--mv-4);
      border-radius: 50%;
      background: var(--mv-success-tint);
      color: var(--mv-success);
    }

    h2 {
      color: var(--mv-ink);
      font: var(--mv-title-l);

      &[tabindex]:focus-visible {
        outline: none;
      }
    }

    .number {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--mv-2);
      align-items: center;
      justify-content: center;
    }

    .number span {
      flex-basis: 100%;
    }

    strong {
      color: var(--mv-ink);
      font: var(--mv-title-m);
    }

    .buttons {
      display: flex;
      flex-wrap: wrap;
      gap: var(--mv-3);
      justify-content: center;
    }

    .closing {
      width: 100%;
      padding-top: var(--mv-4);
      border-top: 1px solid var(--mv-line);
      color: var(--mv-muted);
    }
  `,
})
export class OrderConfirmationComponent {
  /**
   * The ticket count in it selects between the singular and plural texts, both in the summary and
   * in the closing line.
   */
  readonly view = input.required<ConfirmationView>();
  /** Everybody else needs the link in the e-mail. */
  readonly isLoggedIn = input(false);
  /**
   * Shares its event type with the other parts of the checkout, so a parent can pass events on
   * unchanged.
   */
  readonly action = output<CheckoutEvent>();

  private readonly title = viewChild.required<ElementRef<HTMLElement>>('title');

  /**
   * Whole sentences for one and for several tickets, and not a shared text with a number put in,
   * since more than the noun changes between them. The template takes `one` for a count of exactly
   * 1.
   */
  protected readonly closing = {
    one: $localize`:@@ticket_shop.confirmation.closing.one:We have sent the ticket to its holder by email. The link in it leads to the event.`,
    several: $localize`:@@ticket_shop.confirmation.closing.several:We have sent each ticket to its holder by email. The link in it leads to the event.`,
  };

  /**
   * Waits for the first render, because reading the required query before that throws. Focusing
   * the title lets a screen reader continue from the confirmation, and `preventScroll` keeps the
   * page where it is. This happens once for each instance, so a later change of `view` does not
   * move the focus.
   */
  constructor() {
    // The button that had the focus is gone.
    afterNextRender(() => this.title().nativeElement.focus({ preventScroll: true }));
  }

  /**
   * Any count other than 1 takes the plural text: 3 gives "3 tickets, ordered by" and the address.
   * The names between colons, such as `email`, are the placeholders that translations refer to, so
   * they have to stay the same in the translated messages.
   */
  protected summary(count: number, email: string): string {
    return count === 1
      ? $localize`:@@ticket_shop.confirmation.summary.one:1 ticket, ordered by ${email}:email:`
      : $localize`:@@ticket_shop.confirmation.summary.several:${count}:count: tickets, ordered by ${email}:email:`;
  }
}
