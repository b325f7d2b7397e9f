import type { Mutation } from '@core/store/mutation';
import { forkJoin, map, type Observable } from 'rxjs';

/** Several records that are saved as one. The end is that of the first refusal, if there is any. */
export function jointChange(changes: readonly (Observable<Mutation> | false | undefined)[]): Observable<Mutation> {
  return forkJoin(changes.filter((it) => !!it)).pipe(map((ends) => ends.find(({ status }) => status === 'ERROR') ?? ends[0]!));
}
