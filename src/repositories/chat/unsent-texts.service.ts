import { inject, Injectable } from '@angular/core';
import { AccountStorageService } from '@core/session/account-storage.service';
import { LoginService } from '@core/session/login.service';

const KEY = 'Mivora-unsent';

/** A text that the backend does not have yet, as far as this device knows. */
export interface UnsentText {
  readonly progressId: string;
  readonly chatId: string;
  readonly text: string;
  readonly time: number;
  /** Why the backend has refused it, in words. */
  readonly error?: string;
}

/** Keeps unsent texts on the device until they are sent or removed, or the user logs out. Other tabs of the account share them. */
@Injectable({ providedIn: 'root' })
export class UnsentTextsService {
  private readonly storage = inject(AccountStorageService);
  private readonly login = inject(LoginService);

  all(): readonly UnsentText[] {
    return (this.hasAccount() && this.storage.get<readonly UnsentText[]>(KEY)) || [];
  }

  put(text: UnsentText): void {
    if (!this.hasAccount()) return;
    const others = this.all().filter(({ progressId }) => progressId !== text.progressId);
    this.storage.set(KEY, [...others, text]);
  }

  remove(progressId: string): void {
    const all = this.all();
    const others = all.filter((it) => it.progressId !== progressId);
    if (others.length < all.length) this.storage.set(KEY, others);
  }

  /** Visitors without an account keep nothing. */
  private hasAccount(): boolean {
    return !!this.login.jwt?.decoded.accountId;
  }
}
