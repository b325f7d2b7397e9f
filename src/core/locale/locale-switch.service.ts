import { Injectable } from '@angular/core';
import type { Locale } from './locale.api';
import { currentLocaleInfo, setLocaleInfo, storeLocale } from './locale-info';

@Injectable({ providedIn: 'root' })
export class LocaleSwitchService {
  /** Returns whether the locale could be stored. If not, a reload would bring back the old one. */
  saveForNextLoad(locale: Locale): boolean {
    return storeLocale(locale);
  }

  /** Texts of organisers follow at once, the app's own texts with the next reload. */
  switchWithoutReload(locale: Locale, store: boolean): void {
    setLocaleInfo({ ...currentLocaleInfo(), locale });
    if (store) this.saveForNextLoad(locale);
  }
}
