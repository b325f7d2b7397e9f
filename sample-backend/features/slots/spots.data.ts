import type { SpotOwnerJson } from '../../../src/repositories/spot/spot.api';
import { texts, type Texts } from '../../world/words';
import { firstDays } from '../events/organizations.data';
import { exhibitorRows } from '../exhibitors/exhibitors.rows';
import type { Spot } from './spots';
import { profileIdOf } from '../../records/event-access';

interface SpotRow {
  readonly name: Texts;
  /** One meeting at a time, if absent. */
  readonly capacity?: number;
  readonly owner?: Partial<SpotOwnerJson>;
  /** Exhibitors that hold it in turn, a day each. */
  readonly turns?: readonly string[];
}

/** In the order in which they are recommended. */
const rows: readonly SpotRow[] = [
  { name: texts('Harbour window, table 1', 'Hafenfenster, Tisch 1') },
  { name: texts('Harbour window, table 2', 'Hafenfenster, Tisch 2') },
  { name: texts('Pilot’s cabin, hall 1', 'Lotsenkabine, Halle 1') },
  { name: texts('Under the crane, hall 2', 'Unter dem Kran, Halle 2') },
  { name: texts('Rope loft, for quiet talks', 'Seilboden, für ruhige Gespräche') },
  { name: texts('Long bench by gate 7', 'Lange Bank an Tor 7'), capacity: 3 },
  { name: texts('Standing tables at the loading dock', 'Stehtische an der Laderampe'), capacity: 4 },
  { name: texts('Café Ballast, upper floor', 'Café Ballast, Obergeschoss'), capacity: 6 },
  {
    name: texts('Bay of the City of Elmsund', 'Koje der Stadt Elmsund'),
    owner: { profiles: ['anna', 'person2', 'person10'].map(profileIdOf) },
  },
  {
    name: texts('Speakers’ corner behind the Main Stage', 'Speaker-Ecke hinter der Hauptbühne'),
    owner: { profiles: ['sam', 'person5'].map(profileIdOf) },
  },
  { name: texts('Halvoro’s quiet box', 'Stille Box von Halvoro'), owner: { vendors: ['exhibitor1'], durations: [15, 45] } },
];

/** The networking tables of the exhibitors that have one. */
const tables = Object.entries(exhibitorRows).flatMap(([id, { name, nameInGerman = name, table }]): readonly SpotRow[] =>
  table
    ? [
        {
          name: texts(`Networking table: ${name}`, `Netzwerktisch: ${nameInGerman}`),
          owner: { vendors: [id], isVip: true, durations: [20] },
        },
      ]
    : [],
);

/** New ones come last, as tests name the others by their place in the list. */
const shared: readonly SpotRow[] = [
  { name: texts('Glass room above the test yard', 'Glasraum über dem Testhof'), turns: ['exhibitor3', 'exhibitor15', 'exhibitor20'] },
];

/** An owner keeps a spot for the whole event, unless several take turns. */
export function makeSpots(time: (day: number, hour: number) => number): readonly Spot[] {
  const orgId = 'expo';
  const days = (first: number, last: number) => ({ start: time(firstDays.expo + first, 9), end: time(firstDays.expo + last, 18) });
  const owned = (owner: Partial<SpotOwnerJson>) => ({
    orgId,
    time: days(0, 2),
    vendors: [],
    profiles: [],
    isVip: false,
    durations: [],
    ...owner,
  });
  return [...rows, ...tables, ...shared].map(({ name, capacity, owner, turns = [] }, priority) => ({
    id: `spot${priority}`,
    orgId,
    spotId: `spot${priority}`,
    mtime: 0,
    nameSource: name,
    priority,
    capacity,
    owners: [...(owner ? [owned(owner)] : []), ...turns.map((id, day) => owned({ vendors: [id], time: days(day, day) }))],
  }));
}
