import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { log } from '@core/log/logger';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { StatusArray } from '@core/store/status-array';
import { MINUTE } from '@core/time/time-units';
import { isSameArray } from '@core/values/same-array';
import { BehaviorSubject, combineLatest, defer, distinctUntilChanged, first, map, merge, type Observable, repeat, skip, timer } from 'rxjs';
import { UnreadModel } from './unread-model';
import { unreadApi, type UnreadJson, type UnreadMessageJson } from './unread.api';

export type { UnreadModel };

/** The state of a chat that the user has never opened. */
const unseen: UnreadJson = {
  chatId: '',
  count: -1,
  time: 0,
  isVisible: null,
  isSilent: false,
  sortTimeIf: null,
  sortTimeThen: null,
  isRepliedTo: false,
};

/** The states as the backend has them. */
@Injectable({ providedIn: 'root' })
class UnreadRecords extends entityService({
  name: 'unread',
  id: plainId,
  api: unreadApi,
  empty: unseen,
  model: (json, chatId) => ({ json: { ...json, chatId } }),
  sort: () => 0,
  readRequest: (chatIdList) => ({ chatIdList }),
  pageSize: 'ANY',
  isListPartial: true,
  reloadOn: [MessageType.UNREAD, ({ chatId }: UnreadMessageJson) => [chatId]],
}) {}

type UnreadRecord = ModelOf<UnreadRecords>;

/** What the user has read of each chat. */
@Injectable({ providedIn: 'root' })
export class UnreadService {
  private readonly http = inject(HttpApiCallService);
  private readonly online = inject(OnlineFacade);
  private readonly records = inject(UnreadRecords);
  /** What was read on this device. The backend may not know it yet, so it holds over lower counts that are read from there. */
  private readonly seen = new BehaviorSubject<ReadonlyMap<string, number>>(new Map());
  private readonly models = new WeakMap<UnreadRecord, UnreadModel>();

  unread(chatId: ChatId, load: boolean): Observable<UnreadModel | undefined> {
    return this.withSeen(this.records.unreadModel(`${chatId}`, load)).pipe(
      map((record) => record && this.modelOf(record)),
      distinctUntilChanged(),
    );
  }

  /** Those of the states that are known. */
  unreadMap(chatIds: Iterable<ChatId>, load: boolean): Observable<ReadonlyMap<ChatId, UnreadModel>> {
    const ids = Array.from(chatIds, String);
    return this.withSeen(this.records.unreadMap(ids, load)).pipe(
      map((records) => Array.from(records.values(), (record) => this.modelOf(record))),
      distinctUntilChanged<readonly UnreadModel[]>(isSameArray),
      map((models) => new Map(models.map((model) => [model.chatId, model]))),
    );
  }

  /** The states of all chats, read page by page. */
  list(): Observable<StatusArray<UnreadModel>> {
    return this.withSeen(this.records.list('', true)).pipe(
      map(
        ({ array, status }) =>
          new StatusArray(
            array.map((record) => this.modelOf(record)),
            status,
          ),
      ),
      distinctUntilChanged((a, b) => a.status === b.status && isSameArray(a.array, b.array)),
    );
  }

  /** Counts the chat's first `newsCount` news as read: on this device at once, on others when the backend has heard of it. */
  updateNewsCount(unread: UnreadModel, newsCount: number): void {
    if (!unread.isNormal()) return log.error('Cannot mark special unread as read');
    const read = unread.withCount(newsCount);
    if (read === unread) return;
    const { chatId, count, isVisible, sortTimeIf, sortTimeThen } = read.json;
    this.seen.next(new Map(this.seen.value).set(chatId, count));

    const reconnection = this.online.connectedAt.pipe(skip(1));
    defer(() => this.http.post(unreadApi.write, { chatId, count, isVisible, sortTimeIf, sortTimeThen }))
      .pipe(
        repeat({ delay: () => merge(reconnection, timer(MINUTE)) }),
        first((reply) => reply.success || !!reply.reason || this.seen.value.get(chatId) !== count),
      )
      .subscribe((reply) => reply.success && this.records.put('', [reply.unread], reply));
  }

  /** Silences a chat, or lets it be heard again. */
  updateSilent(chatId: ChatId, isSilent: boolean) {
    return this.records.updateBy(unreadApi.update, `${chatId}`, { isSilent });
  }

  private withSeen<T>(records: Observable<T>): Observable<T> {
    return combineLatest([records, this.seen]).pipe(map(([held]) => held));
  }

  private modelOf(record: UnreadRecord): UnreadModel {
    // A chat without a state was never opened.
    const model = this.models.get(record) ?? new UnreadModel(record.json, record.isNormal() || record.isSpecialExists());
    const current = model.withCount(this.seen.value.get(record.json.chatId) ?? -1);
    this.models.set(record, current);
    return current;
  }
}
