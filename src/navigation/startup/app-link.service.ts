import { inject, Injectable } from '@angular/core';
import { StartupTaskQueueService } from './startup-task-queue.service';

/** Leads the user to where something outside of the app points. At the start, the first screen then stays away. */
@Injectable({ providedIn: 'root' })
export class AppLinkService {
  private readonly queue = inject(StartupTaskQueueService);

  /** For a click on a notification, which carries the token of a link. */
  onNotificationClick(hyperlink: string): Promise<void> {
    return this.open('NotificationClick: use hyperlink', `/action/${hyperlink}`);
  }

  /** The place is what stands after "#" in the address of the app. */
  open(taskName: string, place: string): Promise<void> {
    return this.queue.enqueue({
      name: taskName,
      conflicts: ['APP_LINK'],
      run: async () => {
        location.hash = place;
        return { permaLock: ['INITIAL_ROUTE'] };
      },
    });
  }
}
