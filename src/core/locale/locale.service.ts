import { inject, Injectable, LOCALE_ID } from '@angular/core';
import type { Locale } from './locale.api';
import { currentLocaleInfo } from './locale-info';

/** The user's language, in which the texts of organisers are shown. */
@Injectable({ providedIn: 'root' })
export class LocaleService {
  private readonly formatLocale = inject(LOCALE_ID);

  get locale(): Locale {
    return currentLocaleInfo().locale;
  }

  get isForced(): boolean {
    return currentLocaleInfo().isForced;
  }

  get isDefault(): boolean {
    return currentLocaleInfo().isDefault;
  }

  isLocale(locale: Locale): boolean {
    return this.locale === locale;
  }

  /** The language tag for formatting dates and numbers. Like the app's own texts, it changes with a reload only. */
  acceptLanguage(): string {
    return this.formatLocale;
  }
}
