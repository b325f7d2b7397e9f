import { map, type Observable, scan } from 'rxjs';
import type { EntityModel } from './model';

/** What a screen says in place of a record that it cannot show. */
export type Absence = 'LOADING' | 'FAILED' | 'MISSING' | 'FORBIDDEN';

export function absenceOf(model: Pick<EntityModel, 'isSpecialNetwork' | 'isSpecialPermission'> | undefined): Absence {
  if (!model) return 'LOADING';
  if (model.isSpecialNetwork()) return 'FAILED';
  return model.isSpecialPermission() ? 'FORBIDDEN' : 'MISSING';
}

/**
 * The record, or undefined while it is not known: what could not be read is neither absent nor empty. It shows as a grey bar, and no text says
 * "nobody" or "nothing" of it, nor of a list whose `status` is not COMPLETE.
 */
export function known<M extends Pick<EntityModel, 'isSpecialNetwork'>>(model: M | undefined): M | undefined {
  return model?.isSpecialNetwork() ? undefined : model;
}

/** Why there is nothing to show; undefined once the record was there, whatever becomes of it later. */
export function absenceBefore(record: Observable<EntityModel | undefined>): Observable<Absence | undefined> {
  return record.pipe(
    map((it) => (it?.isNormal() ? undefined : absenceOf(it))),
    scan((before, now) => before && now),
  );
}
