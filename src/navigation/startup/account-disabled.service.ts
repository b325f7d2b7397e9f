import { inject, Injectable, signal } from '@angular/core';
import { LoginService } from '@core/session/login.service';
import { StorageService } from '@core/storage/storage.service';

const KEY = 'Mivora-disabled-account';

/** Locks the app for a disabled account. The lock is stored on the device, so that a reload cannot bypass it. */
@Injectable({ providedIn: 'root' })
export class AccountDisabledService {
  private readonly storage = inject(StorageService);
  private readonly login = inject(LoginService);
  private readonly locked = signal(this.login.isLoggedIn() && this.storage.get(KEY) === this.login.accountId());

  readonly isLocked = this.locked.asReadonly();

  lock(): void {
    const accountId = this.login.accountId();
    if (accountId) this.storage.set(KEY, accountId);
    this.locked.set(true);
  }

  /** Called when the backend reports that the account is enabled again. */
  unlock(): void {
    this.storage.del(KEY);
    this.locked.set(false);
  }
}
