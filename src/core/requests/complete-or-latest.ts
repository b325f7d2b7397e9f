import { defaultIfEmpty, firstValueFrom, type Observable, takeLast, takeUntil, takeWhile, timer } from 'rxjs';
import { SECOND } from '../time/time-units';

const LONGEST_WAIT = 5 * SECOND;

/** The first complete value. So that the user is not kept waiting, a timeout resolves with the latest value, or undefined. */
export function completeOrLatest<T>(answers: Observable<T>, isComplete: (answer: T) => boolean): Promise<T | undefined> {
  return firstValueFrom(
    answers.pipe(
      takeWhile((answer) => !isComplete(answer), true),
      takeUntil(timer(LONGEST_WAIT)),
      takeLast(1),
      defaultIfEmpty(undefined),
    ),
  );
}
