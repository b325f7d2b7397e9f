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

/** What the store holds of one id, and how it was last read. A model stays while it is read again. */
export interface Item extends Read, Levels {
  /** SUCCESS: the backend has responded, possibly with a refusal. ERROR: it has not, and the read will be retried. */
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

  /** The item after a read has ended. `answer` is undefined when the backend could not be reached. */
  settle(id: unknown, held: Item | undefined, read: Read, answer: Answer | undefined, meta: ModelMeta): Item {
    const isNewest = !held || held.since <= read.since;
    // A response that arrives after a newer one is ignored if it is a failure, or if the newer one left a placeholder.
    if (!isNewest && held.status === 'SUCCESS' && (!answer?.success || held.model?.isNormal() === false)) return held;

    const levels = this.levels(id, held, read, answer, meta);
    // A source that this read has just fetched never counts as outdated, whatever its age.
    const isSourceOld = !(isNewest && read.asksSource) && isOlder(levels.source, levels.model);
    const { since, asksSource } = isNewest ? read : held;
    const status = isNewest ? (answer ? 'SUCCESS' : 'ERROR') : held.status;
    const { projection, model, source, outdated = isSourceOld ? 'source' : undefined } = levels;
    return { since, asksSource, status, projection, model, source, outdated }; // spread, they would take as long as the rest
  }

  placeholder(id: unknown, special: Special, meta: ModelMeta): EntityModel {
    return Object.assign(new EntityModel(id, new Date(0), meta, special), ...this.fields(this.declaration.empty, id));
  }

  private levels(id: unknown, held: Levels | undefined, { asksSource }: Read, answer: Answer | undefined, meta: ModelMeta): Levels {
    const projection = held?.projection;
    if (!answer) {
      const placeholder = this.placeholder(id, 'OUTAGE', meta);
      const source = held?.source ?? (asksSource ? placeholder : undefined);
      return { projection, model: held?.model ?? placeholder, source, outdated: asksSource ? 'source' : held?.outdated };
    }
    if (!answer.success) {
      const placeholder = this.placeholder(id, specialOf(answer.reason), meta);
      // A user who may not edit a record may still be allowed to see it.
      if (asksSource && !placeholder.isSpecialExists()) return { projection, model: held?.model, source: placeholder, outdated: 'model' };
      return { model: placeholder, source: placeholder };
    }
    const { record, level } = this.build(id, answer.model, meta);
    if (level === 'projection') return project(held, record);
    const model = newerOf(held?.model, record);
    if (level === 'source') return { model, source: newerOf(held?.source, record) };
    if (asksSource) return { model, source: this.placeholder(id, 'PERMISSION', meta) };
    return { model, source: held?.source, outdated: held?.outdated === 'source' ? 'source' : undefined };
  }

  private build(id: unknown, json: unknown, meta: ModelMeta): { readonly record: EntityModel; readonly level: Level } {
    try {
      // A record without `mtime` gets the time of the response.
      const { mtime = meta.atime } = json as { readonly mtime?: number };
      const fields = this.fields(json, id);
      const [, model, source] = fields;
      const record = Object.assign(new EntityModel(id, new Date(mtime), meta, undefined, this.readAnew), ...fields);
      return { record, level: source ? 'source' : model ? 'model' : 'projection' };
    } catch (error) {
      log.error(`cannot build ${this.declaration.name} ${id}:`, error);
      return { record: this.placeholder(id, 'NETWORK', meta), level: 'source' };
    }
  }

  private fields(json: unknown, id: unknown) {
    const { projection, model, source } = this.declaration;
    return runInInjectionContext(this.injector, () => [projection?.(json, id), model(json, id), source?.(json, id)] as const);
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

function specialOf(reason: string): Special {
  if (reason === 'NOT_FOUND') return 'EXISTS';
  return reason === 'FORBIDDEN' ? 'PERMISSION' : 'NETWORK';
}
