import { inject, Injectable } from '@angular/core';
import type { ChatBlurbId, ChatId } from '@core/ids/chat-id';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { followMutation, type Mutation } from '@core/store/mutation';
import type { StatusArray } from '@core/store/status-array';
import { finalize, first, mergeMap, type Observable, repeat, Subject, tap } from 'rxjs';
import type { AddressBookEntry } from '../contact/address-book-entry';
import type { BlurbModel } from './blurb-model';
import type { BlurbFilter } from './blurb-type';
import { ChatSendService } from './chat-send.service';
import { ChatStore } from './chat-store.service';
import { chatApi } from './chat.api';
import { ReadingService } from './reading.service';

/** How many messages are read at the same time. */
const CONCURRENCY = 4;

/** The messages of chats. */
@Injectable({ providedIn: 'root' })
export class BlurbService {
  private readonly http = inject(HttpApiCallService);
  private readonly store = inject(ChatStore);
  private readonly reading = inject(ReadingService);

  /** The messages of which the rest was asked for. */
  private readonly asked = new Set<string>();
  private readonly toComplete = new Subject<BlurbModel>();

  constructor() {
    // Own messages that were left unsent when the page was closed stand in their chats again.
    inject(ChatSendService);
    this.toComplete.pipe(mergeMap((blurb) => this.readRest(blurb), CONCURRENCY)).subscribe();
  }

  /** The newest first. Reads the first page, and what was missed during an outage. */
  blurbs(chatId: ChatId, filter?: BlurbFilter): Observable<StatusArray<BlurbModel>> {
    const chat = this.store.chat(chatId);
    const list = chat.list(filter);
    const views = chat.select(() => chat.view(list));
    return this.reading.whileHeard(views, () => this.store.readMissing(chatId, list)).pipe(finalize(() => this.store.leave(chatId, list)));
  }

  /** Whether the newest messages are held: not before `blurbs` has read them. True as well if the backend refuses them for good. */
  areNewestHeld(chatId: ChatId): Observable<boolean> {
    const chat = this.store.chat(chatId);
    return chat.select(() => [chat.list().readIn, chat.list().refusedIn].includes(this.reading.connection));
  }

  /** Reads the next page of older messages. */
  listMore(chatId: ChatId, filter?: BlurbFilter): void {
    this.store.readOlder(chatId, this.store.chat(chatId).list(filter));
  }

  /** For a retry by the user: reads on after a failure. */
  retry(chatId: ChatId, filter?: BlurbFilter): void {
    this.store.retry(chatId, this.store.chat(chatId).list(filter));
  }

  /** Reads the rest of a message of which the list brought only the start. */
  complete(blurb: BlurbModel): void {
    const id = `${blurb.chatId}-${blurb.blurbId}`;
    if (blurb.isComplete || this.asked.has(id)) return;
    this.asked.add(id);
    this.toComplete.next(blurb);
  }

  remove({ chatId, blurbId }: ChatBlurbId): Observable<Mutation> {
    return followMutation(this.http.post(chatApi.deleteBlurb, { chatId: `${chatId}`, blurbId }, `blurb ${chatId} ${blurbId}`), () => {
      this.store.chat(chatId).delete([blurbId]);
      this.store.chat(chatId).emit();
    });
  }

  /** Sends a message to other people as well, to each in their chat with the user. */
  copy({ chatId, blurbId }: ChatBlurbId, people: readonly AddressBookEntry[]): Observable<Mutation> {
    const participants = people.map(({ json }) => json);
    return followMutation(this.http.post(chatApi.copyBlurb, { chatId: `${chatId}`, blurbId, participants }), () => undefined);
  }

  private readRest({ chatId, blurbId }: BlurbModel): Observable<unknown> {
    return this.http.post(chatApi.readBlurb, { chatId: `${chatId}`, blurbId }).pipe(
      tap((reply) => this.reading.ended(reply.success || !!reply.reason)),
      repeat({ delay: () => this.reading.checks }),
      first((reply) => reply.success || !!reply.reason),
      tap((reply) => reply.success && this.store.complete(chatId, reply.blurb)),
    );
  }
}
