import { Injectable } from '@angular/core';

/** The one video that plays on across pages. */
@Injectable({ providedIn: 'root' })
export class AvOverlayService {
  /** Ends the video, as before another one opens. */
  stop(): void {
    // Nothing plays outside of its page yet.
  }
}
