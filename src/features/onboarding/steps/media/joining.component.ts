/*
 * Shows a centred spinner. The spinner is hidden from screen readers, which get the visually
 * hidden heading instead. There are no buttons and no outputs, so the user can only wait here.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import type { StepView } from '../../flow/onboard-step';

/** Shown while the join runs. */
@Component({
  selector: 'kiv-onboard-lib-step-joining',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatProgressSpinner],
  template: `
    <h1 class="cdk-visually-hidden" i18n="@@onboard_lib.step_joining.title">One moment please</h1>
    <mat-spinner diameter="48" aria-hidden="true" />
  `,
  styles: `
    :host {
      display: grid;
      place-content: center;
      height: 100%;
    }
  `,
})
export class OnboardStepJoiningComponent {
  readonly view = input.required<StepView<'JOINING'>>();
}
