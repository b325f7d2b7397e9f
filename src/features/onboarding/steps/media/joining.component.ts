import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { StepView } from '../../flow/onboard-step';

@Component({
  selector: 'kiv-onboard-lib-step-joining',
  changeDetection: ChangeDetectionStrategy.OnPush,

  template: ``,
})
export class OnboardStepJoiningComponent {
  readonly view = input.required<StepView>();
}
