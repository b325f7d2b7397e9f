import { inject, Injectable } from '@angular/core';
import { UIRouter } from '@uirouter/angular';
import { Observable, type Subscription } from 'rxjs';

/** Counts the subscriptions that are not closed yet, of all that begin after it was created. */
@Injectable({ providedIn: 'root' })
export class SubscriptionCounter {
  running = 0;
  /** By the name of a screen: the count at the end of each visit. */
  readonly visits = new Map<string, readonly number[]>();

  constructor() {
    const { prototype } = Observable;
    const subscribe = prototype.subscribe as (...args: unknown[]) => Subscription;
    const count = (change: 1 | -1) => (this.running += change);
    prototype.subscribe = function (this: Observable<unknown>, ...args: unknown[]) {
      const subscription = subscribe.apply(this, args);
      count(1);
      subscription.add(() => count(-1));
      return subscription;
    };
    inject(UIRouter).transitionService.onStart({}, (transition) => {
      const name = transition.from().name ?? '';
      this.visits.set(name, [...(this.visits.get(name) ?? []), this.running]);
    });
  }
}
