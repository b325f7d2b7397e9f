import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import type { ChatId } from '@core/ids/chat-id';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { switchMap } from 'rxjs';
import { ChatDraftsService } from './chat-drafts.service';

/** What the user wrote into a chat that is closed by now, to copy it. Empty if everything was sent. */
@Component({
  selector: 'mv-unsent-text',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [MatButton],
  template: `
    @if (text(); as text) {
      <h3 i18n="@@chat_lib.unsent.title">This was not sent</h3>
      <p>{{ text }}</p>
      <button matButton="outlined" type="button" (click)="clipboard.copyText(text)">{{ copyLabel }}</button>
    }
  `,
  styles: `
    :host {
      display: grid;
      flex: none;
      justify-items: start;
      gap: var(--mv-2);
      padding: var(--mv-4);
    }

    :host:empty {
      display: none;
    }

    h3 {
      color: var(--mv-ink);
      font: var(--mv-label);
    }

    p {
      max-height: 120px;
      overflow-y: auto;
      overflow-wrap: anywhere;
      white-space: pre-wrap;
    }
  `,
})
export class UnsentTextComponent {
  readonly chatId = input.required<ChatId>();

  private readonly drafts = inject(ChatDraftsService);
  protected readonly copyLabel = $localize`:@@i18n_lib.translated_text.copy:Copy text`;
  protected readonly clipboard = inject(ClipboardService);
  protected readonly text = toSignal(toObservable(this.chatId).pipe(switchMap((chatId) => this.drafts.unsentText(chatId))));
}
