import { Injectable } from '@angular/core';
import type { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import type { Mutation } from '@core/store/entity-store';
import type { StatusArray } from '@core/store/status-array';
import { EMPTY, type Observable } from 'rxjs';
import type { BlurbModel } from './blurb-model';
import type { BlurbFilter } from './blurb-type';

/** The messages of chats. */
@Injectable({ providedIn: 'root' })
export class BlurbService {
  /** The newest first. Reads the first page, and what was missed during an outage. */
  blurbs(_chatId: ChatId, _filter?: BlurbFilter): Observable<StatusArray<BlurbModel>> {
    return EMPTY;
  }

  /** Reads the next page of older messages. */
  listMore(_chatId: ChatId, _filter?: BlurbFilter): void {}

  /** Reads on after a failure. */
  retry(_chatId: ChatId, _filter?: BlurbFilter): void {}

  /** Reads the rest of a message of which the list brought only the start. */
  complete(_blurb: BlurbModel): void {}

  remove(_id: ChatBlurbId): Observable<Mutation> {
    return EMPTY;
  }
}
