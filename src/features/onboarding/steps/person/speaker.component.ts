/*
 * Turns a choice among the speakers in the view into an answer with a speakerId. The radio group
 * shows and sets one signal, which starts from the earlier answer, so coming back to the step
 * shows the earlier choice. On Next, a falsy choice leaves as undefined.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output } from '@angular/core';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { PersonComponent } from '@ui-kit/people/person.component';
import type { StepEvent, StepView } from '../../flow/onboard-step';
import { StepFrameComponent } from '../../frame/step-frame.component';

/** Asks whether the user is one of the speakers whom the organisers have entered. */
@Component({
  selector: 'kiv-onboard-lib-step-speaker',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatRadioButton, MatRadioGroup, PersonComponent, StepFrameComponent],
  template: `
    <kiv-onboard-lib-step-frame
      [view]="view()"
      (action)="action.emit($event)"
      (next)="action.emit({ type: 'SUBMIT', answers: { speakerId: chosen() || undefined } })"
    >
      <h1 i18n="@@onboard_lib.step_speaker.title">Are you this speaker?</h1>
      <p i18n="@@onboard_lib.step_speaker.text">
        The organisers have added a speaker with your name. Once they have confirmed that it is you, the speaker’s sessions and texts become
        yours.
      </p>
      <mat-radio-group
        aria-label="Speakers"
        i18n-aria-label="@@onboard_lib.step_speaker.label"
        [value]="chosen()"
        (change)="chosen.set($event.value)"
      >
        @for (speaker of view().step.speakers; track speaker.orgProfileId) {
          <mat-radio-button [value]="speaker.orgProfileId.profileId"><mv-person [person]="speaker" /></mat-radio-button>
        }
        <mat-radio-button value=""
          ><ng-container i18n="@@onboard_lib.step_speaker.none">No, that is somebody else</ng-container></mat-radio-button
        >
      </mat-radio-group>
    </kiv-onboard-lib-step-frame>
  `,
  styleUrl: '../forms/choices.component.scss',
  styles: `
    mv-person {
      padding-block: var(--mv-2);
    }
  `,
})
export class OnboardStepSpeakerComponent {
  readonly view = input.required<StepView<'SPEAKER'>>();
  readonly action = output<StepEvent>();

  /**
   * Strings compare by value, so a new view with the same speakerId does not count as a change
   * here. If the signal below read the view directly, any new view object would reset the user's
   * pick.
   */
  private readonly known = computed(() => this.view().answers.speakerId ?? '');
  /**
   * Writable, unlike a computed signal, but tied to its source: when the known speaker changes,
   * the pick is replaced by it.
   */
  protected readonly chosen = linkedSignal(this.known);
}
