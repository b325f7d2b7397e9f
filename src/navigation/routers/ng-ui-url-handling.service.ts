import { computed, effect, inject, Injectable, signal } from '@angular/core';
import {
  NavigationCancel,
  NavigationCancellationCode,
  NavigationEnd,
  NavigationError,
  NavigationStart,
  ResolveEnd,
  Router,
} from '@angular/router';
import { log } from '@core/log/logger';
import { type Transition, UIRouter } from '@uirouter/angular';
import type { RouteState } from '../states/route-state';
import { EMPTY_URL_ROUTER_STATE, isNgUrl, NgUiLocationStrategy } from './hash-location';

/** A state of the state router that shows nothing. */
export const EMPTY_STATE_ROUTER_STATE = 'empty-state-router-while-using-url-router';

/** Decides which router is visible: the one that last reached a screen. The other shows nothing meanwhile. */
@Injectable({ providedIn: 'root' })
export class NgUiUrlHandlingService {
  private readonly stateRouter = inject(UIRouter);
  private readonly urlRouter = inject(Router);
  private readonly location = inject(NgUiLocationStrategy);
  private readonly isNg = signal(false);
  private newestTransition = -1;
  private overtakenTransition = -1;

  readonly isNgRoute = this.isNg.asReadonly();
  readonly isUiRoute = computed(() => !this.isNg());

  constructor() {
    effect(() => log.debug(this.isNg() ? 'the URL router shows the page' : 'the state router shows the page'));
    const { transitionService, globals, urlService } = this.stateRouter;

    // A screen that took long to load must not replace one that the user has opened meanwhile.
    const afterLoading = { priority: -1 };
    transitionService.onCreate({}, (transition) => {
      this.newestTransition = transition.$id;
      // Only the address bar tells that the user has gone elsewhere: other transitions may still belong to the screen before.
      if (transition.options().source === 'url' && !transition.redirectedFrom()) this.urlRouter.currentNavigation()?.abort();
    });
    const isOvertaken = (transition: Transition) => transition.originalTransition().$id <= this.overtakenTransition;
    transitionService.onBefore({}, (transition) => !isOvertaken(transition), afterLoading);
    transitionService.onSuccess({}, (transition) => {
      if (isOvertaken(transition)) return;
      this.overtakenTransition = transition.originalTransition().$id;
      if (transition.to().name !== EMPTY_STATE_ROUTER_STATE) this.showStateRouter();
    });
    this.urlRouter.events.subscribe((event) => {
      if (event instanceof NavigationStart && event.navigationTrigger === 'popstate') this.overtakenTransition = this.newestTransition;
    });

    // After loading its code, the router starts a transition again, but from the screen that was open before. If another one has opened
    // meanwhile, that one would never be left, and its content would stay on the page.
    transitionService.onError({}, (transition) => {
      const latest = globals.successfulTransitions.peekTail();
      if (latest) transition.treeChanges().from = latest.treeChanges('to');
    });

    // Overlays close before the next screen is created, which may open its own.
    const isScreen = (state?: { name: string }) => state?.name !== EMPTY_STATE_ROUTER_STATE;
    const closeOverlays = (it: Transition) => void (it.options().custom.keepsOverlays || this.location.announceScreenChange());
    transitionService.onSuccess({ to: isScreen }, closeOverlays, { priority: 1 });
    this.urlRouter.events.subscribe((event) => {
      if (event instanceof ResolveEnd && event.url !== `/${EMPTY_URL_ROUTER_STATE}`) this.location.announceScreenChange();
    });

    // Replaces the history entry of a redirecting state: otherwise the back button would return to it and redirect again.
    transitionService.onBefore({}, (transition) => {
      const options = transition.options();
      if (this.isPassage() && options.location) options.location = 'replace';
    });
    this.urlRouter.events.subscribe((event) => {
      if (event instanceof NavigationStart && this.isPassage()) this.urlRouter.currentNavigation()!.extras.replaceUrl = true;
    });

    this.urlRouter.events.subscribe((event) => {
      if (event instanceof NavigationEnd && event.url !== `/${EMPTY_URL_ROUTER_STATE}`) this.showUrlRouter();
      const isRefused = event instanceof NavigationCancel && event.code === NavigationCancellationCode.GuardRejected;
      // If the page's first URL matches no route, the state router chooses a screen. One that is replaced by another has not failed.
      if ((isRefused || event instanceof NavigationError) && !globals.current.name) urlService.sync();
    });
  }

  /** Shows a screen of the URL router and leaves the address bar as it is. */
  gotoNgUrl(url: string): Promise<boolean> {
    if (!isNgUrl(url)) throw new Error('not an address of the URL router');
    return this.urlRouter.navigateByUrl(url, { skipLocationChange: true });
  }

  /**
   * Whether the state router is in a state without a place in the menus, such as the one that chooses the first screen, or the onboarding.
   */
  isPassage(): boolean {
    const { name, mivora } = this.stateRouter.globals.current as { name?: string; mivora?: RouteState };
    return !mivora && name !== EMPTY_STATE_ROUTER_STATE;
  }

  private showStateRouter(): void {
    this.isNg.set(false);
    void this.urlRouter.navigateByUrl(EMPTY_URL_ROUTER_STATE, { skipLocationChange: true });
  }

  private showUrlRouter(): void {
    this.isNg.set(true);
    this.overtakenTransition = this.newestTransition;
    // When a transition is aborted, the state router writes back the URL it read last.
    this.stateRouter.urlRouter.update(true);
    void this.stateRouter.stateService.go(EMPTY_STATE_ROUTER_STATE, {}, { location: false });
  }
}
