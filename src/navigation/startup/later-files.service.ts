import { ApplicationRef, inject, Injectable } from '@angular/core';
import { codeFetched, fetchForLater, fetchLaterFiles, joinedBuild } from '@core/lazy-load/joined-build';
import { whyCodeIsMissing } from '@core/lazy-load/missing-code';
import { LocaleService } from '@core/locale/locale.service';
import { log } from '@core/log/logger';
import { DEADLINE } from '@core/requests/call';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { StorageService } from '@core/storage/storage.service';
import { Day } from '@core/time/day.api';
import { SECOND } from '@core/time/time-units';
import { IconRegistryService } from '@ui-kit/icons/icon-registry.service';
import { filter, first, firstValueFrom, merge, type Observable, timer } from 'rxjs';

/** What the first screen shows can lead to further reads. */
const QUIET = 3 * SECOND;
const PAUSE = 30 * SECOND;

/**
 * Fetches the icons and the code of the main screens one after the other while nobody waits for anything. They then open at once on a slow
 * line, and without a connection.
 */
@Injectable({ providedIn: 'root' })
export class LaterFilesService {
  private readonly app = inject(ApplicationRef);
  private readonly icons = inject(IconRegistryService);
  private readonly network = inject(NetworkConnectionStatusChangeService);
  private readonly storage = inject(StorageService);
  private readonly locale = inject(LocaleService);

  /** To be called once, when the first screen is complete. A phone app has all files. */
  async fetch(organises: Observable<boolean>): Promise<void> {
    if (!joinedBuild || location.protocol === 'file:') return;
    try {
      await this.whenIdle(() => firstValueFrom(timer(QUIET)));
      const { icons, people, organisers } = await this.whenIdle(fetchLaterFiles);
      this.icons.keepFiles(icons);
      await this.fetchAll('people', people);
      await firstValueFrom(organises.pipe(first(Boolean)));
      await this.fetchAll('organisers', organisers);
    } catch (error) {
      log.debug('fetches no more code ahead:', `${error}`); // after an update of the server, or because the user saves data
    }
  }

  /** Once a day: the browser keeps them, but can lose some. The texts of another language are other files. */
  private async fetchAll(users: 'people' | 'organisers', files: readonly string[]): Promise<void> {
    const key = `Mivora-fetched-${users}` as const;
    const state = `${joinedBuild!.hash} ${this.locale.locale} ${Day.today()}`;
    if (this.storage.get(key) === state) return;
    for (const name of files.join(' ').split(' ')) await this.whenIdle(() => fetchForLater(name));
    this.storage.set(key, state);
  }

  private async whenIdle<T>(load: () => Promise<T>): Promise<T> {
    for (;;) {
      await firstValueFrom(this.network.isAnswered.pipe(filter(Boolean)));
      await codeFetched();
      await firstValueFrom(merge(this.app.whenStable(), timer(DEADLINE)));
      await new Promise((resolve) => ('requestIdleCallback' in window ? requestIdleCallback(resolve) : setTimeout(resolve)));
      if ((navigator as { connection?: { readonly saveData?: boolean } }).connection?.saveData) throw new Error('the user saves data');
      try {
        return await load();
      } catch (error) {
        if ((await whyCodeIsMissing(error)) !== 'UNREACHABLE') throw error;
        await firstValueFrom(timer(PAUSE));
      }
    }
  }
}
