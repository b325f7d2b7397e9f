import { DestroyRef, ErrorHandler, inject } from '@angular/core';
import {
  catchError,
  defaultIfEmpty,
  defer,
  first,
  firstValueFrom,
  fromEvent,
  map,
  type Observable,
  of,
  Subject,
  switchMap,
  takeLast,
} from 'rxjs';
import { withoutLoss } from '../leaving/typed-text';
import type { Reply } from '../requests/call';
import { doubtSince, giveUpSince, nextChange } from '../requests/doubts';
import { refusalWords, UserError } from '../requests/refusal';
import { ReloadService } from '../session/reload.service';
import type { Mutation } from '../store/mutation';
import { ViewState } from './view-state';

/**
 * How an action ends: with the reply to a call, the last state of a change, an error text, or undefined for success. A success can also be a
 * function that leads to another screen, which is called if the user still waits.
 */
export type Outcome = Reply<object, string> | Mutation | string | void | (() => unknown);

/** Starts an action. If it returns an observable, the last value is the outcome. */
export type Run<T extends Outcome = Outcome> = () => Observable<T> | Promise<T>;

type Refusal<T> = Extract<T, { readonly success: false } | { readonly status: 'ERROR' }>;
type Success<T> = Exclude<T, Refusal<T> | string | { readonly status: 'LOADING' } | (() => unknown)>;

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
  if (!outcome || typeof outcome === 'function') return undefined;
  if (typeof outcome === 'string') return outcome;
  const isRefused = 'success' in outcome ? !outcome.success : outcome.status === 'ERROR';
  if (!isRefused) return undefined;
  return unsure && isUncertain(outcome) ? unsure : refused(outcome as Refusal<T>);
}

/** Whether an action may have been carried out although it has failed, because an answer was lost. */
export function isUncertain(outcome: Outcome): boolean {
  return typeof outcome === 'object' && 'isUncertain' in outcome && !!outcome.isUncertain;
}

/** The words for a failure, for an action that cannot know them. It still says whether nobody knows how it has ended. */
export function inWords<T extends Outcome>(outcome: T, refused?: Reactions<T>['refused']): Outcome {
  const message = outcomeError(outcome, refused);
  return message !== undefined && isUncertain(outcome) ? { success: false, message, isUncertain: true } : message;
}

/**
 * Something the user asks for that takes time and can be refused. Its `state` becomes part of the view; what was typed stays in the component's
 * form. While the answer to a change is late or lost, the state says that nobody knows, and the user can try again. An end that comes after that
 * counts like one in time, unless the user has typed something since, or left the screen. Needs an injection context.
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
  /** The attempt that has not ended. If the action is not in progress any more, nobody knows yet how that will be. */
  private open?: { readonly firstChange: number; readonly end: Subject<never> };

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
    if (this.inProgress) return;
    const { open } = this;
    this.open = undefined;
    this.current.update({ inProgress: true, error: undefined });
    if (!open) return this.attempt(run, reactions);
    open.end.subscribe({ complete: () => this.attempt(run, reactions) });
    giveUpSince(open.firstChange);
  }

  private attempt<T extends Outcome>(run: Run<T>, { done, refused, unsure }: Reactions<T>): void {
    const attempt = (this.open = { firstChange: nextChange(), end: new Subject<never>() });
    const isGivenUp = () => this.open !== attempt;
    let [isInDoubt, isTyped] = [false, false];
    const doubts = doubtSince(attempt.firstChange).subscribe((doubt) => {
      if (isGivenUp() && doubt) giveUpSince(attempt.firstChange); // of a further change
      if (isGivenUp() || (!doubt && !isInDoubt)) return;
      isInDoubt = true;
      this.current.update({ inProgress: !doubt, error: doubt && outcomeError(doubt as T, refused, unsure) });
    });
    doubts.add(fromEvent(document, 'input', { capture: true }).subscribe(() => (isTyped ||= isInDoubt)));
    const hasGoneOn = () => isGivenUp() || isTyped || (isInDoubt && this.destroyRef.destroyed);

    defer(run)
      .pipe(
        takeLast(1),
        defaultIfEmpty(undefined as T),
        switchMap((outcome) => {
          const error = outcomeError(outcome, refused, unsure);
          const lead = () => (typeof outcome === 'function' ? outcome() : done?.(outcome as Success<T>));
          const next = error || hasGoneOn() ? undefined : withoutLoss(lead);
          return defer(() => (next instanceof Promise ? next : of(next))).pipe(map(() => error));
        }),
        catchError((error) => {
          if (error instanceof UserError) return of(error.message);
          this.errorHandler.handleError(error);
          return of(somethingWentWrong);
        }),
      )
      .subscribe((error) => {
        doubts.unsubscribe();
        if (!isGivenUp()) {
          this.open = undefined;
          // Whoever has typed something else since should know that the first may have arrived.
          this.current.update({ inProgress: !error && this.reload.isLeaving, error: error ?? (isTyped ? unsure : undefined) });
        }
        attempt.end.complete();
      });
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
