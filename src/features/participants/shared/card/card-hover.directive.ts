import { booleanAttribute, Directive, ElementRef, inject, Injector, input, type OnDestroy } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { ChatId } from '@core/ids/chat-id';
import type { OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import type { ProfileCardOverlayService } from './profile-card-overlay.service';

/** How long the pointer has to rest on a photo, or the keyboard's focus on its button, in milliseconds. */
const openingDelay = 400;

/**
 * Shows who a person is when the pointer rests on their photo. It stands on the link or button that contains the photo, or around it. A
 * press still does what it did. The card also opens while the keyboard's focus rests there, and Tab leads into it.
 *
 * ```html
 * <button kivProfileOverlayLibCardHover [cardOrgProfileId]="row.orgProfileId" (click)="…"><mv-person [person]="row.person" /></button>
 * ```
 *
 * A photo that leads nowhere becomes a button for the card, or on a phone for the whole profile:
 *
 * ```html
 * <button kivProfileOverlayLibCardHover cardOnPress [cardAccountId]="sender.accountId" [attr.aria-label]="sender.name">…</button>
 * ```
 */
@Directive({
  selector: '[kivProfileOverlayLibCardHover]',
  host: { '[attr.aria-haspopup]': 'cardOnPress() ? "dialog" : null' },
})
export class CardHoverDirective implements EventListenerObject, OnDestroy {
  // Who it is, by one of these.
  readonly cardOrgProfileId = input<OrgProfileId>();
  readonly cardAccountId = input<string>();
  /** The other person in a chat. Chats of several people have no card. */
  readonly cardChatId = input<ChatId>();

  /** The session whose attendee this is: organisers can check the person in. */
  readonly cardOrgEventId = input<OrgEventId>();
  readonly cardOnPress = input(false, { transform: booleanAttribute });

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private timer?: ReturnType<typeof setTimeout>;
  private cards?: ProfileCardOverlayService;

  constructor() {
    // With Angular's own listeners, each move of the pointer would check the whole list.
    for (const type of ['pointerover', 'pointerleave', 'keyup', 'focusout', 'click']) this.element.addEventListener(type, this);
  }

  ngOnDestroy(): void {
    this.stop();
    this.cards?.close(this.host());
  }

  /** Called by the element's listeners. */
  handleEvent(event: Event): void {
    if (event.type === 'click') {
      clearTimeout(this.timer);
      if (this.cardOnPress()) void this.show('press');
      return;
    }
    const isWanted =
      event.type === 'keyup' ? (event as KeyboardEvent).key === 'Tab' : event.type === 'pointerover' && this.isOnPhoto(event);
    if (isWanted === !!this.timer || this.injector.get(DeviceDetectService).isPhone) return;
    this.stop();
    if (isWanted) this.timer = setTimeout(() => void this.show('open'), openingDelay);
  }

  private stop(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
  }

  private isOnPhoto(event: Event): boolean {
    return (event as PointerEvent).pointerType !== 'touch' && this.photo().contains(event.target as Node);
  }

  private host(): HTMLElement {
    return this.element.querySelector<HTMLElement>('button, a') ?? this.element;
  }

  private photo(): Element {
    return this.element.querySelector('mv-portrait, kiv-chat-lib-icon') ?? this.element;
  }

  private async show(how: 'open' | 'press'): Promise<void> {
    const { timer } = this;
    const person = this.cardOrgProfileId() ?? this.cardChatId() ?? accountOf(this.cardAccountId());
    if (!person) return;
    const { ProfileCardOverlayService } = await import('./profile-card-overlay.service');
    const hasLeft = how === 'open' && timer !== this.timer;
    if (hasLeft || !this.element.isConnected) return;
    this.cards = this.injector.get(ProfileCardOverlayService);
    const [host, photo, isOnPress] = [this.host(), this.photo(), this.cardOnPress()];
    this.cards[how]({ person, orgEventId: this.cardOrgEventId(), host, photo, isOnPress });
  }
}

function accountOf(accountId: string | undefined) {
  return accountId ? { accountId } : undefined;
}
