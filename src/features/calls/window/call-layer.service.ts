import { FocusTrapFactory } from '@angular/cdk/a11y';
import { createOverlayRef, OverlayKeyboardDispatcher, type OverlayRef } from '@angular/cdk/overlay';
import { ComponentPortal, type ComponentType } from '@angular/cdk/portal';
import { inject, Injectable, Injector, signal } from '@angular/core';
import { OpenOverlays } from '@ui-kit/dialogs/open-overlays';

const ANCHOR = '.cdk-focus-trap-anchor';

/**
 * Keeps the call's window above the dialogs, sheets and drawers that are open over the page, so that the user can always mute and leave.
 * Menus lie above it, and so does all that opens from the large window. It moves in the browser's top layer, not in the page, where the
 * meeting's frame would load anew.
 */
@Injectable({ providedIn: 'root' })
export class CallLayer {
  private readonly dispatcher = inject(OverlayKeyboardDispatcher);
  private readonly traps = inject(FocusTrapFactory);
  private readonly overlay = createOverlayRef(inject(Injector));
  private readonly overlays = inject(OpenOverlays).attached;
  private size?: 'SMALL' | 'LARGE';

  /** What the small window lies over, if it is more than the page. */
  readonly cover = signal<HTMLElement | undefined>(undefined);

  /** To be called once. */
  open(window: ComponentType<unknown>): void {
    const { location } = this.overlay.attach(new ComponentPortal(window));
    const trap = this.traps.create(location.nativeElement as HTMLElement);
    this.overlays.subscribe(() => {
      this.keepUp();
      trap.enabled = !!this.cover();
    });
    document.addEventListener('focus', (event) => this.passFocus(event), { capture: true });
    document.addEventListener('fullscreenchange', () => {
      if (!this.overlay.overlayElement.contains(document.fullscreenElement)) this.raise();
    });
  }

  /** Undefined while there is no call. Keys reach the large window before anything below it. */
  setSize(size: 'SMALL' | 'LARGE' | undefined): void {
    this.size = size;
    this.raise();
  }

  keydownEvents() {
    return this.overlay.keydownEvents();
  }

  /** A large window keeps the keyboard and screen readers out of what it hides. */
  setInert(isInert: boolean): void {
    const page = document.querySelectorAll<HTMLElement>('kiv-mivora-app, kiv-chat-lib-chat-window-collection');
    const others = this.overlays.value
      .filter((it) => it !== this.overlay)
      .flatMap(({ hostElement, backdropElement }) => (backdropElement ? [backdropElement, hostElement] : [hostElement]));
    for (const element of [...page, ...others]) element.inert = isInert;
    for (const element of others) element.style.zIndex = isInert ? '0' : ''; // for browsers without a top layer
  }

  private keepUp(): void {
    const cover = this.size === 'SMALL' ? this.overlays.value.filter(isCover).at(-1) : undefined;
    if (cover && this.overlays.value.indexOf(cover) > this.overlays.value.indexOf(this.overlay)) this.raise();
    this.overlay.overlayElement.style.zIndex = cover ? '1001' : ''; // for browsers without a top layer
    this.cover.set(cover?.overlayElement);
  }

  private raise(): void {
    const { hostElement: host } = this.overlay;
    // `keepUp` does without them.
    /* eslint-disable no-restricted-properties */
    if (this.size && host.popover) {
      host.hidePopover();
      host.showPopover();
    }
    /* eslint-enable no-restricted-properties */
    this.dispatcher.add(this.overlay);
  }

  /** The Tab key goes round in a dialog. Now it goes on into the window, and from there back. */
  private passFocus(event: FocusEvent): void {
    const [anchor, cover, window] = [event.target as Element, this.cover(), this.overlay.overlayElement];
    if (!cover || !(anchor instanceof Element) || !anchor.matches(ANCHOR)) return;
    const next = window.contains(anchor) ? cover : cover.contains(anchor) ? window : undefined;
    const place = next?.querySelector(ANCHOR)?.nextElementSibling as HTMLElement | undefined;
    if (!place) return;
    event.stopImmediatePropagation();
    const trap = this.traps.create(place, true);
    if (anchor.nextElementSibling) trap.focusLastTabbableElement();
    else trap.focusFirstTabbableElement();
  }
}

/** Whether it keeps the user from the page. */
function isCover(overlay: OverlayRef): boolean {
  const { hasBackdrop, backdropClass } = overlay.getConfig();
  const isDialog = overlay.overlayElement.matches('.mat-mdc-dialog-panel');
  return !!hasBackdrop && (isDialog || !`${backdropClass}`.includes('transparent'));
}
