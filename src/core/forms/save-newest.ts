import { type Observable, of, switchMap } from 'rxjs';
import { connectionFailed } from '../requests/outage';
import type { Mutation } from '../store/mutation';

/**
 * Saves a form whose record others change without a message, once it has followed what they have saved meanwhile: another language of a text, or
 * another entry of a list. `readAnew` is that of the record's service. What could not be read is not overwritten.
 */
export function saveNewest<T>(readAnew: Observable<boolean>, save: () => Observable<T>): Observable<T | Mutation<never>> {
  return readAnew.pipe(switchMap((isAnswered) => (isAnswered ? save() : of({ status: 'ERROR', message: connectionFailed } as const))));
}
