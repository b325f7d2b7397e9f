import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { AccountBillingViewModel } from './account-billing.view-model';

/** The stored credit card, and who pays the subscription if it is somebody else. Cards cannot be added yet. */
@Component({
  selector: 'kiv-account-billing',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  providers: [AccountBillingViewModel],
  template: `
    <h2 i18n="@@settings_lib.settings.account_prefs.credit_card">Credit card</h2>
    <ul>
      <li class="row">
        @if (view().card; as digits) {
          <span i18n="@@settings_lib.settings.account_prefs.card_digits">Card ending in {{ digits }}</span>
          <button
            matButton="outlined"
            class="danger"
            [attr.aria-busy]="view().inProgress"
            (click)="viewModel.handle({ type: 'REMOVE_CARD' })"
            i18n="@@settings_lib.settings.account_prefs.remove_card_btn"
          >
            Remove
          </button>
        } @else {
          <span i18n="@@settings_lib.settings.account_prefs.no_credit_card">No credit card on file</span>
        }
      </li>
    </ul>
    @if (view().error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
    @if (view().payer; as payer) {
      <p i18n="@@settings_lib.settings.account_prefs.sub_paid_by">Your subscription is paid by {{ payer }}</p>
    }
  `,
  styleUrls: ['../settings-page.scss', './danger.scss'],
})
export class AccountBillingComponent {
  protected readonly viewModel = inject(AccountBillingViewModel);
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
}
