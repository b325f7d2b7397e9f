// The value lists and helpers for the sample's tables.

export type Texts = ReturnType<typeof texts>;
type IdOf<T extends readonly { readonly id: string }[]> = T[number]['id'];

/** What people offer and seek. */
export const keywords = [
  { id: 'fleets', en: 'Electric fleets', de: 'Elektrische Flotten' },
  { id: 'cargo-bikes', en: 'Cargo bikes', de: 'Lastenräder' },
  { id: 'cold-chain', en: 'Cold chain', de: 'Kühlkette' },
  { id: 'routing', en: 'Route planning', de: 'Tourenplanung' },
  { id: 'kerb', en: 'Kerb management', de: 'Ladezonen' },
  { id: 'lockers', en: 'Parcel lockers', de: 'Paketstationen' },
  { id: 'funding', en: 'Funding', de: 'Förderung' },
  { id: 'charging', en: 'Charging', de: 'Ladeinfrastruktur' },
  { id: 'data', en: 'Open data', de: 'Offene Daten' },
  { id: 'night', en: 'Night logistics', de: 'Nachtlogistik' },
  { id: 'harbours', en: 'Ports and rail', de: 'Häfen und Schiene' },
  { id: 'training', en: 'Driver training', de: 'Fahrtraining' },
] as const;
export type Keyword = IdOf<typeof keywords>;

export const keywordSections: readonly {
  readonly id: string;
  readonly en: string;
  readonly de: string;
  readonly keywords: readonly Keyword[];
}[] = [
  { id: 'vehicles', en: 'On the road', de: 'Unterwegs', keywords: ['fleets', 'cargo-bikes', 'charging', 'night', 'harbours'] },
  { id: 'stops', en: 'At the stop', de: 'Am Ziel', keywords: ['kerb', 'lockers', 'cold-chain'] },
  { id: 'plans', en: 'At the desk', de: 'Am Schreibtisch', keywords: ['routing', 'data', 'funding', 'training'] },
];

/** The categories of participants. */
export const categories = [
  { id: 'operator', en: 'Operator', de: 'Betrieb' },
  { id: 'town', en: 'Town', de: 'Kommune' },
  { id: 'research', en: 'Research', de: 'Forschung' },
  { id: 'supplier', en: 'Supplier', de: 'Anbieter' },
] as const;
export type Category = IdOf<typeof categories>;

/** Where participants work, by country. */
export const regions: readonly { readonly id: string; readonly en: string; readonly de: string; readonly countries: readonly string[] }[] =
  [
    { id: 'north-sea', en: 'North Sea', de: 'Nordsee', countries: ['BE', 'DE', 'DK', 'GB', 'IE', 'NL', 'NO'] },
    { id: 'baltic-sea', en: 'Baltic Sea', de: 'Ostsee', countries: ['DK', 'EE', 'FI', 'PL', 'SE'] },
    { id: 'alps', en: 'Alps', de: 'Alpen', countries: ['AT', 'CH'] },
    { id: 'south', en: 'Southern Europe', de: 'Südeuropa', countries: ['BG', 'ES', 'FR', 'HR', 'IT', 'PT'] },
    { id: 'overseas', en: 'Overseas', de: 'Übersee', countries: ['CO', 'JP', 'KE'] },
  ];

/** What exhibitors work in. */
export const subjects = [
  { id: 'vehicles', en: 'Vehicles', de: 'Fahrzeuge' },
  { id: 'planning', en: 'Planning and data', de: 'Planung und Daten' },
  { id: 'storage', en: 'Storage', de: 'Lager' },
  { id: 'energy', en: 'Energy', de: 'Energie' },
  { id: 'services', en: 'Services', de: 'Dienstleistungen' },
] as const;
export type Subject = IdOf<typeof subjects>;

/** The topics, each with the scene on the covers of its sessions. */
export const topics = [
  { id: 'streets', en: 'Kerbs and streets', de: 'Straßen und Ladezonen', scene: 'town' },
  { id: 'night', en: 'Night logistics', de: 'Nachtlogistik', scene: 'depot' },
  { id: 'cold', en: 'Cold chain', de: 'Kühlkette', scene: 'market' },
  { id: 'harbours', en: 'Ports and rail', de: 'Häfen und Schiene', scene: 'harbour' },
  { id: 'energy', en: 'Energy', de: 'Energie', scene: 'wind' },
  { id: 'people', en: 'People and work', de: 'Mensch und Arbeit', scene: 'tram' },
] as const;
export type Topic = IdOf<typeof topics>;

/** What sessions are classified by. */
export const tags = [
  { id: 'beginners', en: 'For beginners', de: 'Für Einsteiger' },
  { id: 'hands-on', en: 'Hands-on', de: 'Zum Mitmachen' },
  { id: 'research', en: 'Research', de: 'Forschung' },
] as const;
export type Tag = IdOf<typeof tags>;

/** The last format is the one in which participants create lectures. */
export const formats = [
  { id: 'keynote', en: 'Keynote', de: 'Keynote', color: '#C8502D' },
  { id: 'panel', en: 'Panel', de: 'Podium', color: '#2F6FB5' },
  { id: 'workshop', en: 'Workshop', de: 'Workshop', color: '#7A9A1B' },
  { id: 'talk', en: 'Talk', de: 'Vortrag', color: '#8E5BC0' },
  { id: 'meet-up', en: 'Meet-up', de: 'Treffen', color: '#D49A13' },
] as const;
export type Format = IdOf<typeof formats>;

/** Towns and countries. Elmsund, Tessbrück and Varnholm, which the programme mentions, are invented. */
// prettier-ignore
export const towns = {
  Aarhus: 'DK', Basel: 'CH', Bergen: 'NO', Bogotá: 'CO', Bremen: 'DE', Cork: 'IE', Elmsund: 'DK', Gdynia: 'PL', Ghent: 'BE',
  Leeds: 'GB', Linz: 'AT', Malaga: 'ES', Nairobi: 'KE', Nantes: 'FR', Odense: 'DK', Osaka: 'JP', Porto: 'PT', Split: 'HR',
  Tampere: 'FI', Tartu: 'EE', Tessbrück: 'DE', Trieste: 'IT', Turku: 'FI', Utrecht: 'NL', Varna: 'BG', Varnholm: 'SE',
} as const;
export type Town = keyof typeof towns;

export function texts(en: string, de: string) {
  return { EN_US: en, DE_DE: de };
}

export type SystemTexts = ReturnType<typeof systemTexts>;

/** What the backend itself says, in all languages of the app. */
export function systemTexts<E extends string>(en: E, de: string, fr: string, es: string, pt: string) {
  return { EN_US: en, DE_DE: de, FR_FR: fr.replace(/(?<=«) | (?=[»:;?!])/g, '\u00a0'), ES_ES: es, PT_PT: pt };
}

/** The names of tags, topics and the like by their ids, as an event has them. */
export function labels(items: readonly { readonly id: string; readonly en: string; readonly de: string }[]) {
  return Object.fromEntries(items.map(({ id, en, de }) => [id, texts(en, de)]));
}

/** Wraps around after the last item. */
export function pick<T>(items: readonly T[], i: number): T {
  return items[i % items.length] as T;
}

export function list<T>(length: number, make: (i: number) => T): T[] {
  return Array.from({ length }, (_, i) => make(i));
}
