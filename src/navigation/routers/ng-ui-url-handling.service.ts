import { computed, inject, Injectable, signal } from '@angular/core';
import { NavigationCancel, NavigationCancellationCode, NavigationEnd, NavigationError, Router } from '@angular/router';
import { UIRouter } from '@uirouter/angular';
import { EMPTY_URL_ROUTER_STATE, isNgUrl } from './url-router-location';

/** A state of the state router that shows nothing. */
export const EMPTY_STATE_ROUTER_STATE = 'empty-state-router-while-using-url-router';

/** Decides which router owns the page: the one that last reached a screen. The other shows nothing meanwhile. */
@Injectable({ providedIn: 'root' })
export class NgUiUrlHandlingService {
  private readonly stateRouter = inject(UIRouter);
  private readonly urlRouter = inject(Router);
  private readonly isNg = signal(isNgUrl(this.stateRouter.urlService.path()));

  readonly isNgRoute = this.isNg.asReadonly();
  readonly isUiRoute = computed(() => !this.isNg());

  constructor() {
    this.urlRouter.events.subscribe((event) => {
      if (event instanceof NavigationEnd && event.url !== `/${EMPTY_URL_ROUTER_STATE}`) this.showUrlRouter();
      if (event instanceof NavigationError || (event instanceof NavigationCancel && !isReplaced(event))) this.afterFailure();
    });
    this.stateRouter.transitionService.onSuccess({ to: (state) => state?.name !== EMPTY_STATE_ROUTER_STATE }, () => this.showStateRouter());
  }

  /** Shows a screen of the URL router under the present address. */
  gotoNgUrl(url: string): Promise<boolean> {
    if (!isNgUrl(url)) throw new Error('not an address of the URL router');
    return this.urlRouter.navigateByUrl(url, { skipLocationChange: true });
  }

  private showUrlRouter(): void {
    this.isNg.set(true);
    // The state router restores the address it knows when a transition is aborted, so it has to know this one.
    this.stateRouter.urlRouter.update(true);
    void this.stateRouter.stateService.go(EMPTY_STATE_ROUTER_STATE, {}, { location: false });
  }

  private showStateRouter(): void {
    this.isNg.set(false);
    void this.urlRouter.navigateByUrl(EMPTY_URL_ROUTER_STATE, { skipLocationChange: true });
  }

  private afterFailure(): void {
    if (this.isNg() && this.urlRouter.url === '/') {
      // The page's first address led nowhere.
      this.isNg.set(false);
      this.stateRouter.urlService.sync();
    }
  }
}

function isReplaced({ code }: NavigationCancel): boolean {
  return code === NavigationCancellationCode.Redirect || code === NavigationCancellationCode.SupersededByNewNavigation;
}
