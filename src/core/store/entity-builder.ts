import { inject, Injector, runInInjectionContext } from '@angular/core';
import { log } from '../log/logger';
import type { ById } from '../requests/call';
import type { Declaration } from './declaration';
import { EntityModel, type ModelMeta, type ReadAnew, type Special } from './model';

/** What the backend says of one id. */
export type Answer = ById<unknown>[string];

export interface Read {
  /** The sequence number of the read among all reads and reconnections. Not a time, because the device's clock can go back. */
  readonly since: number;
  /** The read asks for the fields that organisers edit. */
  readonly asksSource: boolean;
}

/** How much of a record there is: what lists bring, what everybody reads, or also what organisers edit. */
export type Level = 'projection' | 'model' | 'source';

/** The newest models of one id, or placeholders. */
export interface Levels {
  /** What a list brought, while `model` is missing or older. */
  readonly projection?: EntityModel;
  readonly model?: EntityModel;
  /** The model with the fields that organisers edit. */
  readonly source?: EntityModel;
  /** The levels that the last response did not bring up to date. */
  readonly outdated?: 'model' | 'source' | 'both';
}

/** What is made of an answer. */
export interface Built {
  /** A record, or the placeholder that stands for a refusal. */
  readonly record: EntityModel;
  /** REFUSED: there is no record. UNREADABLE: it lacks its content, or nobody knows what the answer means. */
  readonly level: Level | 'REFUSED' | 'UNREADABLE';
}

export function isReadable(built: Built | undefined): boolean {
  return !!built && built.level !== 'UNREADABLE';
}

/** What the store holds of one id, and how it was last read. A model stays while it is read again. */
export interface Item extends Read, Levels {
  /** SUCCESS: the backend has responded, possibly with a refusal. ERROR: it has not, or unreadably, and the read will be retried. */
  readonly status: 'LOADING' | 'SUCCESS' | 'ERROR';
}

/** What lists show of a record. */
export function newestOf(item?: Levels): EntityModel | undefined {
  return item?.projection ?? item?.model;
}

/** Turns what the backend answers into items of the store. */
export class EntityBuilder {
  private readonly injector = inject(Injector);

  constructor(
    private readonly declaration: Declaration,
    private readonly readAnew: ReadAnew,
  ) {}

  /** The item after a read has ended. `built` is undefined when the backend could not be reached. */
  settle(id: unknown, held: Item | undefined, read: Read, built: Built | undefined, meta: ModelMeta): Item {
    const isNewest = !held || held.since <= read.since;
    // A response that arrives after a newer one is ignored if it is a failure, or if the newer one left a placeholder.
    const isIgnored = !built?.record.isNormal() || held?.model?.isNormal() === false;
    if (!isNewest && held.status === 'SUCCESS' && isIgnored) return held;

    const levels = this.levels(id, held, read, built ?? { record: this.placeholder(id, 'OUTAGE', meta), level: 'UNREADABLE' }, meta);
    // A source that this read has just fetched never counts as outdated, whatever its age.
    const isSourceOld = !(isNewest && read.asksSource) && isOlder(levels.source, levels.model);
    const { since, asksSource } = isNewest ? read : held;
    const status = isNewest ? (isReadable(built) ? 'SUCCESS' : 'ERROR') : held.status;
    const { projection, model, source, outdated = isSourceOld ? 'source' : undefined } = levels;
    return { since, asksSource, status, projection, model, source, outdated }; // spread, they would take as long as the rest
  }

  /** What an answer brings. */
  build(id: unknown, answer: Answer, meta: ModelMeta): Built {
    try {
      if (!answer.success) return { record: this.placeholder(id, this.specialOf(answer.reason), meta), level: 'REFUSED' };
      // A record without `mtime` gets the time of the response.
      const { mtime = meta.atime } = answer.model as { readonly mtime?: number };
      const fields = this.fields(answer.model, id);
      const [, model, source] = fields;
      const record = Object.assign(new EntityModel(id, new Date(mtime), meta, undefined, this.readAnew), ...fields);
      return { record, level: source ? 'source' : model ? 'model' : 'projection' };
    } catch (error) {
      log.error(`cannot build ${this.declaration.name} ${id}:`, error);
      return { record: this.placeholder(id, 'NETWORK', meta), level: 'UNREADABLE' };
    }
  }

  placeholder(id: unknown, special: Special, meta: ModelMeta): EntityModel {
    return Object.assign(new EntityModel(id, new Date(0), meta, special), ...this.fields(this.declaration.empty, id));
  }

  private levels(id: unknown, held: Levels | undefined, { asksSource }: Read, { record, level }: Built, meta: ModelMeta): Levels {
    const projection = held?.projection;
    if (level === 'UNREADABLE') {
      const source = held?.source ?? (asksSource ? record : undefined);
      // After an outage, what was refused counts as refused. Any answer says that this is no longer so.
      const model = held?.model?.isNormal() || record.isSpecialOutage() ? (held?.model ?? record) : record;
      return { projection, model, source, outdated: asksSource ? 'source' : held?.outdated };
    }
    if (level === 'REFUSED') {
      // A user who may not edit a record may still be allowed to see it.
      if (asksSource && !record.isSpecialExists()) return { projection, model: held?.model, source: record, outdated: 'model' };
      return { model: record, source: record };
    }
    if (level === 'projection') return project(held, record);
    const model = newerOf(held?.model, record);
    if (level === 'source') return { model, source: newerOf(held?.source, record) };
    if (asksSource) return { model, source: this.placeholder(id, 'PERMISSION', meta) };
    return { model, source: held?.source, outdated: held?.outdated === 'source' ? 'source' : undefined };
  }

  private fields(json: unknown, id: unknown) {
    const { projection, model, source } = this.declaration;
    return runInInjectionContext(this.injector, () => [projection?.(json, id), model(json, id), source?.(json, id)] as const);
  }

  private specialOf(reason: string): Special {
    if (reason === 'NOT_FOUND') return 'EXISTS';
    if (reason === 'FORBIDDEN') return 'PERMISSION';
    const { read, readSource } = this.declaration.api;
    const isKnown = [read, readSource].some((call) => call?.reasonEnum.getValueOrUndefined(reason));
    if (!isKnown) throw new Error(`unknown reason ${reason}`);
    return 'NETWORK';
  }
}

/** Stores a record from a list. If it is newer than the full model, marks that as outdated, to be read again when needed. */
function project(held: Levels | undefined, record: EntityModel): Levels {
  const [model, source] = [held?.model, held?.source].map((it) => (it?.isNormal() ? it : undefined));
  if (held && model && model.compareTo(record) >= 0) return held;
  return { projection: newerOf(held?.projection, record), model, source, outdated: 'both' };
}

/** Responses to two changes can arrive out of order, and search results can be stale. */
function newerOf(held: EntityModel | undefined, record: EntityModel): EntityModel {
  return held?.isNormal() && held.compareTo(record) > 0 ? held : record;
}

/** A placeholder never counts as older, except "does not exist", which is wrong once there is a record. */
function isOlder(source?: EntityModel, model?: EntityModel): boolean {
  return !!source && !!model && (source.isNormal() || source.isSpecialExists()) && source.compareTo(model) < 0;
}
