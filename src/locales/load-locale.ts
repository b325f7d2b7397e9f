import { loadTranslations } from '@angular/localize';
import { Locale } from '@core/locale/locale.api';
import { currentLocaleInfo } from '@core/locale/locale-info';
import { log } from '@core/log/logger';

type Texts = Readonly<Record<string, string>>;

interface Language {
  /** Under which Angular knows the formats. */
  readonly tag: string;
  readonly load: () => Promise<[{ readonly default: Texts }, formats: unknown]>;
}

const languages: Readonly<Partial<Record<Locale, Language>>> = {
  [Locale.DE_DE]: { tag: 'de', load: () => Promise.all([import('./de_de.json'), import('@angular/common/locales/global/de')]) },
  [Locale.FR_FR]: { tag: 'fr', load: () => Promise.all([import('./fr_fr.json'), import('@angular/common/locales/global/fr')]) },
  [Locale.ES_ES]: { tag: 'es', load: () => Promise.all([import('./es_es.json'), import('@angular/common/locales/global/es')]) },
  [Locale.PT_PT]: { tag: 'pt-PT', load: () => Promise.all([import('./pt_pt.json'), import('@angular/common/locales/global/pt-PT')]) },
};

/**
 * Loads the texts and formats of the user's language. Texts are translated as the code that holds them runs,
 * so import the application after this. When anything is missing, the application speaks English.
 */
export async function loadLocale(locale = currentLocaleInfo().locale): Promise<void> {
  if (locale === Locale.EN_US) return;
  const language = languages[locale];
  if (!language) return log.error('app locale not supported:', locale);
  try {
    const [{ default: texts }] = await language.load();
    useTexts(texts);
    $localize.locale = language.tag; // the default of Angular's LOCALE_ID
    document.documentElement.lang = language.tag;
  } catch (error) {
    log.error('cannot load the texts of', locale, error);
  }
}

function useTexts(texts: Texts): void {
  loadTranslations(texts);
  const translate = $localize.translate;
  // Angular writes a warning for each text without a translation.
  $localize.translate = (parts, values) => (translate && messageId(parts) in texts ? translate(parts, values) : [parts, values]);
}

function messageId(parts: TemplateStringsArray): string {
  return /^:[^:]*@@([^:]+):/.exec(parts.raw[0] ?? '')?.[1] ?? '';
}
