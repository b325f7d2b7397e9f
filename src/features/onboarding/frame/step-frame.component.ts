import { ChangeDetectionStrategy, Component, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import type { StepEvent, StepView } from '../flow/onboard-step';
import { StepHistory } from '../flow/step-history';

/**
 * What all steps have in common: the progress, the ways on and back, and a form around the content, which scrolls.
 *
 *     <kiv-onboard-lib-step-frame [view]="view()" (action)="action.emit($event)" (next)="submit()">
 *       <h1>…</h1> <p>…</p> <mat-form-field>…</mat-form-field>
 *     </kiv-onboard-lib-step-frame>
 */
@Component({
  selector: 'kiv-onboard-lib-step-frame',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  templateUrl: './step-frame.component.html',
  styleUrl: './step-frame.component.scss',
  host: { '(change)': 'isChanged.set(true)', '(click)': 'notice($event)' },
})
export class StepFrameComponent {
  readonly view = input.required<Pick<StepView, 'progress' | 'error' | 'isEditing' | 'isSaving'>>();
  readonly isSkipDisabled = input(false);
  readonly isNextDisabled = input(false);
  /** The step goes on by itself as soon as something has ended, such as an upload. */
  readonly isWaiting = input(false);
  readonly action = output<Extract<StepEvent, { readonly type: 'SKIP' | 'BACK' | 'CLOSE' }>>();
  /** The step submits its answers: the user goes on, by the button or the Enter key, or back in the browser's history. */
  readonly next = output();

  protected readonly isChanged = signal(false);

  constructor() {
    inject(StepHistory, { optional: true })
      ?.leaving.pipe(takeUntilDestroyed())
      .subscribe(() => this.next.emit());
  }

  /** Tags and days are chosen by buttons, which are no fields that could count as changed. */
  protected notice({ target }: Event): void {
    if ((target as Element).closest('[role=option], [aria-pressed]')) this.isChanged.set(true);
  }

  protected twoDigits(count: number): string {
    return `${count}`.padStart(2, '0');
  }
}
