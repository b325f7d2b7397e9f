import { inject, Injectable } from '@angular/core';
import { AccountStorageService } from '@core/session/account-storage.service';
import { UNSENT_STORAGE_KEY } from '@core/session/auth-persistence.service';
import { LoginService } from '@core/session/login.service';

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

  /** Another tab may log in with another account before this one is loaded anew. */
  private readonly accountId = this.currentAccountId();

  all(): readonly UnsentText[] {
    return (this.isOwn() && this.storage.get<readonly UnsentText[]>(UNSENT_STORAGE_KEY)) || [];
  }

  put(text: UnsentText): void {
    if (!this.isOwn()) return;
    const others = this.all().filter(({ progressId }) => progressId !== text.progressId);
    this.storage.set(UNSENT_STORAGE_KEY, [...others, text]);
  }

  remove(progressId: string): void {
    const all = this.all();
    const others = all.filter((it) => it.progressId !== progressId);
    if (others.length < all.length) this.storage.set(UNSENT_STORAGE_KEY, others);
  }

  /** Visitors without an account keep nothing. */
  private isOwn(): boolean {
    return !!this.accountId && this.currentAccountId() === this.accountId;
  }

  private currentAccountId(): string | undefined {
    return this.login.jwt?.decoded.accountId;
  }
}
