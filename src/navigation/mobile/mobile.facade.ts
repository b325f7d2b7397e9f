import { Injectable } from '@angular/core';
import { BehaviorSubject, Observable, Subject } from 'rxjs';
import type { MobileHeaderButton, MobileHeaderButtonId } from './mobile-header-button';

export interface MobileHeaderConfig {
  readonly isShown?: boolean;
  readonly showGoBackButton?: boolean;
  /** False leaves it to the screen where that button leads. */
  readonly handleGoBackButton?: boolean;
  readonly showUserProfileButton?: boolean;
  /** The current event stands in the place of the title, and leads to the others. */
  readonly showNetworkSwitcher?: boolean;
  readonly title?: string;
  readonly subtitle?: string;
  readonly leftButtons?: readonly MobileHeaderButton[];
  readonly rightButtons?: readonly MobileHeaderButton[];
  /** On the event's colour, instead of on a sheet. */
  readonly backgroundStyle?: 'FIELD';
}

export interface MobileHeaderEvent {
  readonly type: MobileHeaderButtonId | 'TITLE_CLICK';
  readonly button?: MobileHeaderButton;
  /** What was pressed, for a menu to open beside it. */
  readonly htmlElement: HTMLElement;
}

/** Screens of phones do not draw their header: they describe it here, and hear which of its buttons is pressed. */
@Injectable({ providedIn: 'root' })
export class MobileFacade {
  private readonly header = new BehaviorSubject<MobileHeaderConfig>({});
  private readonly footer = new BehaviorSubject({ isShown: true });
  private readonly clicks = new Subject<MobileHeaderEvent>();

  readonly headerConfig: Observable<MobileHeaderConfig> = this.header;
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

  /** For the header itself. */
  reportClick(event: MobileHeaderEvent): void {
    this.clicks.next(event);
  }
}
