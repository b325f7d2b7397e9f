import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';

/** Stands in the place of a chat that does not exist, or that the user may not see. */
@Component({
  selector: 'kiv-inbox-lib-unavailable-chat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmptyStateComponent, MatButton],
  template: `
    <mv-empty-state [heading]="reason().heading" [text]="reason().text">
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
  /** The name of a group that the user was taken out of. */
  readonly group = input<string>();
  readonly back = output();

  protected readonly reason = computed(() => {
    const name = this.group();
    return name
      ? {
          heading: $localize`:@@inbox_lib.unavailable_chat.group:You are no longer in the group “${name}:name:”`,
          text: $localize`:@@inbox_lib.unavailable_chat.group_text:Only its members can read this chat.`,
        }
      : {
          heading: $localize`:@@inbox_lib.unavailable_chat.title:This chat is not available`,
          text: $localize`:@@inbox_lib.unavailable_chat.text:It no longer exists, or you do not have access to it.`,
        };
  });
}
