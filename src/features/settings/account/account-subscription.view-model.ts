/*
 * Shows the plans with the user's current one, and changes the plan after a confirmation. A
 * CHANGE_PLAN event goes through change(), which reads the chosen plan from the form, lets
 * mayChange() ask the user, and only then runs the request. Progress and refusal reach the view
 * through the state of `changing`, the new plan through the account stream.
 */
import { inject, Injectable } from '@angular/core';
import { ConfigService } from '@core/config/config.service';
import type { RecordForm } from '@core/forms/record-form';
import { type Refusal, refusalWords } from '@core/requests/refusal';
import { ClockService } from '@core/time/clock.service';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { Subscription } from '@repositories/account/account-model';
import { accountApi } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { DeletionService } from '@ui-kit/dialogs/deletion.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { combineLatest, firstValueFrom, map, type Observable } from 'rxjs';

export interface Plan {
  readonly subscription: Subscription;
  readonly name: string;
  readonly color: string;
  readonly detail: string;
}

export interface AccountSubscriptionView extends ActionState {
  readonly plans: readonly Plan[];
  readonly current?: Subscription;
  /** The last day of the paid period. */
  readonly end?: string;
}

export interface PlanChoice {
  readonly subscription: Subscription;
  readonly promotionCode?: string;
}

export interface AccountSubscriptionEvent {
  readonly type: 'CHANGE_PLAN';
  readonly form: RecordForm<Subscription, Partial<PlanChoice>>;
}

/**
 * Also the source of the names in the confirmation, so a plan missing here would appear there
 * without a name.
 */
const plans: readonly Plan[] = [
  {
    subscription: Subscription.FREE,
    name: $localize`:@@settings_lib.subscription.free:Small Mivora`,
    color: '#2e3a50',
    detail: $localize`:@@settings_lib.subscription.free.detail:Everything that your events offer their participants`,
  },
  {
    subscription: Subscription.PREMIUM,
    name: $localize`:@@settings_lib.subscription.premium:Business Mivora`,
    color: '#ff5446',
    detail: $localize`:@@settings_lib.subscription.premium.detail:For yourself, for one year`,
  },
  {
    subscription: Subscription.TEAM,
    name: $localize`:@@settings_lib.subscription.team:Team Mivora`,
    color: '#f9b43b',
    detail: $localize`:@@settings_lib.subscription.team.detail:For you and your colleagues, for one year`,
  },
];

@Injectable()
export class AccountSubscriptionViewModel {
  private readonly accounts = inject(AccountService);
  private readonly questions = inject(DeletionService);
  private readonly supportEmail = inject(ConfigService).supportEmail;
  private readonly changing = new UserAction();
  /**
   * Given its own words, because one refusal has a special meaning for this request.
   */
  private readonly refused = formRefusal(refusalText);
  private readonly clock = inject(ClockService).here;

  /**
   * `end` is already a formatted date. It stays undefined without a paid period, and mayChange()
   * relies on that to leave out its warning.
   */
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
        return void this.change(event.form);
    }
  }

  private async change(form: RecordForm<Subscription, Partial<PlanChoice>>): Promise<void> {
    // Read before the question, so the plan that is sent is the one the user agreed to, whatever
    // is chosen afterwards.
    const { subscription } = form.changes();
    // The order matters: no question appears when the plan is unchanged or a change is already
    // running. A promotion code alone is not enough to go on.
    if (!subscription || this.changing.inProgress || !(await this.mayChange(subscription))) return;
    // The code comes from the form at the time of saving, and is undefined when it is not among
    // the changes.
    this.changing.run(() => form.save(({ promotionCode }) => this.accounts.setSubscription(subscription, promotionCode)), {
      refused: this.refused,
    });
  }

  /** The backend ends the former plan at once, and does not tell what the new one costs. */
  private async mayChange(subscription: Subscription): Promise<boolean> {
    // Takes the present state once and unsubscribes; the view emits at once, so there is no wait
    // here.
    const { current, end } = await firstValueFrom(this.view);
    const nameOf = (plan?: Subscription) => plans.find((it) => it.subscription === plan)?.name;
    // From a paid PREMIUM to TEAM both sentences appear, from a paid PREMIUM to FREE only the
    // first, and from FREE without an end date to TEAM only the second. The parts that do not
    // apply are undefined or false, and the filter drops them before joining.
    const texts = [
      end &&
        $localize`:@@settings_lib.subscription.change.ends:${nameOf(current)}:plan: ends at once, although it is paid until ${end}:end:.`,
      subscription !== Subscription.FREE &&
        $localize`:@@settings_lib.subscription.change.price:The new plan begins at once. If you do not know its price, ask ${this.supportEmail}:email: first.`,
    ];
    return this.questions.ask({
      title: $localize`:@@settings_lib.subscription.change.title:Change your plan to ${nameOf(subscription)}:plan:?`,
      text: texts.filter(Boolean).join(' '),
      answers: [$localize`:@@cancel:Cancel`, $localize`:@@settings_lib.subscription.change:Change plan`],
    });
  }
}

/**
 * For a change of plan, NOT_FOUND is about the promotion code, so the user is told to check it.
 * Other reasons keep the general words.
 */
function refusalText(refusal: Refusal): string {
  return refusal.reason === accountApi.updateSubscription.reasonEnum.NOT_FOUND
    ? $localize`:@@settings_lib.subscription.unknown_code:This promotion code does not exist. Please check the spelling.`
    : refusalWords(refusal);
}
