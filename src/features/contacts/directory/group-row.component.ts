import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { ChatId } from '@core/ids/chat-id';
import { ChatIconComponent } from '@features/chat/shared/names/chat-icon.component';
import { ChatService } from '@repositories/chat/chat.service';
import { MarkedTextComponent } from '@ui-kit/marked-text/marked-text.component';
import { distinctUntilChanged, map, of, switchMap } from 'rxjs';

/** A group in the list. Only its chat knows how many members there are, and is read as soon as the row is drawn. */
@Component({
  selector: 'kiv-directory-lib-group-list-item',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ChatIconComponent, MarkedTextComponent],
  template: `
    <kiv-chat-lib-icon [chatId]="chatId()" />
    <span>
      <mv-marked-text class="name" [title]="name()" [text]="name()" [words]="words()" />
      @if (members(); as count) {
        <span class="second-line" i18n="@@inbox_lib.profile.members">{count, plural, =1 {1 member} other {{{ count }} members}}</span>
      }
    </span>
  `,
  styleUrl: '../../../ui-kit/people/person.component.scss', // it stands in the place of a person
})
export class GroupRowComponent {
  private readonly chats = inject(ChatService);

  readonly chatId = input.required<ChatId>();
  readonly name = input.required<string>();
  /** What the user searches for. */
  readonly words = input<readonly string[]>([]);
  /** The user is jumping through the list. */
  readonly isPassing = input(false);

  private readonly read = computed(() => (this.isPassing() ? undefined : this.chatId()));
  protected readonly members = toSignal(
    toObservable(this.read).pipe(
      switchMap((chatId) => (chatId ? this.chats.chatModel(chatId, true) : of(undefined))),
      map((chat) => (chat?.isNormal() ? chat.members.length : 0)),
      distinctUntilChanged(),
    ),
  );
}
