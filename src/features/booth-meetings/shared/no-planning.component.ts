import { ChangeDetectionStrategy, Component } from '@angular/core';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';

/** Takes the place of an exhibitor's meetings for those who may not see them. */
@Component({
  selector: 'mv-no-planning',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmptyStateComponent],
  template: `
    <mv-empty-state
      heading="You cannot plan these meetings"
      i18n-heading="@@edit_event_booth_lib.roster.forbidden.title"
      text="Only the exhibitor’s admins and the organisers can do that."
      i18n-text="@@edit_event_booth_lib.roster.forbidden.text"
    />
  `,
})
export class NoPlanningComponent {}
