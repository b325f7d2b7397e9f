import { Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { SECOND } from '../time/time-units';

/** One or two can get lost by chance. */
const MOST_LOST = 2;
/** A read that fails is sent again at least every minute. */
const LONGEST_PAUSE = 70 * SECOND;

/**
 * Knows calls that get no answer again and again, while others do. Then it is not the connection: an ad blocker drops them, which the page is not
 * told, or a company's network.
 */
@Injectable({ providedIn: 'root' })
export class StoppedCallsService {
  /** By its address: how often a call got no answer while others did, and whether others did since the last time. */
  private readonly lost = new Map<string, { readonly count: number; readonly time: number; readonly isKnown: boolean }>();

  /** When the backend has last failed to carry out a call, by its address. */
  private readonly broken = new Map<string, number>();

  /** Whether there is such a call at the moment, and nothing else fails, for which nobody should blame an ad blocker. */
  readonly areStopped = new BehaviorSubject(false);

  /** Whether it is known that this call gets no answer. It then says nothing of the connection. */
  isStopped(address: string): boolean {
    return (this.lost.get(address)?.count ?? 0) > MOST_LOST;
  }

  /** To be called after each call. */
  ended(address: string, isAnswered: boolean, isBroken = false): void {
    const time = performance.now();
    if (isBroken) this.broken.set(address, time);
    else this.broken.delete(address);
    if (isAnswered) {
      this.lost.delete(address);
      for (const [other, it] of this.lost) if (!it.isKnown) this.lost.set(other, { ...it, count: it.count + 1, isKnown: true });
    } else {
      this.lost.set(address, { count: this.lost.get(address)?.count ?? 0, time, isKnown: false });
    }
    const areStopped =
      [...this.lost.values()].some((it) => it.count > MOST_LOST && time - it.time < LONGEST_PAUSE) &&
      ![...this.broken.values()].some((it) => time - it < LONGEST_PAUSE);
    if (areStopped !== this.areStopped.value) this.areStopped.next(areStopped);
  }
}
