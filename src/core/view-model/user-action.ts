import { DestroyRef, ErrorHandler, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  catchError,
  defaultIfEmpty,
  defer,
  filter,
  first,
  firstValueFrom,
  map,
  merge,
  NEVER,
  type Observable,
  of,
  switchMap,
  takeLast,
  takeUntil,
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
  /** Emits when it was done although it has failed, as when the answer took too long. The error then goes, as there is nothing to repeat. */
  readonly doneLater?: Observable<unknown>;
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

function laterOf(outcome: Outcome): Observable<unknown> {
  return (typeof outcome === 'object' && 'doneLater' in outcome && outcome.doneLater) || NEVER;
}

/**
 * Something the user asks for that takes time and can be refused. Its `state` becomes part of the view; what was typed stays in the component's
 * form. Needs an injection context.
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
  run<T extends Outcome>(run: Run<T>, { done, refused, unsure, doneLater = NEVER }: Reactions<T> = {}): void {
    if (this.inProgress) return;
    this.current.update({ inProgress: true, error: undefined });
    defer(run)
      .pipe(
        takeLast(1),
        defaultIfEmpty(undefined as T),
        switchMap((outcome) => {
          const error = outcomeError(outcome, refused, unsure);
          const next = error ? undefined : withoutLoss(() => done?.(outcome as Success<T>));
          return defer(() => (next instanceof Promise ? next : of(next))).pipe(map(() => ({ error, later: laterOf(outcome) })));
        }),
        catchError((error) => {
          if (error instanceof UserError) return of({ error: error.message, later: NEVER });
          this.errorHandler.handleError(error);
          return of({ error: somethingWentWrong, later: NEVER });
        }),
      )
      .subscribe(({ error, later }) => {
        this.current.update({ inProgress: !error && this.reload.isLeaving, error });
        if (!error) return;
        const isGone = this.current.pipe(filter((it) => !it.error));
        merge(doneLater, later)
          .pipe(takeUntil(isGone), takeUntilDestroyed(this.destroyRef))
          .subscribe(() => this.clearError());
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
