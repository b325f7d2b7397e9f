import { loadTranslations } from '@angular/localize';
import { fetchTextsWithScripts, joinedBuild, type Texts } from '@core/lazy-load/joined-build';
import { Locale } from '@core/locale/locale.api';
import { currentLocaleInfo } from '@core/locale/locale-info';
import { log } from '@core/log/logger';

interface Language {
  /** The language tag under which Angular looks up the formats. */
  readonly tag: string;
  readonly formats: () => Promise<unknown>;
  /** The whole catalogue, for a development build. */
  readonly texts: () => Promise<{ readonly default: Texts }>;
}

const languages: Readonly<Partial<Record<Locale, Language>>> = {
  [Locale.DE_DE]: { tag: 'de', formats: () => import('@angular/common/locales/global/de'), texts: () => import('./de_de.json') },
  [Locale.FR_FR]: { tag: 'fr', formats: () => import('@angular/common/locales/global/fr'), texts: () => import('./fr_fr.json') },
  [Locale.ES_ES]: { tag: 'es', formats: () => import('@angular/common/locales/global/es'), texts: () => import('./es_es.json') },
  [Locale.PT_PT]: { tag: 'pt-PT', formats: () => import('@angular/common/locales/global/pt-PT'), texts: () => import('./pt_pt.json') },
};

const translatedIds = new Set<string>();

/**
 * Loads the texts and formats of the user's language. Texts are translated as the code that holds them runs,
 * so import the application after this. When anything is missing, the application uses English.
 */
export async function loadLocale(locale = currentLocaleInfo().locale): Promise<void> {
  $localize.locale = 'en-US'; // the default of Angular's LOCALE_ID, also for what formats numbers without it
  if (locale === Locale.EN_US) return;
  const language = languages[locale];
  if (!language) return log.error('app locale not supported:', locale);
  try {
    if (joinedBuild) fetchTextsWithScripts(Locale.getName(locale).toLowerCase(), addTexts);
    await Promise.all([language.formats(), joinedBuild ?? language.texts().then((file) => addTexts(file.default))]);
    $localize.locale = language.tag;
    document.documentElement.lang = language.tag;
  } catch (error) {
    log.error('cannot load the texts of', locale, error);
  }
}

function addTexts(texts: Texts): void {
  const isFirst = !$localize.translate;
  loadTranslations(texts);
  for (const id of Object.keys(texts)) translatedIds.add(id);
  if (!isFirst) return;
  const translate = $localize.translate!;
  // Angular writes a warning for each text without a translation.
  $localize.translate = (parts, values) => (translatedIds.has(messageId(parts)) ? translate(parts, values) : [parts, values]);
}

function messageId(parts: TemplateStringsArray): string {
  return /^:[^:]*@@([^:]+):/.exec(parts.raw[0] ?? '')?.[1] ?? '';
}
