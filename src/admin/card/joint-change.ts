import type { Mutation } from '@core/store/mutation';
import { forkJoin, map, type Observable, of } from 'rxjs';

/** Several records that are saved as one. The end is that of the first refusal, if there is any. */
export function jointChange(changes: readonly (Observable<Mutation> | false | undefined)[]): Observable<Mutation> {
  return forkJoin(changes.filter((it) => !!it)).pipe(map(jointEnd));
}

/** If some answers are late, it is known once all have come. */
function jointEnd(ends: readonly Mutation[]): Mutation {
  const failures = ends.filter((it) => it.status === 'ERROR');
  const failure = failures.find((it) => !it.late) ?? failures[0];
  if (!failure?.late) return failure ?? ends[0]!;
  return { ...failure, late: forkJoin(ends.map((it) => ('late' in it && it.late) || of(it))).pipe(map(jointEnd)) };
}
