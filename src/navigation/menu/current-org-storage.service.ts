import { inject, Injectable } from '@angular/core';
import { AuthPersistenceService } from '@core/session/auth-persistence.service';
import { StorageService } from '@core/storage/storage.service';

const storageKey = 'Mivora-current-org';

interface Stored {
  readonly orgId: string;
  readonly mtime: number;
  readonly accountId?: string;
}

/** The event that the user was in last on this device. */
@Injectable({ providedIn: 'root' })
export class CurrentOrgStorageService {
  private readonly storage = inject(StorageService);
  private readonly auth = inject(AuthPersistenceService);

  get orgId(): string | undefined {
    return this.read()?.orgId;
  }

  /** When the user was there. */
  get mtime(): Date {
    return new Date(this.read()?.mtime ?? 0);
  }

  saveOrgId(orgId: string): void {
    const stored: Stored = { orgId, mtime: Date.now(), accountId: this.accountId() };
    this.storage.set(storageKey, JSON.stringify(stored));
  }

  /** Nothing of another account that has used this device. */
  private read(): Stored | undefined {
    try {
      const stored: Stored | null = JSON.parse(this.storage.get(storageKey) ?? 'null');
      return stored && stored.accountId === this.accountId() ? stored : undefined;
    } catch {
      return undefined;
    }
  }

  private accountId(): string | undefined {
    return this.auth.getAuth()?.decoded.accountId;
  }
}
