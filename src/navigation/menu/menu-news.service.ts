import { Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';

/** What is new to the user, as far as it is known yet. `BackgroundStartService` feeds it. */
@Injectable({ providedIn: 'root' })
export class MenuNewsService {
  /** How many chats have unread messages. */
  readonly chats = new BehaviorSubject(0);
  /** How many meetings wait for the user's answer. */
  readonly meetings = new BehaviorSubject(0);
  /** The current event, if it has posts that the user has not seen. */
  readonly newsOrgId = new BehaviorSubject<string | undefined>(undefined);
}
