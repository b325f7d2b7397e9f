import { type EnumValue, stringEnum } from '../values/string-enum';

/** The languages in which organisers write; a name that this version does not know reads as English. */
export const Locale = stringEnum(
  'Locale',
  ['EN_US', 'DE_DE', 'FR_FR', 'ES_ES', 'PT_PT', 'ZH_CN', 'UK_UA', 'AR_EG', 'RU_RU', 'FA_IR'],
  'EN_US',
);
export type Locale = EnumValue<typeof Locale>;

/** As HTML and HTTP name the language, such as "de". */
export function languageTag(locale: Locale): string {
  return Locale.getName(locale).slice(0, 2).toLowerCase();
}

/** The languages of the app's own texts. */
export const frontendLocales: readonly Locale[] = [Locale.EN_US, Locale.DE_DE, Locale.FR_FR, Locale.ES_ES, Locale.PT_PT];
