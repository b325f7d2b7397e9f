import { inject, Injectable } from '@angular/core';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { AccountService } from '@repositories/account/account.service';
import { ContactService } from '@repositories/contact/contact.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, distinctUntilChanged, map, type Observable, of, switchMap } from 'rxjs';

export interface AccountBillingView extends ActionState {
  /** The last digits of the credit card. */
  readonly card?: string;
  /** The name of the person who pays the user's subscription. */
  readonly payer?: string;
}

export interface AccountBillingEvent {
  readonly type: 'REMOVE_CARD';
}

@Injectable()
export class AccountBillingViewModel {
  private readonly accounts = inject(AccountService);
  private readonly contacts = inject(ContactService);
  private readonly removing = new UserAction();
  private readonly refused = formRefusal();

  private readonly payer = this.accounts.account.pipe(
    map((account) => account?.paidBy),
    distinctUntilChanged(),
    switchMap((accountId) => (accountId ? this.contacts.contactModel(accountId, true) : of(undefined))),
  );

  readonly view: Observable<AccountBillingView> = combineLatest([this.accounts.account, this.payer, this.removing.state]).pipe(
    map(([account, payer, removing]) => ({ ...removing, card: account?.ccLast4, payer: payer?.nameOrEmail })),
  );

  handle(event: AccountBillingEvent): void {
    switch (event.type) {
      case 'REMOVE_CARD':
        return this.removing.run(() => this.accounts.updateBilling({ deleteStripe: true }), { refused: this.refused });
    }
  }
}
