import { log } from '../log/logger';
import { ById } from '../requests/call';
import { Declaration } from './declaration';
import { Item, Levels, Read } from './entity-state';
import { EntityModel, ModelMeta, Special } from './model';

export type Answer = ById<unknown>[string];

/** Turns what the backend answers into items of the store. */
export class EntityBuilder {
  constructor(private readonly declaration: Declaration) {}

  /** What becomes of an item when its read is over. No answer means that the backend could not be reached. */
  settle(id: unknown, held: Item | undefined, read: Read, answer: Answer | undefined, meta: ModelMeta): Item {
    if (!held || held.since <= read.since)
      return { ...read, status: answer ? 'SUCCESS' : 'ERROR', ...this.levels(id, held, read, answer, meta) };
    // Something newer has come, or is on its way.
    return held.status === 'SUCCESS' ? held : { ...held, ...this.levels(id, held, read, answer, meta) };
  }

  placeholder(id: unknown, special: Special, meta: ModelMeta): EntityModel {
    const { empty, model, source } = this.declaration;
    return Object.assign(new EntityModel(id, new Date(0), meta, special), model(empty, id), source?.(empty, id));
  }

  private levels(id: unknown, held: Levels | undefined, { asksSource }: Read, answer: Answer | undefined, meta: ModelMeta): Levels {
    if (!answer) {
      const placeholder = this.placeholder(id, 'NETWORK', meta);
      const source = held?.source ?? (asksSource ? placeholder : undefined);
      return { model: held?.model ?? placeholder, source, outdated: asksSource ? 'source' : held?.outdated };
    }
    if (!answer.success) {
      const placeholder = this.placeholder(id, specialOf(answer.reason), meta);
      // Who may not edit a record may still see it.
      if (asksSource && !placeholder.isSpecialExists()) return { model: held?.model, source: placeholder, outdated: 'model' };
      return { model: placeholder, source: placeholder };
    }
    const { model, isSource } = this.build(id, answer.model, meta);
    if (isSource) return { model, source: model };
    // Search results can lag behind a change.
    const newest = held?.model?.isNormal() && held.model.compareTo(model) > 0 ? held.model : model;
    if (asksSource) return { model: newest, source: this.placeholder(id, 'PERMISSION', meta) };
    const isSourceOld = held?.outdated === 'source' || (held?.source?.isNormal() && held.source.compareTo(newest) < 0);
    return { model: newest, source: held?.source, outdated: isSourceOld ? 'source' : undefined };
  }

  private build(id: unknown, json: unknown, meta: ModelMeta): { readonly model: EntityModel; readonly isSource: boolean } {
    const { name, model, source } = this.declaration;
    try {
      const { mtime } = json as { readonly mtime: number };
      const sourceFields = source?.(json, id);
      return { model: Object.assign(new EntityModel(id, new Date(mtime), meta), model(json, id), sourceFields), isSource: !!sourceFields };
    } catch (error) {
      log.error(`cannot build ${name} ${id}:`, error);
      return { model: this.placeholder(id, 'NETWORK', meta), isSource: true };
    }
  }
}

function specialOf(reason: string): Special {
  if (reason === 'NOT_FOUND') return 'EXISTS';
  return reason === 'FORBIDDEN' ? 'PERMISSION' : 'NETWORK';
}
