import { type EnumValue, stringEnum } from '../values/string-enum';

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
