import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { TagComponent } from '@ui-kit/tags/tag.component';

/** Says that the user sees a session because they were invited to it. */
@Component({
  selector: 'mv-invitation-tag',
  imports: [TagComponent],
  template: `
    @if (isDeclined()) {
      <mv-tag i18n="@@lecture_participant_lib.status.declined">Invitation declined</mv-tag>
    } @else {
      <mv-tag tone="tint" i18n="@@lecture_participant_lib.status.personal_invitation">Personal invitation</mv-tag>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InvitationTagComponent {
  readonly isDeclined = input.required<boolean>();
}
