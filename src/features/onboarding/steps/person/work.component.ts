import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';

@Component({
  selector: 'kiv-onboard-lib-step-work',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" (action)="action.emit($event)" (next)="action.emit({ type: 'SUBMIT', answers: {} })" />
  `,
})
export class OnboardStepWorkComponent {
  readonly view = input.required<StepView>();
  readonly action = output<StepEvent>();
}
