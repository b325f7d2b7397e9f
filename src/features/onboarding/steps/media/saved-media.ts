import { computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { isUncertain, lateOf, type Outcome, outcomeError } from '@core/view-model/user-action';
import type { AccountModel } from '@repositories/account/account-model';
import { AccountService } from '@repositories/account/account.service';
import { mediaChanges } from '@repositories/media/media-list';
import { concatMap, map, Subject, takeLast } from 'rxjs';

/** The user's own documents or pictures. Each change is saved at once, and stays if that fails. Needs an injection context. */
export class SavedMedia<K extends 'gallery' | 'portfolio'> {
  private readonly accounts = inject(AccountService);
  private readonly account = toSignal(this.accounts.account);
  private readonly changes = new Subject<AccountModel[K]>();
  private readonly unsaved = signal<AccountModel[K] | undefined>(undefined);

  readonly list = computed(() => this.unsaved() ?? this.account()?.[this.field]);
  /** Why the last change could not be saved, in words. */
  readonly error = signal<string | undefined>(undefined);
  readonly isSaving = computed(() => !!this.unsaved() && !this.error());

  constructor(private readonly field: K) {
    // One after the other, because each change sends the whole list.
    this.changes.pipe(concatMap((list) => this.send(list))).subscribe(({ list, end }) => {
      this.take(list, end);
      lateOf<Outcome>(end)?.subscribe((late) => isUncertain(late) || this.take(list, late));
    });
  }

  save(list: AccountModel[K]): void {
    this.error.set(undefined);
    this.unsaved.set(list);
    this.changes.next(list);
  }

  tryAgain(): void {
    const list = this.unsaved();
    if (list) this.save(list);
  }

  private send(list: AccountModel[K]) {
    return this.accounts.update({ [this.field]: mediaChanges(list) }).pipe(
      takeLast(1),
      map((end) => ({ list, end })),
    );
  }

  private take(list: AccountModel[K], end: Outcome): void {
    if (list !== this.unsaved()) return;
    this.error.set(outcomeError(end));
    if (!this.error()) this.unsaved.set(undefined);
  }
}
