/*
 * Shows the address and a button, and leaves the sending to its parent: a click emits send, and
 * the parent reports back through the sending input, whose error appears above the button.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { ActionState } from '@core/view-model/user-action';

/** Offers another e-mail in place of one whose link cannot be used. */
@Component({
  selector: 'kiv-new-link',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  template: `
    <h1 i18n="@@signin.expired_link.title">This link has already been used or has expired</h1>
    <p i18n="@@signin.expired_link.text">
      We can send a new one to <strong>{{ email() }}</strong>.
    </p>
    @if (sending().error; as error) {
      <p class="mv-error-note" role="alert">{{ error }}</p>
    }
    <button
      matButton="filled"
      class="mv-large"
      [attr.aria-busy]="sending().inProgress"
      (click)="send.emit()"
      i18n="@@signin.expired_link.send"
    >
      Send a new link
    </button>
  `,
  styles: `
    :host {
      display: grid;
    }

    .mv-error-note,
    .mv-large {
      margin-top: 24px;
    }
  `,
})
export class NewLinkComponent {
  readonly email = input.required<string>();
  /**
   * While inProgress is true the button is marked as busy but not disabled, so send can be emitted
   * again and the parent has to cope with that.
   */
  readonly sending = input.required<ActionState>();
  readonly send = output();
}
