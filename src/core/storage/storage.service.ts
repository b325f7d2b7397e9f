import { Injectable } from '@angular/core';
import { log } from '../log/logger';
import type { DeviceKeys } from './storage-keys';

/** DEVICE: for all tabs, and across starts of the app. TAB: until the tab, or the phone app, is closed. */
export type StoragePlace = 'DEVICE' | 'TAB';

export const storageRefused = () =>
  $localize`:@@storage.refused:Your browser does not let this site store data. Please allow that in its settings, or free some space, and try again.`;

const storageOf = (place?: StoragePlace) => (place === 'TAB' ? sessionStorage : localStorage);

/** Stores small strings on the device, also after a logout. What belongs to an account goes into `AccountStorageService`. */
@Injectable({ providedIn: 'root' })
export class StorageService<Keys extends Record<StoragePlace, string> = DeviceKeys> {
  get<P extends StoragePlace = 'DEVICE'>(key: Keys[P], place?: P): string | undefined {
    try {
      return storageOf(place).getItem(key) ?? undefined;
    } catch {
      return undefined; // storage is switched off
    }
  }

  keys<P extends StoragePlace>(place: P): readonly Keys[P][] {
    try {
      return Object.keys(storageOf(place));
    } catch {
      return [];
    }
  }

  set<P extends StoragePlace = 'DEVICE'>(key: Keys[P], text: string, place?: P): void {
    try {
      storageOf(place).setItem(key, text);
    } catch (error) {
      log.warn('cannot store', key, error);
    }
  }

  del<P extends StoragePlace = 'DEVICE'>(key: Keys[P], place?: P): void {
    try {
      storageOf(place).removeItem(key);
    } catch {
      // storage is switched off: there is nothing to remove
    }
  }
}
