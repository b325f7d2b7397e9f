/*
 * A plain notice with nothing to fill in: the frame's next event becomes a SUBMIT with empty
 * answers, and what the frame sends through its action output is passed on unchanged. The
 * component keeps no state of its own and hands the view straight to the frame.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';

/** Says that this edition of the app is not the one of the user's account. */
@Component({
  selector: 'kiv-onboard-lib-step-other-edition',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" (action)="action.emit($event)" (next)="action.emit({ type: 'SUBMIT', answers: {} })">
      <h1 i18n="@@onboard_lib.step_other_edition.title">You have been using another app</h1>
      <p i18n="@@onboard_lib.step_other_edition.text">
        Your account belongs to the app of another organiser. You can continue here, but your other events appear only in that app.
      </p>
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepOtherEditionComponent {
  readonly view = input.required<StepView<'OTHER_EDITION'>>();
  readonly action = output<StepEvent>();
}
