import { findTimeZones } from './time-zones';

it.each([
  ['a city', 'new york', 'en-US', ['America/New_York']],
  ['a city that was renamed', 'kyiv', 'en-US', ['Europe/Kyiv']],
  ['a name as the console shows it', 'Europe/Lisbon', 'en-US', ['Europe/Lisbon']],
  ['a country in the language of the user', 'schweiz', 'de-DE', ['Europe/Zurich']],
  ['a country by one zone of many', 'vereinigte staaten new york', 'de-DE', ['America/New_York']],
  ['nothing', 'atlantis', 'en-US', []],
])('finds a time zone by %s', (_, query, language, expected) => {
  expect(findTimeZones(query, language)).toEqual(expected);
});
