import { Injectable } from '@angular/core';
import { log } from '../log/logger';

/** Stores small strings on the device, across starts of the app. */
@Injectable({ providedIn: 'root' })
export class StorageService {
  get(key: string): string | undefined {
    try {
      return localStorage.getItem(key) ?? undefined;
    } catch {
      return undefined; // storage is switched off
    }
  }

  set(key: string, text: string): void {
    try {
      localStorage.setItem(key, text);
    } catch (error) {
      log.warn('cannot store', key, error);
    }
  }

  del(key: string): void {
    try {
      localStorage.removeItem(key);
    } catch {
      // storage is switched off: there is nothing to remove
    }
  }
}
