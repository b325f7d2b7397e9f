import { distinctUntilChanged, map, type Observable, shareReplay } from 'rxjs';
import { isSameArray } from '../values/same-array';
import { type Declaration, ownerOf } from './declaration';
import { type Item, newestOf } from './entity-builder';
import type { EntityCalls } from './entity-calls';
import type { EntityState, EntityTable } from './entity-state';
import { memoizeSelector } from './memoize-selector';
import { type EntityModel, metaOf } from './model';
import type { ReadSchedule } from './read-schedule';
import { StatusArray } from './status-array';

/** The lists of organisations: reads them whole, and sorts into them what the store holds. */
export class EntityLists<Id> {
  private readonly listed?: (reply: object) => void;
  /** The organisations whose lists are being read. The table can lag behind this when a list is requested during a change. */
  private readonly reading = new Set<string>();
  private expiredAt = 0;
  private grouped?: { readonly table: EntityTable; readonly models: ReadonlyMap<string, readonly EntityModel<Id>[]> };

  /** `reloadRecords` is for records of which a list does not tell whether they still exist. */
  constructor(
    private readonly declaration: Declaration,
    private readonly calls: EntityCalls<Id>,
    private readonly state: EntityState<Id>,
    private readonly schedule: ReadSchedule,
    private readonly reloadRecords: (ids: readonly Id[]) => void,
  ) {
    this.listed = declaration.listed?.();
  }

  /** The records of an organisation that the store holds, however they came; nothing is read. */
  readonly of = memoizeSelector({ nargs: 1, arg: 'string', limit: 5 }, (orgId: string): Observable<StatusArray<EntityModel<Id>>> =>
    this.state.tables.pipe(
      map((table) => ({ models: this.modelsByOwner(table).get(orgId) ?? [], status: table.lists.get(orgId)?.status ?? 'LOADING' })),
      distinctUntilChanged((a, b) => a.status === b.status && isSameArray(a.models, b.models)),
      map(({ models, status }) => {
        const shown = status === 'LOADING' ? (models.length ? 'PARTIAL' : 'INITIAL') : status;
        return new StatusArray([...models].sort(this.declaration.sort), shown);
      }),
      shareReplay({ bufferSize: 1, refCount: true }),
    ),
  );

  /** Reads the list if it is missing, outdated, or got no answer before. */
  load(orgId: string): void {
    const list = this.state.table.lists.get(orgId);
    const isOld = !list || this.schedule.isExpired(list.since) || list.since < this.expiredAt;
    if (isOld || (list.status === 'ERROR' && !list.isRefused && !this.schedule.isPaused)) this.read(orgId);
  }

  /** Reads the list again, if it has been requested before. */
  reload(orgId: string): void {
    if (this.state.table.lists.has(orgId)) this.read(orgId);
  }

  /** Reads a failed list at once, also after a refusal. */
  retry(orgId: string): void {
    const list = this.state.table.lists.get(orgId);
    if (list?.status !== 'ERROR') return;
    this.state.change({ list: [orgId, { ...list, status: 'LOADING' }] });
    this.read(orgId);
  }

  /** Lists on screen are read again at once, others as soon as somebody asks for them. */
  expire(): void {
    this.expiredAt = this.schedule.next();
    this.schedule.check();
  }

  private read(orgId: string): void {
    if (!this.declaration.api.list || this.reading.has(orgId)) return;
    const since = this.schedule.next();
    this.reading.add(orgId);
    // A list that is read again stays on screen as it is, and so does the message that nobody answered. What was refused may be open by now.
    const list = this.state.table.lists.get(orgId);
    const status = list && !list.isRefused ? list.status : 'LOADING';
    this.state.change({ list: [orgId, { status, since }] });

    const found = new Set<unknown>();
    const isLook = this.declaration.reloadOn === 'LOOK' && this.modelsByOwner(this.state.table).has(orgId);
    (isLook ? this.calls.look(orgId) : this.calls.pages(orgId)).subscribe(({ reply, records, isLast }) => {
      if (!records) {
        const isRefused = !reply.success && !!reply.reason;
        this.reading.delete(orgId);
        this.state.change({ list: [orgId, { status: 'ERROR', since, isRefused }] });
        this.schedule.ended(isRefused ? 'READ' : 'UNANSWERED', [orgId], isRefused ? [] : [orgId]);
        return;
      }
      const items = this.state.received(orgId, records, since, metaOf(reply));
      for (const id of items.keys()) found.add(id);
      this.listed?.(reply);
      if (!isLast) {
        this.state.change({ items, list: [orgId, { status: status === 'ERROR' ? 'LOADING' : status, since }] });
        return;
      }
      this.reading.delete(orgId);
      const gone = this.unlisted(orgId, found, since);
      if (this.declaration.isListPartial) this.reloadRecords(gone);
      else for (const id of gone) items.set(id, this.state.missing(id, this.schedule.next()));
      this.state.change({ items, list: [orgId, { status: 'COMPLETE', since }] });
      this.schedule.ended('READ', [orgId]);
    });
  }

  /** A record missing from the list counts as deleted, unless it was read after the list was requested or is still loading. */
  private unlisted(orgId: string, found: ReadonlySet<unknown>, since: number): readonly Id[] {
    const isGone = ([id, held]: readonly [unknown, Item]) =>
      this.ownerOf(id) === orgId && !found.has(id) && held.since < since && held.status !== 'LOADING';
    return [...this.state.table.items].filter(isGone).map(([id]) => id as Id);
  }

  /** Sorted out once for each change, however many lists are on screen: the calendar has those of all own events. */
  private modelsByOwner(table: EntityTable): ReadonlyMap<string, readonly EntityModel<Id>[]> {
    if (this.grouped?.table === table) return this.grouped.models;
    const models = new Map<string, EntityModel<Id>[]>();
    for (const [id, item] of table.items) {
      const model = newestOf(item) as EntityModel<Id> | undefined;
      if (!model?.isNormal()) continue;
      const owner = this.ownerOf(id);
      const group = models.get(owner);
      if (group) group.push(model);
      else models.set(owner, [model]);
    }
    this.grouped = { table, models };
    return models;
  }

  private ownerOf(id: unknown): string {
    return ownerOf(id, this.declaration.api.names);
  }
}
