import { inject, Injectable } from '@angular/core';
import { StartupTaskQueueService } from './startup-task-queue.service';

/** Chooses the first screen. */
@Injectable({ providedIn: 'root' })
export class InitialRouteService {
  private readonly queue = inject(StartupTaskQueueService);

  /** Resolves when the user is there; rejects when that failed. */
  go(): Promise<void> {
    return this.queue.enqueue({ name: 'Initial route', conflicts: ['APP_LINK', 'INITIAL_ROUTE'], run: async () => undefined });
  }
}
