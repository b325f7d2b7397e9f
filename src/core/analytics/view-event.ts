import { SECOND } from '../time/time-units';
import type { ViewEventJson, ViewJson } from './analytics.api';

/** A stretch of time in which the user looked at something. Times are in milliseconds. */
export class ViewEvent {
  constructor(
    readonly view: ViewJson,
    /** When it began. */
    readonly ctime: number,
    readonly duration = 0,
  ) {}

  /** How soon an urgent event should be sent: exhibitors want to see who is viewing their page right now. */
  get flushDelay(): number | undefined {
    return this.view.type === 'AppVendor' ? 15 * SECOND : undefined;
  }

  /** Splits the event into a finished part and one that continues from now. */
  withDuration(duration: number, now: number): { readonly withDuration: ViewEvent; readonly continueAs: ViewEvent } {
    return { withDuration: new ViewEvent(this.view, this.ctime, duration), continueAs: new ViewEvent(this.view, now) };
  }

  toJson(isLocal: boolean, now: number): ViewEventJson {
    return { ...this.view, duration: this.duration, isLocal, timestampOffset: now - this.ctime };
  }
}
