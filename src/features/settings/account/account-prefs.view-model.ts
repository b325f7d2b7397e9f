/*
 * Derives from the account whether the page is loading and whether it has a billing section.
 */
import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { AccountService } from '@repositories/account/account.service';
import { map, type Observable, scan } from 'rxjs';

export interface AccountPrefsView {
  readonly isLoading: boolean;
  readonly isBillingEnabled: boolean;
}

@Injectable()
export class AccountPrefsViewModel {
  /**
   * With a public key for the payment service, billing is shown to everyone, even without a card.
   */
  private readonly canAddCard = !!inject(ConfigService).stripePublicKey;

  /**
   * Without that key, a card or a payer switches billing on, and it stays on for this
   * subscription.
   */
  readonly view: Observable<AccountPrefsView> = inject(AccountService).account.pipe(
    map((account) => ({ isLoading: !account, isBillingEnabled: this.canAddCard || !!account?.ccLast4 || !!account?.paidBy })),
    // After the card is removed, the user can still see that there is none.
    scan((before, view) => ({ ...view, isBillingEnabled: before.isBillingEnabled || view.isBillingEnabled })),
  );
}
