import { Injectable } from '@angular/core';
import { Locale } from './locale.api';

/** From a letter to its regional indicator; two of them make a flag. */
const indicatorOffset = 0x1f1e6 - 'A'.charCodeAt(0);

@Injectable({ providedIn: 'root' })
export class LocaleFlagService {
  /** The flag of the locale's country as an emoji. */
  get(locale: Locale): string | undefined {
    const country = /_([A-Z]{2})$/.exec(locale)?.[1];
    return country && String.fromCodePoint(...[...country].map((letter) => letter.charCodeAt(0) + indicatorOffset));
  }

  getFlagOrCode(locale: Locale): string {
    return this.get(locale) ?? Locale.getName(locale);
  }
}
