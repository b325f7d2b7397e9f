import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  type ElementRef,
  inject,
  Injectable,
  signal,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MAT_DIALOG_DATA, MatDialogActions, MatDialogContent, MatDialogRef, MatDialogTitle } from '@angular/material/dialog';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { log } from '@core/log/logger';
import { UserAction } from '@core/view-model/user-action';
import type { StripeElements } from '@stripe/stripe-js';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { isDark } from '@ui-kit/theme/dark-mode';
import { firstValueFrom, map } from 'rxjs';
import { cannotPay, isPaid, type Payment } from './payment.service';

interface PaymentRequest {
  readonly payment: Payment;
  /** Called before the payment is made, as the payment service may then leave the page. */
  readonly confirming: () => void;
}

/** Asks for the card, or for another way to pay. Closes with true once the tickets are paid. */
@Component({
  selector: 'kiv-ticket-shop-payment-lib-stripe-payment-view',
  imports: [MatButton, MatDialogActions, MatDialogContent, MatDialogTitle, MatProgressSpinner],
  template: `
    @let paying = this.paying();
    <h2 mat-dialog-title i18n="@@ticket_shop_payment_lib.title">Payment</h2>
    <form (submit)="$event.preventDefault(); pay()">
      <mat-dialog-content>
        @if (starting()?.inProgress) {
          <mat-spinner diameter="32" />
        }
        <div #place></div>
        @if (starting()?.error ?? paying?.error; as error) {
          <p class="mv-error-note" role="alert">{{ error }}</p>
        }
      </mat-dialog-content>
      <mat-dialog-actions>
        <button matButton type="button" [disabled]="!!paying?.inProgress" (click)="leave()" i18n="@@button.cancel">Cancel</button>
        @if (elements()) {
          <button matButton="filled" type="submit" [attr.aria-busy]="!!paying?.inProgress">
            <ng-container i18n="@@ticket_shop_payment_lib.pay_now">Pay now</ng-container>
          </button>
        }
      </mat-dialog-actions>
    </form>
  `,
  styles: `
    :host,
    form {
      display: flex;
      flex-direction: column;
      flex: 1;
      min-height: 0;
    }

    mat-dialog-content {
      flex: 1;
      max-height: none;
    }

    mat-spinner {
      margin: var(--mv-6) auto;
    }

    .mv-error-note {
      margin-top: var(--mv-4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentDialogComponent {
  private readonly request = inject<PaymentRequest>(MAT_DIALOG_DATA);
  private readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly destroyRef = inject(DestroyRef);
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');
  private readonly start = new UserAction();
  private readonly confirmation = new UserAction();

  protected readonly starting = toSignal(this.start.state);
  protected readonly paying = toSignal(this.confirmation.state);
  /** Set once the buyer can enter something. */
  protected readonly elements = signal<StripeElements | undefined>(undefined);

  constructor() {
    inject(DialogService).onLeave(this.dialog, () => this.leave());
    afterNextRender(() => this.start.run(() => this.show()));
  }

  /** Not while the payment is being made: the tickets would be paid and not ordered. */
  protected leave(): void {
    if (!this.confirmation.inProgress) this.dialog.close(false);
  }

  protected pay(): void {
    const elements = this.elements();
    if (elements) this.confirmation.run(() => this.confirm(elements), { done: () => this.dialog.close(true) });
  }

  private async show(): Promise<string | void> {
    const { stripe, clientSecret } = this.request.payment;
    const theme = await firstValueFrom(isDark.pipe(map((it) => (it ? 'night' : 'stripe'))));
    if (this.destroyRef.destroyed) return;
    const elements = stripe.elements({ clientSecret, appearance: { theme } });
    const element = elements.create('payment', { layout: 'tabs' });
    this.destroyRef.onDestroy(() => element.destroy());
    return new Promise((resolve) => {
      element.on('ready', () => {
        this.elements.set(elements);
        resolve();
      });
      element.on('loaderror', ({ error }) => {
        log.error('stripe payment:', error.type, error.code);
        resolve(cannotPay);
      });
      element.mount(this.place().nativeElement);
    });
  }

  private async confirm(elements: StripeElements): Promise<string | void> {
    this.request.confirming();
    // From the page of a bank, the back button may show this page again as it was left.
    addEventListener('pageshow', ({ persisted }) => persisted && location.reload(), { once: true });
    const confirmParams = { return_url: location.href };
    const { error } = await this.request.payment.stripe.confirmPayment({ elements, confirmParams, redirect: 'if_required' });
    // An earlier attempt was successful, but its answer was lost.
    if (!error || (error.payment_intent && isPaid(error.payment_intent))) return;
    log.warn('stripe payment:', error.type, error.code);
    const isForBuyer = error.type === 'card_error' || error.type === 'validation_error';
    return (isForBuyer && error.message) || $localize`:@@ticket_shop_payment_lib.unexpected_error:An unexpected error occurred.`;
  }
}

@Injectable({ providedIn: 'root' })
export class PaymentDialogService {
  private readonly dialogs = inject(DialogService);

  /** Resolves to whether the buyer has paid. */
  async open(request: PaymentRequest): Promise<boolean> {
    const dialog = this.dialogs.open<PaymentDialogComponent, boolean>(PaymentDialogComponent, {
      coversPhone: true,
      closeOnNavigation: false, // not while the payment is being made
      data: request,
    });
    return (await firstValueFrom(dialog.afterClosed())) ?? false;
  }
}
