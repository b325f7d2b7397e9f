import { Country } from '../values/country';
import { searchText, searchWords } from '../values/search-text';
import { DAY } from './time-units';
import { currentZone, zoneCity } from './zone-city';

/** All of them, as in "Europe/Berlin". */
export const timeZones: readonly string[] = [...new Set([...Intl.supportedValuesOf('timeZone').map(currentZone), 'UTC'])].sort();

/** "America/New York" */
export function zoneName(zone: string): string {
  return zone.replaceAll('_', ' ');
}

/** As in "GMT+1" and "PST". Others cannot be one. */
const abbreviation = /^((gmt|utc)([+-]\d.*)?|[a-z]{1,2}[sd]t)$/;

/**
 * The time zones that have all words of the query in their name, or in that of their city or country in the user's language. Those with whole words
 * come first: India before Indiana. A query such as "GMT+1" finds those that are called so.
 */
export function findTimeZones(query: string, language: string): readonly string[] {
  const words = searchWords(query.replaceAll(/[/_]/g, ' '));
  if (!words.length) return timeZones;
  const countries = countriesIn(language);
  const found = timeZones.flatMap((zone) => {
    const text = searchText(`${zoneName(zone)} ${zoneCity(zone, language)} ${countries.get(zone) ?? ''}`.replaceAll('/', ' '));
    const parts = text.split(' ');
    return words.every((word) => text.includes(word)) ? { zone, isWhole: words.every((word) => parts.includes(word)) } : [];
  });
  const [called, others] = [
    abbreviation.test(words.join(' ')) ? zonesCalled(words[0]!) : [],
    found.sort((a, b) => +b.isWhole - +a.isWhole),
  ];
  return [...new Set([...called, ...others.map(({ zone }) => zone)])];
}

let abbreviations: ReadonlyMap<string, readonly string[]> | undefined;

/** By the name of today, or that of the other season: who looks for "PST" in summer means Los Angeles. */
function zonesCalled(name: string): readonly string[] {
  abbreviations ??= new Map(
    timeZones.map((zone) => {
      const format = new Intl.DateTimeFormat('en-US', { timeZone: zone, timeZoneName: 'short' });
      const [now, later] = [0, 182].map((days) =>
        format
          .format(Date.now() + days * DAY)
          .split(' ')
          .at(-1)!
          .toLowerCase(),
      );
      return [zone, later!.startsWith('gmt') ? [now!] : [now!, later!]];
    }),
  );
  return timeZones.filter((zone) => abbreviations!.get(zone)!.includes(name));
}

let known: { readonly language: string; readonly countries: ReadonlyMap<string, string> } | undefined;

/** By time zone. Empty in browsers that do not know which zones a country has. */
function countriesIn(language: string): ReadonlyMap<string, string> {
  if (known?.language === language) return known.countries;
  const names = new Intl.DisplayNames([language], { type: 'region' });
  const countries = new Map<string, string>();
  for (const code of Country.values.map((country) => Country.toJson(country)))
    for (const zone of zonesOf(code).map(currentZone)) countries.set(zone, `${countries.get(zone) ?? ''} ${names.of(code)}`);
  known = { language, countries };
  return countries;
}

/** The method has replaced a property of the same content. */
function zonesOf(countryCode: string): readonly string[] {
  const locale = new Intl.Locale(`und-${countryCode}`) as { getTimeZones?(): string[] | undefined; readonly timeZones?: string[] };
  return locale.getTimeZones?.() ?? locale.timeZones ?? [];
}
