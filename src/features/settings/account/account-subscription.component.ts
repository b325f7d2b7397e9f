import { ChangeDetectionStrategy, Component, computed, effect, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { MatButton } from '@angular/material/button';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { Subscription } from '@repositories/account/account-model';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { TagComponent } from '@ui-kit/tags/tag.component';
import { AccountSubscriptionViewModel } from './account-subscription.view-model';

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
  protected readonly form = new FormGroup({
    subscription: new FormControl<Subscription>(Subscription.FREE, { nonNullable: true }),
    promotionCode: new FormControl('', { nonNullable: true }),
  });

  constructor() {
    const current = computed(() => this.view().current);
    effect(() => this.form.reset({ subscription: current() }));
  }

  protected isOther(): boolean {
    return this.form.getRawValue().subscription !== this.view().current;
  }

  protected change(): void {
    const { subscription, promotionCode } = this.form.getRawValue();
    if (this.isOther()) this.viewModel.handle({ type: 'CHANGE_PLAN', subscription, promotionCode: promotionCode.trim() });
  }
}
