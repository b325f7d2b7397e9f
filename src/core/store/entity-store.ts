import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  concat,
  concatMap,
  defaultIfEmpty,
  defer,
  distinctUntilChanged,
  EMPTY,
  expand,
  filter,
  ignoreElements,
  map,
  merge,
  type Observable,
  of,
  reduce,
  shareReplay,
  startWith,
  Subject,
  type Subscription,
  takeLast,
  takeWhile,
  tap,
  timer,
} from 'rxjs';
import { PersistentCacheService } from '../cache/persistent-cache.service';
import { BrowserTabVisibilityService } from '../config/browser-tab-visibility.service';
import { IncomingMessageService } from '../messages/incoming-message.service';
import type { Call, Reply, ReplyExtras } from '../requests/call';
import { FailedReadsService } from '../requests/failed-reads.service';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { lookInTime, Once } from '../requests/once';
import { OnlineFacade } from '../requests/online.facade';
import { CurrentTimeFacade } from '../time/current-time.facade';
import { MINUTE } from '../time/time-units';
import { BatchingLoader } from './batching-loader';
import { type Declaration, ownerOf, type Trace } from './declaration';
import { type Answer, EntityBuilder } from './entity-builder';
import { EntityState, type EntityTable, type Item, type Level, newestOf, type Running } from './entity-state';
import { isCarriedOut, isMadeBy } from './lost-change';
import { memoizeSelector } from './memoize-selector';
import type { EntityModel, ModelMeta } from './model';
import { failedMutation } from './mutation';
import { StatusArray } from './status-array';

/** One change, from its request to the backend's answer. */
export type Mutation<M = unknown, Reason extends string = string> =
  | { readonly status: 'LOADING' }
  | { readonly status: 'SUCCESS'; readonly model: M }
  | ({
      readonly status: 'ERROR';
      readonly reason?: Reason;
      /** The change may have been made, because an answer was lost. */
      readonly isUncertain?: true;
      /** The backend was unreachable. */
      readonly isOutage?: true;
      /** Emits when the change was made after all. */
      readonly doneLater?: Observable<unknown>;
    } & Pick<ReplyExtras, 'message' | 'extra'>);

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- its payload has the names of the declaration
type AnyReply = Reply<Record<string, any>, string>;
type AnyCall = Call<object, object> | undefined;

const SHORTEST_PAUSE_MS = 1_000;
const LONGEST_PAUSE_MS = 60_000;

/**
 * Keeps the records of one kind: reads what is missing, in batches, and follows every change to its end. Its own members have names with `#`,
 * so that no service can replace one by accident.
 */
export class EntityStore<Id> {
  readonly #http = inject(HttpApiCallService);
  readonly #cache = inject(PersistentCacheService);
  readonly #failures = inject(FailedReadsService);
  readonly #time = inject(CurrentTimeFacade);
  readonly #once = new Once();
  readonly #declaration: Declaration;
  readonly #build: EntityBuilder;
  readonly #request?: (orgId: string) => object;
  readonly #listRequest?: () => object;
  readonly #listed?: (reply: object) => void;

  readonly #state = new EntityState();
  readonly #loader = new BatchingLoader<Id>(
    (id) => this.#groupOf(id),
    (ids, source) => (this.#declaration.api.names.byId ? this.#load(ids, source) : merge(...ids.map((id) => this.#load([id], source)))),
  );

  /** Emits when subscribers should check again for missing records. */
  readonly #check = new Subject<void>();
  /** Counts reads and connections, to know which came first. */
  #count = 0;
  /** What was read before is read again when somebody asks for it. */
  #expiredAt = 0;
  #listsExpiredAt = 0;
  /** For `reloadOn: 'LOOK'`. */
  #lookedAt = -Infinity;
  /** The delay before the next retry; it grows while the backend does not respond. */
  #pause = SHORTEST_PAUSE_MS;
  #rest?: Subscription;
  /** The ids, and the organisations of lists, of which there is nothing to show as the backend does not respond. */
  readonly #failed = new BehaviorSubject<ReadonlySet<unknown>>(new Set());
  /** The organisations whose lists are being read. The table can lag behind this when a list is requested during a change. */
  readonly #listing = new Set<string>();
  #grouped?: { readonly table: EntityTable; readonly models: ReadonlyMap<string, readonly EntityModel<Id>[]> };

  constructor(declaration: Declaration) {
    this.#declaration = declaration;
    this.#build = new EntityBuilder(declaration);
    this.#request = declaration.request?.();
    this.#listRequest = declaration.listRequest?.();
    this.#listed = declaration.listed?.();
    if (declaration.builtIn) this.#state.change({ items: this.#received('', declaration.builtIn, {}, Infinity) });
    inject(OnlineFacade).connectedAt.subscribe(() => {
      this.#expiredAt = ++this.#count;
      this.#check.next();
    });
    if (declaration.reloadOn === 'LOOK') {
      inject(BrowserTabVisibilityService)
        .isVisibleObs.pipe(filter(Boolean), takeUntilDestroyed())
        .subscribe(() => {
          this.#look();
          this.#check.next();
        });
    } else if (declaration.reloadOn) {
      const [types, idsOf] = declaration.reloadOn;
      const messages = inject(IncomingMessageService);
      for (const type of [types].flat()) messages.on(type, (data) => this.reload(idsOf(data).filter((id) => this.#isInUse(id))));
    }
  }

  /** Applies `select` to the items of the ids. With `load`, missing items are read for as long as there is a subscriber. */
  protected select<T>(ids: readonly Id[], level: Level, load: boolean, select: (items: EntityTable['items']) => T): Observable<T> {
    const selection = this.#state.tables.pipe(
      map(({ items }) => select(items)),
      distinctUntilChanged<T>(isSame),
    );
    return load ? this.#whileHeard(selection, ids, () => this.#loadMissing(ids, level)) : selection;
  }

  /** The records of an organisation that the store holds. With `load`, its whole list is read once. */
  list(orgId: string, load: boolean): Observable<StatusArray<EntityModel<Id>>> {
    const loadAll = () => {
      this.#loadList(orgId);
      // Changed records are read individually; repeat those reads that have failed or are outdated.
      for (const [id, { status, outdated }] of this.#state.table.items)
        if ((status === 'ERROR' || outdated === 'model') && this.#ownerOf(id) === orgId) this.#loadMissing([id as Id], 'model');
    };
    return load ? this.#whileHeard(this.#lists(orgId), [orgId], loadAll) : this.#lists(orgId);
  }

  /** The records of an organisation that the store holds, however they came; nothing is read. */
  held(orgId: string): Observable<readonly EntityModel<Id>[]> {
    return this.#lists(orgId).pipe(map(({ array }) => array));
  }

  /** What the organisation's list has now, past the store. Undefined if it cannot be read. Emits once. */
  latest(orgId: string): Observable<readonly object[] | undefined> {
    const { created, list } = this.#declaration.api;
    return this.#allPages((created ?? list)!, orgId);
  }

  /** The record that the store holds at this moment; nothing is read. */
  now(id: Id): EntityModel | undefined {
    return this.#state.table.items.get(id)?.model;
  }

  /** For a retry by the user: reads a failed list at once, without the delay, and also after a refusal. */
  retryList(orgId: string): void {
    const list = this.#state.table.lists.get(orgId);
    if (list?.status !== 'ERROR') return;
    this.#state.change({ list: [orgId, { ...list, status: 'LOADING' }] });
    this.#readList(orgId);
  }

  /** Reads the list again, if it has been requested before. */
  reloadList(orgId: string): void {
    if (this.#state.table.lists.has(orgId)) this.#readList(orgId);
  }

  /** For a message that does not tell what has changed: lists on screen are read again at once, others as soon as somebody asks for them. */
  expireLists(): void {
    this.#listsExpiredAt = ++this.#count;
    this.#check.next();
  }

  /** Whether one of the organisation's records is being changed, created or removed. */
  isAnyInProgress(orgId: string): Observable<boolean> {
    return this.#state.tables.pipe(
      map(({ running }) => [...running].some((it) => it.orgId === orgId)),
      distinctUntilChanged(),
    );
  }

  /** Those of the organisation's records that are being changed. */
  inProgress(orgId: string): Observable<readonly Id[]> {
    return this.#state.tables.pipe(
      map(({ running }) => [...running].flatMap((it) => (it.orgId === orgId ? (it.ids as readonly Id[]) : []))),
      distinctUntilChanged<readonly Id[]>(isSame),
    );
  }

  /** Reads the ids again, whatever the store holds of them. */
  reload(ids: readonly Id[]): void {
    for (const id of ids) this.#loader.enqueue(id, !!this.#state.table.items.get(id)?.source?.isNormal());
  }

  /** Reads those of the held ids again that match. */
  reloadWhere(matches: (id: Id) => boolean): void {
    this.reload(([...this.#state.table.items.keys()] as Id[]).filter(matches));
  }

  create(creation: object, progressId?: string): Observable<Mutation> {
    return this.createBy(this.#declaration.api.create, creation, { progressId });
  }

  /** Sends an entity-specific call that creates a record. */
  createBy(call: AnyCall, creation: object, trace?: Trace): Observable<Mutation> {
    const orgId = ownerOf(creation, this.#declaration.api.names);
    return this.#change(orgId, [], this.#createOnce(orgId, call!, creation, trace));
  }

  /** Takes the changed fields only; `null` clears one. */
  update(id: Id, changes: object): Observable<Mutation> {
    return this.updateBy(this.#declaration.api.update, id, changes);
  }

  /**
   * Sends an entity-specific call that returns the changed record, as an update does. `after` is what the record has then, where that differs
   * from what is sent; GONE if the user no longer sees it.
   */
  updateBy(call: AnyCall, id: Id, changes: object, after?: object | 'GONE'): Observable<Mutation> {
    return this.#change(this.#ownerOf(id), [id], this.#sendChange(call!, id, changes, after));
  }

  remove(id: Id): Observable<Mutation> {
    return this.#change(this.#ownerOf(id), [id], this.#sendChange(this.#declaration.api.remove!, id, {}, 'GONE'), true);
  }

  /** Stores records that came with the response to another call, and returns their models. */
  put(orgId: string, records: readonly object[], reply: ReplyExtras): readonly EntityModel[] {
    const items = this.#received(orgId, records, reply);
    this.#state.change({ items });
    this.#check.next();
    return [...items.values()].flatMap((item) => newestOf(item) ?? []);
  }

  /** The current versions of these records, without duplicates and deleted ones. */
  current(found: readonly EntityModel<Id>[]): Observable<readonly EntityModel<Id>[]> {
    const ids = [...new Set(found.map((it) => it.getId()))];
    return this.select(ids, 'projection', true, (items) =>
      ids.flatMap((id) => {
        const model = newestOf(items.get(id));
        return model?.isNormal() ? (model as EntityModel<Id>) : [];
      }),
    );
  }

  /** Changes the order of records, one request after the other; stops at the first failure. A record may be deleted meanwhile. */
  permute(orgId: string, reorder: readonly (readonly [id: Id, order: number])[]): Observable<Mutation> {
    const ids = reorder.map(([id]) => id);
    const update = { ...this.#declaration.api.update!, doneReasons: ['NOT_FOUND'] };
    return this.#change(orgId, ids, concat(...reorder.map(([id, order]) => this.#sendChange(update, id, { order }))));
  }

  readonly #lists = memoizeSelector({ nargs: 1, arg: 'string', limit: 5 }, (orgId: string) =>
    this.#state.tables.pipe(
      map((table) => ({ models: this.#modelsByOwner(table).get(orgId) ?? [], status: table.lists.get(orgId)?.status ?? 'LOADING' })),
      distinctUntilChanged((a, b) => a.status === b.status && isSame(a.models, b.models)),
      map(({ models, status }) => {
        const shown = status === 'LOADING' ? (models.length ? 'PARTIAL' : 'INITIAL') : status;
        return new StatusArray([...models].sort(this.#declaration.sort), shown);
      }),
      shareReplay({ bufferSize: 1, refCount: true }),
    ),
  );

  /** Sorted out once for each change, however many lists are on screen: the calendar has those of all own events. */
  #modelsByOwner(table: EntityTable): ReadonlyMap<string, readonly EntityModel<Id>[]> {
    if (this.#grouped?.table === table) return this.#grouped.models;
    const models = new Map<string, EntityModel<Id>[]>();
    for (const [id, item] of table.items) {
      const model = newestOf(item) as EntityModel<Id> | undefined;
      if (!model?.isNormal()) continue;
      const owner = this.#ownerOf(id);
      const group = models.get(owner);
      if (group) group.push(model);
      else models.set(owner, [model]);
    }
    this.#grouped = { table, models };
    return models;
  }

  /** Returns the stream, and keeps its data loaded with `load` for as long as it has subscribers. */
  #whileHeard<T>(stream: Observable<T>, wanted: readonly unknown[], load: () => void): Observable<T> {
    const isFailed = this.#failed.pipe(map((failed) => !!failed.size && wanted.some((it) => failed.has(it))));
    const loading = defer(() => {
      if (this.#declaration.reloadOn === 'LOOK') this.#look();
      return this.#check.pipe(startWith(undefined), tap(load), ignoreElements());
    });
    return merge(stream, this.#failures.watch(isFailed), loading);
  }

  /** At most once a minute, however many cards and screens ask. */
  #look(): void {
    if (performance.now() - this.#lookedAt < MINUTE) return;
    this.#lookedAt = performance.now();
    this.#expiredAt = ++this.#count;
  }

  /** Cached records are shown at once, before the backend is asked. */
  #loadMissing(ids: readonly Id[], level: Level): void {
    const asked = ids.filter(
      (id) => this.#isMissing(this.#state.table.items.get(id), level) && this.#loader.enqueue(id, level === 'source'),
    );
    if (this.#declaration.isCached) this.#showCached(asked.filter((id) => isUnknown(this.#state.table.items.get(id))));
  }

  #isMissing(item: Item | undefined, level: Level): boolean {
    if (!item || item.since < this.#expiredAt) return true;
    if (item.status === 'LOADING' && (item.asksSource || level !== 'source')) return false;
    if (item.status === 'ERROR') return !this.#rest;
    if (level === 'projection' && item.projection) return false;
    const needed = level === 'source' ? level : 'model';
    return !item[needed] || item.outdated === needed || item.outdated === 'both';
  }

  /** Whether the id, or the list that it belongs to, has been requested. */
  #isInUse(id: Id): boolean {
    return this.#state.table.items.has(id) || this.#state.table.lists.has(this.#ownerOf(id));
  }

  #load(ids: readonly Id[], asksSource: boolean): Observable<readonly (Answer | undefined)[]> {
    const { api, id: kind, isCached, readKey, readRequest, isRecordOf } = this.#declaration;
    const orgId = this.#ownerOf(ids[0]);
    const parts = ids.map((id) => readKey?.(id) ?? kind.ownPart(id));
    const read = { since: ++this.#count, asksSource };
    const isUnheld = (id: Id) => this.#state.table.items.get(id)?.[asksSource ? 'source' : 'model']?.isSpecialOutage() ?? true;
    this.#state.change({ items: ids.map((id) => [id, { ...this.#state.table.items.get(id), ...read, status: 'LOADING' }]) });

    const { id: idName, byId, one } = api.names;
    const call = (asksSource && api.readSource) || api.read;
    const level = api.readSource ? {} : { source: asksSource };
    const batch = readRequest?.(parts, asksSource) ?? { ...this.#commonParts(ids[0]!), [`${idName}List`]: parts, ...level };
    const asked = byId || readRequest ? batch : this.#address(ids[0]!);
    return this.#http.post(call, { ...asked, ...this.#request?.(orgId) }).pipe(
      map((reply: AnyReply) => {
        const answers: readonly (Answer | undefined)[] = parts.map((part, i) => {
          if (!reply.success) return refusal(call, reply);
          const answer = byId ? reply[byId]?.[part] : { success: true, model: one ? reply[one] : reply };
          return answer?.success && isRecordOf?.(answer.model, ids[i]) === false ? { success: false, reason: 'NOT_FOUND' } : answer;
        });
        this.#state.change({
          items: ids.map((id, i) => [id, this.#build.settle(id, this.#state.table.items.get(id), read, answers[i], metaOf(reply))]),
        });
        if (isCached && !asksSource) this.#keep(ids, answers, metaOf(reply));
        this.#follow(
          answers.every((answer) => answer),
          ids,
          ids.filter((id, i) => !answers[i] && isUnheld(id)),
        );
        return answers;
      }),
    );
  }

  /** Shows the cached records until the backend has responded. */
  #showCached(ids: readonly Id[]): void {
    if (!ids.length) return;
    this.#cache.getMulti(this.#declaration.name, ids).subscribe((answers) => {
      const items = ids.flatMap((id, i) => {
        const cached = answers[i];
        const held: Item = this.#state.table.items.get(id) ?? { since: this.#count, asksSource: false, status: 'LOADING' };
        if (!isUnknown(held) || !cached?.answer.success) return [];
        const { model } = this.#build.settle(id, undefined, held, cached.answer, { atime: cached.atime, isFromCache: true });
        return model?.isNormal() ? [[id, { ...held, model }] as const] : [];
      });
      if (items.length) this.#state.change({ items });
    });
  }

  /** Caches the responses. Refusals are cached too, so that they replace records that must no longer be shown. */
  #keep(ids: readonly Id[], answers: readonly (Answer | undefined)[], { atime }: ModelMeta): void {
    const given = ids.flatMap((id, i) => (answers[i] ? [{ id, answer: answers[i], atime }] : []));
    this.#cache.putMulti(this.#declaration.name, given);
  }

  #loadList(orgId: string): void {
    if (this.#isListMissing(orgId)) this.#readList(orgId);
  }

  #readList(orgId: string): void {
    const { api } = this.#declaration;
    if (!api.list || this.#listing.has(orgId)) return;
    const since = ++this.#count;
    this.#listing.add(orgId);
    // A list that is read again stays on screen as it is, and so does the message that it could not be read.
    const status = this.#state.table.lists.get(orgId)?.status ?? 'LOADING';
    this.#state.change({ list: [orgId, { status, since }] });

    const found = new Set<unknown>();
    this.#pages(api.list, orgId).subscribe((reply) => {
      if (!reply.success) {
        this.#listing.delete(orgId);
        this.#state.change({ list: [orgId, { status: 'ERROR', since, isRefused: !!reply.reason }] });
        this.#follow(!!reply.reason, [orgId], reply.reason ? [] : [orgId]);
        return;
      }
      const items = this.#received(orgId, reply[api.names.many!], reply, since);
      for (const id of items.keys()) found.add(id);
      this.#listed?.(reply);
      if (this.#hasNextPage(reply)) {
        this.#state.change({ items, list: [orgId, { status: status === 'ERROR' ? 'LOADING' : status, since }] });
        return;
      }
      this.#listing.delete(orgId);
      // A record missing from the list counts as deleted, unless it was read after the list was requested or is still loading.
      const isGone = ([id, held]: readonly [unknown, Item]) =>
        this.#ownerOf(id) === orgId && !found.has(id) && held.since < since && held.status !== 'LOADING';
      const gone = [...this.#state.table.items].filter(isGone).map(([id]) => id as Id);
      if (this.#declaration.isListPartial) this.reload(gone);
      else for (const id of gone) items.set(id, this.#missing(id));
      this.#state.change({ items, list: [orgId, { status: 'COMPLETE', since }] });
      this.#follow(true, [orgId]);
    });
  }

  /** The answers to one page after the other, up to the first failure. */
  #pages(list: Call<object, object>, orgId: string, further = this.#listRequest?.()): Observable<AnyReply> {
    const { pageSize, firstCursor = null } = this.#declaration;
    const limit = pageSize === 'ANY' ? {} : { limit: pageSize };
    const page = (cursor: string | null): Observable<AnyReply> =>
      this.#http.post(list, { ...this.#ownerPart(orgId), ...further, ...(pageSize && { ...limit, cursor }) });
    return page(firstCursor).pipe(expand((reply) => (reply.success && this.#hasNextPage(reply) ? page(reply.cursor) : EMPTY)));
  }

  /** The records of all pages; undefined if one of them could not be read. */
  #allPages(list: Call<object, object>, orgId: string, further?: object): Observable<readonly object[] | undefined> {
    return this.#pages(list, orgId, further).pipe(
      reduce<AnyReply, readonly object[] | undefined>(
        (all, reply) => (all && reply.success ? [...all, ...reply[this.#declaration.api.names.many!]] : undefined),
        [],
      ),
    );
  }

  /** Without a cursor to send, the first page would be read again and again. */
  #hasNextPage(reply: AnyReply): boolean {
    return reply.success && !!this.#declaration.pageSize && !!reply.more && !!reply.cursor;
  }

  #isListMissing(orgId: string): boolean {
    const list = this.#state.table.lists.get(orgId);
    if (!list || list.since < Math.max(this.#expiredAt, this.#listsExpiredAt)) return true;
    return list.status === 'ERROR' && !list.isRefused && !this.#rest;
  }

  /** Takes the replies one after the other, up to the first failure. The returned stream reports only this change. */
  #change(orgId: string, ids: readonly Id[], replies: Observable<AnyReply>, isRemoval = false): Observable<Mutation> {
    const running: Running = { orgId, ids };
    this.#state.change({ started: running });
    const states = replies.pipe(
      map((reply): Mutation => {
        if (!reply.success) return failedMutation(reply);
        const record = reply[this.#declaration.api.names.one ?? ''];
        // Only a record that is the only one of its kind in its place comes without its id.
        const id = ids.length === 1 ? this.#address(ids[0]!) : {};
        if (record) return { status: 'SUCCESS', model: this.put(orgId, [{ ...id, ...record }], reply)[0] };
        if (isRemoval) this.#state.change({ items: ids.map((id) => [id, this.#missing(id)]) });
        else this.reload(ids);
        return { status: 'SUCCESS', model: undefined };
      }),
      takeWhile(({ status }) => status === 'SUCCESS', true),
      takeLast(1),
      defaultIfEmpty<Mutation, Mutation>({ status: 'SUCCESS', model: undefined }),
      tap(({ status }) => {
        this.#state.change({ ended: running });
        // The backend may have made the change although its response was lost.
        if (status === 'ERROR') this.reload(ids);
      }),
      startWith<Mutation>({ status: 'LOADING' }),
      shareReplay(1),
    );
    states.subscribe();
    return states;
  }

  /**
   * Sends a change. If its answer is lost, this reads whether the change was made: if it may not arrive twice, and `after` tells for certain, also
   * before another attempt.
   */
  #sendChange(call: Call<object, object>, id: Id, changes: object, after?: object | 'GONE'): Observable<AnyReply> {
    const item = this.#state.table.items.get(id);
    const held = [item?.projection, item?.model, item?.source].flatMap((it) => (it?.isNormal() ? it.mtime.getTime() : []));
    // Others may have changed the record before, without the store's knowledge.
    const before = held.length ? Math.max(...held, this.#time.now.getTime() - MINUTE) : Infinity;
    const send = (): Observable<AnyReply> => defer(() => this.#http.post(call, { ...this.#address(id), ...changes }));
    const look = (): Observable<AnyReply | null | undefined> =>
      this.#readAnew(id).pipe(
        map((answer) => {
          if (!answer) return undefined;
          if (after === 'GONE') return answer.success ? null : { success: true };
          if (
            !answer.success ||
            !isCarriedOut(answer.model as object, after ?? changes, Reflect.get(answer.model as object, 'mtime') > before)
          )
            return null;
          return { success: true, [this.#declaration.api.names.one ?? '']: answer.model, atime: answer.atime };
        }),
      );
    if (call.skipRetry && after) return this.#once.run(`${call.url} ${id} ${JSON.stringify(changes)}`, send, () => look);
    return send().pipe(
      concatMap((reply) => (!reply.success && reply.isUncertain ? lookInTime(look()).pipe(map((found) => found ?? reply)) : of(reply))),
    );
  }

  /** Reads a record again, with all that the user may see of it. The time is the server's. */
  #readAnew(id: Id): Observable<(Answer & { readonly atime?: number }) | undefined> {
    return this.#load([id], true).pipe(
      concatMap((answers) => (answers[0]?.success === false && answers[0].reason === 'FORBIDDEN' ? this.#load([id], false) : of(answers))),
      map(([answer]) => answer && { ...answer, atime: newestOf(this.#state.table.items.get(id))?.meta.atime }),
    );
  }

  /** Sends a creation. If its answer is lost, this looks for the new record, also before a second attempt. */
  #createOnce(
    orgId: string,
    call: Call<object, object>,
    request: object,
    {
      names = request,
      list = this.#declaration.api.created ?? this.#declaration.api.list,
      further = this.#withinOf(request),
      progressId,
    }: Trace = {},
  ): Observable<AnyReply> {
    const { api } = this.#declaration;
    const send = (): Observable<AnyReply> =>
      defer(() => this.#http.post(call, request)).pipe(
        // The form may be closed by then.
        tap((reply) => !reply.success && reply.late?.subscribe(() => this.reloadList(orgId))),
      );
    if (!list || 'progressId' in request) return send();
    return this.#once.run(`${call.url} ${progressId ?? JSON.stringify(request)}`, send, () => {
      const held = new Set(this.#state.table.items.keys());
      const start = this.#time.now.getTime() - MINUTE;
      const isNew = (json: object) => Reflect.get(json, 'mtime') >= start && !held.has(this.#idOf(orgId, json)) && isMadeBy(json, names);
      return () =>
        this.#allPages(list as Call<object, object>, orgId, further).pipe(
          concatMap((records) => {
            const made = records?.find(isNew);
            if (!made) return of(records && null);
            return this.#readAnew(this.#idOf(orgId, made)).pipe(
              map((answer) =>
                answer?.success ? { success: true as const, [api.names.one!]: answer.model, atime: answer.atime } : undefined,
              ),
            );
          }),
        );
    });
  }

  /** The items of whole records. */
  #received(orgId: string, records: readonly object[], reply: ReplyExtras, since = ++this.#count): Map<unknown, Item> {
    const [read, meta] = [{ since, asksSource: false }, metaOf(reply)];
    return new Map(
      records.map((json) => {
        const id = this.#idOf(orgId, json);
        return [id, this.#build.settle(id, this.#state.table.items.get(id), read, { success: true, model: json }, meta)];
      }),
    );
  }

  #idOf(orgId: string, json: object): Id {
    const { id: kind, api } = this.#declaration;
    const { within, recordId = api.names.id } = api.names;
    const part = (name: string) => (json as Record<string, string>)[name]!;
    return kind.make(orgId, ...(within ? [part(within)] : []), part(recordId)) as Id;
  }

  /** The item for a record that is known not to exist. */
  #missing(id: unknown): Item {
    const read = { since: ++this.#count, asksSource: true };
    return this.#build.settle(id, undefined, read, { success: false, reason: 'NOT_FOUND' }, metaOf({}));
  }

  /** After a read: unanswered reads are retried after a delay, or as soon as the backend responds to another read. */
  #follow(isAnswered: boolean, read: readonly unknown[], failed: readonly unknown[] = []): void {
    const before = this.#failed.value;
    if (before.size || failed.length) this.#failed.next(new Set([...[...before].filter((it) => !read.includes(it)), ...failed]));
    if (isAnswered) {
      this.#pause = SHORTEST_PAUSE_MS;
      this.#endRest();
    } else if (!this.#rest) {
      this.#rest = timer(this.#pause).subscribe(() => this.#endRest());
      this.#pause = Math.min(2 * this.#pause, LONGEST_PAUSE_MS);
    }
  }

  #endRest(): void {
    this.#rest?.unsubscribe();
    this.#rest = undefined;
    this.#check.next();
  }

  #address(id: Id): object {
    const { api, id: kind } = this.#declaration;
    return { ...this.#commonParts(id), [api.names.id]: kind.ownPart(id) };
  }

  /** What the id shares with those that can be read together with it. */
  #commonParts(id: Id): object {
    return { ...this.#ownerPart(this.#ownerOf(id)), ...this.#withinOf(id as object) };
  }

  #withinOf(from: object): object | undefined {
    const { within } = this.#declaration.api.names;
    return within ? { [within]: Reflect.get(from, within) } : undefined;
  }

  #ownerOf(id: unknown): string {
    return ownerOf(id, this.#declaration.api.names);
  }

  #ownerPart(ownerId: string): object {
    return ownerId ? { [this.#declaration.api.names.owner ?? 'orgId']: ownerId } : {};
  }

  #groupOf(id: Id): string {
    return Object.values(this.#commonParts(id)).join('-');
  }
}

/** Neither the backend nor the cache has delivered anything for this item. */
function isUnknown(item?: Item): boolean {
  return item?.status !== 'SUCCESS' && (!item?.model || item.model.isSpecialNetwork());
}

function metaOf({ atime = Date.now() }: { readonly atime?: number }): ModelMeta {
  return { atime, isFromCache: false };
}

/** Turns the refusal of a whole read into the result for each of its ids. */
function refusal({ reasonEnum }: Call<object, object>, { reason }: { readonly reason?: string }): Answer | undefined {
  return reason ? { success: false, reason: reasonEnum.getName(reason as never) } : undefined;
}

function isSame(a: unknown, b: unknown): boolean {
  if (a instanceof Map && b instanceof Map) return a.size === b.size && [...a].every(([key, value]) => b.get(key) === value);
  return a === b || (Array.isArray(a) && Array.isArray(b) && a.length === b.length && a.every((it, i) => it === b[i]));
}
