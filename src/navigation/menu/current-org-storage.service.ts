import { inject, Injectable } from '@angular/core';
import { StorageService } from '@core/storage/storage.service';

const storageKey = 'Mivora-current-org';

/** The event that was last used on this device. */
@Injectable({ providedIn: 'root' })
export class CurrentOrgStorageService {
  private readonly storage = inject(StorageService);

  get orgId(): string | undefined {
    return this.read().orgId;
  }

  /** When the event was last used. */
  get mtime(): Date {
    return new Date(this.read().mtime ?? 0);
  }

  saveOrgId(orgId: string): void {
    this.storage.set(storageKey, JSON.stringify({ orgId, mtime: Date.now() }));
  }

  private read(): { readonly orgId?: string; readonly mtime?: number } {
    try {
      return JSON.parse(this.storage.get(storageKey) ?? '{}');
    } catch {
      return {};
    }
  }
}
