/*
 * Checks that `jointChange` waits for all its parts and then gives a single end, which is a
 * failure if one part failed.
 */
import type { Mutation } from '@core/store/mutation';
import { Subject } from 'rxjs';
import { jointChange } from './joint-change';

it.each([
  ['SUCCESS', 'SUCCESS', 'SUCCESS'],
  ['SUCCESS', 'ERROR', 'ERROR'],
  ['ERROR', 'SUCCESS', 'ERROR'],
] as const)('ends once all have, with a failure if there is any: %s and %s', (first, second, end) => {
  const answers = [new Subject<Mutation>(), new Subject<Mutation>()];
  const ends: string[] = [];
  jointChange(answers).subscribe(({ status }) => ends.push(status));
  for (const [i, status] of [first, second].entries()) {
    // Also holds after a first answer of ERROR: a refusal does not cut the wait short.
    expect(ends).toEqual([]);
    answers[i]!.next({ status } as Mutation);
    answers[i]!.complete();
  }
  expect(ends).toEqual([end]);
});
