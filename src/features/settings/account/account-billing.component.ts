/*
 * Draws the billing part of the account settings from one view object and sends clicks back as
 * events. With card digits in the view it offers to remove the card; without them it says that
 * there is none, and offers to add one if `canAdd` allows it. The component changes nothing
 * itself: a card appears or goes when the view model emits a new view.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { AccountBillingViewModel } from './account-billing.view-model';

/** The stored credit card, and who pays the subscription if it is somebody else. */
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
          <button matButton="outlined" class="danger" type="button" (click)="viewModel.handle({ type: 'REMOVE_CARD' })">
            <ng-container i18n="@@settings_lib.settings.account_prefs.remove_card_btn">Remove</ng-container>
          </button>
        } @else {
          <span i18n="@@settings_lib.settings.account_prefs.no_credit_card">No credit card on file</span>
          @if (view().canAdd) {
            <button
              matButton="filled"
              type="button"
              aria-label="Add a credit card"
              i18n-aria-label="@@settings_lib.settings.account_prefs.add_card.title"
              (click)="viewModel.handle({ type: 'ADD_CARD' })"
            >
              <ng-container i18n="@@settings_lib.settings.account_prefs.add_card_btn">Add</ng-container>
            </button>
          }
        }
      </li>
    </ul>
    @if (view().payer; as payer) {
      <p i18n="@@settings_lib.settings.account_prefs.sub_paid_by">Your subscription is paid by {{ payer }}</p>
    }
  `,
  styleUrls: ['../settings-page.scss', './danger.scss'],
})
export class AccountBillingComponent {
  /**
   * Comes from the component's own `providers`, so it is created and destroyed with it.
   */
  protected readonly viewModel = inject(AccountBillingViewModel);
  /**
   * `requireSync` throws unless the view emits during subscription, so each source combined in the
   * view model must have a value at once.
   */
  protected readonly view = toSignal(this.viewModel.view, { requireSync: true });
}
