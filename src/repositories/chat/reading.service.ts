import { inject, Injectable } from '@angular/core';
import { OnlineFacade } from '@core/requests/online.facade';
import { MINUTE, SECOND } from '@core/time/time-units';
import { ignoreElements, merge, type Observable, startWith, Subject, type Subscription, tap, timer } from 'rxjs';

/** Decides when chats are read again: after an outage, and some time after a read that got no answer. */
@Injectable({ providedIn: 'root' })
export class ReadingService {
  /** Counts the connections. What was read in an older one may have changed unseen. */
  connection = 1;

  /** Emits when everybody who misses something can read it. */
  readonly checks = new Subject<void>();
  private pause = SECOND;
  private rest?: Subscription;

  constructor() {
    inject(OnlineFacade).connectedAt.subscribe(() => {
      this.connection++;
      this.endRest();
    });
  }

  /** Whoever got no answer waits until the backend answers again, at most a minute. What has not failed is read at once. */
  get isResting(): boolean {
    return !!this.rest;
  }

  /** The stream; while somebody listens to it, `readMissing` is called whenever something can be missing. */
  whileHeard<T>(stream: Observable<T>, readMissing: () => void): Observable<T> {
    return merge(stream, this.checks.pipe(startWith(undefined), tap(readMissing), ignoreElements()));
  }

  /** To be called after each read. */
  ended(isAnswered: boolean): void {
    if (isAnswered) {
      this.pause = SECOND;
      if (this.rest) this.endRest();
    } else if (!this.rest) {
      this.rest = timer(this.pause).subscribe(() => this.endRest());
      this.pause = Math.min(2 * this.pause, MINUTE);
    }
  }

  /** Lets everybody read what is missing now. */
  endRest(): void {
    this.rest?.unsubscribe();
    this.rest = undefined;
    this.checks.next();
  }
}
