import { Injectable } from '@angular/core';
import type { icons } from '@ui-kit/icons/icons';
import { BehaviorSubject, type Observable, Subject } from 'rxjs';
import type { MobileHeaderButton, MobileHeaderButtonId } from './mobile-header-button';

export interface MobileHeaderConfig {
  /** If false, the header is hidden and only the space for the status bar remains. */
  readonly isShown?: boolean;
  readonly showGoBackButton?: boolean;
  /** If false, the screen handles the back button itself. */
  readonly handleGoBackButton?: boolean;
  readonly showUserProfileButton?: boolean;
  /** Shows the current event instead of the title, as a button that opens the network switcher. */
  readonly showNetworkSwitcher?: boolean;
  /** Defaults to the screen's name. It is the screen's only `h1`, even if the network switcher hides it, so begin content with `h2`. */
  readonly title?: string;
  /** The screen has its own `h1`, so the title is not rendered as one. */
  readonly hasOwnHeading?: boolean;
  readonly subtitle?: string;
  /** The URL of a picture before the title. */
  readonly photo?: string;
  /** Shown on the photo: the URL of a small picture, or a number. */
  readonly badge?: string | number;
  /** Before the title, on a disc of this colour. */
  readonly svgIcon?: { readonly name: keyof typeof icons; readonly backgroundColor?: string };
  /** Makes the title a button. Its `TITLE_CLICK` event carries this id. */
  readonly titleActionId?: string;
  readonly leftButtons?: readonly MobileHeaderButton[];
  readonly rightButtons?: readonly MobileHeaderButton[];
  /** Uses the event's colour as the background, instead of the surface colour. */
  readonly backgroundStyle?: 'FIELD';
}

export interface MobileHeaderEvent {
  readonly type: MobileHeaderButtonId | 'TITLE_CLICK';
  readonly button?: MobileHeaderButton;
  readonly titleActionId?: string;
  /** The pressed element, as the anchor for a menu. */
  readonly htmlElement: HTMLElement;
}

/**
 * Connects `showMobileHeader`, by which a screen describes its header, with the frame that draws it. Each new screen starts with the
 * tab bar and a plain header, whatever the previous screen set. The frame keeps the safe areas free.
 */
@Injectable({ providedIn: 'root' })
export class MobileFacade {
  private readonly header = new BehaviorSubject<MobileHeaderConfig | undefined>(undefined);
  private readonly footer = new BehaviorSubject({ isShown: true });
  private readonly clicks = new Subject<MobileHeaderEvent>();
  private readonly answers = new Set<(event: MobileHeaderEvent) => boolean>();

  /** Undefined until the screen has described its header. */
  readonly headerConfig: Observable<MobileHeaderConfig | undefined> = this.header;
  readonly footerState: Observable<{ readonly isShown: boolean }> = this.footer;

  /** Takes effect at once. Screens should ignore events that they do not know. */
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

  /** Called by the header only, before a screen is created. */
  reset(): void {
    this.header.next(undefined);
    this.showFooter(true);
  }

  /** `answer` returns whether the screen does something itself. Returns a function that ends it. */
  onPress(answer: (event: MobileHeaderEvent) => boolean): () => void {
    this.answers.add(answer);
    return () => this.answers.delete(answer);
  }

  /** Called by the header only. Returns whether a screen has answered. */
  reportClick(event: MobileHeaderEvent): boolean {
    this.clicks.next(event);
    return [...this.answers].filter((answer) => answer(event)).length > 0;
  }
}
