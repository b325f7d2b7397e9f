import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { ChatId } from '../ids/chat-id';

/** Keeps the push channel subscribed to chats and events of which the user need not be a member. */
@Injectable({ providedIn: 'root' })
export class ChannelMessageSubscriptionService {
  /** The latest chat holds until the stream ends. */
  subscribeChat(_chatIds: Observable<ChatId | undefined>): void {}

  /** The latest event holds until the stream ends. */
  subscribeOrg(_orgIds: Observable<string | undefined>): void {}
}
