/*
 * Lets organisers choose between no interaction, the chat and an outside tool, as one composite
 * control inside the session form. The chosen type is not stored: it is computed from the
 * control's value and the event's chat switch. Every handler writes a patch of fields through
 * `change`, after which the type follows from the new value.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { MatSelectModule } from '@angular/material/select';
import { isWebAddress } from '@core/links/web-address';
import { engagementTexts } from '@features/chat/shared/conversation/engagement-texts';
import { ChatEngagement } from '@repositories/lecture/read-lecture';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { CompositeControl, provideComposite } from '@ui-kit/controls/composite-control';
import { ValidatorDirective } from '@ui-kit/controls/validator.directive';
import type { LectureFormContext, LectureFormValue } from '../lecture-fields';
import { interactionOf, type InteractionType, interactionType } from './interaction-type';

/** How the audience takes part in a session. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-subform-interaction',
  imports: [FormFieldModule, FormsModule, MatRadioButton, MatRadioGroup, MatSelectModule, NgTemplateOutlet, ValidatorDirective],
  providers: provideComposite(() => LectureInteractionComponent),
  templateUrl: './lecture-interaction.component.html',
  styleUrl: '../choices.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LectureInteractionComponent extends CompositeControl<LectureFormValue['interaction']> {
  readonly context = input.required<LectureFormContext>();

  protected readonly isWebAddress = isWebAddress;
  protected readonly engagements = [
    {
      value: ChatEngagement.ASK_SPEAKER,
      title: engagementTexts[ChatEngagement.ASK_SPEAKER].title,
      text: $localize`:@@org_admin.lecture_form.engagement.ask_speaker_text:participants ask the speakers`,
    },
    {
      value: ChatEngagement.COMMENTS,
      title: engagementTexts[ChatEngagement.COMMENTS].title,
      text: $localize`:@@org_admin.lecture_form.engagement.comments_text:participants say what they think`,
    },
    {
      value: ChatEngagement.PARTICIPANTS,
      title: engagementTexts[ChatEngagement.PARTICIPANTS].title,
      text: $localize`:@@org_admin.lecture_form.engagement.participants_text:participants talk to each other`,
    },
  ];
  /**
   * Falsy as long as the control has no value. It is read from the fields each time, so a patch
   * has to set `surveyUrl` and `commentChat` together to land on the intended type.
   */
  protected readonly type = computed(() => {
    const value = this.value();
    return value && interactionType(value, this.context().event.lectures.isChatEnabled);
  });

  /** A session keeps the tool that it has while the event has no surveys. It stays on the screen after another choice. */
  protected readonly hasTool = linkedSignal<boolean, boolean>({
    source: () => this.context().event.isLectureSurveyEnabled || this.value()?.surveyUrl !== undefined,
    // The previous result feeds back in, so true sticks for the life of the component. Example:
    // surveys are off and a session has a tool. Choosing CHAT makes the address undefined and the
    // source false, but the previous true keeps the option there to return to.
    computation: (isNeeded, previous) => isNeeded || !!previous?.value,
  });

  /**
   * Needs a value to be set already. Leaving EXT drops the address, so going to CHAT and back to
   * EXT starts with an empty one.
   */
  protected choose(type: InteractionType): void {
    this.change(interactionOf(type, this.value()!));
  }

  /**
   * Picking a kind of chat also picks the chat itself, and so removes an outside tool.
   */
  protected chooseEngagement(chatEngagement: ChatEngagement): void {
    this.change({ ...interactionOf('CHAT', this.value()!), chatEngagement });
  }

  /** An address that is deleted leaves the outside tool chosen. */
  protected enterUrl(surveyUrl: string): void {
    // An empty text under another type must not be written: any defined `surveyUrl`, even '',
    // reads as EXT and would switch the choice.
    if (surveyUrl || this.type() === 'EXT') this.change({ commentChat: false, surveyUrl });
  }
}
