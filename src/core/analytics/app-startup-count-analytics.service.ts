import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, distinctUntilChanged, map, type Observable, skip } from 'rxjs';
import { BrowserTabVisibilityService } from '../config/browser-tab-visibility.service';
import { log } from '../log/logger';
import { StorageService } from '../storage/storage.service';
import { DAY } from '../time/time-units';

export interface StartupCounts {
  /** Page loads. */
  readonly cold: number;
  /** How often the user came back to the page. */
  readonly warm: number;
  /** Milliseconds. */
  readonly visible: number;
}

const KEY = 'mivora:startup';
const zeros: StartupCounts = { cold: 0, warm: 0, visible: 0 };

/** How much the app is used on this device. The counts are only stored locally. */
@Injectable({ providedIn: 'root' })
export class AppStartupCountAnalyticsService {
  private readonly storage = inject(StorageService);
  private readonly tab = inject(BrowserTabVisibilityService);
  private readonly counts = new BehaviorSubject(parse(this.storage.get(KEY)));
  private isCounting = false;

  /** Cold and warm starts together. */
  readonly count: Observable<number> = this.counts.pipe(
    map(({ cold, warm }) => cold + warm),
    distinctUntilChanged(),
  );

  /** To be called once, at the start. */
  countStartup(): void {
    if (this.isCounting) return log.error('can only activate once');
    this.isCounting = true;
    this.increment({ cold: 1 });

    let visibleSince = Date.now();
    this.tab.isVisibleObs.pipe(skip(1)).subscribe((isVisible) => {
      const visible = Date.now() - visibleSince;
      if (isVisible) {
        visibleSince = Date.now();
        this.increment({ warm: 1 });
      } else if (visible <= DAY) this.increment({ visible }); // more than a day is not plausible
    });
  }

  increment({ cold = 0, warm = 0, visible = 0 }: Partial<StartupCounts>): void {
    const held = this.counts.value;
    this.save({ cold: held.cold + cold, warm: held.warm + warm, visible: held.visible + visible });
  }

  private save(counts: StartupCounts): void {
    this.storage.set(KEY, JSON.stringify(counts));
    this.counts.next(counts);
  }
}

function parse(text: string | undefined): StartupCounts {
  if (text === undefined) return zeros;
  try {
    const { cold, warm, visible } = JSON.parse(text);
    return [cold, warm, visible].every((count) => typeof count === 'number') ? { cold, warm, visible } : zeros;
  } catch {
    log.warn('ignoring invalid startup count', text);
    return zeros;
  }
}
