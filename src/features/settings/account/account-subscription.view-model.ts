import { inject, Injectable } from '@angular/core';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { ClockService } from '@core/time/clock.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { Subscription } from '@repositories/account/account-model';
import { accountApi } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { formRefusal, type Refusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, map, type Observable } from 'rxjs';

export interface Plan {
  readonly subscription: Subscription;
  readonly name: string;
  readonly detail: string;
}

export interface AccountSubscriptionView extends ActionState {
  readonly plans: readonly Plan[];
  readonly current?: Subscription;
  /** The last day of the paid period. */
  readonly end?: string;
}

export interface AccountSubscriptionEvent {
  readonly type: 'CHANGE_PLAN';
  readonly subscription: Subscription;
  readonly promotionCode: string;
}

const plans: readonly Plan[] = [
  {
    subscription: Subscription.FREE,
    name: $localize`:@@settings_lib.subscription.free:Free`,
    detail: $localize`:@@settings_lib.subscription.free.detail:Everything that your events offer their participants`,
  },
  {
    subscription: Subscription.PREMIUM,
    name: $localize`:@@settings_lib.subscription.premium:Premium`,
    detail: $localize`:@@settings_lib.subscription.premium.detail:For yourself, for one year`,
  },
  {
    subscription: Subscription.TEAM,
    name: $localize`:@@settings_lib.subscription.team:Team`,
    detail: $localize`:@@settings_lib.subscription.team.detail:For you and your colleagues, for one year`,
  },
];

@Injectable()
export class AccountSubscriptionViewModel {
  private readonly accounts = inject(AccountService);
  private readonly changing = new UserAction();
  private readonly refused = formRefusal(refusalText);
  private readonly clock = inject(ClockService).here;

  readonly view: Observable<AccountSubscriptionView> = combineLatest([this.accounts.account, this.changing.state]).pipe(
    map(([account, changing]) => ({
      ...changing,
      plans,
      current: account?.subscription,
      end: account?.subscriptionEnd && this.clock.longDate(account.subscriptionEnd),
    })),
  );

  handle(event: AccountSubscriptionEvent): void {
    switch (event.type) {
      case 'CHANGE_PLAN':
        return this.changing.run(() => this.accounts.setSubscription(event.subscription, event.promotionCode || undefined), {
          refused: this.refused,
        });
    }
  }
}

function refusalText(refusal: Refusal): string {
  return refusal.reason === accountApi.updateSubscription.reasonEnum.NOT_FOUND
    ? $localize`:@@settings_lib.subscription.unknown_code:This promotion code does not exist. Is it misspelt?`
    : linkErrorText(refusal);
}
