/*
 * Shows an e-mail in a bubble with its subject, its text and a button that asks the parent to open
 * it. A long text starts folded and can be unfolded and folded again. The HTML of the blurb drives
 * this: the state of the button is derived from it, and the HTML on display from both. For a blurb
 * that is not complete, an effect asks BlurbService to complete it; once the item brings other
 * HTML, the folding is decided anew.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, linkedSignal, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatIcon } from '@angular/material/icon';
import { ChatBlurbId } from '@core/ids/chat-id';
import type { BlurbModel } from '@repositories/chat/blurb-model';
import { BlurbService } from '@repositories/chat/blurb.service';
import { clampHtml } from '@ui-kit/markdown/clamped-html';
import { type MoreButtonState, ShowMoreButtonComponent } from '@ui-kit/markdown/show-more-button.component';
import type { BlurbAction, EmailItem } from '../chat-view';
import { BlurbMarkdownComponent } from './blurb-markdown.component';
import { BubbleComponent } from './bubble.component';
import { StreakContainerComponent } from './streak-container.component';

/** Of a long e-mail that is folded. */
const LINES = 10;
/** Fewer lines than these are not worth a button. */
const MIN_HIDDEN_LINES = 3;

/** An e-mail that has arrived in a chat. */
@Component({
  selector: 'kiv-chat-lib-email-blurb',
  imports: [BlurbMarkdownComponent, BubbleComponent, MatButton, MatIcon, ShowMoreButtonComponent, StreakContainerComponent],
  template: `
    @let item = this.item();
    <kiv-chat-lib-streak-container [item]="item">
      <kiv-chat-lib-bubble [item]="item" [blurb]="item.blurb" [isTabStop]="item.blurb === tabStop()" (action)="action.emit($event)">
        <div class="email">
          <p class="subject">
            <mat-icon svgIcon="kiv-email" aria-label="Email" i18n-aria-label="@@chat_lib.blurb.email" [aria-hidden]="false" />
            <b dir="auto">{{ item.blurb.subject }}</b>
          </p>
          <kiv-chat-lib-blurb-markdown
            [chatId]="item.blurb.chatId"
            [html]="html().innerHTML"
            [style.--clamp-lines]="html().clampLines"
            (action)="action.emit($event)"
          />
          @if (state() !== 'HIDDEN') {
            <kiv-markdown-lib-show-more-button [state]="state()" (toggled)="state.set($event ? 'SHOW_LESS' : 'SHOW_MORE')" />
          }
          <button matButton="outlined" type="button" class="open" (click)="open()">
            @if (item.blurb.hasAttachments) {
              <mat-icon
                svgIcon="kiv-attach"
                aria-label="With attachments"
                i18n-aria-label="@@chat_lib.email.has_attachments"
                [aria-hidden]="false"
              />
            }
            <ng-container i18n="@@chat_lib.email.open">Open email</ng-container>
          </button>
        </div>
      </kiv-chat-lib-bubble>
    </kiv-chat-lib-streak-container>
  `,
  styles: `
    :host {
      display: block;
    }

    .email {
      min-width: 0;
    }

    .subject {
      display: flex;
      gap: var(--mv-2);
      align-items: center;
      margin-bottom: var(--mv-1);
      font: var(--mv-label);
      overflow-wrap: anywhere;
    }

    kiv-markdown-lib-show-more-button {
      display: block;
      margin-bottom: -8px; /* the button is higher than its text */
    }

    .open {
      margin-top: var(--mv-2);
    }

    .subject mat-icon {
      flex: none;
      width: 16px;
      height: 16px;
      color: var(--mv-muted);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmailBlurbComponent {
  readonly item = input.required<EmailItem>();
  /** The message whose menu the Tab key reaches, if it is this one. */
  readonly tabStop = input<BlurbModel>();
  readonly action = output<BlurbAction>();

  /**
   * A computed of its own, so that a new item with the same HTML does not reset the state: what
   * the user has unfolded stays unfolded.
   */
  private readonly source = computed(() => this.item().blurb.html);
  /**
   * The button writes to this signal, but a change of the source overrides that choice and
   * computes the state again.
   */
  protected readonly state = linkedSignal((): MoreButtonState => (isLong(this.source()) ? 'SHOW_MORE' : 'HIDDEN'));
  /**
   * Only SHOW_MORE clamps the text. In the other two states the whole source is shown, and the
   * undefined clampLines removes the CSS variable from the element.
   */
  protected readonly html = computed(() =>
    this.state() === 'SHOW_MORE' ? clampHtml(this.source(), LINES) : { innerHTML: this.source(), clampLines: undefined },
  );

  constructor() {
    const blurbs = inject(BlurbService);
    // Runs for the first item and again for each new one, since it reads the input; a blurb that
    // is complete causes no call.
    effect(() => {
      if (!this.item().blurb.isComplete) blurbs.complete(this.item().blurb);
    });
  }

  protected open(): void {
    const { accountId, blurbId, chatId } = this.item().blurb;
    this.action.emit({ type: 'OPEN_EMAIL', chatBlurbId: ChatBlurbId.make(chatId, blurbId), accountId });
  }
}

/**
 * Measures with 10 + 3 = 13 lines although folding leaves 10. A text of 12 lines is thus meant to
 * stay whole, as folding would hide only 2, while one of 14 lines is folded and hides 4.
 */
function isLong(html: string): boolean {
  const { isHardTruncated, clampLines } = clampHtml(html, LINES + MIN_HIDDEN_LINES);
  // Either sign is enough: the HTML itself was cut, or there is a number of lines left for the
  // style to clamp.
  return isHardTruncated || clampLines !== undefined;
}
