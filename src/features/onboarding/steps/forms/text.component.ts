/*
 * Keeps what the user types as a draft until the next step is asked for. The textarea writes each
 * input into the text signal and shows its value; going on emits SUBMIT with the draft as the
 * answer.
 */
import { CdkTextareaAutosize } from '@angular/cdk/text-field';
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output } from '@angular/core';
import { FormFieldModule } from '@ui-kit/material/form-field';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';

/** Asks for a few words about the user. */
@Component({
  selector: 'kiv-onboard-lib-step-form-text',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [CdkTextareaAutosize, FormFieldModule, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame
      [view]="view()"
      (action)="action.emit($event)"
      (next)="action.emit({ type: 'SUBMIT', answers: { text: text() } })"
    >
      <h1>{{ view().step.form.title }}</h1>
      <p i18n="@@onboard_lib.step_bio.desc">A brief explanation of why you are here. Feel free to express yourself</p>
      <mat-form-field>
        <mat-label i18n="@@onboard_lib.step_bio.label">Free text</mat-label>
        <textarea #field matInput cdkTextareaAutosize cdkAutosizeMinRows="5" [value]="text()" (input)="text.set(field.value)"></textarea>
      </mat-form-field>
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepTextComponent {
  readonly view = input.required<StepView<'OnboardFormText'>>();
  readonly action = output<StepEvent>();

  /**
   * A computed tells its readers only about a different value. A new view with the same text
   * therefore does not overwrite what is being typed.
   */
  private readonly known = computed(() => this.view().answers.text);
  /**
   * Can be written by the textarea, but starts again from the known answer when that changes.
   */
  protected readonly text = linkedSignal(this.known);
}
