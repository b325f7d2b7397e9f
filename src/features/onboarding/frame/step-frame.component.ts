import { ChangeDetectionStrategy, Component, ElementRef, inject, input, output, signal } from '@angular/core';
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
})
export class StepFrameComponent {
  readonly view = input.required<Pick<StepView, 'progress' | 'error' | 'isEditing' | 'isSaving'>>();
  /** False for a step that asks nothing, where "Next" is the same. */
  readonly hasSkip = input(true);
  readonly isSkipDisabled = input(false);
  readonly isNextDisabled = input(false);
  /** The step goes on by itself as soon as something has ended, such as an upload. */
  readonly isWaiting = input(false);
  readonly action = output<Extract<StepEvent, { readonly type: 'SKIP' | 'BACK' | 'CLOSE' }>>();
  /** The step submits its answers: the user goes on, by the button or the Enter key, or back in the browser's history. */
  readonly next = output();

  protected readonly isChanged = signal(false);

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // On the way down, as Material's controls keep these events to themselves.
    for (const type of ['change', 'click']) element.addEventListener(type, (event) => this.notice(event), { capture: true });
    inject(StepHistory, { optional: true })
      ?.leaving.pipe(takeUntilDestroyed())
      .subscribe(() => this.next.emit());
  }

  /** What is chosen is no field of a form that could count as changed. Tags and days are buttons. */
  private notice({ target, type }: Event): void {
    const element = target as Element;
    const isChoice = type === 'change' ? !element.closest('.mv-passing') : element.closest('[role=option], [aria-pressed]');
    if (isChoice) this.isChanged.set(true);
  }

  protected twoDigits(count: number): string {
    return `${count}`.padStart(2, '0');
  }
}
