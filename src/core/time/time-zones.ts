import { Country } from '../values/country';
import { searchText, searchWords } from '../values/search-text';

/** Names that browsers still list, and those that people look for. Both work everywhere. */
const renamed: Readonly<Record<string, string>> = {
  'America/Godthab': 'America/Nuuk',
  'Asia/Calcutta': 'Asia/Kolkata',
  'Asia/Katmandu': 'Asia/Kathmandu',
  'Asia/Rangoon': 'Asia/Yangon',
  'Asia/Saigon': 'Asia/Ho_Chi_Minh',
  'Europe/Kiev': 'Europe/Kyiv',
};
const current = (zone: string) => renamed[zone] ?? zone;

/** All of them, as in "Europe/Berlin". */
export const timeZones: readonly string[] = [...new Set([...Intl.supportedValuesOf('timeZone').map(current), 'UTC'])].sort();

/** "America/New York" */
export function zoneName(zone: string): string {
  return zone.replaceAll('_', ' ');
}

/** "New York" */
export function zoneCity(zone: string): string {
  return zoneName(zone).split('/').at(-1)!;
}

/** The time zones that have all words of the query in their name or in that of their country, in the user's language. */
export function findTimeZones(query: string, language: string): readonly string[] {
  const words = searchWords(query.replaceAll(/[/_]/g, ' '));
  if (!words.length) return timeZones;
  const countries = countriesIn(language);
  return timeZones.filter((zone) => {
    const text = searchText(`${zoneName(zone)} ${countries.get(zone) ?? ''}`);
    return words.every((word) => text.includes(word));
  });
}

let known: { readonly language: string; readonly countries: ReadonlyMap<string, string> } | undefined;

/** By time zone. Empty in browsers that do not know which zones a country has. */
function countriesIn(language: string): ReadonlyMap<string, string> {
  if (known?.language === language) return known.countries;
  const names = new Intl.DisplayNames([language], { type: 'region' });
  const countries = new Map<string, string>();
  for (const code of Country.values.map((country) => Country.toJson(country)))
    for (const zone of zonesOf(code).map(current)) countries.set(zone, `${countries.get(zone) ?? ''} ${names.of(code)}`);
  known = { language, countries };
  return countries;
}

/** The method has replaced a property of the same content. */
function zonesOf(countryCode: string): readonly string[] {
  const locale = new Intl.Locale(`und-${countryCode}`) as { getTimeZones?(): string[] | undefined; readonly timeZones?: string[] };
  return locale.getTimeZones?.() ?? locale.timeZones ?? [];
}
