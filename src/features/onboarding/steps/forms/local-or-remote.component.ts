/*
 * Turns a yes or no answer into two rows and back. The boolean is what is kept and submitted; the
 * keys of the rows exist just in the template, where a press on the local row gives true and one
 * on the other gives false.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output } from '@angular/core';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';
import { ChoicesComponent } from './choices.component';

/** Asks whether the user comes to the place of the event. */
@Component({
  selector: 'kiv-onboard-lib-step-form-local-or-remote',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChoicesComponent, StepFrameComponent],
  template: `
    @let form = view().step.form;
    <kiv-onboard-lib-step-frame
      [view]="view()"
      (action)="action.emit($event)"
      (next)="action.emit({ type: 'SUBMIT', answers: { isLocal: isLocal() } })"
    >
      <h1>{{ form.title }}</h1>
      @if (form.text) {
        <p>{{ form.text }}</p>
      }
      <kiv-onboard-lib-choices
        [choices]="[
          { key: 'local', label: form.local },
          { key: 'remote', label: form.remote },
        ]"
        [chosen]="[isLocal() ? 'local' : 'remote']"
        [label]="form.title"
        (choose)="isLocal.set($event === 'local')"
      />
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepLocalOrRemoteComponent {
  readonly view = input.required<StepView<'OnboardFormLocalOrRemote'>>();
  readonly action = output<StepEvent>();

  /**
   * An answer that is not there yet counts as remote, so one row is chosen from the start and the
   * user can go on without a press.
   */
  private readonly known = computed(() => !!this.view().answers.isLocal);
  /**
   * Holds the user's pick until the known answer itself changes.
   */
  protected readonly isLocal = linkedSignal(this.known);
}
