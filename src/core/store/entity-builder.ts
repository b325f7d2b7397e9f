import { log } from '../log/logger';
import { ById } from '../requests/call';
import { Declaration } from './declaration';
import { Item } from './entity-state';
import { EntityModel, ModelMeta, Special } from './model';

/** The read that an answer belongs to. */
export interface Read {
  readonly since: number;
  readonly asksSource: boolean;
}

export type Answer = ById<unknown>[string];

/** Turns what the backend answers into items of the store. */
export class EntityBuilder {
  constructor(private readonly declaration: Declaration) {}

  /** What becomes of an item when its read is over. No answer means that the backend could not be reached. */
  settle(id: unknown, held: Item | undefined, read: Read, answer: Answer | undefined, meta: ModelMeta): Item {
    if (!answer) {
      const placeholder = this.placeholder(id, 'NETWORK', meta);
      const source = held?.source ?? (read.asksSource ? placeholder : undefined);
      return { ...held, ...read, status: 'ERROR', model: held?.model ?? placeholder, source };
    }
    if (!answer.success) {
      const placeholder = this.placeholder(id, specialOf(answer.reason), meta);
      // Who may not edit a record may still see it.
      const model = read.asksSource && !placeholder.isSpecialExists() ? held?.model : placeholder;
      return { ...read, status: 'SUCCESS', model, source: placeholder };
    }
    return this.keepNewest(id, held, read, answer.model, meta);
  }

  placeholder(id: unknown, special: Special, meta: ModelMeta): EntityModel {
    const { empty, model, source } = this.declaration;
    return Object.assign(new EntityModel(id, new Date(0), meta, special), model(empty, id), source?.(empty, id));
  }

  private keepNewest(id: unknown, held: Item | undefined, read: Read, json: unknown, meta: ModelMeta): Item {
    if (held?.model?.isNormal() && held.model.meta.atime > meta.atime) return { ...held, ...read, status: 'SUCCESS' };
    const { model, isSource } = this.build(id, json, meta);
    if (isSource) return { ...read, status: 'SUCCESS', model, source: model };
    const source = read.asksSource ? this.placeholder(id, 'PERMISSION', meta) : held?.source;
    return { ...read, status: 'SUCCESS', model, source, isSourceOld: !!source?.isNormal() && source.compareTo(model) < 0 };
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
