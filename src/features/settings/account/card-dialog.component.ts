/*
 * Loads the payment script, mounts its card field in the dialog, and on submit exchanges the typed
 * card for a payment method whose id is stored on the account. Two actions keep their states
 * apart: `start` covers the loading of the field, `addition` the storing of the card. show()
 * leaves the Stripe objects in `service`, where store() finds them, so it has to come first. The
 * dialog closes only when the card has been stored.
 */
import { afterNextRender, ChangeDetectionStrategy, Component, DestroyRef, type ElementRef, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatDialogRef } from '@angular/material/dialog';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { ConfigService } from '@core/config/config.service';
import { LazyLoadService } from '@core/lazy-load/lazy-load.service';
import { LocaleService } from '@core/locale/locale.service';
import { log } from '@core/log/logger';
import { somethingWentWrong, UserAction } from '@core/view-model/user-action';
import { AccountService } from '@repositories/account/account.service';
import type { Stripe, StripeElementLocale, StripeElements } from '@stripe/stripe-js';
import { DialogComponent } from '@ui-kit/dialogs/dialog.component';
import { isDark } from '@ui-kit/theme/dark-mode';
import { firstValueFrom, lastValueFrom } from 'rxjs';

/** Asks for the credit card of the account. The payment service draws the field and keeps the card, so that its number never comes here. */
@Component({
  selector: 'mv-card-dialog',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [DialogComponent, MatProgressSpinner],
  template: `
    <mv-dialog
      heading="Add a credit card"
      i18n-heading="@@settings_lib.settings.account_prefs.add_card.title"
      submitLabel="Add"
      i18n-submitLabel="@@settings_lib.settings.account_prefs.add_card_btn"
      [canSubmit]="isTyped()"
      [action]="adding()"
      (submitted)="add()"
    >
      @if (starting().inProgress) {
        <mat-spinner diameter="32" />
      } @else if (starting().error; as error) {
        <p class="mv-error-note" role="alert">{{ error }}</p>
      }
      <div #place [class.mv-unsaved]="isTyped()"></div>
    </mv-dialog>
  `,
  styles: `
    mat-spinner {
      margin: var(--mv-6) auto;
    }
  `,
})
export class CardDialogComponent {
  private readonly accounts = inject(AccountService);
  private readonly scripts = inject(LazyLoadService);
  /**
   * Stripe gets the language without its region: 'de-CH' becomes 'de'. The cast is not checked at
   * run time.
   */
  private readonly locale = inject(LocaleService).acceptLanguage().slice(0, 2) as StripeElementLocale;
  private readonly publicKey = inject(ConfigService).stripePublicKey;
  private readonly dialog = inject(MatDialogRef);
  private readonly destroyRef = inject(DestroyRef);
  private readonly place = viewChild.required<ElementRef<HTMLElement>>('place');
  private readonly start = new UserAction();
  private readonly addition = new UserAction();
  private service?: { readonly stripe: Stripe; readonly elements: StripeElements };

  protected readonly starting = toSignal(this.start.state, { requireSync: true });
  protected readonly adding = toSignal(this.addition.state, { requireSync: true });
  /**
   * Follows the change events of the card field, since its content cannot be read from here. It
   * enables the submit button and marks the dialog's content as unsaved.
   */
  protected readonly isTyped = signal(false);

  constructor() {
    // Waits for the first render, because show() needs the `place` element to mount the field in.
    afterNextRender(() => this.start.run(() => this.show()));
  }

  protected add(): void {
    this.addition.run(() => this.store(), { done: () => this.dialog.close() });
  }

  /**
   * Resolves to nothing when the field is ready, or to a text for the user when it cannot be
   * loaded.
   */
  private async show(): Promise<string | void> {
    const stripe = (await this.scripts.stripe())(this.publicKey, { locale: this.locale });
    const theme = (await firstValueFrom(isDark)) ? 'night' : 'stripe';
    // The dialog may have been closed during the two waits above; nothing should then be created
    // or mounted for it.
    if (this.destroyRef.destroyed) return;
    // Setup mode collects a card without charging it, and manual creation is what allows store()
    // to call createPaymentMethod() with these elements.
    const elements = stripe.elements({
      mode: 'setup',
      currency: 'eur',
      allowedPaymentMethodTypes: ['card'],
      paymentMethodCreation: 'manual',
      appearance: { theme },
    });
    const element = elements.create('payment');
    this.service = { stripe, elements };
    // The field lives outside Angular's templates, so it has to be destroyed by hand along with
    // the dialog.
    this.destroyRef.onDestroy(() => element.destroy());
    element.on('change', ({ empty }) => this.isTyped.set(!empty));
    // Keeps `start` in progress, and so the spinner visible, until Stripe reports either outcome.
    // The listeners are attached before mount(), so that neither event can be missed.
    return new Promise((resolve) => {
      element.on('ready', () => resolve());
      element.on('loaderror', ({ error }) => {
        log.error('stripe card:', error.type, error.code);
        resolve(somethingWentWrong);
      });
      element.mount(this.place().nativeElement);
    });
  }

  private async store() {
    // Set in show() before the listener that can turn `isTyped` on, so it exists once a card has
    // been typed.
    const { stripe, elements } = this.service!;
    // Stripe requires submit() before a payment method is created. It checks the input, and a
    // mistake such as an incomplete number ends here with Stripe's own message.
    const { error: mistake } = await elements.submit();
    if (mistake) return mistake.message ?? somethingWentWrong;
    const { paymentMethod, error } = await stripe.createPaymentMethod({ elements });
    if (error) log.warn('stripe card:', error.type, error.code);
    // Stripe returns either a payment method or an error. Only the id of the method goes to the
    // account, and lastValueFrom waits until that update completes.
    return paymentMethod ? lastValueFrom(this.accounts.updateBilling({ paymentMethodId: paymentMethod.id })) : error.message;
  }
}
