/*
 * Holds one JSON text in the storage of the device, which all tabs share and a logout leaves, and
 * parses it anew at each read.
 */
import { inject, Injectable } from '@angular/core';
import { log } from '../log/logger';
import { StorageService } from '../storage/storage.service';
import type { LoginData } from './auth.api';

type WhitelabelJson = NonNullable<LoginData['whitelabel']>;

const KEY = 'Mivora-whitelabel';

/** Keeps the whitelabel edition of the last login for the next page load. */
@Injectable({ providedIn: 'root' })
export class WhitelabelStoreService {
  private readonly storage = inject(StorageService);

  get whitelabel(): WhitelabelJson | undefined {
    const text = this.storage.get(KEY);
    try {
      return text ? JSON.parse(text) : undefined;
    } catch {
      log.error('the stored whitelabel edition cannot be read');
      return undefined;
    }
  }

  setWhitelabel(json?: WhitelabelJson): void {
    // A login without an edition removes the key, or the next page load would still get that of an
    // earlier login.
    if (json) this.storage.set(KEY, JSON.stringify(json));
    else this.storage.del(KEY);
  }
}
