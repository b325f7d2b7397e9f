import { inject, Injectable } from '@angular/core';
import { AccountStorageService } from '@core/session/account-storage.service';

const storageKey = 'Mivora-current-org';

interface Stored {
  readonly orgId?: string;
  readonly mtime: number;
}

/** Stores the event that the user last visited on this device. */
@Injectable({ providedIn: 'root' })
export class CurrentOrgStorageService {
  private readonly storage = inject(AccountStorageService);

  get orgId(): string | undefined {
    return this.storage.get<Stored>(storageKey)?.orgId;
  }

  /** When the user last visited it. */
  get mtime(): Date {
    return new Date(this.storage.get<Stored>(storageKey)?.mtime ?? 0);
  }

  /** Without an event, the last one is forgotten. */
  saveOrgId(orgId?: string): void {
    this.storage.set(storageKey, { orgId, mtime: Date.now() } satisfies Stored);
  }
}
