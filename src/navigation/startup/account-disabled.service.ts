import { inject, Injectable, signal } from '@angular/core';
import { LoginService } from '@core/session/login.service';
import { StorageService } from '@core/storage/storage.service';

const KEY = 'Mivora-disabled-account';

/** A disabled account sees nothing but that it is disabled. The device remembers it, so that no reload opens a way around. */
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

  /** The backend says that the account is in use again. */
  unlock(): void {
    this.storage.del(KEY);
    this.locked.set(false);
  }
}
