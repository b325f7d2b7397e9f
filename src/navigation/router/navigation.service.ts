import { PlatformLocation } from '@angular/common';
import { inject, Injectable, signal } from '@angular/core';
import { Rejection, type Transition, UIRouter } from '@uirouter/angular';
import { isPassage, isPlain } from '../states/state-declaration';
import { ScreenLocationStrategy } from './page-location';

/** The rules for every change of the screen. */
@Injectable({ providedIn: 'root' })
export class NavigationService {
  private readonly isPlainShown = signal(false);
  private latestShown = -1;

  /** The screen has neither header nor menus: the sign-in, the ticket shop, the forms of exhibitors. */
  readonly isPlain = this.isPlainShown.asReadonly();

  constructor() {
    const { transitionService, stateService, globals } = inject(UIRouter);
    const location = inject(ScreenLocationStrategy);
    const page = inject(PlatformLocation);

    // Were it refused, the router would write the address of the screen that still shows over that of the next one.
    const giveWay = () => {
      throw Rejection.superseded();
    };

    const isFromAddress = (it: Transition) => it.originalTransition().options().source === 'url';

    // After loading the code of a screen, the router reads the address again. If that has changed meanwhile, or a secret was taken out of it,
    // whoever did so has opened another screen already.
    const beforeLoading = { priority: 0.5 };
    transitionService.onBefore(
      { entering: (state) => !!state?.lazyLoad },
      async (transition) => {
        const address = location.path();
        const unloaded = transition.entering().filter(({ lazyLoad }) => lazyLoad);
        await Promise.all(unloaded.map((state) => stateService.lazyLoad(state, transition)));
        if (isFromAddress(transition) && location.path() !== address) giveWay();
      },
      beforeLoading,
    );

    // Who leaves the address of a screen that is just opening, for the one that still shows, stays there: to the router, that is no change.
    const addresses = new WeakMap<Transition, string>();
    transitionService.onCreate({}, (transition) => void addresses.set(transition, location.path()));
    transitionService.onFinish(
      {},
      (transition) => (isFromAddress(transition) && location.path() !== addresses.get(transition) ? giveWay() : undefined),
      { priority: -1 }, // once its views are loaded
    );

    // A link to the screen that is just opening, as after Back, changes nothing. The router would write the address of the screen that still
    // shows, and so end what opens. Who instead chooses the screen that still shows can then choose the other one again.
    const beforeIgnoring = { priority: -9998 };
    const placeOf = (it: Transition) => stateService.href(it.to(), it.params());
    transitionService.onBefore(
      {},
      (transition) => {
        const pending = globals.transition;
        if (!pending || !transition.ignored()) return;
        if (placeOf(pending) !== placeOf(transition)) {
          pending.abort();
          Object.assign(globals, { transition: null });
        } else if (isFromAddress(pending) || isFromAddress(transition)) giveWay();
      },
      beforeIgnoring,
    );

    // A screen that took long to load must not replace one that the user has opened meanwhile.
    const afterLoading = { priority: -1 };
    const opened = (transition: Transition) => transition.originalTransition().$id;
    transitionService.onBefore({}, (transition) => (opened(transition) > this.latestShown ? undefined : giveWay()), afterLoading);
    transitionService.onSuccess({}, (transition) => {
      this.latestShown = Math.max(this.latestShown, opened(transition));
      this.isPlainShown.set(isPlain(transition.$to()));
    });

    // Another site may have led back here with a secret in front of the "#", as after a payment. Writing the address removes it.
    transitionService.onSuccess({}, (transition) => {
      if (page.search && isPlain(transition.$to())) location.replaceState(location.getState(), '', location.path(), '');
    });

    // After loading its code, the router starts a transition again, but from the screen that was open before. If another one has opened
    // meanwhile, that one would never be left, and its content would stay on the page.
    transitionService.onError({}, (transition) => {
      const latest = globals.successfulTransitions.peekTail();
      if (latest) transition.treeChanges().from = latest.treeChanges('to');
    });

    // Overlays close before the next screen is created, which may open its own.
    const closeOverlays = (it: Transition) => void (it.options().custom.keepsOverlays || location.announceScreenChange());
    transitionService.onSuccess({}, closeOverlays, { priority: 1 });

    // Replaces the history entry of a redirecting state: otherwise the back button would return to it and redirect again.
    transitionService.onBefore({}, (transition) => {
      const options = transition.options();
      if (options.location && isPassage(globals.$current)) options.location = 'replace';
    });
  }
}
