/*
 * Fills its host element with the sanitized HTML of a message and turns clicks on links into
 * actions for the parent. The template is empty: an effect puts the nodes in place, and a single
 * listener on the host serves all links among them.
 */
import { ChangeDetectionStrategy, Component, effect, ElementRef, inject, input, output, ViewEncapsulation } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { ExternalLinkService } from '@core/links/external-link.service';
import { sanitizeMessage } from '@ui-kit/markdown/sanitize-html';
import type { BlurbAction } from '../chat-view';

/** The text of a message or an e-mail. Its elements stay as they are while the text is the same. */
@Component({
  selector: 'kiv-chat-lib-blurb-markdown',
  template: '',
  styleUrl: './blurb-markdown.component.scss',
  host: { dir: 'auto', '[style.font-size.em]': 'fontSize()', '(click)': 'open($event)' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BlurbMarkdownComponent {
  readonly chatId = input.required<ChatId>();
  /** Of unknown origin. */
  readonly html = input.required<string>();
  readonly fontSize = input(1);
  readonly action = output<BlurbAction>();

  constructor() {
    const links = inject(ExternalLinkService);
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // A signal input does not notify for an equal string, which is what keeps the nodes in place.
    effect(() => element.replaceChildren(sanitizeMessage(this.html(), (link) => links.addressOf(link))));
  }

  protected open(event: Event): void {
    // The click may land on an element inside the link, such as bold text.
    const link = (event.target as Element).closest('a');
    if (!link) return;
    event.preventDefault();
    const chatId = this.chatId();
    // A link whose parent element has a non-empty email attribute counts as an address; any other
    // is reported with its URL.
    const email = link.parentElement?.getAttribute('email');
    this.action.emit(email ? { type: 'EMAIL_CLICK', chatId, email } : { type: 'URL_CLICK', chatId, url: link.href });
  }
}
