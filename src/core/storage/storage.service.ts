import { Injectable } from '@angular/core';
import { log } from '../log/logger';

/** DEVICE: for all tabs, and across starts of the app. TAB: until the tab, or the phone app, is closed. */
export type Place = 'DEVICE' | 'TAB';

const storageOf = (place: Place) => (place === 'TAB' ? sessionStorage : localStorage);

/** Stores small strings on the device, also after a logout. What belongs to an account goes into `AccountStorageService`. */
@Injectable({ providedIn: 'root' })
export class StorageService {
  get(key: string, place: Place = 'DEVICE'): string | undefined {
    try {
      return storageOf(place).getItem(key) ?? undefined;
    } catch {
      return undefined; // storage is switched off
    }
  }

  keys(place: Place): readonly string[] {
    try {
      return Object.keys(storageOf(place));
    } catch {
      return [];
    }
  }

  set(key: string, text: string, place: Place = 'DEVICE'): void {
    try {
      storageOf(place).setItem(key, text);
    } catch (error) {
      log.warn('cannot store', key, error);
    }
  }

  del(key: string, place: Place = 'DEVICE'): void {
    try {
      storageOf(place).removeItem(key);
    } catch {
      // storage is switched off: there is nothing to remove
    }
  }
}
