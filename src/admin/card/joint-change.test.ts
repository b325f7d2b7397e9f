import type { Mutation } from '@core/store/mutation';
import { of, Subject } from 'rxjs';
import { jointChange } from './joint-change';

it('has worked once the last of several late answers says so', () => {
  const answers = [new Subject<Mutation>(), new Subject<Mutation>()];
  const changes = answers.map((late) => of<Mutation>({ status: 'ERROR', isUncertain: true, late }));
  const ends: string[] = [];
  jointChange(changes).subscribe((end) => end.status === 'ERROR' && end.late?.subscribe(({ status }) => ends.push(status)));
  for (const answer of answers) {
    expect(ends).toEqual([]);
    answer.next({ status: 'SUCCESS', model: undefined });
    answer.complete();
  }
  expect(ends).toEqual(['SUCCESS']);
});
