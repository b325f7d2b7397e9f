import { Locale } from './locale.api';
import type { TranslatedText } from './translated-text.api';

/** Repeats on `current` what a form has changed between `before` and `after`, so that what others changed meanwhile stays. */
export function withEdits(current: TranslatedText, before: TranslatedText, after: TranslatedText): TranslatedText {
  return Locale.values
    .filter((locale) => before.getText(locale) !== after.getText(locale))
    .reduce((text, locale) => text.withText(locale, after.getText(locale)), current);
}
