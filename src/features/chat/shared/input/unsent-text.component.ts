import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { ChatId } from '@core/ids/chat-id';
import { TextToCopyComponent } from '@ui-kit/clipboard/text-to-copy.component';
import { switchMap } from 'rxjs';
import { ChatDraftsService } from './chat-drafts.service';

/** What the user wrote into a chat that is closed by now, to copy it. Empty if everything was sent. */
@Component({
  selector: 'mv-unsent-text',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [TextToCopyComponent],
  template: `
    @if (text(); as text) {
      <mv-text-to-copy [text]="text" />
    }
  `,
  styles: `
    :host {
      display: block;
      flex: none;
    }

    :host:empty {
      display: none;
    }
  `,
})
export class UnsentTextComponent {
  readonly chatId = input.required<ChatId>();

  private readonly drafts = inject(ChatDraftsService);
  protected readonly text = toSignal(toObservable(this.chatId).pipe(switchMap((chatId) => this.drafts.unsentText(chatId))));
}
