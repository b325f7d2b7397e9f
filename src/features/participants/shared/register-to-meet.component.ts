/*
 * Fills an empty state with a text that invites to register and a button. The click is passed on
 * through an output, so the component depends on no service and leaves the registration to its
 * parent.
 */
import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';

/** Shown to visitors who can register, in place of people whom only participants see. */
@Component({
  selector: 'kiv-participant-lib-register-to-meet',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmptyStateComponent, MatButton],
  template: `
    <mv-empty-state
      heading="Register to meet everybody"
      i18n-heading="@@participant_lib.list.register"
      text="As a visitor you see the speakers. Participants also see each other, and can write and meet."
      i18n-text="@@participant_lib.list.register_text"
    >
      <button matButton="filled" type="button" (click)="registerClick.emit()" i18n="@@participant_lib.list.register_button">
        Register
      </button>
    </mv-empty-state>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class RegisterToMeetComponent {
  /**
   * Emits without a value on a click; nothing else happens here, so the parent has to listen.
   */
  readonly registerClick = output();
}
