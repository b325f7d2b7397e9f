/*
 * Edits one text in several languages through a single control that holds a TranslatedText. The
 * control starts empty, takes over the biography from the answers when the step opens, and is read
 * again on Next. The languages offered come from the organization in the view; without one, the
 * list is empty.
 */
import { ChangeDetectionStrategy, Component, input, type OnInit, output } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { TranslatedText } from '@core/locale/translated-text.api';
import { TranslatedTextareaComponent } from '@ui-kit/translated-text/translated-text-inputs';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';

/** The biography of a speaker, in the languages of the event. */
@Component({
  selector: 'kiv-onboard-lib-step-speaker-bio',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ReactiveFormsModule, StepFrameComponent, TranslatedTextareaComponent],
  template: `
    <kiv-onboard-lib-step-frame [view]="view()" (action)="action.emit($event)" (next)="submit()">
      <h1 i18n="@@onboard_lib.step_speaker_bio.title">Introduce yourself to your audience</h1>
      <p i18n="@@onboard_lib.step_speaker_bio.text">
        You are a speaker at this event. Write a few sentences for your profile and your sessions.
      </p>
      <kiv-i18n-lib-translated-textarea
        label="Biography"
        i18n-label="@@participant_lib.detail.biography"
        [minRows]="5"
        [locales]="view().organization?.locales ?? []"
        [formControl]="bio"
      />
    </kiv-onboard-lib-step-frame>
  `,
})
export class OnboardStepSpeakerBioComponent implements OnInit {
  readonly view = input.required<StepView<'BIO'>>();
  readonly action = output<StepEvent>();

  protected readonly bio = new FormControl(TranslatedText.makeEmpty(), { nonNullable: true });

  ngOnInit(): void {
    // Done here and not where the control is made, because a required input throws if it is read
    // before Angular has set it. Later changes of the view do not overwrite what the user is
    // typing.
    this.bio.setValue(this.view().answers.bio);
  }

  protected submit(): void {
    this.action.emit({ type: 'SUBMIT', answers: { bio: this.bio.value.trim() } });
  }
}
