/*
 * Shows an unsaved change in place of the account's list until it is stored, and sends changes
 * through the account service.
 */
import { computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SavedAtOnce } from '@core/view-model/saved-at-once';
import type { AccountModel } from '@repositories/account/account-model';
import { AccountService } from '@repositories/account/account.service';
import { mediaChanges } from '@repositories/media/media-list';

/** The user's own documents or pictures. Each change sends the whole list. Needs an injection context. */
export class SavedMedia<K extends 'gallery' | 'portfolio'> extends SavedAtOnce<AccountModel[K]> {
  private readonly account = toSignal(inject(AccountService).account);
  readonly list = computed(() => this.unsaved() ?? this.account()?.[this.field]);

  constructor(private readonly field: K) {
    // Injected into a local variable, because super needs it and this cannot be used before super
    // returns.
    const accounts = inject(AccountService);
    super((list) => accounts.update({ [field]: mediaChanges(list) }));
  }
}
