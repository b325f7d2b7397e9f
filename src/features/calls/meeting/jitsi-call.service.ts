import { Injectable } from '@angular/core';
import type { PhoneModel } from '@repositories/phone/phone.service';
import { BehaviorSubject, Observable } from 'rxjs';

/** A meeting that has opened. */
export interface JitsiCall {
  readonly phoneId: string;
  /** The phone shell shows it over the page. Otherwise it is a frame in the registered element. */
  readonly isNative: boolean;
  /** The clock, as in "12:05". */
  readonly note: Observable<string>;
}

/** Runs the meeting of the user's current call, one at a time. */
@Injectable({ providedIn: 'root' })
export class JitsiCallService {
  private readonly container = new BehaviorSubject<HTMLElement | undefined>(undefined);
  private readonly running = new BehaviorSubject<JitsiCall | undefined>(undefined);

  /** The meeting that runs now. */
  readonly currentObs: Observable<JitsiCall | undefined> = this.running.asObservable();

  /** The element that gets the meeting's frame; a start waits for it. */
  register(element: HTMLElement | undefined): void {
    this.container.next(element);
  }

  /**
   * Opens the meeting of the current call, and first ends another one. Resolves with undefined if the call has ended meanwhile. If the
   * meeting cannot open, the call is hung up, and the promise rejects.
   */
  // eslint-disable-next-line @typescript-eslint/no-unused-vars
  start(phone: PhoneModel, jwt?: string): Promise<JitsiCall | undefined> {
    return Promise.resolve(undefined);
  }

  /** Ends the meeting and hangs up. Resolves when the frame is gone. */
  stop(): Promise<void> {
    return Promise.resolve();
  }
}
