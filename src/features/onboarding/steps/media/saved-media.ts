import { computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { UserAction } from '@core/view-model/user-action';
import type { AccountModel } from '@repositories/account/account-model';
import { AccountService } from '@repositories/account/account.service';
import { mediaChanges } from '@repositories/media/media-list';
import { tap } from 'rxjs';

/** The user's own documents or pictures. Each change is saved at once, and stays if that fails. Needs an injection context. */
export class SavedMedia<K extends 'gallery' | 'portfolio'> {
  private readonly accounts = inject(AccountService);
  private readonly account = toSignal(this.accounts.account);
  private readonly saving = new UserAction();
  private readonly state = toSignal(this.saving.state, { requireSync: true });
  private readonly unsaved = signal<AccountModel[K] | undefined>(undefined);

  readonly list = computed(() => this.unsaved() ?? this.account()?.[this.field]);
  /** Why the last change could not be saved, in words. */
  readonly error = computed(() => this.state().error);
  readonly isSaving = computed(() => !!this.unsaved() && !this.error());

  constructor(private readonly field: K) {}

  /** One after the other, because each change sends the whole list. */
  save(list: AccountModel[K]): void {
    this.unsaved.set(list);
    const isSaved = () => list === this.unsaved() && this.unsaved.set(undefined);
    const send = () => this.accounts.update({ [this.field]: mediaChanges(list) });
    void this.saving.runNext(() => send().pipe(tap(({ status }) => status === 'SUCCESS' && isSaved())));
  }

  tryAgain(): void {
    const list = this.unsaved();
    if (list) this.save(list);
  }
}
