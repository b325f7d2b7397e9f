import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { FailedReadsService } from '@core/requests/failed-reads.service';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { type ListStatus, StatusArray } from '@core/store/status-array';
import { SECOND } from '@core/time/time-units';
import { BehaviorSubject, combineLatest, map, merge, type Observable, of } from 'rxjs';
import type { ChatModel, ChatProjectionModel } from './chat-model';
import { ChatSendService } from './chat-send.service';
import { ChatStore } from './chat-store.service';
import { chatApi } from './chat.api';
import { ReadingService } from './reading.service';

const PAGE_SIZE = 100;

/** The user's chats. */
@Injectable({ providedIn: 'root' })
export class ChatService {
  private readonly http = inject(HttpApiCallService);
  private readonly store = inject(ChatStore);
  private readonly reading = inject(ReadingService);
  private readonly failedReads = inject(FailedReadsService);

  private status: ListStatus = 'INITIAL';
  /** Where the next page begins. */
  private cursor?: string;
  private isReading = false;
  /** The last read of the list got no answer. */
  private readonly isFailed = new BehaviorSubject(false);
  /** The connections in which the list was last up to date, and in which a read was last refused; 0 if never. */
  private readIn = 0;
  private refusedIn = 0;
  /** The server's time before which no change was missed. */
  private upToDateAt = 0;
  private readonly emails = new Map<ChatId, BehaviorSubject<string | undefined>>();

  constructor() {
    // Sends what was left unsent when the page was closed.
    inject(ChatSendService);
  }

  /** The chats that are held, in no order. With `load`, reads the first page, and what has changed during an outage. */
  chats(load: boolean): Observable<StatusArray<ChatProjectionModel>> {
    const chats = this.store.listed.pipe(map((listed) => new StatusArray(listed, this.status)));
    if (!load) return chats;
    return merge(
      this.reading.whileHeard(chats, () => this.readMissing()),
      this.failedReads.watch(this.isFailed),
    );
  }

  /** Reads the next page of the user's chats. */
  listMore(): void {
    if (!this.isReading && (this.status === 'INITIAL' || this.status === 'PARTIAL')) this.readPage();
  }

  /** For a retry by the user: reads on after a failure. */
  retryList(): void {
    if (this.status !== 'ERROR') return;
    this.refusedIn = 0;
    this.reading.endRest();
    this.readMissing();
    this.store.emitListed();
  }

  /** What is held of a chat; it is not read. */
  chatProjection(chatId: ChatId): Observable<ChatProjectionModel | undefined> {
    const chat = this.store.chat(chatId);
    return chat.select(() => chat.listed);
  }

  chatModel(chatId: ChatId, load: boolean): Observable<ChatModel | undefined> {
    const chat = this.store.chat(chatId);
    const model = chat.select(() => chat.model);
    if (!load) return model;
    const isFailed = model.pipe(map((it) => !!it?.isSpecialOutage()));
    return merge(
      this.reading.whileHeard(model, () => this.store.readNewest(chatId)),
      this.failedReads.watch(isFailed),
    );
  }

  /** Reads a chat again of which no message tells that it has changed. */
  reload(chatId: ChatId): void {
    this.store.readAgain(chatId);
  }

  /** Those of the chats that are known. */
  chatModelMap(chatIds: readonly ChatId[], load: boolean): Observable<ReadonlyMap<ChatId, ChatModel>> {
    if (!chatIds.length) return of(new Map());
    return combineLatest(chatIds.map((chatId) => this.chatModel(chatId, load))).pipe(
      map((models) => new Map(models.flatMap((model) => (model && !model.isSpecialNetwork() ? [[model.chatId, model]] : [])))),
    );
  }

  /** The address whose e-mails arrive in the chat; undefined until it is known. */
  inboxEmail(chatId: ChatId): Observable<string | undefined> {
    const held = this.emails.get(chatId);
    if (held) return held;
    const email = new BehaviorSubject<string | undefined>(undefined);
    const isFailed = new BehaviorSubject(false);
    let isAsked = false;
    const reads = this.reading.whileHeard(email, () => {
      if (isAsked || (this.reading.isResting && isFailed.value)) return;
      isAsked = true;
      this.http.post(chatApi.email, { chatId: chatId.toString() }).subscribe((reply) => {
        if (reply.success) this.emails.set(chatId, email);
        isAsked = reply.success || !!reply.reason;
        isFailed.next(!isAsked);
        if (reply.success) email.next(reply.email);
        this.reading.ended(isAsked);
      });
    });
    return merge(reads, this.failedReads.watch(isFailed));
  }

  private readMissing(): void {
    const { connection, isResting } = this.reading;
    if (this.isReading || (isResting && this.isFailed.value) || this.refusedIn === connection) return;
    const hasFailed = this.status === 'ERROR';
    if (hasFailed) this.status = this.cursor ? 'PARTIAL' : 'INITIAL';
    if (hasFailed || this.status === 'INITIAL') this.readPage();
    else if (this.readIn !== connection) this.readChanges(connection);
  }

  private readPage(): void {
    const { cursor } = this;
    const { connection } = this.reading;
    this.read(null, cursor, (next, atime) => {
      if (!cursor) this.setUpToDate(connection, atime);
      this.cursor = next;
      this.status = next ? 'PARTIAL' : 'COMPLETE';
    });
  }

  /** Reads the chats that have changed since the list was up to date, page after page. */
  private readChanges(connection: number, cursor?: string, startedAt?: number): void {
    this.read(this.upToDateAt, cursor, (next, atime) => {
      if (next) this.readChanges(connection, next, startedAt ?? atime);
      else this.setUpToDate(connection, startedAt ?? atime);
    });
  }

  private read(since: number | null, cursor: string | undefined, take: (next: string | undefined, atime: number) => void): void {
    this.isReading = true;
    this.http.post(chatApi.list, { cursor: cursor ?? null, since, limit: PAGE_SIZE }).subscribe((reply) => {
      this.isReading = false;
      if (reply.success) {
        take(reply.cursor || undefined, reply.atime ?? 0);
        this.store.putListed(reply.chats, reply.atime ?? 0);
        // The connection was lost meanwhile.
        if (this.readIn !== this.reading.connection) this.readMissing();
      } else {
        if (reply.reason) this.refusedIn = this.reading.connection;
        if (since === null) this.status = 'ERROR';
        this.store.emitListed();
      }
      this.isFailed.next(!reply.success && !reply.reason);
      this.reading.ended(!this.isFailed.value);
    });
  }

  private setUpToDate(connection: number, atime: number): void {
    this.readIn = connection;
    // A change can have got its time just before the answer, and be saved just after it.
    this.upToDateAt = Math.max(0, atime - SECOND);
  }
}
