import { Injectable } from '@angular/core';
import type { icons } from '@ui-kit/icons/icons';
import { BehaviorSubject, Observable, Subject } from 'rxjs';
import type { MobileHeaderButton, MobileHeaderButtonId } from './mobile-header-button';

export interface MobileHeaderConfig {
  /** False leaves nothing of the header but the room for the status bar. */
  readonly isShown?: boolean;
  readonly showGoBackButton?: boolean;
  /** False leaves it to the screen where that button leads. */
  readonly handleGoBackButton?: boolean;
  readonly showUserProfileButton?: boolean;
  /** The current event stands in the place of the title, and leads to the others. */
  readonly showNetworkSwitcher?: boolean;
  /** The name of the screen, unless given. It is the screen's one `h1`, also where the network switcher hides it: begin with `h2`. */
  readonly title?: string;
  /** The screen brings an `h1` along, so that the title is none. */
  readonly hasOwnHeading?: boolean;
  readonly subtitle?: string;
  /** The address of a picture before the title. */
  readonly photo?: string;
  /** On the photo: the address of a small picture, or a number. */
  readonly badge?: string | number;
  /** Before the title, on a disc of this colour. */
  readonly svgIcon?: { readonly name: keyof typeof icons; readonly backgroundColor?: string };
  /** Makes the title a button. Its `TITLE_CLICK` hands this back. */
  readonly titleActionId?: string;
  readonly leftButtons?: readonly MobileHeaderButton[];
  readonly rightButtons?: readonly MobileHeaderButton[];
  /** On the event's colour, instead of on a sheet. */
  readonly backgroundStyle?: 'FIELD';
}

export interface MobileHeaderEvent {
  readonly type: MobileHeaderButtonId | 'TITLE_CLICK';
  readonly button?: MobileHeaderButton;
  readonly titleActionId?: string;
  /** What was pressed, for a menu to open beside it. */
  readonly htmlElement: HTMLElement;
}

/**
 * Connects `MobileHeaderDirective`, by which a screen describes its header, with the frame that draws it. Every screen begins
 * with the tab bar and a plain header of its own, whatever the one before has asked for. The frame keeps the safe areas free.
 */
@Injectable({ providedIn: 'root' })
export class MobileFacade {
  private readonly header = new BehaviorSubject<MobileHeaderConfig | undefined>(undefined);
  private readonly footer = new BehaviorSubject({ isShown: true });
  private readonly clicks = new Subject<MobileHeaderEvent>();

  /** Nothing until the screen has described its header. */
  readonly headerConfig: Observable<MobileHeaderConfig | undefined> = this.header;
  readonly footerState: Observable<{ readonly isShown: boolean }> = this.footer;
  readonly headerButtonClick: Observable<MobileHeaderEvent> = this.clicks;

  /** Takes effect at once. A screen passes over the events that it does not know. */
  setLayout(config: MobileHeaderConfig, showFooter = true): Observable<MobileHeaderEvent> {
    this.setHeaderConfig(config);
    this.showFooter(showFooter);
    return this.clicks;
  }

  setHeaderConfig(config: MobileHeaderConfig): void {
    this.header.next(config);
  }

  showFooter(isShown: boolean): void {
    this.footer.next({ isShown });
  }

  /** For the header itself, before a screen is made. */
  reset(): void {
    this.header.next(undefined);
    this.showFooter(true);
  }

  /** For the header itself. */
  reportClick(event: MobileHeaderEvent): void {
    this.clicks.next(event);
  }
}
