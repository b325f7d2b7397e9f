import { DestroyRef, ErrorHandler, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  catchError,
  concatMap,
  defaultIfEmpty,
  defer,
  filter,
  first,
  firstValueFrom,
  fromEvent,
  map,
  type Observable,
  type ObservableInput,
  of,
  startWith,
  switchMap,
  take,
  takeLast,
  takeUntil,
  withLatestFrom,
} from 'rxjs';
import { withoutLoss } from '../leaving/typed-text';
import type { Reply } from '../requests/call';
import { refusalWords, UserError } from '../requests/refusal';
import { ReloadService } from '../session/reload.service';
import type { Mutation } from '../store/mutation';
import { ViewState } from './view-state';

/** How an action ends: with the reply to a call, the last state of a change, an error text, or undefined for success. */
export type Outcome = Reply<object, string> | Mutation | string | void;

/** Starts an action. If it returns an observable, the last value is the outcome. */
export type Run<T extends Outcome = Outcome> = () => Observable<T> | Promise<T>;

type Refusal<T> = Extract<T, { readonly success: false } | { readonly status: 'ERROR' }>;
type Success<T> = Exclude<T, Refusal<T> | string | { readonly status: 'LOADING' }>;

export interface Reactions<T extends Outcome = Outcome> {
  /** Called on success. If it returns a promise, such as a navigation, the action stays in progress until that settles. */
  readonly done?: (success: Success<T>) => unknown;
  /** Returns the error text for a refusal by the backend, where the default text does not suffice. */
  readonly refused?: (refusal: Refusal<T>) => string;
  /** Says that nobody knows whether it was done, and where to look: for what may not be done twice, and cannot be read again. */
  readonly unsure?: string;
}

export interface ActionState {
  /** The button then has `[attr.aria-busy]`, which shows a spinner: `disabled` would take the focus from it. */
  readonly inProgress: boolean;
  /** Why the last attempt failed, in words. It stands beside what failed, with the class `mv-error-note`. */
  readonly error?: string;
}

export const somethingWentWrong = $localize`:@@notification_lib.error.popup.generic.title:We are sorry - something went wrong`;

/** The error text for a refused action; undefined if it succeeded. */
export function outcomeError<T extends Outcome>(
  outcome: T,
  refused: Reactions<T>['refused'] = refusalWords,
  unsure?: string,
): string | undefined {
  if (!outcome) return undefined;
  if (typeof outcome === 'string') return outcome;
  const isRefused = 'success' in outcome ? !outcome.success : outcome.status === 'ERROR';
  if (!isRefused) return undefined;
  return unsure && isUncertain(outcome) ? unsure : refused(outcome as Refusal<T>);
}

/** Whether an action may have been carried out although it has failed, because an answer was lost. */
export function isUncertain(outcome: Outcome): boolean {
  return typeof outcome === 'object' && 'isUncertain' in outcome && !!outcome.isUncertain;
}

/** The words for a failure, which may still turn out to be none. `next` then does the rest of an action with several steps. */
export function inWords<T extends Outcome>(
  outcome: T,
  refused?: Reactions<T>['refused'],
  next: () => ObservableInput<Outcome> = () => of(undefined),
): Outcome {
  const message = outcomeError(outcome, refused);
  const late = lateOf(outcome)?.pipe(
    concatMap((end) => {
      const failure = inWords(end, refused, next);
      return failure ? of(failure) : next();
    }),
  );
  return message !== undefined && isUncertain(outcome)
    ? { success: false, message, isUncertain: true, late: late as Observable<never> }
    : message;
}

/** How it ends after all, if the answer was too late. */
export function lateOf<T extends Outcome>(outcome: T): Observable<T> | undefined {
  return typeof outcome === 'object' && 'late' in outcome ? (outcome.late as Observable<T> | undefined) : undefined;
}

/**
 * Something the user asks for that takes time and can be refused. Its `state` becomes part of the view; what was typed stays in the component's
 * form. An answer that comes after the error counts like one in time, unless the user has typed something since. Needs an injection context.
 *
 *     private readonly saving = new UserAction();
 *     this.saving.run(() => this.rooms.update(id, { name }), { done: () => this.routes.gotoRooms(orgId), refused: errorText });
 */
export class UserAction {
  private readonly errorHandler = inject(ErrorHandler);
  private readonly reload = inject(ReloadService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly current = new ViewState<ActionState>({ inProgress: false, error: undefined });

  readonly state: Observable<ActionState> = this.current;

  get inProgress(): boolean {
    return this.current.value.inProgress;
  }

  /** Resolves when no attempt is in progress, to whether the last one has worked. */
  ended(): Promise<boolean> {
    const end = this.current.pipe(
      first(({ inProgress }) => !inProgress),
      map(({ error }) => !error),
    );
    return firstValueFrom(end);
  }

  /** Does nothing while the action is in progress. One that starts a page load, as a login does, stays in progress until the page is gone. */
  run<T extends Outcome>(run: Run<T>, reactions: Reactions<T> = {}): void {
    if (!this.inProgress) this.attempt(run, reactions);
  }

  private attempt<T extends Outcome>(run: Run<T>, reactions: Reactions<T>): void {
    const { done, refused, unsure } = reactions;
    this.current.update({ inProgress: true, error: undefined });
    defer(run)
      .pipe(
        takeLast(1),
        defaultIfEmpty(undefined as T),
        switchMap((outcome) => {
          const error = outcomeError(outcome, refused, unsure);
          const next = error ? undefined : withoutLoss(() => done?.(outcome as Success<T>));
          return defer(() => (next instanceof Promise ? next : of(next))).pipe(map(() => ({ error, late: lateOf(outcome) })));
        }),
        catchError((error) => {
          if (error instanceof UserError) return of({ error: error.message, late: undefined });
          this.errorHandler.handleError(error);
          return of({ error: somethingWentWrong, late: undefined });
        }),
      )
      .subscribe(({ error, late }) => {
        this.current.update({ inProgress: !error && this.reload.isLeaving, error });
        if (error && late) this.listen(late, reactions);
      });
  }

  /** Until the next attempt, or until the screen has gone. */
  private listen<T extends Outcome>(late: Observable<T>, reactions: Reactions<T>): void {
    const isOver = this.current.pipe(filter((it) => !it.error));
    const isTyped = fromEvent(document, 'input', { capture: true }).pipe(
      map(() => true),
      startWith(false),
    );
    // What was typed since is still to be saved. `unsure` stays: whoever sends that should know that the first one may have arrived.
    const goOn = () => void (reactions.unsure ?? this.clearError());
    const end = (outcome: T, isTyped: boolean) => {
      if (isUncertain(outcome) && !lateOf(outcome)) return; // nobody knows more than before
      if (isTyped && outcomeError(outcome) === undefined) goOn();
      else this.attempt(() => of(outcome), reactions);
    };
    late
      .pipe(
        withLatestFrom(isTyped),
        map((ending) => () => end(...ending)),
        defaultIfEmpty(goOn),
        take(1),
        takeUntil(isOver),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((next) => next());
  }

  /** For what stays usable meanwhile: waits until no attempt is in progress. */
  async runNext<T extends Outcome>(run: Run<T>, reactions?: Reactions<T>): Promise<void> {
    while (this.inProgress) await this.ended();
    this.run(run, reactions);
  }

  /** Call this when the user edits the input that was refused. */
  clearError(): void {
    this.current.update({ error: undefined });
  }
}
