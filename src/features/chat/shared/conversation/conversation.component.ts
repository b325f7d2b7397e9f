import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, effect, ElementRef, inject, input, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatIconRegistry } from '@angular/material/icon';
import type { ChatId } from '@core/ids/chat-id';
import { FileDropZoneComponent } from '@ui-kit/file-upload/file-drop-zone.component';
import { BlockedNoteComponent } from '../blocked/blocked-note.component';
import type { BlurbCollectionOptions } from '../chat-view';
import type { ChatInputVariant } from '../input/chat-input-event';
import { ChatInputComponent } from '../input/chat-input.component';
import { UnsentTextComponent } from '../input/unsent-text.component';
import { BlurbCollectionComponent } from '../list/blurb-collection.component';
import { OpenChats } from '../reading/open-chats';
import { ConversationViewModel } from './conversation.view-model';

/**
 * The messages of a chat, and the input for new ones. Fills the height that its place gives it, unless the messages scroll with the page:
 * then, on a phone, the input stays at the bottom of the flex column that scrolls.
 */
@Component({
  selector: 'kiv-chat-lib-conversation',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [
    BlockedNoteComponent,
    BlurbCollectionComponent,
    ChatInputComponent,
    FileDropZoneComponent,
    MatButton,
    NgTemplateOutlet,
    UnsentTextComponent,
  ],
  providers: [ConversationViewModel],
  templateUrl: './conversation.component.html',
  styleUrl: './conversation.component.scss',
  host: { '[class.in-page]': 'options().isInPage', '[class.phone]': "inputVariant() === 'MOBILE'" },
})
export class ConversationComponent {
  readonly chatId = input.required<ChatId>();
  /** TOP_DOWN puts the input above the messages, except in a page on a phone. */
  readonly options = input.required<BlurbCollectionOptions>();
  readonly inputVariant = input.required<ChatInputVariant>();
  /** Undefined until the chat is known, and where the user cannot write. */
  readonly field = viewChild(ChatInputComponent);

  protected readonly isInputFirst = computed(() => {
    const { direction, isInPage } = this.options();
    return direction === 'TOP_DOWN' && !(isInPage && this.inputVariant() === 'MOBILE');
  });
  protected readonly viewModel = inject(ConversationViewModel);
  protected readonly view = toSignal(this.viewModel.view);

  constructor() {
    this.viewModel.params.bind(() => ({ chatId: this.chatId() }));
    const openChats = inject(OpenChats);
    const { nativeElement: element } = inject<ElementRef<HTMLElement>>(ElementRef);
    effect((onCleanup) => {
      if (this.options().isInPage) return; // scrolls away with it
      onCleanup(openChats.add({ chatId: this.chatId(), element, newestAt: this.isInputFirst() ? 'TOP' : 'BOTTOM' }));
    });
    // It marks messages that wait, and cannot be loaded once the connection is lost.
    inject(MatIconRegistry)
      .getNamedSvgIcon('kiv-clock')
      .subscribe({ error: () => undefined });
  }
}
