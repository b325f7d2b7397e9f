import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY, firstValueFrom, of, Subject, tap } from 'rxjs';
import type { Reply } from '../requests/call';
import { settled } from '../requests/doubts';
import { ReloadService } from '../session/reload.service';
import { type ActionState, type Outcome, type Run, somethingWentWrong, UserAction } from './user-action';

function setUp() {
  const [handleError, done, reload] = [vi.fn(), vi.fn(), { isLeaving: false }];
  TestBed.configureTestingModule({
    providers: [
      { provide: ErrorHandler, useValue: { handleError } },
      { provide: ReloadService, useValue: reload },
    ],
  });
  const action = TestBed.runInInjectionContext(() => new UserAction());
  let state: ActionState;
  action.state.subscribe((it) => (state = it));
  return { action, state: () => state, handleError, done, reload };
}

const allDone = () => new Promise((resolve) => setTimeout(resolve));

it.each<[string, Run, string | undefined]>([
  ['a call that works', () => of({ success: true }), undefined],
  ['a call whose reply has a status of its own', () => of({ success: true, status: 'ERROR' }), undefined],
  ['a call that is refused', () => of({ success: false, message: 'Not now' }), 'Not now'],
  ['a change that is made', () => of<Outcome[]>({ status: 'LOADING' }, { status: 'SUCCESS', model: 1 }), undefined],
  ['a change that is refused', () => of<Outcome[]>({ status: 'LOADING' }, { status: 'ERROR', message: 'Full' }), 'Full'],
  ['a promise of nothing', () => Promise.resolve(), undefined],
  ['a promise of words', () => Promise.resolve('Too late'), 'Too late'],
  ['a stream without a value', () => EMPTY, undefined],
])('ends after %s', async (_, run, error) => {
  const { action, state, done } = setUp();
  action.run(run, { done });
  await allDone();
  expect(state()).toEqual({ inProgress: false, error });
  expect(done).toHaveBeenCalledTimes(error ? 0 : 1);
});

it('takes no second press, words a refusal, and forgets it at the next attempt', () => {
  const { action, state } = setUp();
  const reply = new Subject<{ readonly success: false; readonly reason: string }>();
  const run = vi.fn(() => reply);
  action.run(run, { refused: ({ reason }) => `Because of ${reason}` });
  action.run(run);
  expect(run).toHaveBeenCalledOnce();

  reply.next({ success: false, reason: 'rain' });
  reply.complete();
  expect(state()).toEqual({ inProgress: false, error: 'Because of rain' });
  action.run(() => new Subject<void>());
  expect(state()).toEqual({ inProgress: true });
});

type Answer = Extract<Reply<object, string>, object>;
const late = { success: true } as const;
const unknown = { success: false, message: 'Perhaps', isUncertain: true } as const;
const type = () => document.body.dispatchEvent(new Event('input', { bubbles: true }));

it.each<[string, Answer, (action: UserAction) => void, string | undefined, number]>([
  ['like one in time', late, () => {}, undefined, 1],
  ['with the words of a refusal', { success: false, message: 'Full' }, () => {}, 'Full', 0],
  ['without leading on if the user has typed since', late, type, undefined, 0],
  ['without leading on if the screen has gone', late, () => TestBed.resetTestingModule(), undefined, 0],
  ['unheard after another attempt', late, (action) => action.run(() => of('Offline')), 'Offline', 0],
  ['without news', unknown, () => {}, 'Perhaps', 0],
])('says that nobody knows, and takes an answer after that %s', async (_, answer, meanwhile, error, times) => {
  const { action, state, done } = setUp();
  const answers = new Subject<Answer>();
  const follow = vi.fn();
  action.run(() => settled(of({ ...unknown, late: answers })).pipe(tap(follow)), { done });
  expect([state(), follow.mock.calls]).toEqual([{ inProgress: false, error: 'Perhaps' }, []]);
  meanwhile(action);
  answers.next(answer);
  expect(state()).toEqual({ inProgress: false, error });
  expect(done.mock.calls).toEqual(Array(times).fill([late]));
  expect(follow).toHaveBeenCalledOnce();
});

it('ends the first attempt before the second one begins', async () => {
  const { action, state } = setUp();
  const steps: string[] = [];
  const attempt = (name: string) => async () => {
    steps.push(`${name} begins`);
    for (const change of ['a', 'b']) {
      const { success } = await firstValueFrom(settled(of({ ...unknown, late: new Subject<Answer>() })));
      steps.push(`${name} ends ${change}: ${success}`);
    }
  };
  action.run(attempt('first'));
  expect(state()).toEqual({ inProgress: false, error: 'Perhaps' });
  action.run(attempt('second'));
  expect(state()).toEqual({ inProgress: true });
  action.run(attempt('third'));
  await vi.waitFor(() => expect(steps).toEqual(['first begins', 'first ends a: false', 'first ends b: false', 'second begins']));
  expect(state()).toEqual({ inProgress: false, error: 'Perhaps' });
});

it('lasts until the navigation that follows it has ended', async () => {
  const { action, state } = setUp();
  let arrive!: () => void;
  action.run(() => of(undefined), { done: () => new Promise<void>((resolve) => (arrive = resolve)) });
  await allDone();
  expect(state().inProgress).toBe(true);
  arrive();
  await allDone();
  expect(state().inProgress).toBe(false);
});

it('stays in progress once it has started a page load', () => {
  const { action, state, reload } = setUp();
  action.run(() => of(undefined), { done: () => (reload.isLeaving = true) });
  expect(state().inProgress).toBe(true);
});

it.each(['run', 'done'])('reports an error thrown by %s, tells the user, and can be tried again', async (where) => {
  const { action, state, handleError } = setUp();
  const error = new Error('broken');
  const fail = () => {
    throw error;
  };
  action.run(where === 'run' ? fail : () => of(undefined), { done: fail });
  await allDone();
  expect(state()).toEqual({ inProgress: false, error: somethingWentWrong });
  expect(handleError).toHaveBeenCalledExactlyOnceWith(error);
});
