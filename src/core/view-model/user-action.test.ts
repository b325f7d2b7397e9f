import { ErrorHandler } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY, of, Subject } from 'rxjs';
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

const settled = () => new Promise((resolve) => setTimeout(resolve));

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
  await settled();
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

const late = { success: true, name: 'late' } as const;

it.each<[string, Outcome, (action: UserAction) => void, string | undefined, number]>([
  ['like one in time', late, () => {}, undefined, 1],
  ['with the words of a refusal', { success: false, message: 'Full' }, () => {}, 'Full', 0],
  ['without an end if the user has typed on', late, () => document.body.dispatchEvent(new Event('input', { bubbles: true })), undefined, 0],
  ['unheard after another attempt', late, (action) => action.run(() => of('Offline')), 'Offline', 0],
  ['without news', { success: false, message: 'Nobody knows', isUncertain: true }, () => {}, 'Perhaps', 0],
])('takes an answer that comes too late %s', (_, answer, meanwhile, error, times) => {
  const { action, state, done } = setUp();
  const answers = new Subject<Outcome>();
  action.run<Outcome>(() => of({ success: false, message: 'Perhaps', isUncertain: true, late: answers } as Outcome), { done });
  expect(state().error).toBe('Perhaps');
  meanwhile(action);
  answers.next(answer);
  answers.complete();
  expect(state()).toEqual({ inProgress: false, error });
  expect(done.mock.calls).toEqual(Array(times).fill([late]));
});

it('lasts until the navigation that follows it has ended', async () => {
  const { action, state } = setUp();
  let arrive!: () => void;
  action.run(() => of(undefined), { done: () => new Promise<void>((resolve) => (arrive = resolve)) });
  await settled();
  expect(state().inProgress).toBe(true);
  arrive();
  await settled();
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
  await settled();
  expect(state()).toEqual({ inProgress: false, error: somethingWentWrong });
  expect(handleError).toHaveBeenCalledExactlyOnceWith(error);
});
