/*
 * Shows the header bar of the phone layout in a range of settings, then a drawer and a long press.
 * The headers are plain data at module level, keyed by the caption of their sample; the component
 * turns them into a list that the template walks through. The drawer is opened and closed through
 * one signal, and the long press answers with a toast, so neither needs anything outside this page
 * but the toast service.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { HeaderBarComponent, type HeaderBarView } from '@navigation/mobile/header-bar.component';
import { LongPressDirective } from '@navigation/mobile/long-press.directive';
import * as buttons from '@navigation/mobile/mobile-header-button';
import { PortalDrawerComponent } from '@navigation/mobile/portal-drawer.component';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { SampleComponent } from './sample.component';

/**
 * One button object shared by the three headers that have a way back, so it must not be changed
 * for one of them.
 */
const back = buttons.goBackMobileHeaderButton();

/**
 * The key is both the caption on the page and the value the loop tracks by. String keys such as
 * these keep the order in which they are written, so the order here is the order on the page. The
 * names of the settings are checked against the type of the header's view, while the captions are
 * free text.
 */
const headers: Readonly<Record<string, HeaderBarView>> = {
  'The home of an event': {
    backgroundStyle: 'FIELD',
    network: { name: 'Sample Expo', canSwitch: true },
    rightButtons: [buttons.qrProfileMobileHeaderButton()],
    userPhoto: 'start/clara.svg',
  },
  'A list with a filter set, and its search open': {
    title: 'Programme',
    leftButtons: [back, buttons.filterMobileHeaderButton({ hasDot: true })],
    rightButtons: [buttons.searchMobileHeaderButton({ isActive: true }), buttons.favoriteMobileHeaderButton({ isActive: false })],
  },
  'The title stays in the middle': {
    title: 'Posts',
    rightButtons: [buttons.sortListMobileHeaderButton(), buttons.addMobileHeaderButton()],
  },
  'A long title': {
    title: 'Who owns the last hundred metres of a delivery?',
    leftButtons: [back],
    rightButtons: [buttons.qrLectureMobileHeaderButton(), buttons.favoriteMobileHeaderButton({ isActive: true })],
  },
  'A group, whose title can be pressed': {
    title: 'Night shift',
    subtitle: 'Amara is typing',
    photo: 'start/amara.svg',
    badge: 12,
    titleActionId: 'group',
    leftButtons: [back],
    rightButtons: [buttons.videoCallMobileHeaderButton({ disabled: true }), buttons.menuMobileHeaderButton()],
  },
  'Something new': {
    title: 'New group',
    svgIcon: { name: 'kiv-community' },
    leftButtons: [buttons.closeMobileHeaderButton()],
    rightButtons: [buttons.submitMobileHeaderButton('Create')],
  },
};

/**
 * The bars are limited to 390 pixels by the styles, so that a long title meets the width of a
 * phone even in a wide window.
 */
@Component({
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [HeaderBarComponent, LongPressDirective, MatButton, PortalDrawerComponent, SampleComponent],
  template: `
    @for (header of headers; track header.caption) {
      <mv-sample [caption]="header.caption"><mobile-lib-header-bar [view]="header.view" /></mv-sample>
    }

    <mv-sample caption="A drawer">
      <button matButton="outlined" type="button" (click)="isOpen.set(true)">Open the drawer</button>
      <mobile-lib-portal-drawer [isOpen]="isOpen()" (closed)="isOpen.set(false)"
        ><p class="content">Swipe to the left.</p></mobile-lib-portal-drawer
      >
    </mv-sample>

    <mv-sample caption="A long press; with a mouse, hold Shift">
      <p class="bubble" mobileLongPress (longPress)="toasts.simple('Pressed long')">Shall we meet at Forum B?</p>
    </mv-sample>
  `,
  styles: `
    mobile-lib-header-bar {
      max-width: 390px;
      border: 1px solid var(--mv-line);
    }

    .content {
      margin: var(--mv-4);
    }

    .bubble {
      width: fit-content;
      padding: var(--mv-3) var(--mv-4);
      border-radius: var(--mv-r-l);
      background: var(--mv-well);
      user-select: none;
    }
  `,
})
export class PhoneHeadersSection {
  protected readonly toasts = inject(ToastService);
  /**
   * The spread makes a new view for each header and leaves the data above as it is. The flag comes
   * after the spread, so it is true for each of them, even if an entry were to set it otherwise.
   * The list is built once per component, so the bars keep the same view objects between checks.
   */
  protected readonly headers = Object.entries(headers).map(([caption, view]) => ({ caption, view: { ...view, hasOwnHeading: true } }));
  /**
   * The drawer does not own this state: it reports that it was closed, and the template then sets
   * the signal back to false. Without that, a second press on the button would set true over true
   * and change nothing.
   */
  protected readonly isOpen = signal(false);
}
