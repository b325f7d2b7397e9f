/*
 * Plays scripted answers to a NewRecord and compares the calls it makes with those expected. Its
 * state lasts from one save to the next: an attempt without an answer is repeated before a
 * correction is sent, and a record once made is changed instead of created again. The cases
 * therefore depend on the order of both answers and saves. The last table checks what the form is
 * told about a record that may exist unknown to the user.
 */
import { lastValueFrom, of } from 'rxjs';
import { isUnanswered, typedFields } from '../leaving/typed-text';
import type { Mutation } from '../store/mutation';
import { NewRecord } from './new-record';

interface Room {
  readonly name: string;
  readonly capacity?: number;
}

/**
 * The outage matters beside the uncertainty: it keeps NewRecord from sending a correction straight
 * after the repeated first version.
 */
const lost = { status: 'ERROR', isUncertain: true, isOutage: true } as const;
/**
 * Not uncertain in itself. It becomes so only if an earlier attempt is still unanswered, as that
 * one may have made a record.
 */
const offline = { status: 'ERROR', message: 'offline', isOutage: true } as const;
/** Nothing was made. */
const broken = { status: 'ERROR', message: 'internal error' } as const;
/** The same, where that cannot be looked up. */
const perhapsBroken = { ...broken, isUncertain: true } as const;
const refused = { status: 'ERROR', reason: 'CreateRoomReason.FORBIDDEN' } as const;
const done = (model = 'a'): Mutation<string> => ({ status: 'SUCCESS', model });

/** A form whose calls end like this, in turn. */
function open(ends: readonly Mutation<string>[], canChange = true) {
  const sent: unknown[][] = [];
  const answers = [...ends];
  const answer = (...call: unknown[]) => {
    sent.push(call);
    // LOADING comes first, as NewRecord has to wait for the last value. A call beyond the scripted
    // answers gets undefined, and reading its status throws.
    return of<Mutation<string>[]>({ status: 'LOADING' }, answers.shift()!);
  };
  const ids: string[] = [];
  const room = new NewRecord<Room, string>({
    create: (fields, progressId) => {
      // Progress ids are replaced by their order of appearance: 0 for attempts at the first
      // record, 1 once another one is begun.
      if (!ids.includes(progressId)) ids.push(progressId);
      return answer('create', fields, ids.indexOf(progressId));
    },
    change: (id, changes) => (canChange ? answer('change', id, changes) : undefined),
    remove: (id) => answer('remove', id),
  });
  // Nothing is sent before lastValueFrom subscribes, because save defers its work.
  return { sent, save: (fields: Room) => lastValueFrom(room.save(fields)) };
}

/**
 * Only the capacity differs, so two versions have the name in common, and a correction sends the
 * capacity alone.
 */
const [small, large] = [
  { name: 'Aula', capacity: 40 },
  { name: 'Aula', capacity: 66 },
];

// After an unanswered call, only what all versions share counts as stored. In the last case, the
// change to 66 gets no answer, which leaves the name alone as known; going back to 40 is therefore
// sent, although the record was created with 40. Likewise, when the backend may have made either
// version, the create with 66 is followed by a change to 66, as the record found may be the one
// with 40.
it.each<[string, readonly Mutation<string>[], readonly Room[], readonly unknown[][], Partial<Mutation<string>>]>([
  [
    'saves what was corrected after a lost answer',
    [lost, done(), done()],
    [small, large],
    [
      ['create', small, 0],
      ['create', small, 0],
      ['change', 'a', { capacity: 66 }],
    ],
    done(),
  ],
  [
    'sends the same once more if nothing was corrected',
    [lost, done()],
    [small, { ...small }],
    [
      ['create', small, 0],
      ['create', small, 0],
    ],
    done(),
  ],
  [
    'remembers the first attempt while the device is offline',
    [lost, offline, done(), done()],
    [small, large, large],
    [
      ['create', small, 0],
      ['create', small, 0],
      ['create', small, 0],
      ['change', 'a', { capacity: 66 }],
    ],
    done(),
  ],
  [
    'stays uncertain while the device is offline',
    [lost, offline],
    [small, large],
    [
      ['create', small, 0],
      ['create', small, 0],
    ],
    { ...offline, isUncertain: true },
  ],
  [
    'sends the correction alone when the first attempt is refused',
    [lost, refused, done()],
    [small, large],
    [
      ['create', small, 0],
      ['create', small, 0],
      ['create', large, 0],
    ],
    done(),
  ],
  [
    'sends the correction alone when the backend breaks at the first version',
    [lost, broken, done()],
    [small, large],
    [
      ['create', small, 0],
      ['create', small, 0],
      ['create', large, 0],
    ],
    done(),
  ],
  [
    'gets a correction stored although the backend breaks at the first version, and may have made it',
    [perhapsBroken, perhapsBroken, done(), done()],
    [small, large],
    [
      ['create', small, 0],
      ['create', small, 0],
      ['create', large, 0],
      ['change', 'a', { capacity: 66 }],
    ],
    done(),
  ],
  [
    'begins again after a refusal',
    [refused, done()],
    [small, large],
    [
      ['create', small, 0],
      ['create', large, 0],
    ],
    done(),
  ],
  [
    'changes the same record when the correction has failed',
    [lost, done(), lost, done()],
    [small, large, small],
    [
      ['create', small, 0],
      ['create', small, 0],
      ['change', 'a', { capacity: 66 }],
      ['change', 'a', { capacity: 40 }],
    ],
    done(),
  ],
])('%s', async (_, ends, saves, calls, end) => {
  const { sent, save } = open(ends);
  let last: Mutation<string> | undefined;
  for (const fields of saves) last = await save(fields);
  expect(sent).toEqual(calls);
  expect(last).toEqual(end);
});

it('makes another one in place of a record that cannot be changed', async () => {
  // The second save uses three answers: the repeated create finds record a, its removal succeeds,
  // and the new create is lost. The third save repeats that create under the same id 1 and gets b.
  const { sent, save } = open([lost, done(), done(), lost, done('b')], false);
  await save(small);
  expect(await save(large)).toEqual({ ...lost });
  expect(await save(large)).toEqual(done('b'));
  expect(sent).toEqual([
    ['create', small, 0],
    ['create', small, 0],
    ['remove', 'a'],
    ['create', large, 1],
    ['create', large, 1],
  ]);
});

// A refusal ends the doubt only if no record and no unanswered attempt is left. In the second case
// record a was found but its correction refused, so the user still has not heard of it. In the
// last case the first save had already reported success, so there is no doubt to keep.
it.each<[string, readonly Mutation<string>[], boolean]>([
  ['no answer', [lost], true],
  ['no answer, and then a record whose correction is refused', [lost, done(), refused], true],
  ['no answer, and then a record that is corrected', [lost, done(), done()], false],
  ['no answer, and then a refusal of both versions', [lost, refused, refused], false],
  ['a refusal', [refused], false],
  ['a record, and then a refused change', [done(), refused], false],
])('tells whoever leaves the form after %s whether there may be a record', async (_, ends, mayExist) => {
  // Both forms are dirty, but the focus is in the second one, and the mark is expected there
  // alone.
  document.body.innerHTML = '<form class="ng-dirty"></form><form class="ng-dirty"><button></button></form>';
  const [other, form] = document.querySelectorAll('form');
  document.querySelector('button')!.focus();
  const { sent, save } = open(ends);
  await save(small);
  if (ends.length > 1) await save(large);
  // Shows that each scripted answer was used, so the end state is the one that the case describes.
  expect(sent).toHaveLength(ends.length);
  expect([other!, form!].map((it) => isUnanswered(typedFields(it)))).toEqual([false, mayExist]);
});
