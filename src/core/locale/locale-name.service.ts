import { Injectable } from '@angular/core';
import { log } from '../log/logger';
import { frontendLocales, Locale } from './locale.api';

interface LocaleNames {
  readonly native: string;
  readonly translated: string;
}

@Injectable({ providedIn: 'root' })
export class LocaleNameService {
  private readonly names: Readonly<Record<Locale, LocaleNames>> = {
    [Locale.EN_US]: { native: 'English', translated: $localize`:@@locale.en:English` },
    [Locale.DE_DE]: { native: 'Deutsch', translated: $localize`:@@locale.de:German` },
    [Locale.FR_FR]: { native: 'Français', translated: $localize`:@@locale.fr:French` },
    [Locale.ES_ES]: { native: 'Español', translated: $localize`:@@locale.es:Spanish` },
    [Locale.PT_PT]: { native: 'Português', translated: $localize`:@@locale.pt:Portuguese` },
    [Locale.ZH_CN]: { native: '普通话', translated: $localize`:@@locale.zh:Mandarin` },
    [Locale.UK_UA]: { native: 'український', translated: $localize`:@@locale.uk:Ukrainian` },
    [Locale.AR_EG]: { native: 'العربية', translated: $localize`:@@locale.ar:Arabic` },
    [Locale.RU_RU]: { native: 'русский', translated: $localize`:@@locale.ru:Russian` },
    [Locale.FA_IR]: { native: 'فارسی', translated: $localize`:@@locale.fa:Farsi` },
  };

  /** The languages of the app's own texts. */
  availableFrontend(): readonly Locale[] {
    return frontendLocales;
  }

  /** The languages in which organisers write. */
  availableContent(): readonly Locale[] {
    return Locale.values;
  }

  /** The language's name for itself. */
  native(locale: Locale): string {
    return this.find(locale)?.native ?? '';
  }

  /** The language's name in the language of the user. */
  translated(locale: Locale): string {
    return this.find(locale)?.translated ?? '';
  }

  private find(locale: Locale): LocaleNames | undefined {
    const names: LocaleNames | undefined = this.names[locale];
    if (!names) log.error('missing case:', locale);
    return names;
  }
}
