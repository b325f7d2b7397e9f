/** Names that browsers still give, and those that people look for. Both work everywhere. */
const renamed: Readonly<Record<string, string>> = {
  'America/Godthab': 'America/Nuuk',
  'Asia/Calcutta': 'Asia/Kolkata',
  'Asia/Katmandu': 'Asia/Kathmandu',
  'Asia/Rangoon': 'Asia/Yangon',
  'Asia/Saigon': 'Asia/Ho_Chi_Minh',
  'Europe/Kiev': 'Europe/Kyiv',
};

/**
 * Gives a zone one name, whether the browser lists it as "Asia/Calcutta" or as "Asia/Kolkata". The
 * list of time zones and the table of countries by zone both use it, and have to agree: otherwise
 * a renamed zone would not be found by its country. No new name is itself a key of `renamed`, so
 * calling this twice does no harm.
 */
export function currentZone(zone: string): string {
  // A zone that is not in the table, such as "UTC", comes back as it is.
  return renamed[zone] ?? zone;
}

/** Well-known cities of time zones that are not called everywhere as in English: in German, French, Spanish and Portuguese. */
const cities: Readonly<Record<string, string>> = {
  'Africa/Algiers': 'Algier, Alger, Argel, Argel',
  'Africa/Cairo': 'Kairo, Le Caire, El Cairo, Cairo',
  'Africa/Johannesburg': 'Johannesburg, Johannesbourg, Johannesburgo, Joanesburgo',
  'Africa/Tunis': 'Tunis, Tunis, Túnez, Tunes',
  'America/Bogota': 'Bogotá, Bogota, Bogotá, Bogotá',
  'America/Havana': 'Havanna, La Havane, La Habana, Havana',
  'America/Los_Angeles': 'Los Angeles, Los Angeles, Los Ángeles, Los Angeles',
  'America/Mexico_City': 'Mexiko-Stadt, Mexico, Ciudad de México, Cidade do México',
  'America/New_York': 'New York, New York, Nueva York, Nova Iorque',
  'America/Panama': 'Panama, Panama, Panamá, Panamá',
  'America/Sao_Paulo': 'São Paulo, São Paulo, São Paulo, São Paulo',
  'Asia/Baghdad': 'Bagdad, Bagdad, Bagdad, Bagdade',
  'Asia/Bangkok': 'Bangkok, Bangkok, Bangkok, Banguecoque',
  'Asia/Beirut': 'Beirut, Beyrouth, Beirut, Beirute',
  'Asia/Dubai': 'Dubai, Dubaï, Dubái, Dubai',
  'Asia/Jerusalem': 'Jerusalem, Jérusalem, Jerusalén, Jerusalém',
  'Asia/Kolkata': 'Kalkutta, Calcutta, Calcuta, Calcutá',
  'Asia/Manila': 'Manila, Manille, Manila, Manila',
  'Asia/Riyadh': 'Riad, Riyad, Riad, Riade',
  'Asia/Seoul': 'Seoul, Séoul, Seúl, Seul',
  'Asia/Shanghai': 'Shanghai, Shanghai, Shanghái, Xangai',
  'Asia/Singapore': 'Singapur, Singapour, Singapur, Singapura',
  'Asia/Taipei': 'Taipeh, Taipei, Taipéi, Taipé',
  'Asia/Tehran': 'Teheran, Téhéran, Teherán, Teerão',
  'Asia/Tokyo': 'Tokio, Tokyo, Tokio, Tóquio',
  'Atlantic/Azores': 'Azoren, Açores, Azores, Açores',
  'Atlantic/Canary': 'Kanaren, Canaries, Canarias, Canárias',
  'Atlantic/Madeira': 'Madeira, Madère, Madeira, Madeira',
  'Australia/Sydney': 'Sydney, Sydney, Sídney, Sydney',
  'Europe/Amsterdam': 'Amsterdam, Amsterdam, Ámsterdam, Amesterdão',
  'Europe/Athens': 'Athen, Athènes, Atenas, Atenas',
  'Europe/Belgrade': 'Belgrad, Belgrade, Belgrado, Belgrado',
  'Europe/Berlin': 'Berlin, Berlin, Berlín, Berlim',
  'Europe/Brussels': 'Brüssel, Bruxelles, Bruselas, Bruxelas',
  'Europe/Bucharest': 'Bukarest, Bucarest, Bucarest, Bucareste',
  'Europe/Budapest': 'Budapest, Budapest, Budapest, Budapeste',
  'Europe/Copenhagen': 'Kopenhagen, Copenhague, Copenhague, Copenhaga',
  'Europe/Dublin': 'Dublin, Dublin, Dublín, Dublim',
  'Europe/Helsinki': 'Helsinki, Helsinki, Helsinki, Helsínquia',
  'Europe/Istanbul': 'Istanbul, Istanbul, Estambul, Istambul',
  'Europe/Lisbon': 'Lissabon, Lisbonne, Lisboa, Lisboa',
  'Europe/Ljubljana': 'Ljubljana, Ljubljana, Liubliana, Liubliana',
  'Europe/London': 'London, Londres, Londres, Londres',
  'Europe/Luxembourg': 'Luxemburg, Luxembourg, Luxemburgo, Luxemburgo',
  'Europe/Monaco': 'Monaco, Monaco, Mónaco, Mónaco',
  'Europe/Moscow': 'Moskau, Moscou, Moscú, Moscovo',
  'Europe/Paris': 'Paris, Paris, París, Paris',
  'Europe/Prague': 'Prag, Prague, Praga, Praga',
  'Europe/Rome': 'Rom, Rome, Roma, Roma',
  'Europe/Sofia': 'Sofia, Sofia, Sofía, Sófia',
  'Europe/Stockholm': 'Stockholm, Stockholm, Estocolmo, Estocolmo',
  'Europe/Vienna': 'Wien, Vienne, Viena, Viena',
  'Europe/Vilnius': 'Vilnius, Vilnius, Vilna, Vílnius',
  'Europe/Warsaw': 'Warschau, Varsovie, Varsovia, Varsóvia',
  'Europe/Zurich': 'Zürich, Zurich, Zúrich, Zurique',
};

/** "New York", and "Lissabon" for German. Browsers do not know these names. */
export function zoneCity(zone: string, language: string): string {
  // `cities` knows zones by their current names only: "Asia/Calcutta" must become "Asia/Kolkata"
  // before "Kalkutta" can be found.
  const current = currentZone(zone);
  // The place of the language in this list is the place of the name in the text, so both must keep
  // the same order, and an entry needs all four names even where they are equal. Only the first
  // two letters of the language count: "pt-BR" has index 3, which for "Europe/Warsaw" is
  // "Varsóvia". For "en-US" the index is -1, where an array has nothing, and the name is
  // undefined, just as for a zone without an entry.
  const name = cities[current]?.split(', ')[['de', 'fr', 'es', 'pt'].indexOf(language.slice(0, 2))];
  // Falls back to the last part of the zone: "America/Argentina/Buenos_Aires" gives "Buenos
  // Aires". "UTC" has no slash and gives itself, since `split` then answers the whole text as its
  // one part.
  return name ?? current.split('/').at(-1)!.replaceAll('_', ' ');
}
