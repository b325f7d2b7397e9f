import { inject, Injectable } from '@angular/core';
import { StorageService } from '../storage/storage.service';
import { AuthPersistenceService } from './auth-persistence.service';

interface Stored<T> {
  readonly accountId?: string;
  readonly value: T;
}

/** Stores data on the device per account. Other accounts on the same device do not see it. */
@Injectable({ providedIn: 'root' })
export class AccountStorageService {
  private readonly storage = inject(StorageService);
  private readonly auth = inject(AuthPersistenceService);

  get<T>(key: string): T | undefined {
    try {
      const stored: Stored<T> | null = JSON.parse(this.storage.get(key) ?? 'null');
      return stored && stored.accountId === this.accountId() ? stored.value : undefined;
    } catch {
      return undefined;
    }
  }

  set(key: string, value: object): void {
    this.storage.set(key, JSON.stringify({ accountId: this.accountId(), value }));
  }

  private accountId(): string | undefined {
    return this.auth.getAuth()?.decoded.accountId;
  }
}
