import { DestroyRef, inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { log } from '../log/logger';
import { NativeReadyService } from './native-ready.service';

export type PauseResumeEvent = 'PAUSE' | 'RESUME';

/** Tells when the phone shell sends the app to the background, and brings it back. */
@Injectable({ providedIn: 'root' })
export class NativePauseResumeService {
  /**
   * True while the shell shows a video call over the page: the app keeps running, although the shell reports a pause. Set by the code
   * that runs the call.
   */
  isCallInProgress = false;

  private readonly events = new Subject<PauseResumeEvent>();
  readonly event = this.events.asObservable();
  private isPaused = false;

  constructor() {
    if (!inject(NativeReadyService).isAvailable) return;
    document.addEventListener('pause', () => {
      if (!this.isCallInProgress) this.change('PAUSE');
    });
    document.addEventListener('resume', () => {
      if (this.isPaused) this.change('RESUME');
      else log.debug('not paused, ignoring resume event');
    });
    // In tests the document outlives the service.
    inject(DestroyRef).onDestroy(() => this.events.complete());
  }

  private change(event: PauseResumeEvent): void {
    log.debug(event);
    this.isPaused = event === 'PAUSE';
    this.events.next(event);
  }
}
