import { inject, Injectable, signal } from '@angular/core';
import { AccountStorageService } from '@core/session/account-storage.service';
import { LoginService } from '@core/session/login.service';

const KEY = 'Mivora-disabled-account';

/** Locks the app for a disabled account. The lock is stored on the device, so that a reload cannot bypass it. */
@Injectable({ providedIn: 'root' })
export class AccountDisabledService {
  private readonly storage = inject(AccountStorageService);
  private readonly login = inject(LoginService);
  private readonly locked = signal(this.login.isLoggedIn() && !!this.storage.get<boolean>(KEY));

  readonly isLocked = this.locked.asReadonly();

  lock(): void {
    this.storage.set(KEY, true);
    this.locked.set(true);
  }

  /** Called when the backend reports that the account is enabled again. */
  unlock(): void {
    this.storage.del(KEY);
    this.locked.set(false);
  }
}
