import { Country, countryName } from './country';

/** For a drop-down: every country by its code, sorted by the names in the language of a locale such as "en-GB". */
export function countryChoices(locale: string): readonly { readonly value: string; readonly label: string }[] {
  const named = Country.values.map((it) => ({ value: Country.toJson(it), label: countryName(it, locale) }));
  return named.sort((a, b) => a.label.localeCompare(b.label, locale));
}
