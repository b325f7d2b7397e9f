/*
 * Explains why a chat cannot be shown and offers a way back. The optional `chat` decides which of
 * three explanations appears, and if it is given, its id also goes to the component for unsent
 * text below. Nothing navigates here: the button only emits `back`, and the parent has to act on
 * it.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { UnsentTextComponent } from '@features/chat/shared/input/unsent-text.component';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import type { ClosedChat } from './inbox-chat.view-model';

/** Stands in the place of a chat that does not exist, or that the user may not see. */
@Component({
  selector: 'kiv-inbox-lib-unavailable-chat',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [EmptyStateComponent, MatButton, UnsentTextComponent],
  template: `
    <mv-empty-state [heading]="reason().heading" [text]="reason().text">
      <button matButton="outlined" type="button" i18n="@@inbox_lib.unavailable_chat.back" (click)="back.emit()">Back to your chats</button>
    </mv-empty-state>
    @if (chat(); as chat) {
      <mv-unsent-text [chatId]="chat.chatId" />
    }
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
  /** One that was open before. */
  readonly chat = input<ClosedChat>();
  readonly back = output();

  /**
   * A name without the deleted flag, such as { group: 'Chess', isGroupDeleted: false }, leads to
   * the last text, about no longer being in “Chess”.
   */
  protected readonly reason = computed(() => {
    const { group: name, isGroupDeleted } = this.chat() ?? {};
    // Also covers a missing `chat`. It has to come first, because both other headings contain the
    // name.
    if (!name)
      return {
        heading: $localize`:@@inbox_lib.unavailable_chat.title:This chat is not available`,
        text: $localize`:@@inbox_lib.unavailable_chat.text:It no longer exists, or you do not have access to it.`,
      };
    // Comes before the text about membership, which would otherwise be shown for a deleted group
    // as well.
    if (isGroupDeleted)
      return {
        heading: $localize`:@@inbox_lib.unavailable_chat.deleted_group:The group “${name}:name:” no longer exists`,
        text: $localize`:@@inbox_lib.unavailable_chat.deleted_group_text:It was deleted, and its chat with it.`,
      };
    // The `:name:` behind the expression labels the placeholder for translations and is not part
    // of the shown text.
    return {
      heading: $localize`:@@inbox_lib.unavailable_chat.group:You are no longer in the group “${name}:name:”`,
      text: $localize`:@@inbox_lib.unavailable_chat.group_text:Only its members can read this chat.`,
    };
  });
}
