import { ChangeDetectionStrategy, Component, ElementRef, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { TermsAndConditionsComponent } from '@navigation/layouts/terms-and-conditions.component';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import { TagComponent } from '@ui-kit/tags/tag.component';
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
  imports: [MatButton, MatIcon, TagComponent, TermsAndConditionsComponent],
  templateUrl: './step-frame.component.html',
  styleUrl: './step-frame.component.scss',
})
export class StepFrameComponent {
  readonly view =
    input.required<Pick<StepView, 'step' | 'progress' | 'error' | 'isEditing' | 'isSaving' | 'isSaved' | 'questions' | 'terms'>>();
  /** False for a step that asks nothing, where "Next" is the same. */
  readonly hasSkip = input(true);
  readonly isSkipDisabled = input(false);
  readonly isNextDisabled = input(false);
  /** The step goes on by itself as soon as something has ended, such as an upload. */
  readonly isWaiting = input(false);
  readonly action = output<Extract<StepEvent, { readonly type: 'SKIP' | 'BACK' | 'CLOSE' | 'GO_TO' }>>();
  /** The step submits its answers: the user goes on, by the button or the Enter key, or back in the browser's history. */
  readonly next = output();

  protected readonly isChanged = signal(false);
  /** The user has begun to answer this question, so that "Saved" would be wrong. */
  protected readonly isBegun = signal(false);
  protected readonly allQuestions = $localize`:@@onboard_lib.all_questions:All questions`;
  private readonly menus = inject(ActionMenuService);

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // On the way down, as Material's controls keep these events to themselves.
    for (const type of ['change', 'click']) element.addEventListener(type, (event) => this.notice(event), { capture: true });
    element.addEventListener('input', () => this.isBegun.set(true));
    inject(StepHistory, { optional: true })
      ?.leaving.pipe(takeUntilDestroyed())
      .subscribe(() => this.next.emit());
  }

  /**
   * What is chosen is no field of a form that could count as changed. Tags and days are buttons. A typed text counts by itself, and this
   * event may come only when the question whether to leave takes the focus from it.
   */
  private notice({ target, type }: Event): void {
    const element = target as Element;
    const isChoice = type === 'change' ? !element.closest('.mv-passing, .ng-dirty') : element.closest('[role=option], [aria-pressed]');
    if (isChoice) this.isChanged.set(true);
  }

  protected choose(button: HTMLElement, questions: NonNullable<StepView['questions']>): void {
    const current = this.view().step.stepId;
    const actions = questions.map(({ stepId, title }) => ({ label: title, event: stepId, isSelected: stepId === current }));
    const chosen = this.menus.open(button, this.allQuestions, actions, 'after');
    chosen.subscribe((stepId) => this.action.emit({ type: 'GO_TO', stepId }));
  }

  protected twoDigits(count: number): string {
    return `${count}`.padStart(2, '0');
  }
}
