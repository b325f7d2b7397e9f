import { inject, Injectable } from '@angular/core';
import { AccountStorageService } from '@core/session/account-storage.service';
import { chatAfterVisit } from '@core/session/exhibitor-chat';
import { LoginService } from '@core/session/login.service';

const KEY = 'Mivora-unsent';

/** A message that the backend does not have yet, as far as this device knows. */
export interface UnsentText {
  readonly progressId: string;
  readonly chatId: string;
  readonly text: string;
  readonly time: number;
  /** The names of the files that go with the text. `KeptFilesService` has them. */
  readonly files?: readonly string[];
  /** Why the backend has refused it, in words. Empty if that is not known, and undefined if it is to be sent. */
  readonly error?: string;
}

/**
 * Keeps unsent texts until they are sent or removed, or the user logs out: on the device, where other tabs of the account share them, or in a
 * visitor's tab.
 */
@Injectable({ providedIn: 'root' })
export class UnsentTextsService {
  private readonly storage = inject(AccountStorageService);
  private readonly login = inject(LoginService);

  constructor() {
    this.takeOver();
  }

  all(): readonly UnsentText[] {
    return (this.hasAccount() ? this.storage.get<readonly UnsentText[]>(KEY) : this.storage.get<readonly UnsentText[]>(KEY, 'TAB')) ?? [];
  }

  put(text: UnsentText): void {
    if (!this.login.jwt) return;
    const all = this.all();
    const isHeld = all.some(({ progressId }) => progressId === text.progressId);
    this.store(isHeld ? all.map((it) => (it.progressId === text.progressId ? text : it)) : [...all, text]);
  }

  remove(progressId: string): void {
    const all = this.all();
    const others = all.filter((it) => it.progressId !== progressId);
    if (others.length < all.length) this.store(others);
  }

  private store(texts: readonly UnsentText[]): void {
    if (this.hasAccount()) this.storage.set(KEY, texts);
    else this.storage.set(KEY, texts, 'TAB');
  }

  /** What was written before the login, or in an earlier visit, waits in the chat of now: the user decides whether to send it there. */
  private takeOver(): void {
    const { jwt } = this.login;
    const texts = this.storage.getOfVisitor<'TAB', readonly UnsentText[]>(KEY, 'TAB');
    if (!texts) return;
    if (this.hasAccount()) this.storage.del(KEY, 'TAB'); // first: in a phone app, the account's own take the same place
    for (const text of texts) {
      const chatId = chatAfterVisit(text.chatId, jwt);
      if (chatId !== text.chatId) this.put({ ...text, chatId, error: '' });
    }
  }

  private hasAccount(): boolean {
    return !!this.login.jwt?.decoded.accountId;
  }
}
