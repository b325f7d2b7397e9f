import { inject, Injectable } from '@angular/core';
import { PageHistory } from '@core/leaving/page-history';
import { StartupTaskQueueService } from './startup-task-queue.service';

/** Navigates to the target of a link from outside the app. At the start, this replaces the navigation to the first screen. */
@Injectable({ providedIn: 'root' })
export class AppLinkService {
  private readonly queue = inject(StartupTaskQueueService);
  private readonly history = inject(PageHistory);

  /** For a click on a notification, which carries the token of a link. */
  onNotificationClick(hyperlink: string): Promise<void> {
    return this.open('NotificationClick: use hyperlink', `/action/${hyperlink}`);
  }

  /** `place` is the part of the app's URL after "#". */
  open(taskName: string, place: string): Promise<void> {
    return this.queue.enqueue({
      name: taskName,
      conflicts: ['APP_LINK'],
      run: async () => {
        if (!this.history.position) this.history.beginWithNext(); // the first screen may have opened before the link came
        this.history.open(place);
        return { permaLock: ['INITIAL_ROUTE'] };
      },
    });
  }
}
