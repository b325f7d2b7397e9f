/*
 * Fills the empty state with a fixed heading and, if there is a registration id, with a text and a
 * button that belong together. Clicking hands the id to the parent, which has to do the
 * registering.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { OrgAnonConfigId } from '@core/ids/org-ids';
import { EmptyStateComponent } from './empty-state.component';

/** Shown to visitors in place of a page that only participants can open. */
@Component({
  selector: 'mv-participants-only',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmptyStateComponent, MatButton],
  template: `
    <mv-empty-state heading="Only for participants" i18n-heading="@@page_lib.frame.closed" [text]="registration() && registerText">
      @if (registration(); as orgAnonConfigId) {
        <button matButton="outlined" type="button" (click)="register.emit(orgAnonConfigId)" i18n="@@participant_lib.list.register_button">
          Register
        </button>
      }
    </mv-empty-state>
  `,
  styles: `
    mv-empty-state {
      padding-block: var(--mv-8);
    }
  `,
})
export class ParticipantsOnlyComponent {
  /** Set for a visitor who can become a participant. */
  readonly registration = input<OrgAnonConfigId>();
  readonly register = output<OrgAnonConfigId>();

  /**
   * Passed on only together with an id; otherwise the && yields undefined and the empty state has
   * no paragraph.
   */
  protected readonly registerText = $localize`:@@page_lib.frame.register:Register for the event to open this page.`;
}
