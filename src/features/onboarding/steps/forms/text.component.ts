import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';

@Component({
  selector: 'kiv-onboard-lib-step-form-text',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" (action)="action.emit($event)" (next)="action.emit({ type: 'SUBMIT', answers: {} })" />
  `,
})
export class OnboardStepTextComponent {
  readonly view = input.required<StepView<'OnboardFormText'>>();
  readonly action = output<StepEvent>();
}
