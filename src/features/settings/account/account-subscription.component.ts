/*
 * Lets the user pick a plan, with a promotion code if the plan is a new one, and passes the form
 * to the view model, which asks for confirmation and sends it. The form follows the current plan
 * of the account, so a completed change comes back through the view.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { RecordForm } from '@core/forms/record-form';
import type { Subscription } from '@repositories/account/account-model';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { AccountSubscriptionViewModel, type PlanChoice } from './account-subscription.view-model';

/** The plans, of which the user has one. The heading above it has the id `subscription`. */
@Component({
  selector: 'kiv-settings-lib-account-subscription',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [FormFieldModule, MatButton, MatRadioButton, MatRadioGroup, ReactiveFormsModule, TagComponent],
  providers: [AccountSubscriptionViewModel],
  templateUrl: './account-subscription.component.html',
  styleUrl: './account-subscription.component.scss',
})
export class AccountSubscriptionComponent {
  private readonly viewModel = inject(AccountSubscriptionViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
  protected readonly form = new RecordForm<Subscription, Partial<PlanChoice>>({
    subscription: { read: (current: Subscription) => current, send: (subscription: Subscription) => ({ subscription }) },
    promotionCode: {
      // The account holds no code, so the field starts empty.
      read: () => '',
      send: (code: string) => ({ promotionCode: code.trim() }),
      // With PREMIUM as the current plan, the code appears when TEAM is chosen and goes when
      // PREMIUM is chosen again.
      isShown: ({ subscription }, current) => subscription !== current,
    },
  });

  constructor() {
    // Narrows the view to the plan. The view is a new object at each step of a request, and
    // without this the effect would call follow() at each of them.
    const current = computed(() => this.view().current);
    effect(() => {
      const subscription = current();
      if (subscription) this.form.follow(subscription);
    });
  }

  protected change(): void {
    if (this.form.group.dirty) this.viewModel.handle({ type: 'CHANGE_PLAN', form: this.form });
  }
}
