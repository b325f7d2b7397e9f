/**
 * Holds fixed lists of names, job titles, places and rooms, and two small helpers that work by
 * number. Nothing is drawn at random, so the same index gives the same entry on each run. That
 * makes the order of a list part of the result: an entry put in the middle moves those behind it,
 * and even one added at the end changes where `pick` wraps round.
 */
export const firstNames = (
  'Amara Mateo Ingrid Kenji Yasmin Tobias Mei Hugo Clara Oskar Leila Nadia Priya Jonas Elena Samuel Ida Rafael Noor Emil ' +
  'Greta Tariq Wanda Luca Zofia Anton Maren Idris Selma Pavel Lotte Andrei Femke Dario Aino Joris Thandi Milan Runa Felix'
).split(' ');

/**
 * Cut at single spaces, so a double name needs a hyphen, as in `Tanaka-Ross`. The space that ends
 * a joined row matters too: without it, its last name and the first of the next row would become
 * one entry.
 */
export const lastNames = (
  'Lindqvist Olivarez Solheim Moritake Aydiner Renner Tanaka-Ross Marchetto Vogtland Nylander Haddadi Petrenko Ramanath Feldkamp ' +
  'Brandtner Okonedo Winterberg Castellane Dahlgaard Ferreiro Grundmann Holmquist Ivarsen Jankovic Kowalczyk Laurentis Mbeki-Roth ' +
  'Nakashiro Ostrander Pellegrin Quistorp Rosendahl Sandoval Tervonen Ueland Vantongeren Westergren Yilmazer Zandstra Abernethy ' +
  'Bellacourt Cederstrom Drozdowska Eikeland Fontanelli Gyllenhammar Hartigan Isaksen Jurgens Krahenbuhl'
).split(' ');

export const positions = [
  'Fleet Lead',
  'Founder',
  'Depot Manager',
  'Data Analyst',
  'Procurement',
  'Professor of Transport',
  'Product Manager',
  'Night Shift Coordinator',
  'Street Designer',
  'Harbour Pilot',
  'Head of Operations',
];

export const companies = (
  'Quayline Halvoro Tessavo Norrvik Pinegrid Kerbside Lanternway Brindlefenn Cargonest Stillhaven Ostervane Mapplewick Tidemark ' +
  'Vellomere Dockhollow Rundelle Fjordbyte Amberhaul Greywharf Swiftmoor'
).split(' ');

export const branches = ['Systems', 'Fleet', 'Cold Storage', 'Robotics', 'Charging', 'Maps', 'Lockers', 'Cycles', 'Analytics', 'Tyres'];

export const countries = ['Nordic', 'Iberia', 'Baltic', 'Alpine', 'Benelux'];

export const titles = [
  'Cold chains, warm cities',
  'Build a kerb plan in ninety minutes',
  'Cargo bikes after the pilot phase',
  'Reading a harbour by its night lights',
  'Lunch table: first year in a new city',
  'Who owns the last hundred metres?',
  'What a depot sounds like at four',
  'Parcels by tram',
  'The quiet lorry',
  'A loading bay for every street',
  'Batteries that come back',
  'How markets wake up',
  'Counting vans without cameras',
  'Rivers are roads too',
  'Shift plans people keep',
  'One locker, many carriers',
  'When the snow comes early',
  'Repair before replace',
  'Open data for closed streets',
  'Bread at six, books at nine',
];

export const angles = ['lessons from', 'questions from', 'one year in', 'the numbers from', 'a walk through'];

export const towns =
  'Odense Tampere Ghent Trieste Bremen Gdynia Malaga Cork Tartu Linz Aarhus Nantes Bergen Porto Split Utrecht Leeds Basel Varna Turku'.split(
    ' ',
  );

/** Participants create lectures of the last one. */
export const formats = [
  { id: 'keynote', en: 'Keynote', de: 'Keynote', color: '#C2577A' },
  { id: 'panel', en: 'Panel', de: 'Podium', color: '#7A63B8' },
  { id: 'workshop', en: 'Workshop', de: 'Workshop', color: '#3E8E6E' },
  { id: 'talk', en: 'Talk', de: 'Vortrag', color: '#3B7FC4' },
  { id: 'meet-up', en: 'Meet-up', de: 'Treffen', color: '#D08A2E' },
];

/**
 * An undefined capacity and a capacity of zero are different cases here, so a plain truth test
 * would lump the online stage with the winter garden.
 */
export const rooms = [
  { en: 'Main Stage', de: 'Hauptbühne', capacity: 800 },
  { en: 'Room Aspen', de: 'Raum Aspen', capacity: 60 },
  { en: 'Forum B', de: 'Forum B', capacity: 120 },
  { en: 'Online Stage', de: 'Online-Bühne', capacity: undefined },
  { en: 'Winter Garden', de: 'Wintergarten', capacity: 0 },
];

/** Begins again after the last one. */
export function pick<T>(items: readonly T[], i: number): T {
  // With three items, 7 gives the second one, as 7 % 3 is 1. The list must not be empty and `i`
  // must be a whole number from zero up; otherwise the result is undefined, which the cast hides
  // from the type checker.
  return items[i % items.length] as T;
}

export function list<T>(length: number, make: (i: number) => T): T[] {
  // `make` gets the index alone: a length of 3 calls it with 0, 1 and 2, in that order.
  return Array.from({ length }, (_, i) => make(i));
}
