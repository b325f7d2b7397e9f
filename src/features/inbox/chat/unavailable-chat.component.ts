import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';

/** Stands in the place of a chat that does not exist, or that the user may not see. */
@Component({
  selector: 'kiv-inbox-lib-unavailable-chat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmptyStateComponent, MatButton],
  template: `
    <mv-empty-state
      heading="This chat is not available"
      i18n-heading="@@inbox_lib.unavailable_chat.title"
      text="It no longer exists, or you do not have access to it."
      i18n-text="@@inbox_lib.unavailable_chat.text"
    >
      <button matButton="outlined" type="button" i18n="@@inbox_lib.unavailable_chat.back" (click)="back.emit()">Back to your chats</button>
    </mv-empty-state>
  `,
  styles: `
    :host {
      display: grid;
      flex: 1;
      place-content: center;
    }
  `,
})
export class UnavailableChatComponent {
  readonly back = output();
}
