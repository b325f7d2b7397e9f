import { Injectable } from '@angular/core';
import { flagSymbol } from '../values/flag-symbol';
import { Locale } from './locale.api';

@Injectable({ providedIn: 'root' })
export class LocaleFlagService {
  /** The flag of the locale's country as an emoji, if the device has a picture of it. */
  get(locale: Locale): string | undefined {
    const country = /_([A-Z]{2})$/.exec(locale)?.[1];
    return country && flagSymbol(country);
  }

  getFlagOrCode(locale: Locale): string {
    return this.get(locale) || Locale.getName(locale).slice(0, 2);
  }
}
