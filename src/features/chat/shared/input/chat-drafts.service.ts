import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { AccountStorageService } from '@core/session/account-storage.service';
import { chatAfterVisit } from '@core/session/exhibitor-chat';
import { LoginService } from '@core/session/login.service';
import { ChatSendService } from '@repositories/chat/chat-send.service';
import { map, type Observable } from 'rxjs';

const KEY = 'Mivora-chat-drafts';

type Texts = readonly (readonly [chatId: string, text: string])[];

/** Keeps what was typed into each chat and not sent, until the tab is closed. */
@Injectable({ providedIn: 'root' })
export class ChatDraftsService {
  private readonly sending = inject(ChatSendService);
  private readonly storage = inject(AccountStorageService);
  private readonly login = inject(LoginService);
  private readonly texts = new Map(this.written() ?? this.storage.get<Texts>(KEY, 'TAB'));

  get(chatId: ChatId): string {
    return this.texts.get(`${chatId}`) ?? '';
  }

  /** The same, after the messages that could not be sent. */
  unsentText(chatId: ChatId): Observable<string> {
    return this.sending.failedText(chatId).pipe(map((failed) => [failed, this.get(chatId)].filter(Boolean).join('\n\n')));
  }

  set(chatId: ChatId, text: string): void {
    if (text === this.get(chatId)) return;
    if (text) this.texts.set(`${chatId}`, text);
    else this.texts.delete(`${chatId}`);
    this.storage.set(KEY, [...this.texts], 'TAB');
  }

  /** Before the login, or in an earlier visit. */
  private written(): Texts | undefined {
    const texts = this.storage.getOfVisitor<'TAB', Texts>(KEY, 'TAB');
    return texts?.map(([chatId, text]) => [chatAfterVisit(chatId, this.login.jwt), text]);
  }
}
