export const firstNames = (
  'Amara Mateo Ingrid Kenji Yasmin Tobias Mei Hugo Clara Oskar Leila Nadia Priya Jonas Elena Samuel Ida Rafael Noor Emil ' +
  'Greta Tariq Wanda Luca Zofia Anton Maren Idris Selma Pavel Lotte Andrei Femke Dario Aino Joris Thandi Milan Runa Felix'
).split(' ');

export const lastNames = (
  'Lindqvist Olivarez Solheim Moritake Aydiner Renner Tanaka-Ross Marchetto Vogtland Nylander Haddadi Petrenko Ramanath Feldkamp ' +
  'Brandtner Okonedo Winterberg Castellane Dahlgaard Ferreiro Grundmann Holmquist Ivarsen Jankovic Kowalczyk Laurentis Mbeki-Roth ' +
  'Nakashiro Ostrander Pellegrin Quistorp Rosendahl Sandoval Tervonen Ueland Vantongeren Westergren Yilmazer Zandstra Abernethy ' +
  'Bellacourt Cederstrom Drozdowska Eikeland Fontanelli Gyllenhammar Hartigan Isaksen Jurgens Krahenbuhl'
).split(' ');

export const positions = [
  { en: 'Fleet Lead', de: 'Fuhrparkleitung' },
  { en: 'Founder', de: 'Gründung' },
  { en: 'Depot Manager', de: 'Depotleitung' },
  { en: 'Data Analyst', de: 'Datenanalyse' },
  { en: 'Procurement', de: 'Einkauf' },
  { en: 'Professor of Transport', de: 'Professur für Verkehr' },
  { en: 'Product Manager', de: 'Produktmanagement' },
  { en: 'Night Shift Coordinator', de: 'Nachtschichtleitung' },
  { en: 'Street Designer', de: 'Straßengestaltung' },
  { en: 'Harbour Pilot', de: 'Hafenlotsendienst' },
  { en: 'Head of Operations', de: 'Betriebsleitung' },
];

export const bios = [
  {
    en: 'Spent ten years in depots before planning them.\n\nKnows what a loading bay sounds like at four in the morning.',
    de: 'Hat zehn Jahre in Depots gearbeitet, bevor es ans Planen ging.\n\nWeiß, wie eine Laderampe um vier Uhr morgens klingt.',
  },
  {
    en: 'Counts vans for a living, and has ridden along in most of them.',
    de: 'Zählt beruflich Lieferwagen und ist in den meisten schon mitgefahren.',
  },
  {
    en: 'Grew up beside a harbour, and still believes that every good idea arrives by water.',
    de: 'Ist am Hafen aufgewachsen und glaubt bis heute, dass jede gute Idee über das Wasser kommt.',
  },
];

/** What people offer and seek. */
export const keywords = [
  { id: 'fleets', en: 'Electric fleets', de: 'Elektrische Flotten' },
  { id: 'cargo-bikes', en: 'Cargo bikes', de: 'Lastenräder' },
  { id: 'cold-chain', en: 'Cold chain', de: 'Kühlkette' },
  { id: 'routing', en: 'Route planning', de: 'Tourenplanung' },
  { id: 'kerb', en: 'Kerb management', de: 'Ladezonen' },
  { id: 'lockers', en: 'Parcel lockers', de: 'Paketstationen' },
  { id: 'funding', en: 'Funding', de: 'Förderung' },
];

/** Of participants. */
export const categories = [
  { id: 'operator', en: 'Operator', de: 'Betrieb' },
  { id: 'town', en: 'Town', de: 'Kommune' },
  { id: 'research', en: 'Research', de: 'Forschung' },
];

export const companies = (
  'Quayline Halvoro Tessavo Norrvik Pinegrid Kerbside Lanternway Brindlefenn Cargonest Stillhaven Ostervane Mapplewick Tidemark ' +
  'Vellomere Dockhollow Rundelle Fjordbyte Amberhaul Greywharf Swiftmoor'
).split(' ');

export const branches = ['Systems', 'Fleet', 'Cold Storage', 'Robotics', 'Charging', 'Maps', 'Lockers', 'Cycles', 'Analytics', 'Tyres'];

export const countries = ['Nordic', 'Iberia', 'Baltic', 'Alpine', 'Benelux'];

export const titles = [
  { en: 'Cold chains, warm cities', de: 'Kühlketten, warme Städte' },
  { en: 'Build a kerb plan in ninety minutes', de: 'Ein Bordsteinplan in neunzig Minuten' },
  { en: 'Cargo bikes after the pilot phase', de: 'Lastenräder nach der Testphase' },
  { en: 'Reading a harbour by its night lights', de: 'Den Hafen an seinen Lichtern lesen' },
  { en: 'Lunch table: first year in a new city', de: 'Mittagstisch: das erste Jahr in einer neuen Stadt' },
  { en: 'Who owns the last hundred metres?', de: 'Wem gehören die letzten hundert Meter?' },
  { en: 'What a depot sounds like at four', de: 'Wie ein Depot um vier Uhr klingt' },
  { en: 'Parcels by tram', de: 'Pakete in der Straßenbahn' },
  { en: 'The quiet lorry', de: 'Der leise Lastwagen' },
  { en: 'A loading bay for every street', de: 'Eine Ladezone für jede Straße' },
  { en: 'Batteries that come back', de: 'Batterien, die zurückkommen' },
  { en: 'How markets wake up', de: 'Wie Märkte aufwachen' },
  { en: 'Counting vans without cameras', de: 'Lieferwagen zählen ohne Kameras' },
  { en: 'Rivers are roads too', de: 'Auch Flüsse sind Straßen' },
  { en: 'Shift plans people keep', de: 'Schichtpläne, die halten' },
  { en: 'One locker, many carriers', de: 'Ein Schließfach, viele Zusteller' },
  { en: 'When the snow comes early', de: 'Wenn der Schnee früh kommt' },
  { en: 'Repair before replace', de: 'Erst reparieren, dann ersetzen' },
  { en: 'Open data for closed streets', de: 'Offene Daten für gesperrte Straßen' },
  { en: 'Bread at six, books at nine', de: 'Brot um sechs, Bücher um neun' },
];

export const angles = [
  { en: 'lessons from', de: 'gelernt in' },
  { en: 'questions from', de: 'Fragen aus' },
  { en: 'one year in', de: 'ein Jahr in' },
  { en: 'the numbers from', de: 'Zahlen aus' },
  { en: 'a walk through', de: 'unterwegs in' },
];

export const towns =
  'Odense Tampere Ghent Trieste Bremen Gdynia Malaga Cork Tartu Linz Aarhus Nantes Bergen Porto Split Utrecht Leeds Basel Varna Turku'.split(
    ' ',
  );

export const topics = [
  { id: 'streets', en: 'Streets', de: 'Straßen' },
  { id: 'harbours', en: 'Harbours', de: 'Häfen' },
  { id: 'energy', en: 'Energy', de: 'Energie' },
];

/** What sessions are classified by. */
export const tags = [
  { id: 'beginners', en: 'For beginners', de: 'Für Einsteiger' },
  { id: 'hands-on', en: 'Hands-on', de: 'Zum Mitmachen' },
  { id: 'research', en: 'Research', de: 'Forschung' },
];

/** Participants create lectures of the last one. */
export const formats = [
  { id: 'keynote', en: 'Keynote', de: 'Keynote', color: '#C2577A' },
  { id: 'panel', en: 'Panel', de: 'Podium', color: '#7A63B8' },
  { id: 'workshop', en: 'Workshop', de: 'Workshop', color: '#3E8E6E' },
  { id: 'talk', en: 'Talk', de: 'Vortrag', color: '#3B7FC4' },
  { id: 'meet-up', en: 'Meet-up', de: 'Treffen', color: '#D08A2E' },
];

export const rooms = [
  { en: 'Main Stage', de: 'Hauptbühne', capacity: 800 },
  { en: 'Room Aspen', de: 'Raum Aspen', capacity: 60 },
  { en: 'Forum B', de: 'Forum B', capacity: 120 },
  { en: 'Online Stage', de: 'Online-Bühne', capacity: undefined },
  { en: 'Winter Garden', de: 'Wintergarten', capacity: 0 },
];

export function texts(en: string, de: string) {
  return { EN_US: en, DE_DE: de };
}

/** Begins again after the last one. */
export function pick<T>(items: readonly T[], i: number): T {
  return items[i % items.length] as T;
}

export function list<T>(length: number, make: (i: number) => T): T[] {
  return Array.from({ length }, (_, i) => make(i));
}
