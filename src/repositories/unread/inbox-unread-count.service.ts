import { Injectable } from '@angular/core';
import { type Observable, of } from 'rxjs';

/** How many of the chats in the inbox have unread messages. */
@Injectable({ providedIn: 'root' })
export class InboxUnreadCountService {
  readonly count: Observable<number> = of(0);
}
