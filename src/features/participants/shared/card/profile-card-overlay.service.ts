import { Dialog } from '@angular/cdk/dialog';
import { hasModifierKey } from '@angular/cdk/keycodes';
import {
  createFlexibleConnectedPositionStrategy,
  createOverlayRef,
  createRepositionScrollStrategy,
  type OverlayRef,
  STANDARD_DROPDOWN_BELOW_POSITIONS,
} from '@angular/cdk/overlay';
import { ComponentPortal } from '@angular/cdk/portal';
import { inject, Injectable, Injector, inputBinding, outputBinding } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { ChatId, ChatType } from '@core/ids/chat-id';
import type { OrgEventId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { contentSize } from '@ui-kit/layout/content-size';
import { distinctUntilChanged, EMPTY, filter, fromEvent, map, merge, switchMap, takeUntil, tap, timer } from 'rxjs';
import { ProfileCardComponent } from './profile-card.component';
import type { ProfileCardParams, ProfileCardPerson } from './profile-card.view-model';
import { ProfileScreenComponent } from './profile-screen.component';

export interface ProfileCardRequest {
  /** Or the other person in a chat. */
  readonly person: ProfileCardPerson | ChatId;
  /** The session whose attendee this is: organisers can check the person in. */
  readonly orgEventId?: OrgEventId;
  /** The link or button that contains the photo. */
  readonly host: HTMLElement;
  readonly photo: Element;
  /** A press of the host opens the card, and does nothing else. */
  readonly isOnPress: boolean;
}

/** Enough to cross the gap between photo and card, in milliseconds. */
const closingDelay = 200;

/** Shows the card of a person beside their photo, one at a time. */
@Injectable({ providedIn: 'root' })
export class ProfileCardOverlayService {
  private readonly injector = inject(Injector);
  private readonly device = inject(DeviceDetectService);
  private readonly login = inject(LoginService);
  private readonly dialog = inject(Dialog);
  private current?: { readonly host: HTMLElement; readonly overlay: OverlayRef };

  /** What a press of a photo does: the card takes the focus. On a phone, the profile opens full screen. */
  press(request: ProfileCardRequest): void {
    const params = this.paramsOf(request);
    if (params && this.device.isPhone) return this.openScreen(params);
    this.open(request);
    (this.current?.overlay.overlayElement.firstElementChild as HTMLElement | null)?.focus();
  }

  open(request: ProfileCardRequest): void {
    const { host } = request;
    const params = this.paramsOf(request);
    if (!params || this.current?.host === host) return;
    this.current?.overlay.dispose();
    const overlay = this.openCard(params, request);
    this.current = { host, overlay };
    overlay.detachments().subscribe(() => {
      if (this.current?.overlay === overlay) this.current = undefined;
    });
  }

  /** Does nothing if the open card belongs to another photo. */
  close(host: HTMLElement): void {
    if (this.current?.host === host) this.current.overlay.dispose();
  }

  private openScreen(data: ProfileCardParams): void {
    this.dialog.open<void, ProfileCardParams>(ProfileScreenComponent, {
      data,
      ariaModal: true,
      ariaLabelledBy: 'profile-screen-title',
      autoFocus: 'dialog',
      width: '100vw',
      height: '100dvh',
    });
  }

  /** Undefined for chats that have no other person. */
  private paramsOf({ person, orgEventId }: ProfileCardRequest): ProfileCardParams | undefined {
    if (!(person instanceof ChatId)) return { person, orgEventId };
    if (person.chatType === ChatType.PROFILE) return { person: { profileId: person.remoteProfileId(this.login.profileId() ?? '') } };
    const own = this.login.accountId() ?? '';
    const accountId = person.chatType === ChatType.PAIR ? person.remoteId(own) : own;
    return accountId === own ? undefined : { person: { accountId } };
  }

  private openCard(params: ProfileCardParams, { host, photo, isOnPress }: ProfileCardRequest): OverlayRef {
    const position = createFlexibleConnectedPositionStrategy(this.injector, photo)
      .withPositions(STANDARD_DROPDOWN_BELOW_POSITIONS)
      .withFlexibleDimensions(false)
      .withPush()
      .withViewportMargin(8);
    // Inside the popup that shows the photo, so that the popup does not take the pointer for gone.
    const popup = host.closest('.cdk-overlay-pane');
    if (popup) position.withPopoverLocation({ type: 'parent', element: popup });
    const overlay = createOverlayRef(this.injector, {
      positionStrategy: position,
      scrollStrategy: createRepositionScrollStrategy(this.injector),
      disposeOnNavigation: true,
    });
    const card = overlay.overlayElement;
    card.classList.toggle('mv-hovered', !isOnPress);
    const close = () => {
      const hasFocus = card.contains(document.activeElement);
      overlay.dispose();
      if (hasFocus) host.focus();
    };
    const bindings = [inputBinding('params', () => params), outputBinding('left', close)];
    overlay.attach(new ComponentPortal(ProfileCardComponent, null, null, null, bindings));

    const closed = overlay.detachments();
    contentSize(card)
      .pipe(takeUntil(closed))
      .subscribe(() => overlay.updatePosition());
    merge(fromEvent<KeyboardEvent>(host, 'keydown'), fromEvent<KeyboardEvent>(card, 'keydown'))
      .pipe(takeUntil(closed))
      .subscribe((event) => {
        if (event.key === 'Tab') moveFocus(event, host, card, close);
      });

    const isIn = (event: Event, ...elements: readonly Element[]) => elements.some((it) => it.contains(event.target as Node));
    merge(
      overlay.keydownEvents().pipe(
        filter((event) => event.key === 'Escape' && !hasModifierKey(event)),
        tap((event) => event.preventDefault()),
      ),
      overlay.outsidePointerEvents().pipe(filter((event) => !isOnPress || !isIn(event, host))),
      fromEvent(document, 'focusin').pipe(filter((event) => !isIn(event, host, card))),
      fromEvent(document, 'pointerover').pipe(
        map((event) => isIn(event, photo, card)),
        distinctUntilChanged(),
        switchMap((isOnCard) => (isOnCard ? EMPTY : timer(closingDelay))),
        filter(() => !card.querySelector(':focus-visible')),
      ),
    )
      .pipe(takeUntil(closed))
      .subscribe(close);
    return overlay;
  }
}

/** The card's buttons follow its host in the order of the Tab key. */
function moveFocus(event: KeyboardEvent, host: HTMLElement, card: HTMLElement, close: () => void): void {
  const buttons = [...card.querySelectorAll<HTMLElement>('button:enabled')];
  const index = buttons.indexOf(event.target as HTMLElement);
  if (host.contains(event.target as Node)) {
    if (event.shiftKey || !buttons.length) return;
    event.preventDefault();
    buttons[0]!.focus();
  } else if (event.shiftKey && index <= 0) {
    event.preventDefault();
    host.focus();
  } else if (!event.shiftKey && index === buttons.length - 1) {
    close(); // The browser goes on from the host.
  }
}
