import { Directive, ElementRef, inject, Injector, input, OnDestroy } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import type { OrgEventId, OrgProfileId } from '@core/ids/org-ids';
import type { ProfileCardOverlayService } from './profile-card-overlay.service';

/** How long the pointer has to rest on a photo, or the keyboard's focus on its button, in milliseconds. */
const openingDelay = 400;

/**
 * Shows who a person is when the pointer rests on their photo. Put it on the link or button that contains the photo, whose press still does
 * what it did; the keyboard's focus there opens the card as well, and Tab leads into it:
 *
 * ```html
 * <button kivProfileOverlayLibCardHover [cardOrgProfileId]="row.orgProfileId" (click)="…"><mv-person [person]="row.person" /></button>
 * ```
 *
 * A photo that leads nowhere becomes a button for the card. On phones, this one opens the profile full screen:
 *
 * ```html
 * <button kivProfileOverlayLibCardHover #card="kivProfileCard" [cardAccountId]="sender.accountId" (click)="card.open()">…</button>
 * ```
 */
@Directive({ selector: '[kivProfileOverlayLibCardHover]', exportAs: 'kivProfileCard' })
export class CardHoverDirective implements OnDestroy {
  readonly cardAccountId = input<string>();
  /** Takes precedence over the account. */
  readonly cardOrgProfileId = input<OrgProfileId>();
  /** The session whose attendee this is: organisers can check the person in. */
  readonly cardOrgEventId = input<OrgEventId>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private timer?: ReturnType<typeof setTimeout>;
  private cards?: ProfileCardOverlayService;

  constructor() {
    // Angular's own listeners would check the whole list whenever the pointer moves over it.
    for (const type of ['pointerover', 'pointerleave', 'keyup', 'blur']) this.element.addEventListener(type, this);
  }

  ngOnDestroy(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
    this.cards?.close(this.element);
  }

  /** Opens the card at once and takes the focus there; on phones, the profile. */
  open(): void {
    clearTimeout(this.timer);
    void this.show(true);
  }

  /** Called by the element's listeners. */
  handleEvent(event: Event): void {
    const isWanted =
      event instanceof KeyboardEvent ? event.key === 'Tab' : event.type === 'pointerover' && this.isOnPhoto(event as PointerEvent);
    if (isWanted === !!this.timer || this.injector.get(DeviceDetectService).isPhone) return;
    clearTimeout(this.timer);
    this.timer = isWanted ? setTimeout(() => void this.show(false), openingDelay) : undefined;
  }

  private isOnPhoto({ pointerType, target }: PointerEvent): boolean {
    return pointerType !== 'touch' && this.photo().contains(target as Node);
  }

  private photo(): Element {
    return this.element.querySelector('mv-portrait, kiv-chat-lib-icon') ?? this.element;
  }

  private async show(isPressed: boolean): Promise<void> {
    const { timer } = this;
    const { ProfileCardOverlayService } = await import('./profile-card-overlay.service');
    if (!isPressed && timer !== this.timer) return; // the pointer has left meanwhile
    const person = this.cardOrgProfileId() ?? { accountId: this.cardAccountId() ?? '' };
    this.cards = this.injector.get(ProfileCardOverlayService);
    this.cards.open({ person, orgEventId: this.cardOrgEventId(), host: this.element, photo: this.photo(), takesFocus: isPressed });
  }
}
