import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { MatRadioButton, MatRadioGroup } from '@angular/material/radio';
import { MatSelectModule } from '@angular/material/select';
import { ChatEngagement } from '@repositories/lecture/lecture-fields';
import { OrgAdminHelpBoxComponent } from '@ui-kit/help/org-admin-help-box.component';
import { FormFieldModule } from '@ui-kit/material/form-field';
import { CompositeControl, provideComposite } from '../composite-control';
import type { LectureFormContext, LectureFormValue } from '../lecture-fields';
import { interactionOf, type InteractionType, interactionType } from './interaction-type';

/** How the audience takes part in a session. */
@Component({
  selector: 'kiv-org-admin-lecture-lib-subform-interaction',
  imports: [FormFieldModule, FormsModule, MatRadioButton, MatRadioGroup, MatSelectModule, OrgAdminHelpBoxComponent],
  providers: provideComposite(() => LectureInteractionComponent),
  templateUrl: './lecture-interaction.component.html',
  styleUrl: '../choices.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LectureInteractionComponent extends CompositeControl<LectureFormValue['interaction']> {
  readonly context = input.required<LectureFormContext>();

  protected readonly engagements = [
    {
      value: ChatEngagement.ASK_SPEAKER,
      title: $localize`:@@org_admin.lecture_form.engagement.ask_speaker:Questions`,
      text: $localize`:@@org_admin.lecture_form.engagement.ask_speaker_text:participants ask the speakers`,
    },
    {
      value: ChatEngagement.COMMENTS,
      title: $localize`:@@org_admin.lecture_form.engagement.comments:Comments`,
      text: $localize`:@@org_admin.lecture_form.engagement.comments_text:participants say what they think`,
    },
    {
      value: ChatEngagement.PARTICIPANTS,
      title: $localize`:@@org_admin.lecture_form.engagement.participants:Conversation`,
      text: $localize`:@@org_admin.lecture_form.engagement.participants_text:participants talk to each other`,
    },
  ];
  protected readonly type = computed(() => {
    const value = this.value();
    return value && interactionType(value, this.context().event.lectures.isChatEnabled);
  });

  protected choose(type: InteractionType): void {
    this.change(interactionOf(type, this.value()!));
  }

  protected chooseEngagement(chatEngagement: ChatEngagement): void {
    this.change({ ...interactionOf('CHAT', this.value()!), chatEngagement });
  }

  /** An address that is deleted leaves the outside tool chosen. */
  protected enterUrl(surveyUrl: string): void {
    if (surveyUrl || this.type() === 'EXT') this.change({ commentChat: false, surveyUrl });
  }
}
