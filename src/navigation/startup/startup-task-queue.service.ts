import { Injectable } from '@angular/core';
import { log } from '@core/log/logger';
import { BehaviorSubject, type Observable } from 'rxjs';

/** APP_LINK: follows a link from outside into the app. INITIAL_ROUTE: chooses the first screen. */
export type StartupLock = 'APP_LINK' | 'INITIAL_ROUTE';

/** A task that navigates to a screen at the start. */
export interface StartupTask {
  /** For bug reports, as in "CustomUrl: route to state". */
  readonly name: string;
  /** The task is skipped if one of these locks is held permanently. */
  readonly conflicts: readonly StartupLock[];
  run(): Promise<StartupTaskResult | void>;
}

export interface StartupTaskResult {
  /** Locks that stay held until the next page load. */
  readonly permaLock?: readonly StartupLock[];
}

export interface StartupTransition {
  readonly time: Date;
  readonly task: StartupTask;
  readonly transition: 'STARTED' | 'FINISHED' | 'SKIPPED' | 'FAILED';
  readonly error?: unknown;
}

/** Runs the start-up navigations one after the other, so that the first screen does not replace the target of a link. */
@Injectable({ providedIn: 'root' })
export class StartupTaskQueueService {
  private readonly transitions = new BehaviorSubject<readonly StartupTransition[]>([]);
  private readonly permaLocked = new Set<StartupLock>();
  private last: Promise<void> = Promise.resolve();

  readonly history: Observable<readonly StartupTransition[]> = this.transitions.asObservable();

  get currentHistory(): readonly StartupTransition[] {
    return this.transitions.value;
  }

  /** Whether the lock is held permanently. */
  isLocked(lock: StartupLock): boolean {
    return this.permaLocked.has(lock);
  }

  /** Resolves when the task has run, or was skipped; rejects when it has failed. */
  enqueue(task: StartupTask): Promise<void> {
    const done = this.last.then(() => this.run(task));
    this.last = done.catch(() => undefined);
    return done;
  }

  private async run(task: StartupTask): Promise<void> {
    if (task.conflicts.some((lock) => this.isLocked(lock))) return this.record({ task, transition: 'SKIPPED' });
    this.record({ task, transition: 'STARTED' });
    const result = await task.run().catch((error) => {
      this.record({ task, transition: 'FAILED', error });
      throw error;
    });
    result?.permaLock?.forEach((lock) => this.permaLocked.add(lock));
    this.record({ task, transition: 'FINISHED' });
  }

  private record(step: Omit<StartupTransition, 'time'>): void {
    log.debug(`${step.task.name}: ${step.transition}`);
    this.transitions.next([...this.transitions.value, { time: new Date(), ...step }]);
  }
}
