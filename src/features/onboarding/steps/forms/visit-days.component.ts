/*
 * Lets the user pick days of the event by toggle buttons, for visits on site as well as for remote
 * days. The kind of the step decides which answer is read at the start and written at the end. In
 * between, the selection is a local draft that starts from the known answer.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { Day } from '@core/time/day.api';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { openDays } from './open-days';

/** Asks for the days on which the user comes to the place, or takes part from elsewhere. */
@Component({
  selector: 'kiv-onboard-lib-step-form-visit-days',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" (action)="action.emit($event)" (next)="submit()">
      <h1>{{ view().step.form.title }}</h1>
      <div class="days" role="group" [attr.aria-label]="view().step.form.title">
        @for (day of offered(); track day.key) {
          <button type="button" [attr.aria-pressed]="isChosen(day)" (click)="toggle(day)">
            <span>{{ clock.part('longWeekday', day) }}</span>
            <b>{{ clock.shortDay(day) }}</b>
            <span>{{ day.year }}</span>
          </button>
        }
      </div>
    </kiv-onboard-lib-step-frame>
  `,
  styleUrl: './visit-days.component.scss',
})
export class OnboardStepVisitDaysComponent {
  protected readonly clock = inject(ClockService).here;
  private readonly time = inject(CurrentTimeFacade);

  readonly view = input.required<StepView<'OnboardFormVisitDays'> | StepView<'OnboardFormRemoteDays'>>();
  readonly action = output<StepEvent>();

  /**
   * Serves as the key for both reading and submitting, so the two cannot drift apart.
   */
  private readonly answer = computed(() => (this.view().step.kind === 'OnboardFormVisitDays' ? 'visitDays' : 'remoteDays'));
  private readonly known = computed(() => this.view().answers[this.answer()]);
  private readonly chosen = linkedSignal(this.known);
  /**
   * Goes by the known answer, not the current selection: a past day that was chosen before stays
   * on offer after it is deselected, so it can be chosen again. Without an organization there are
   * no days.
   */
  protected readonly offered = computed(() => {
    const { organization } = this.view();
    return organization ? openDays(organization, this.known(), this.time.now) : [];
  });

  protected isChosen(day: Day): boolean {
    // Days are objects, so they are compared by equals and not by identity.
    return this.chosen().some((it) => it.equals(day));
  }

  protected toggle(day: Day): void {
    const others = this.chosen().filter((it) => !it.equals(day));
    // The order of clicks does not matter: choosing the 12th and then the 10th gives 10, 12. The
    // sort works on a new array, not on the one in the signal.
    this.chosen.set(this.isChosen(day) ? others : [...others, day].sort(Day.chronologicalCmp));
  }

  protected submit(): void {
    this.action.emit({ type: 'SUBMIT', answers: { [this.answer()]: this.chosen() } });
  }
}
