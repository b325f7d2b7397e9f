/*
 * Frames one message: the projected content, a time line where one is due, the menu button and,
 * after a failed sending, the error with its buttons. MessageMenuService tells whether there is a
 * menu and opens it. Whatever the user chooses leaves through the action output, and the parent
 * has to carry it out.
 */
import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, input, output } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { BlurbModel } from '@repositories/chat/blurb-model';
import type { BlurbAction } from '../chat-view';
import { MessageMenuService } from '../menu/message-menu.service';
import type { WrittenItem } from './streak-container.component';
import { spokenMessage } from './spoken-message';
import { TimeLineComponent } from './time-line.component';

/** Enough to know the message by, as the arrow keys lead from one to the next. */
const LONGEST_LABEL = 80;

/** One message, with the reason and the way out if it could not be sent. */
@Component({
  selector: 'kiv-chat-lib-bubble',
  imports: [MatButton, TimeLineComponent],
  template: `
    @let progress = blurb().progress;
    <div class="bubble">
      <ng-content />
      @if (isLast() && item().displayStyle === 'CONDENSED') {
        <kiv-chat-lib-time-line [date]="item().date" [delivery]="item().delivery" />
      } @else if (!isLast() && progress?.status === 'SENDING') {
        <kiv-chat-lib-time-line [date]="blurb().time" delivery="SENDING" />
      }
      @if (hasMenu()) {
        <button
          #menu
          type="button"
          class="menu"
          aria-haspopup="menu"
          [attr.aria-label]="menuLabel()"
          [tabIndex]="isTabStop() ? 0 : -1"
          (click)="openMenu(menu)"
        ></button>
      }
    </div>
    @if (progress?.status === 'FAILED') {
      <div class="failure" role="alert">
        <span>
          <b i18n="@@chat_lib.send_failed">This message was not sent.</b>
          {{ progress!.error }}
        </span>
        <span class="buttons">
          @if (!progress!.hasLostFiles) {
            <button matButton type="button" (click)="act('RETRY_SEND')" i18n="@@button_label.try_again">Try again</button>
          }
          <button matButton type="button" (click)="act('REMOVE_SEND')" i18n="@@chat_lib.send_failed.remove">Remove</button>
        </span>
      </div>
    }
  `,
  styleUrl: './bubble.component.scss',
  host: { '[class]': 'look()', '[class.first]': 'isFirst()', '[class.last]': 'isLast()', '[class.bare]': 'isBare()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BubbleComponent {
  readonly item = input.required<WrittenItem>();
  readonly blurb = input.required<BlurbModel>();
  /**
   * A message that stands alone is both first and last, hence the two defaults.
   */
  readonly isFirst = input(true);
  readonly isLast = input(true);
  /** Without a background, as a picture or a few large emoji. */
  readonly isBare = input(false);
  /** The Tab key reaches the menu of one message; the arrow keys lead on from there. */
  readonly isTabStop = input(false);
  readonly action = output<BlurbAction>();

  private readonly menus = inject(MessageMenuService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * The item can switch the menu off for its messages; the service is asked only if it does not.
   */
  protected readonly hasMenu = computed(() => this.item().menuStyle !== 'DISABLED' && this.menus.hasMenu(this.blurb()));
  protected readonly menuLabel = computed(() => {
    // A spoken text of 200 characters is cut to its first 80, a shorter one stays whole.
    const message = spokenMessage(this.item().sender, this.blurb()).slice(0, LONGEST_LABEL);
    return $localize`:@@chat_lib.message_menu.of:Message menu: ${message}:message:`;
  });
  /**
   * Two class names for the host, one from the display style and one from the sender. The classes
   * first, last and bare are bound separately and come on top.
   */
  protected readonly look = computed(() => `${this.item().displayStyle} ${this.item().sender.display}`);

  protected openMenu(button: HTMLElement): void {
    // Subscribing is what opens the menu. Closing it without a choice gives undefined, which is
    // not passed on. The host element goes along because the full-screen menu needs the message as
    // well as the actions.
    this.menus.open(this.blurb(), button, this.element).subscribe((action) => action && this.action.emit(action));
  }

  protected act(type: 'RETRY_SEND' | 'REMOVE_SEND'): void {
    const { progress } = this.blurb();
    // The buttons are rendered only for a failed sending, so progress is normally there; the check
    // satisfies the type and ignores a click that comes after it has gone.
    if (progress) this.action.emit({ type, progressId: progress.progressId });
  }
}
