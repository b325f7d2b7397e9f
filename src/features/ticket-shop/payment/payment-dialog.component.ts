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
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { MAT_DIALOG_DATA, MatDialogRef } from '@angular/material/dialog';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { ConfigService } from '@core/config/config.service';
import { log } from '@core/log/logger';
import { NativePauseResumeService } from '@core/phone-shell/native-pause-resume.service';
import { ReloadService } from '@core/session/reload.service';
import { UserAction } from '@core/view-model/user-action';
import type { StripeElements, StripeError } from '@stripe/stripe-js';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { isDark } from '@ui-kit/theme/dark-mode';
import { filter, firstValueFrom, map, switchMap } from 'rxjs';
import { cannotPay, isPaid, type Payment } from './payment.service';

interface PaymentRequest {
  readonly payment: Payment;
  /** Called before the payment is made, as the payment service may then leave the page. */
  readonly confirming: () => void;
}

/** Asks for the card, or for another way to pay. Closes with true once the tickets are paid. */
@Component({
  selector: 'kiv-ticket-shop-payment-lib-stripe-payment-view',
  imports: [DialogComponent, MatProgressSpinner],
  template: `
    <mv-dialog
      heading="Payment"
      i18n-heading="@@ticket_shop_payment_lib.title"
      [submitLabel]="elements() ? payNow : ''"
      [action]="paying()"
      (submitted)="pay()"
    >
      @if (starting()?.inProgress) {
        <mat-spinner diameter="32" />
      }
      <div #place></div>
      @if (starting()?.error; as error) {
        <p class="mv-error-note" role="alert">{{ error }}</p>
      }
    </mv-dialog>
  `,
  styles: `
    mat-spinner {
      margin: var(--mv-6) auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentDialogComponent {
  private readonly request = inject<PaymentRequest>(MAT_DIALOG_DATA);
  private readonly dialog = inject<MatDialogRef<unknown, boolean>>(MatDialogRef);
  private readonly destroyRef = inject(DestroyRef);
  private readonly config = inject(ConfigService);
  private readonly pauseResume = inject(NativePauseResumeService);
  private readonly reload = inject(ReloadService);
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');
  private readonly start = new UserAction();
  private readonly confirmation = new UserAction();

  protected readonly payNow = $localize`:@@ticket_shop_payment_lib.pay_now:Pay now`;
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
    addEventListener('pageshow', ({ persisted }) => persisted && this.reload.load(location.href), { once: true });
    // The page of a phone app is a file, to which no bank can lead back.
    const confirmParams = { return_url: this.config.isNativeShell ? `${this.config.frontendServer}/${location.hash}` : location.href };
    const confirmation = this.request.payment.stripe.confirmPayment({ elements, confirmParams, redirect: 'if_required' });
    const { error } = await Promise.race([confirmation, this.returnFromBank()]);
    // An earlier attempt was successful, but its answer was lost.
    if (!error || (error.payment_intent && isPaid(error.payment_intent))) return;
    log.warn('stripe payment:', error.type, error.code);
    const isForBuyer = error.type === 'card_error' || error.type === 'validation_error';
    return (isForBuyer && error.message) || $localize`:@@ticket_shop_payment_lib.unexpected_error:An unexpected error occurred.`;
  }

  /** A phone app stays on this page while the system's browser shows that of a bank, and hears nothing of how the payment ends there. */
  private returnFromBank(): Promise<{ readonly error?: StripeError }> {
    const { stripe, clientSecret } = this.request.payment;
    const message = $localize`:@@ticket_shop_payment_lib.payment_aborted:Payment aborted`;
    const outcomes = this.pauseResume.event.pipe(
      filter((event) => event === 'RESUME'),
      switchMap(() => stripe.retrievePaymentIntent(clientSecret)),
      map(({ paymentIntent }) => paymentIntent),
      // All else goes on in this page, such as the confirmation of a card in the app of a bank.
      filter((it) => !!it && (isPaid(it) || !!it.last_payment_error || it.next_action?.type === 'redirect_to_url')),
      map((it) => (isPaid(it!) ? {} : { error: { type: 'card_error' as const, message } })),
      takeUntilDestroyed(this.destroyRef),
    );
    return firstValueFrom(outcomes);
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
