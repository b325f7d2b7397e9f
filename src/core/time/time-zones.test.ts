/*
 * Checks the search for time zones by city, country and abbreviation, in English and German, and
 * which matches come first.
 */
import { findTimeZones } from './time-zones';

// "PST" has to be found in summer too, when these zones are called "PDT": the search knows the
// names of both seasons.
it.each([
  ['a city', 'new york', 'en-US', ['America/New_York']],
  ['a city that was renamed', 'kyiv', 'en-US', ['Europe/Kyiv']],
  ['a name as the console shows it', 'Europe/Lisbon', 'en-US', ['Europe/Lisbon']],
  ['a city in the language of the user', 'lissabon', 'de-DE', ['Europe/Lisbon']],
  ['a country in the language of the user', 'schweiz', 'de-DE', ['Europe/Zurich']],
  ['a country by one zone of many', 'vereinigte staaten new york', 'de-DE', ['America/New_York']],
  ['its name in the other season', 'PST', 'en-US', ['America/Los_Angeles', 'America/Tijuana', 'America/Vancouver']],
  ['nothing', 'atlantis', 'en-US', []],
])('finds a time zone by %s', (_, query, language, expected) => {
  expect(findTimeZones(query, language)).toEqual(expected);
});

it.each([
  ['india', 'Asia/Kolkata'],
  ['gmt+9', 'Asia/Tokyo'],
])('finds by "%s" what is called so, before what only contains it', (query, expected) => {
  const found = findTimeZones(query, 'en-US');
  // Has to come first: for a missing zone `indexOf` gives -1, and the slice below would take all
  // but the last result.
  expect(found).toContain(expected);
  // "Indiana" contains "india", so its zones match as well, but they must not stand before the
  // whole word.
  expect(found.slice(0, found.indexOf(expected)).filter((zone) => zone.includes('Indiana'))).toEqual([]);
});
