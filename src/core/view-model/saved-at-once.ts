import { computed, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { type Observable, takeLast, tap } from 'rxjs';
import { type Outcome, outcomeError, type Reactions, UserAction } from './user-action';

/**
 * What is saved as soon as the user has changed it, such as a picture once it is uploaded. If that fails, the change stays, and can be sent again
 * without another upload: `<mv-not-saved [error]="error" (retry)="photo.tryAgain()" />`. Needs an injection context.
 */
export class SavedAtOnce<T> {
  private readonly saving = new UserAction();
  private readonly state = toSignal(this.saving.state, { requireSync: true });
  private readonly last = signal<T | undefined>(undefined);

  /** The last change, until it is saved. */
  readonly unsaved = this.last.asReadonly();
  /** Why it could not be saved, in words. */
  readonly error = computed(() => this.state().error);
  readonly isSaving = computed(() => this.unsaved() !== undefined && !this.error());

  constructor(
    private readonly send: (change: T) => Observable<Outcome>,
    private readonly reactions?: Reactions,
  ) {}

  /** One after the other, because a change can hold what those before it have changed. */
  save(change: T): void {
    this.last.set(change);
    const end = (outcome: Outcome) => outcomeError(outcome) ?? (change === this.unsaved() && this.last.set(undefined));
    void this.saving.runNext(() => this.send(change).pipe(takeLast(1), tap(end)), this.reactions);
  }

  tryAgain(): void {
    const change = this.unsaved();
    if (change !== undefined) this.save(change);
  }
}
