import { inject, Injectable } from '@angular/core';
import type { RouteInstance } from '../states/route-state';
import { HistoryService } from './history.service';

/**
 * Names the visits of pages, for `kivScrollRestore`: who comes back to a page finds it as they left it, who opens it again sees its start.
 *
 *     protected readonly visit = inject(ScreenVisits).start();
 */
@Injectable({ providedIn: 'root' })
export class ScreenVisits {
  private readonly history = inject(HistoryService);
  private readonly numbers = new WeakMap<RouteInstance, number>();
  private count = 0;

  /** Called when the page's component is created. */
  start(): string {
    const visit = this.history.current()!;
    const number = this.numbers.get(visit) ?? this.count++;
    this.numbers.set(visit, number);
    return `visit ${number} of `;
  }
}
