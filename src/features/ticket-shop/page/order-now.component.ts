/*
 * Presents the last part of the checkout: the named ticket holders, the consent to the terms and
 * the button that orders. It has no output. The button is of type submit and works through the
 * form around it, while the consent is written straight into a control that the parent passes in.
 * Messages about a missing consent, a payment or a failure are shown as the inputs dictate;
 * nothing is checked here.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { type FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { ExternalLinkDirective } from '@core/links/external-link.directive';
import type { TermsAndConditionsViewModel } from '@repositories/org-text/terms-and-conditions.view-model';
import { stepTitles } from './checkout-step';
import type { OrderView, TicketView } from './checkout-view';

/** Who gets which ticket, the terms of the event, and the button that orders. Place it inside the form, which the button submits. */
@Component({
  selector: 'kiv-ticket-shop-checkout-lib-order-now',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ExternalLinkDirective, MatButton, MatCheckbox, ReactiveFormsModule],
  template: `
    @let terms = this.terms();
    @let order = this.order();
    @if (named().length) {
      <div>
        <p id="ticket-holders">{{ title }}</p>
        <ul aria-labelledby="ticket-holders">
          @for (ticket of named(); track ticket.key) {
            @let holder = ticket.holder;
            <li>
              <strong>{{ holder.firstName }} {{ holder.lastName }}</strong>
              <span>{{ ticket.category }}</span>
              <p>{{ holder.email }}</p>
            </li>
          }
        </ul>
      </div>
    }
    @if (!terms.isEmpty) {
      <div>
        <p class="terms">
          {{ terms.label }}
          @if (terms.termsAndConditions; as address) {
            <a [kivDeviceLibExternalLink]="address" i18n="@@imprint_lib.terms_and_conditions">Terms and conditions</a>
          }
          @if (terms.privacyPolicy; as address) {
            <a [kivDeviceLibExternalLink]="address" i18n="@@imprint_lib.privacy_policy">Privacy policy</a>
          }
        </p>
        <mat-checkbox [formControl]="accepted()" [aria-describedby]="isConsentMissing() ? 'consent-missing' : ''">
          <ng-container i18n="@@ticket_shop.accept_terms">I have read and accept these terms.</ng-container>
        </mat-checkbox>
        @if (isConsentMissing()) {
          <p class="missing" id="consent-missing" role="alert" i18n="@@ticket_shop.terms_missing">Please accept the terms first.</p>
        }
      </div>
    }
    @if (order.isPaid && order.status !== 'SUCCESS') {
      <p class="paid" role="status" i18n="@@ticket_shop.payment_arrived">
        We have received your payment, but the order is not complete yet. You will not be charged again.
      </p>
    }
    @if (order.error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
    <button matButton="filled" class="mv-large" type="submit" [attr.aria-busy]="order.status === 'LOADING'">{{ order.label }}</button>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--mv-4);
    }

    ul {
      margin: 0;
      padding: 0;
    }

    #ticket-holders {
      color: var(--mv-muted);
      font: var(--mv-label);
    }

    li {
      display: flex;
      flex-wrap: wrap;
      gap: 0 var(--mv-3);
      align-items: baseline;
      justify-content: space-between;
      padding: var(--mv-2) 0;
      overflow-wrap: anywhere;
      font: var(--mv-body-s);

      & + li {
        border-top: 1px solid var(--mv-line);
      }
    }

    strong {
      color: var(--mv-ink);
      font: var(--mv-title-s);
    }

    li p {
      flex-basis: 100%;
    }

    .terms {
      display: flex;
      flex-wrap: wrap;
      gap: var(--mv-1) var(--mv-3);
      font: var(--mv-body-s);
    }

    mat-checkbox {
      margin-inline-start: -11px;
    }

    .missing {
      color: var(--mv-error);
      font: var(--mv-caption);
    }

    .paid {
      padding: 12px 16px;
      border-radius: var(--mv-r-m);
      background: var(--mv-success-tint);
      color: var(--mv-success);
      font: var(--mv-body-s);
    }
  `,
})
export class OrderNowComponent {
  /**
   * All tickets, including those without a holder yet. The list leaves those out, and with no
   * named ticket its title disappears as well.
   */
  readonly tickets = input.required<readonly TicketView[]>();
  readonly terms = input.required<TermsAndConditionsViewModel>();
  /**
   * While its status is 'LOADING' the button is marked busy but not disabled. The notice about a
   * received payment shows until the status is 'SUCCESS', and it can stand together with an error.
   */
  readonly order = input.required<OrderView>();
  /**
   * Belongs to the parent's form. Ticking the box changes that control directly, so the parent
   * sees the value without an event.
   */
  readonly accepted = input.required<FormControl<boolean>>();
  /**
   * Set by the parent, as this component does not know when an attempt to order was made. It shows
   * the message and also ties it to the checkbox through `aria-describedby`, so the id in both
   * places has to match.
   */
  readonly isConsentMissing = input(false);

  /**
   * The same text as the title of the step in which the tickets get their holders, so the two
   * cannot drift apart.
   */
  protected readonly title = stepTitles.personalizeTickets;
  /** Those that are for somebody by now. */
  protected readonly named = computed(() => this.tickets().filter(({ holder }) => holder.email));
}
