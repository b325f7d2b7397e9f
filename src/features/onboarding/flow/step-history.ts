import { DestroyRef, inject, Injectable } from '@angular/core';
import { PageHistory } from '@core/leaving/page-history';
import { BehaviorSubject, Subject } from 'rxjs';

/** The key in the state of the browser's history. */
const KEY = 'onboardingStep';

/**
 * Gives each step an entry in the browser's history, so that the browser's Back leads to the previous step. All entries have the URL of
 * the flow, so the routers take no notice.
 */
@Injectable()
export class StepHistory {
  private readonly history = inject(PageHistory);
  /** The steps that the user has come through, the first one excepted. */
  private steps: readonly string[] = [];
  /** The step at which the flow has begun; undefined for the first one. */
  private start?: string;

  /** The id of the step that the user is at; undefined for the first one. */
  readonly stepId = new BehaviorSubject<string | undefined>(undefined);
  /** Another step or screen is about to show: the current one submits what it has, or it would be lost. */
  readonly leaving = new Subject<void>();
  isLeaving = false;
  /** After a reload, the browser's entries are those of the former flow. */
  private readonly ready = this.rewind();

  constructor() {
    inject(DestroyRef).onDestroy(
      this.history.onArrival(() => {
        this.leave();
        this.stepId.next(this.steps[this.position() - 1] ?? this.start);
      }),
    );
  }

  /** Begins at the last of these steps. The others are behind it. */
  async resume(stepIds: readonly string[]): Promise<void> {
    await this.ready;
    for (const stepId of stepIds) this.goOn(stepId);
  }

  leave(): void {
    this.isLeaving = true;
    this.leaving.next();
    this.isLeaving = false;
  }

  goOn(stepId: string): void {
    const position = this.position();
    this.steps = [...this.steps.slice(0, position), stepId];
    this.history.add({ [KEY]: position + 1 });
    this.stepId.next(stepId);
  }

  /** Shows a step in place of the current one, without an entry of its own. */
  replace(stepId?: string): void {
    this.start = stepId;
    this.stepId.next(stepId);
  }

  back(): void {
    void this.history.go(-1);
  }

  /** Returns to the entry in which the flow has begun, so that the next screen takes its place. */
  rewind(): Promise<void> {
    return this.history.rewind(this.position());
  }

  private position(): number {
    return this.history.entry()[KEY] ?? 0;
  }
}
