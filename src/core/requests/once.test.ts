/*
 * Checks two ways to deal with a lost answer: `sendAgain` repeats the request at most once, and
 * `Once` looks for the work before it repeats anything. For `Once`, a table of presses is played
 * on a fake clock against a small backend, whose records gather in `made`. The presses of a case
 * share one `Once`, so a later press meets what an earlier one left open.
 */
import { TestBed } from '@angular/core/testing';
import { lastValueFrom, map, merge, type Observable, of, take, timer } from 'rxjs';
import { MINUTE, SECOND } from '../time/time-units';
import { DEADLINE } from './call';
import { giveUpSince } from './doubts';
import { HttpApiCallService, notCertain } from './http-api-call.service';
import { Once, sendAgain } from './once';
import { connectionFailed } from './outage';

/**
 * Of the failures, only `refused` has a reason, which makes it certain even after a lost answer;
 * `offline` has none and so becomes uncertain.
 */
const lost = { success: false, isUncertain: true } as const;
const offline = { success: false, message: 'offline' };
const refused = { success: false, reason: 'CONFLICT' };

it.each([
  ['an answer', [{ success: true }], { success: true }],
  ['a refusal', [refused], refused],
  ['an answer to the second attempt', [lost, { success: true }], { success: true }],
  ['a refusal of the second attempt', [lost, refused], refused],
  ['nothing certain while the device is offline', [lost, offline], { ...offline, isUncertain: true }],
])('what is sent again ends with %s', async (_, answers: readonly object[], end) => {
  const rest = [...answers];
  expect(await lastValueFrom(sendAgain(() => of(rest.shift()!)))).toEqual(end);
  // A lost first answer must have led to a second request, so no answer may be left.
  expect(rest).toEqual([]);
});

it('nobody waits for both attempts when the backend is slow', async () => {
  vi.useFakeTimers();
  const [end, missed] = [vi.fn(), timer(DEADLINE).pipe(map(() => lost))];
  sendAgain(() => missed).subscribe(end);
  await vi.advanceTimersByTimeAsync(25 * SECOND);
  // The lost answer comes right at the deadline and is passed on. A second request would take
  // another DEADLINE and end after these 25 seconds.
  expect(end.mock.calls).toEqual([[lost]]);
  vi.useRealTimers();
});

describe('what may not be done twice', () => {
  interface Reply {
    readonly success: boolean;
    readonly name?: string;
    readonly reason?: string;
    readonly message?: string;
    readonly isUncertain?: true;
    readonly isOutage?: true;
    readonly late?: Observable<Reply>;
  }
  interface Press {
    /** In seconds after the first one. */
    readonly at: number;
    readonly name: string;
    /** After how many seconds the backend makes it; by default, it makes nothing. */
    readonly makes?: number;
    /** The answer, by default to what it has made, and after how many seconds it comes. */
    readonly answer?: readonly [after: number, reply: Reply];
    readonly ends: readonly [at: number, reply: Partial<Reply>];
  }
  // Without `isOutage`, a failure keeps its own message once it is certain that nothing was made;
  // that of `cutOff` becomes `connectionFailed`.
  const broken = { ...lost, message: 'internal error' };
  const cutOff = { ...lost, isOutage: true, message: notCertain } as const;
  const unsure = { success: false, isUncertain: true, message: notCertain } as const;

  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  // An answer counts as missed after DEADLINE, and the look for the record lasts up to 8 seconds
  // more, which makes 24. The first two cases have an equally slow backend: the press at 24 ends
  // the first wait as uncertain, and without it that wait lasts until the answer at 25.
  it.each<[string, string[], Press[]]>([
    [
      'is done once when the backend is slow and the user is quick',
      ['A'],
      [
        { at: 0, name: 'A', makes: 25, ends: [24, unsure] },
        { at: 24, name: 'A', ends: [25, { success: true, name: 'A' }] },
      ],
    ],
    [
      'is done once when both are slow',
      ['A'],
      [
        { at: 0, name: 'A', makes: 25, ends: [25, { success: true, name: 'A' }] },
        { at: 40, name: 'A', ends: [40, { success: true, name: 'A' }] },
      ],
    ],
    [
      'succeeds when the answer comes soon after its time',
      ['A'],
      [{ at: 0, name: 'A', makes: 17, ends: [17, { success: true, name: 'A' }] }],
    ],
    [
      'is sent again after a late refusal',
      ['B'],
      [
        { at: 0, name: 'A', answer: [25, refused], ends: [24, unsure] },
        { at: 24, name: 'B', makes: 0, ends: [25, { success: true, name: 'B' }] },
      ],
    ],
    [
      'is found by what it was called last',
      ['B'],
      [
        { at: 0, name: 'A', answer: [0, broken], ends: [0, { ...broken, isUncertain: undefined }] },
        { at: 1, name: 'B', makes: 0, answer: [0, cutOff], ends: [1, { success: true, name: 'B' }] },
      ],
    ],
    [
      'is done once when the connection is lost while the backend works',
      ['A'],
      [
        { at: 0, name: 'A', makes: 19, answer: [10, cutOff], ends: [18, unsure] },
        { at: 18, name: 'A', ends: [20, { success: true, name: 'A' }] },
      ],
    ],
    [
      'can be sent again at once when it has not arrived',
      ['A'],
      [
        { at: 0, name: 'A', answer: [0, cutOff], ends: [0, { success: false, isUncertain: undefined, message: connectionFailed }] },
        { at: 1, name: 'A', makes: 0, ends: [1, { success: true, name: 'A' }] },
      ],
    ],
  ])('%s', async (_, records, presses) => {
    const made: string[] = [];
    const ends: unknown[] = [];
    // `Once` injects the service when it is created, though `run` does not use it.
    TestBed.configureTestingModule({ providers: [{ provide: HttpApiCallService, useValue: {} }] });
    const once = TestBed.runInInjectionContext(() => new Once());
    const second = () => Math.floor((Date.now() - start) / SECOND);
    const start = Date.now();

    for (const { at, name, makes = Infinity, answer } of presses) {
      await vi.advanceTimersByTimeAsync((at - second()) * SECOND);
      giveUpSince(0);
      const send = () => {
        // This timer is not part of the returned stream, so the record is made even when nobody
        // waits for the answer any more.
        if (makes < Infinity) setTimeout(() => made.push(name), makes * SECOND);
        const [after, reply] = answer ?? [makes, { success: true, name }];
        const end = timer(after * SECOND).pipe(map((): Reply => reply));
        // An answer slower than DEADLINE is replaced by an uncertain one, whose `late` still
        // brings the real reply at its time, such as at second 25.
        const missed = timer(DEADLINE).pipe(
          map((): Reply => ({ ...cutOff, late: timer(after * SECOND - DEADLINE).pipe(map(() => reply)) })),
        );
        return merge(end, missed).pipe(take(1));
      };
      // Reads `made` anew at each look, so a record made in the meantime is found.
      const find = () => of(made.includes(name) ? { success: true, name } : null);
      // The key is the same for each press even if the name differs, so `B` counts as another
      // attempt at `A`.
      const run = once.run<Reply>('a record', send, () => find);
      run.subscribe((reply) => ends.push([second(), reply]));
    }
    await vi.advanceTimersByTimeAsync(MINUTE);
    // Compares only the listed properties, so `late` may be there too; `isUncertain: undefined`
    // demands a certain failure.
    expect(ends).toMatchObject(presses.map((it) => it.ends));
    expect(made).toEqual(records);
  });
});
