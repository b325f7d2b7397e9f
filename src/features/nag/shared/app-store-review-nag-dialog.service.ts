import { inject, Injectable } from '@angular/core';
import { AppStartupCountAnalyticsService } from '@core/analytics/app-startup-count-analytics.service';
import { log } from '@core/log/logger';
import { NativeAppStoreService } from '@core/phone-shell/native-app-store.service';
import { NativeReadyService } from '@core/phone-shell/native-ready.service';
import { StorageService } from '@core/storage/storage.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { firstValueFrom, timer } from 'rxjs';
import { AppStoreReviewNagDialogComponent } from './app-store-review-nag-dialog.component';

/** Counted in app starts. */
const REVIEW_INTERVAL = 20;
const KEY = 'mivora:app-review';

/** Occasionally asks users who like the phone app to review it in the store. Users who do not like it are not asked again. */
@Injectable({ providedIn: 'root' })
export class AppStoreReviewNagDialogService {
  private readonly native = inject(NativeReadyService);
  private readonly starts = inject(AppStartupCountAnalyticsService);
  private readonly appStore = inject(NativeAppStoreService);
  private readonly storage = inject(StorageService);
  private readonly dialogs = inject(DialogService);
  private shownAtCount?: number;

  /** Opens the dialog after `delay` milliseconds if it is due: at most once per app start, however many screens call this. */
  async maybeOpen(delay: number): Promise<void> {
    if (!this.native.isAvailable) return;
    await firstValueFrom(timer(delay));
    const count = await firstValueFrom(this.starts.count);
    if ((count + 1) % REVIEW_INTERVAL || count === this.shownAtCount) return;
    this.shownAtCount = count;

    const answer = this.load() ?? (await this.open());
    if (answer !== undefined) this.storage.set(KEY, `${answer}`);
    if (!answer) return log.debug('not showing app store review:', answer);
    log.debug('attempting to show app store review');
    await this.appStore.review();
  }

  private open(): Promise<boolean | undefined> {
    const dialog = this.dialogs.open<unknown, boolean>(AppStoreReviewNagDialogComponent, { size: 'small', isModal: true });
    return firstValueFrom(dialog.afterClosed());
  }

  private load(): boolean | undefined {
    const stored = this.storage.get(KEY);
    return stored === undefined ? undefined : stored === 'true';
  }
}
