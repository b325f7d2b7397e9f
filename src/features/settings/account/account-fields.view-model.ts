/*
 * Joins the account and the state of the running save into one view, and carries out the save that
 * the component asks for. The form works out the changes and passes them to the account service;
 * success shows a toast, and a refusal goes to the shared handler. The new values are not written
 * into the view here: they come back through the account stream.
 */
import { inject, Injectable } from '@angular/core';
import type { RecordForm } from '@core/forms/record-form';
import { Country } from '@core/values/country';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import type { AccountModel } from '@repositories/account/account-model';
import type { AccountChanges } from '@repositories/account/account.api';
import { AccountService } from '@repositories/account/account.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, map, type Observable } from 'rxjs';

export type AccountFieldName = 'firstName' | 'lastName' | 'jobTitle' | 'companyName' | 'location' | 'country' | 'website' | 'botWebhook';

/** As the fields of a form: without a value, the empty text. */
export type AccountValues = Readonly<Record<AccountFieldName, string>>;

export interface AccountFieldsView extends ActionState {
  /** Undefined until the account is loaded. */
  readonly values?: AccountValues;
}

export type AccountForm = RecordForm<AccountValues, AccountChanges>;

export interface AccountFieldsEvent {
  readonly type: 'SAVE';
  readonly form: AccountForm;
}

@Injectable()
export class AccountFieldsViewModel {
  private readonly accounts = inject(AccountService);
  private readonly toasts = inject(ToastService);
  private readonly saving = new UserAction();
  private readonly refused = formRefusal();

  /**
   * Emits once both sources have a value, then again whenever either changes. While there is no
   * account, `values` is undefined and only the state of the save counts.
   */
  readonly view: Observable<AccountFieldsView> = combineLatest([this.accounts.account, this.saving.state]).pipe(
    map(([account, saving]) => ({ ...saving, values: account && valuesOf(account) })),
  );

  handle(event: AccountFieldsEvent): void {
    switch (event.type) {
      case 'SAVE':
        return this.saving.run(() => event.form.save((changes) => this.accounts.update(changes)), {
          done: () => void this.toasts.simple($localize`:@@settings_lib.saved:Saved`),
          refused: this.refused,
        });
    }
  }
}

/**
 * Picks just the values a form can edit. An account without a webhook gets '', so that each field
 * has a text.
 */
function valuesOf({
  firstName,
  lastName,
  jobTitle,
  companyName,
  location,
  country,
  website,
  botWebhook = '',
}: AccountModel): AccountValues {
  // The country is turned into its JSON form, the text that the choice holds, or '' when none is
  // set.
  return { firstName, lastName, jobTitle, companyName, location, country: country ? Country.toJson(country) : '', website, botWebhook };
}
