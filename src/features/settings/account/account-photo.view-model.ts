/*
 * Offers the account's photo together with the state of its saving, and stores or removes the
 * photo on a SAVE event. The new photo reaches the view through the account stream, not from the
 * event.
 */
import { inject, Injectable } from '@angular/core';
import { type ActionState, UserAction } from '@core/view-model/user-action';
import { AccountService } from '@repositories/account/account.service';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, map, type Observable } from 'rxjs';

export interface AccountPhotoView extends ActionState {
  readonly photo?: string;
}

/** Without a file, the photo is removed. */
export interface AccountPhotoEvent {
  readonly type: 'SAVE';
  readonly tempFileId?: string;
}

@Injectable()
export class AccountPhotoViewModel {
  private readonly accounts = inject(AccountService);
  private readonly toasts = inject(ToastService);
  private readonly saving = new UserAction();
  private readonly refused = formRefusal();

  /**
   * `photo` is undefined both while the account is loading and when it has no photo.
   */
  readonly view: Observable<AccountPhotoView> = combineLatest([this.accounts.account, this.saving.state]).pipe(
    map(([account, saving]) => ({ ...saving, photo: account?.photo })),
  );

  handle(event: AccountPhotoEvent): void {
    switch (event.type) {
      case 'SAVE':
        // A missing file id becomes null, the explicit value for removal: { type: 'SAVE' } sends {
        // photo: null }.
        return void this.saving.runNext(() => this.accounts.update({ photo: event.tempFileId ?? null }), {
          done: () => void this.toasts.simple($localize`:@@settings_lib.saved:Saved`),
          refused: this.refused,
        });
    }
  }
}
