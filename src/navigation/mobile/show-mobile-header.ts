import { computed, DestroyRef, effect, inject, untracked } from '@angular/core';
import type { MobileHeaderButton } from './mobile-header-button';
import { MobileFacade, type MobileHeaderConfig, type MobileHeaderEvent } from './mobile.facade';

type Buttons<E> = readonly (MobileHeaderButton & { readonly event?: E })[];

/** The header of a screen on a phone, as part of its view. Its title is the `h1`. `E` is the screen's own event. */
export interface MobileHeader<E = never> extends Omit<MobileHeaderConfig, 'handleGoBackButton' | 'titleActionId'> {
  readonly leftButtons?: Buttons<E>;
  readonly rightButtons?: Buttons<E>;
  /** The back button emits this instead of going back. */
  readonly backEvent?: E;
  /** Makes the title a button that emits this. */
  readonly titleEvent?: E;
  readonly hidesTabBar?: boolean;
}

/**
 * Hands a screen's header to the frame of the phone, and the event of a pressed button to `handle`. On a desktop it has no effect. Filters go into
 * a `mobile-lib-portal-drawer`, which a button of the header opens.
 * Called in the constructor of the screen's component:
 *
 *     showMobileHeader(() => this.view().header, (event) => this.viewModel.handle(event));
 */
export function showMobileHeader<E>(read: () => MobileHeader<E> | undefined, handle?: (event: E) => void): void {
  const frame = inject(MobileFacade);
  const header = computed(read);
  // At once too, or the frame would draw its plain header first and replace buttons that both screens have.
  describe(frame, untracked(header));
  effect(() => {
    const current = header();
    untracked(() => describe(frame, current));
  });
  const stop = frame.onPress(({ type }) => {
    const event = eventOf(header() ?? {}, type);
    if (event) handle?.(event);
    return !!event;
  });
  inject(DestroyRef).onDestroy(stop);
}

function describe<E>(frame: MobileFacade, header?: MobileHeader<E>): void {
  if (!header) return;
  const { backEvent, titleEvent, hidesTabBar, ...config } = header;
  frame.setLayout({ ...config, handleGoBackButton: !backEvent, titleActionId: titleEvent ? 'title' : undefined }, !hidesTabBar);
}

function eventOf<E>(header: MobileHeader<E>, type: MobileHeaderEvent['type']): E | undefined {
  const { backEvent, titleEvent, leftButtons = [], rightButtons = [] } = header;
  if (type === 'TITLE_CLICK') return titleEvent;
  if (type === 'goBack' && backEvent) return backEvent;
  return [...leftButtons, ...rightButtons].find(({ id }) => id === type)?.event;
}
