import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output } from '@angular/core';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { type Choice, ChoicesComponent } from './choices.component';

/** Asks whether the user takes part in the event's rounds of meetings. */
@Component({
  selector: 'kiv-onboard-lib-step-form-meet',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChoicesComponent, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" (action)="action.emit($event)" (next)="submit()">
      <h1>{{ view().step.form.title }}</h1>
      <kiv-onboard-lib-choices [choices]="choices" [chosen]="[answer()]" [label]="view().step.form.title" (choose)="answer.set($event)" />
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepMeetComponent {
  readonly view = input.required<StepView<'OnboardFormMeet'>>();
  readonly action = output<StepEvent>();

  private readonly known = computed(() => (this.view().answers.enroll.length ? 'yes' : 'no'));
  protected readonly answer = linkedSignal<string>(this.known);
  protected readonly choices: readonly Choice[] = [
    { key: 'yes', label: $localize`:@@onboard_lib.step_meet.yes:Yes, I want to participate` },
    { key: 'no', label: $localize`:@@onboard_lib.step_meet.no:No, I do not want to participate` },
  ];

  protected submit(): void {
    const { meet, meetPhone } = this.view().step.form;
    this.action.emit({ type: 'SUBMIT', answers: { enroll: this.answer() === 'yes' ? [...meet, ...meetPhone] : [] } });
  }
}
