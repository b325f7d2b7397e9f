import { inject } from '@angular/core';
import {
  asapScheduler,
  concat,
  concatMap,
  defaultIfEmpty,
  defer,
  distinctUntilChanged,
  map,
  merge,
  type Observable,
  observeOn,
  of,
  shareReplay,
  startWith,
  switchMap,
  takeLast,
  takeWhile,
  tap,
} from 'rxjs';
import { PersistentCacheService } from '../cache/persistent-cache.service';
import { IncomingMessageService } from '../messages/incoming-message.service';
import type { ReplyExtras } from '../requests/call';
import { untilDoubt } from '../requests/doubts';
import { lookInTime } from '../requests/once';
import { connectionFailed } from '../requests/outage';
import { isLockedOut } from '../requests/reason-enum';
import { goneText, UserError } from '../requests/refusal';
import { SessionCheckService } from '../session/session-check.service';
import { isSameArray } from '../values/same-array';
import { BatchingLoader } from './batching-loader';
import { ChangedLanguagesService } from './changed-languages.service';
import { type Declaration, ownerOf, type Trace } from './declaration';
import { type Answer, isReadable, type Item, type Level, newestOf } from './entity-builder';
import { type AnyCall, type AnyReply, EntityCalls, type ReadAnswers } from './entity-calls';
import { EntityChanges } from './entity-changes';
import { EntityLists } from './entity-lists';
import { EntityState, type EntityTable, type Running } from './entity-state';
import { type EntityModel, metaOf } from './model';
import { endOf, type Mutation } from './mutation';
import { ReadSchedule } from './read-schedule';
import type { StatusArray } from './status-array';

/**
 * Keeps the records of one kind: reads those that are missing, in batches, and takes in what has changed. Its own members have names with `#`, so
 * that no service can replace one by accident.
 */
export class EntityStore<Id> {
  readonly #cache = inject(PersistentCacheService);
  readonly #declaration: Declaration;
  readonly #state: EntityState<Id>;
  readonly #calls: EntityCalls<Id>;
  readonly #schedule: ReadSchedule;
  readonly #lists: EntityLists<Id>;
  readonly #changes: EntityChanges<Id>;
  readonly #session?: SessionCheckService;
  readonly #loader = new BatchingLoader<Id>(
    (id) => this.#calls.groupOf(id),
    (ids, source) => (this.#declaration.api.names.byId ? this.#load(ids, source) : merge(...ids.map((id) => this.#load([id], source)))),
  );

  constructor(declaration: Declaration) {
    this.#declaration = declaration;
    this.#state = new EntityState(declaration, (id) => this.#readHeld(id));
    this.#calls = new EntityCalls(declaration);
    this.#schedule = new ReadSchedule(declaration.reloadOn === 'LOOK');
    this.#lists = new EntityLists(declaration, this.#calls, this.#state, this.#schedule, (ids) => this.reload(ids));
    this.#changes = new EntityChanges(declaration, this.#calls, this.#state, (ids, source) => this.#load(ids, source));
    if (declaration.isLess) this.#session = inject(SessionCheckService);
    if (declaration.builtIn) this.#state.change({ items: this.#state.received('', declaration.builtIn, Infinity, metaOf({})) });
    // Not within the change of the event, as that of these records would have to wait for its end.
    inject(ChangedLanguagesService)
      .pipe(observeOn(asapScheduler))
      .subscribe((orgId) => this.#readTextsAnew(orgId));
    if (declaration.reloadOn && declaration.reloadOn !== 'LOOK') {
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
    const isWanted = (id: unknown) => ids.includes(id as Id);
    return load ? this.#schedule.whileWatched(selection, isWanted, () => this.#loadMissing(ids, level)) : selection;
  }

  /** The records of an organisation that the store holds. With `load`, its whole list is read once. */
  list(orgId: string, load: boolean): Observable<StatusArray<EntityModel<Id>>> {
    const shown = this.#lists.of(orgId);
    const loadAll = () => {
      this.#lists.load(orgId);
      // Changed records are read individually; repeat those reads that have failed or are outdated.
      for (const [id, { status, outdated }] of this.#state.table.items)
        if ((status === 'ERROR' || outdated === 'model') && this.#ownerOf(id) === orgId) this.#loadMissing([id as Id], 'model');
    };
    const isLacking = (it: unknown) =>
      it === orgId || (this.#ownerOf(it) === orgId && !newestOf(this.#state.table.items.get(it))?.isNormal());
    return load ? this.#schedule.whileWatched(shown, isLacking, loadAll) : shown;
  }

  /** The records of an organisation that the store holds, however they came; nothing is read. */
  held(orgId: string): Observable<readonly EntityModel<Id>[]> {
    return this.#lists.of(orgId).pipe(map(({ array }) => array));
  }

  /** What the organisation's list has now, past the store. Undefined if it cannot be read. Emits once. */
  latest(orgId: string): Observable<readonly object[] | undefined> {
    return this.#calls.wholeList(orgId, this.#declaration.api.created);
  }

  /** The record that the store holds at this moment; nothing is read. */
  now(id: Id): EntityModel | undefined {
    return this.#state.table.items.get(id)?.model;
  }

  /** For a retry by the user: reads a failed list at once, without the delay, and also after a refusal. */
  retryList(orgId: string): void {
    this.#lists.retry(orgId);
  }

  /**
   * Reads the list again, if it has been requested before. For a message that does not tell whose list has changed: all of them, those that are not
   * on screen as soon as somebody asks for them.
   */
  reloadList(orgId?: string): void {
    if (orgId === undefined) this.#lists.expire();
    else this.#lists.reload(orgId);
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
      distinctUntilChanged<readonly Id[]>(isSameArray),
    );
  }

  /** Reads these records again, whatever the store holds of them, or those that it holds and that match. */
  reload(which: readonly Id[] | ((id: Id) => boolean)): void {
    const { items } = this.#state.table;
    const ids = typeof which === 'function' ? ([...items.keys()] as Id[]).filter(which) : which;
    for (const id of ids) this.#loader.enqueue(id, isSourceHeld(items.get(id)));
    // The user may have got the right to edit them meanwhile: whoever still wants the source asks for it together with the rest.
    const refused = ids.flatMap((id) => {
      const item = items.get(id);
      return item?.source && !isSourceHeld(item) ? [[id, { ...item, outdated: 'source' }] as const] : [];
    });
    if (!refused.length) return;
    this.#state.change({ items: refused });
    this.#schedule.check();
  }

  /**
   * Reads the record at once, for a form that is about to show it, as others may have changed it without a message. Emits it once, or undefined if
   * nobody has answered.
   */
  readAnew(id: Id, level: Level = this.#declaration.source ? 'source' : 'model'): Observable<EntityModel | undefined> {
    return defer(() => this.#load([id], level === 'source')).pipe(
      map(({ answers: [answer] }) => answer && this.#state.table.items.get(id)?.[level]),
    );
  }

  create(creation: object, progressId?: string): Observable<Mutation> {
    return this.createBy(this.#declaration.api.create!, creation, { progressId });
  }

  /** Sends an entity-specific call that creates a record. */
  createBy(call: AnyCall, creation: object, trace?: Trace): Observable<Mutation> {
    const orgId = ownerOf(creation, this.#declaration.api.names);
    return this.#change(orgId, [], this.#changes.create(orgId, call, creation, trace));
  }

  /** Takes the changed fields only; `null` clears one. */
  update(id: Id, changes: object): Observable<Mutation> {
    return this.updateBy(this.#declaration.api.update!, id, changes);
  }

  /**
   * Sends an entity-specific call that returns the changed record, as an update does. `after` is what the record has then, where that differs
   * from what is sent; GONE if the user no longer sees it.
   */
  updateBy(call: AnyCall, id: Id, changes: object, after?: object | 'GONE'): Observable<Mutation> {
    const replies = this.#changes.send(call, id, changes, after).pipe(concatMap((reply) => this.#explained(id, reply)));
    return this.#change(this.#ownerOf(id), [id], replies);
  }

  remove(id: Id): Observable<Mutation> {
    return this.#change(this.#ownerOf(id), [id], this.#changes.send(this.#declaration.api.remove!, id, {}, 'GONE'), true);
  }

  /** Stores records that came with the response to another call, and returns their models. */
  put(orgId: string, records: readonly object[], reply: ReplyExtras): readonly EntityModel[] {
    const items = this.#state.received(orgId, records, this.#schedule.next(), metaOf(reply));
    this.#state.change({ items });
    this.#schedule.check();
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
    const send = () => concat(...reorder.map(([id, order]) => this.#changes.send(update, id, { order })));
    return this.#change(orgId, ids, untilDoubt(send)); // by the time of a late answer, the user may want yet another order
  }

  /** Cached records are shown at once, before the backend is asked. */
  #loadMissing(ids: readonly Id[], level: Level): void {
    const asked = ids.filter(
      (id) => this.#isMissing(this.#state.table.items.get(id), level) && this.#loader.enqueue(id, level === 'source'),
    );
    if (this.#declaration.isCached) this.#showCached(asked.filter((id) => isUnknown(this.#state.table.items.get(id))));
  }

  #isMissing(item: Item | undefined, level: Level): boolean {
    if (!item || this.#schedule.isExpired(item.since)) return true;
    if (item.status === 'LOADING' && (item.asksSource || level !== 'source')) return false;
    if (item.status === 'ERROR') return !this.#schedule.isPaused;
    if (level === 'projection' && item.projection) return false;
    const needed = level === 'source' ? level : 'model';
    return !item[needed] || item.outdated === needed || item.outdated === 'both';
  }

  /** Those on screen at once, the others as soon as somebody asks for them. */
  #readTextsAnew(orgId: string): void {
    const held = [...this.#state.table.items].filter(
      ([id, { model }]) => (id === orgId || this.#ownerOf(id) === orgId) && model?.isNormal(),
    );
    this.#state.change({ items: held.map(([id, item]) => [id, { ...item, outdated: 'model' }]) });
    this.reload(held.flatMap(([id, { source }]) => (source?.isNormal() ? [id as Id] : [])));
    this.reloadList();
  }

  /** Whether the id, or the list that it belongs to, has been requested. */
  #isInUse(id: Id): boolean {
    return this.#state.table.items.has(id) || this.#state.table.lists.has(this.#ownerOf(id));
  }

  #load(ids: readonly Id[], asksSource: boolean): Observable<ReadAnswers> {
    const read = { since: this.#schedule.next(), asksSource };
    const isUnheld = (id: Id) => this.#state.table.items.get(id)?.[asksSource ? 'source' : 'model']?.isSpecialNetwork() ?? true;
    const isLook = this.#declaration.reloadOn === 'LOOK' && !ids.some(isUnheld);
    this.#state.change({ items: ids.map((id) => [id, { ...this.#state.table.items.get(id), ...read, status: 'LOADING' }]) });
    return this.#calls.read(ids, asksSource, isLook).pipe(
      concatMap((read) => (this.#takesAway(ids, asksSource, read) ? this.#readForSure(ids, asksSource) : of(read))),
      map(({ answers, meta }) => {
        const given = answers.map((it, i) => (this.#isLockedOut(ids[i]!, it) ? undefined : it));
        const built = given.map((it, i) => it && this.#state.built(ids[i]!, it, meta));
        this.#state.change({ items: ids.map((id, i) => [id, this.#state.settled(id, read, built[i], meta)]) });
        const readable = { answers: given.map((it, i) => (isReadable(built[i]) ? it : undefined)), meta };
        if (this.#declaration.isCached && !asksSource) this.#keep(ids, readable);
        const end = given.some((it) => !it) ? 'UNANSWERED' : readable.answers.every((it) => it) ? 'READ' : 'UNREADABLE';
        const failed = ids.filter((id, i) => !readable.answers[i] && isUnheld(id));
        this.#schedule.ended(end, ids, failed);
        return readable;
      }),
    );
  }

  /** Whether the user would lose what they see, and may be editing, although only their login may have ended. */
  #takesAway(ids: readonly Id[], asksSource: boolean, { answers }: ReadAnswers): boolean {
    const { isLess } = this.#declaration;
    return ids.some((id, i) => {
      const [answer, held] = [answers[i], this.#state.table.items.get(id)?.[asksSource ? 'source' : 'model']];
      return !!isLess && !!answer && !!held?.isNormal() && (!answer.success || isLess(answer.model, held));
    });
  }

  /** A session that sufficed before does not any more: the account is disabled, and can be enabled again while the page waits. */
  #isLockedOut(id: Id, answer: Answer | undefined): boolean {
    return answer?.success === false && isLockedOut(answer) && !!this.#state.table.items.get(id)?.model?.isNormal();
  }

  #readForSure(ids: readonly Id[], asksSource: boolean): Observable<ReadAnswers> {
    const unanswered: ReadAnswers = { answers: ids.map(() => undefined), meta: metaOf({}) };
    return this.#session!.holds().pipe(switchMap((holds) => (holds ? this.#calls.read(ids, asksSource) : of(unanswered))));
  }

  /** Says whether it is the record that was not found, or something else, such as an uploaded file. */
  #explained(id: Id, reply: AnyReply): Observable<AnyReply> {
    if (reply.success || reply.message || !reply.reason?.endsWith('.NOT_FOUND')) return of(reply);
    return this.#load([id], false).pipe(
      map(({ answers: [answer] }) =>
        answer?.success === false && answer.reason === 'NOT_FOUND' ? { ...reply, message: goneText } : reply,
      ),
    );
  }

  /** The `readAnew` of the records. */
  #readHeld(id: Id): Observable<EntityModel | undefined> {
    const { reloadOn } = this.#declaration;
    const isTold = !!reloadOn && reloadOn !== 'LOOK';
    const read = this.readAnew(id, this.#state.table.items.get(id)?.source?.isNormal() ? 'source' : 'model').pipe(
      map((record) => {
        if (!record && !isTold) throw new UserError(connectionFailed);
        return record?.isNormal() ? record : undefined;
      }),
    );
    return isTold ? lookInTime(read) : read;
  }

  /** Shows the cached records until the backend has responded. */
  #showCached(ids: readonly Id[]): void {
    if (!ids.length) return;
    this.#cache.getMulti(this.#declaration.name, ids).subscribe((answers) => {
      const items = ids.flatMap((id, i) => {
        const cached = answers[i];
        const held: Item = this.#state.table.items.get(id) ?? { since: this.#schedule.next(), asksSource: false, status: 'LOADING' };
        if (!isUnknown(held) || !cached?.answer.success) return [];
        const meta = { atime: cached.atime, isFromCache: true };
        const { model } = this.#state.settled(id, held, this.#state.built(id, cached.answer, meta), meta);
        return model?.isNormal() ? [[id, { ...held, model }] as const] : [];
      });
      if (items.length) this.#state.change({ items });
    });
  }

  /** Caches the responses. Refusals are cached too, so that they replace records that must no longer be shown. */
  #keep(ids: readonly Id[], { answers, meta: { atime } }: ReadAnswers): void {
    const given = ids.flatMap((id, i) => (answers[i] ? [{ id, answer: answers[i], atime }] : []));
    this.#cache.putMulti(this.#declaration.name, given);
  }

  /** Takes the replies one after the other, up to the first failure. The returned stream reports only this change. */
  #change(orgId: string, ids: readonly Id[], replies: Observable<AnyReply>, isRemoval = false): Observable<Mutation> {
    const running: Running = { orgId, ids };
    this.#state.change({ started: running });
    const states = replies.pipe(
      map((reply): Mutation => endOf(reply, (it: AnyReply) => this.#take(orgId, ids, it, isRemoval))),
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

  /** Stores what a change has made of the records. */
  #take(orgId: string, ids: readonly Id[], reply: AnyReply, isRemoval: boolean): EntityModel | undefined {
    const record = Reflect.get(reply, this.#declaration.api.names.one ?? '');
    // Only a record that is the only one of its kind in its place comes without its id.
    const id = ids.length === 1 ? this.#calls.address(ids[0]!) : {};
    if (record) return this.put(orgId, [{ ...id, ...record }], reply)[0];
    if (isRemoval) this.#state.change({ items: ids.map((id) => [id, this.#state.missing(id, this.#schedule.next())]) });
    else this.reload(ids);
    return undefined;
  }

  #ownerOf(id: unknown): string {
    return ownerOf(id, this.#declaration.api.names);
  }
}

/** Or is on its way. */
function isSourceHeld(item?: Item): boolean {
  return !!item?.source?.isNormal() || (item?.status === 'LOADING' && item.asksSource);
}

/** Neither the backend nor the cache has delivered anything for this item. */
function isUnknown(item?: Item): boolean {
  return item?.status !== 'SUCCESS' && (!item?.model || item.model.isSpecialNetwork());
}

function isSame(a: unknown, b: unknown): boolean {
  if (a instanceof Map && b instanceof Map) return a.size === b.size && [...a].every(([key, value]) => b.get(key) === value);
  return a === b || (Array.isArray(a) && Array.isArray(b) && isSameArray(a, b));
}
