import { EnumValue, stringEnum } from '../values/string-enum';

/** The languages in which a lecture can be held. */
export const LectureLanguage = stringEnum('LectureLanguage', [
  'RUS',
  'DEU',
  'FRA',
  'ENG',
  'TUR',
  'ITA',
  'SPA',
  'UKR',
  'POL',
  'NLD',
  'OTHER',
]);
export type LectureLanguage = EnumValue<typeof LectureLanguage>;

const localeNames = new Map([
  ['ARA', 'AR_EG'],
  ['DEU', 'DE_DE'],
  ['ENG', 'EN_US'],
  ['SPA', 'ES_ES'],
  ['FAS', 'FA_IR'],
  ['FRA', 'FR_FR'],
  ['POR', 'PT_PT'],
  ['RUS', 'RU_RU'],
  ['UKR', 'UK_UA'],
  ['ZHO', 'ZH_CN'],
  ['ITA', 'IT_IT'],
  ['NLD', 'NL_NL'],
  ['POL', 'PL_PL'],
  ['TUR', 'TR_TR'],
]);

/** The name of the locale for a code like "DEU", or "". Not every name is one of `Locale`. */
export function languageCodeToLocaleName(code: string): string {
  return localeNames.get(code) ?? '';
}
