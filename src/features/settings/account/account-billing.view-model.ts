/*
 * Combines the account with the contact who pays for it into one view, and turns the two events
 * into dialogs. Neither event touches the view directly: removing a card updates the account, and
 * the view follows when the account emits again.
 */
import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import { AccountService } from '@repositories/account/account.service';
import { ContactService } from '@repositories/contact/contact.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';
import { CardDialogComponent } from './card-dialog.component';

export interface AccountBillingView {
  /** The last digits of the credit card. */
  readonly card?: string;
  /** The page names an account of the payment service, which keeps the cards. */
  readonly canAdd: boolean;
  /** The name of the person who pays the user's subscription. */
  readonly payer?: string;
}

export interface AccountBillingEvent {
  readonly type: 'REMOVE_CARD' | 'ADD_CARD';
}

@Injectable()
export class AccountBillingViewModel {
  private readonly accounts = inject(AccountService);
  private readonly contacts = inject(ContactService);
  private readonly dialogs = inject(DialogService);
  private readonly deletions = inject(DeletionService);
  /**
   * Read once, at creation; a missing or empty key turns adding off.
   */
  private readonly canAdd = !!inject(ConfigService).stripePublicKey;

  /**
   * The account can emit for reasons that have nothing to do with the payer.
   * `distinctUntilChanged` keeps the running contact subscription then, and `switchMap` replaces
   * it when the payer's id changes. Without an id it emits `undefined`, since `combineLatest`
   * below waits for a value from both.
   */
  private readonly payer = this.accounts.account.pipe(
    map((account) => account?.paidBy),
    distinctUntilChanged(),
    switchMap((accountId) => (accountId ? this.contacts.contactModel(accountId, true) : of(undefined))),
  );

  readonly view: Observable<AccountBillingView> = combineLatest([this.accounts.account, this.payer]).pipe(
    map(([account, payer]) => ({ card: account?.ccLast4, canAdd: this.canAdd, payer: payer?.nameOrEmail })),
  );

  handle(event: AccountBillingEvent): void {
    switch (event.type) {
      case 'REMOVE_CARD':
        return void this.deletions.ask({
          title: $localize`:@@settings_lib.settings.account_prefs.remove_card.title:Remove your credit card?`,
          text: $localize`:@@settings_lib.settings.account_prefs.remove_card.text:You will no longer be able to pay for your plan with it.`,
          answers: [$localize`:@@cancel:Cancel`, $localize`:@@settings_lib.settings.account_prefs.remove_card_btn:Remove`],
          // Passed as a callback, so that the request is left to the deletion dialog and not sent
          // while the question is being built.
          run: () => this.accounts.updateBilling({ deleteStripe: true }),
        });
      case 'ADD_CARD':
        return void this.dialogs.open(CardDialogComponent, { size: 'small' });
    }
  }
}
