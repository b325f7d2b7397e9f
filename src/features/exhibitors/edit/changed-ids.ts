import { FlagSet } from '@core/values/flag-set';

/** The field for an update, if the ids are others than before. Their order does not count. */
export function changedIds<K extends string>(
  field: K,
  before: readonly string[],
  after: readonly string[],
): { readonly [Field in K]?: readonly string[] } {
  const isSame = FlagSet.fromArray(before).equals(FlagSet.fromArray(after));
  return (isSame ? {} : { [field]: after }) as { readonly [Field in K]?: readonly string[] };
}
