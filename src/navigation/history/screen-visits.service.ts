import { inject, Injectable } from '@angular/core';
import { HistoryService } from './history.service';

/**
 * Names the visits of pages, for `kivScrollRestore`: who comes back to a page finds it as they left it, who opens it again sees its start.
 *
 *     protected readonly visit = inject(ScreenVisits).start();
 */
@Injectable({ providedIn: 'root' })
export class ScreenVisits {
  private readonly history = inject(HistoryService);
  private count = 0;

  /** Called when the page's component is created. */
  start(): string {
    if (!this.history.hasReturned) this.count++;
    return `visit ${this.count} of `;
  }
}
