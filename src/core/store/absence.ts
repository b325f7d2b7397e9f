import type { EntityModel } from './model';

/** What a screen says in place of a record that it cannot show. */
export type Absence = 'LOADING' | 'FAILED' | 'MISSING' | 'FORBIDDEN';

export function absenceOf(model: Pick<EntityModel, 'isSpecialNetwork' | 'isSpecialPermission'> | undefined): Absence {
  if (!model) return 'LOADING';
  if (model.isSpecialNetwork()) return 'FAILED';
  return model.isSpecialPermission() ? 'FORBIDDEN' : 'MISSING';
}
