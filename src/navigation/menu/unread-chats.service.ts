import { Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

/** How many chats have unread messages; 0 until that is known. `BackgroundStartService` feeds it. */
@Injectable({ providedIn: 'root' })
export class UnreadChatsService {
  readonly count = new BehaviorSubject(0);
}
