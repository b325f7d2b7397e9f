import type { Observable } from 'rxjs';
import { completeOrLatest } from '../requests/complete-or-latest';
import type { StatusArray } from './status-array';

/** All records of a list; undefined if they could not be read, or take too long. */
export async function wholeList<T>(records: Observable<StatusArray<T>>): Promise<readonly T[] | undefined> {
  const list = await completeOrLatest(records, ({ isLoading }) => !isLoading);
  return list?.status === 'COMPLETE' ? list.array : undefined;
}
