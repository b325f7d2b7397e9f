import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import { AccountStorageService } from '@core/session/account-storage.service';

const KEY = 'Mivora-chat-drafts';

type Drafts = readonly (readonly [chatId: string, text: string])[];

/** Keeps what was typed into each chat and not sent, until the tab is closed. A phone closes its apps unasked, and there it stays. */
@Injectable({ providedIn: 'root' })
export class ChatDraftsService {
  private readonly storage = inject(AccountStorageService);
  private readonly isPhoneApp = inject(NativeReadyService).isAvailable;
  private readonly texts = new Map(this.storage.get<Drafts>(KEY, 'TAB') ?? (this.isPhoneApp ? this.storage.get<Drafts>(KEY) : []));

  get(chatId: ChatId): string {
    return this.texts.get(`${chatId}`) ?? '';
  }

  set(chatId: ChatId, text: string): void {
    if (text === this.get(chatId)) return;
    if (text) this.texts.set(`${chatId}`, text);
    else this.texts.delete(`${chatId}`);
    this.storage.set(KEY, [...this.texts], 'TAB');
    if (this.isPhoneApp) this.storage.set(KEY, [...this.texts]);
  }
}
