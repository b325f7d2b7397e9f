import { inject, Injectable } from '@angular/core';
import { type Observable, Subject, timer } from 'rxjs';
import { ConfigService } from '../config/config.service';
import { log } from '../log/logger';
import { Day } from '../time/day.api';
import type { BackendVersionJson } from './channel.api';

export interface VersionUpdate {
  /** The client has been out of date since an earlier day. */
  readonly isYesterday: boolean;
  /** This client is older than the backend's minimum version. */
  readonly isCritical: boolean;
}

/** Detects that this client is out of date. */
@Injectable({ providedIn: 'root' })
export class BackendVersionService {
  private readonly config = inject(ConfigService);
  private readonly updates = new Subject<VersionUpdate>();
  /** `minimum` is the minimum version for this kind of client: web or phone app. */
  private known = { latest: this.config.versionInt, minimum: this.config.versionInt };
  private outdatedSince?: Day;

  /** Emits for each newer version and each higher minimum, and once more in the night after the first of them. */
  readonly versionUpdate: Observable<VersionUpdate> = this.updates.asObservable();

  setBackendVersion({ versionInt: latest, minVersionInt, appVersionInt }: BackendVersionJson): void {
    const minimum = this.config.isNativeShell ? appVersionInt : minVersionInt;
    if (latest <= this.known.latest && minimum <= this.known.minimum) return;
    this.known = { latest, minimum };
    this.announce();
  }

  private announce(): void {
    const today = Day.today();
    if (!this.outdatedSince) {
      this.outdatedSince = today;
      const tonight = today.nextDay().instantAt(3 * 60);
      log.debug('scheduling version update:', tonight);
      timer(tonight).subscribe(() => this.announce());
    }
    this.updates.next({ isYesterday: !today.equals(this.outdatedSince), isCritical: this.config.versionInt < this.known.minimum });
  }
}
