/*
 * Defines the sample rooms of several events. The table of rows gives each room its id, names and
 * capacity, `places` adds where some of them are or what is streamed there, and `rooms` joins both
 * into records. Other sample data refers to the rooms by the keys of that table.
 */
import type { EmbeddedVideoJson } from '../../../src/repositories/media/video';
import type { RoomJson } from '../../../src/repositories/room/room.api';
import type { EntityRecord } from '../../records/entities';
import { texts } from '../../world/words';

/**
 * The capacity may be left out, which is not the same as 0: `room3` has none stated, while `room4`
 * has room for nobody.
 */
type RoomRow = readonly [orgId: string, name: string, nameInGerman: string, capacity?: number];

// prettier-ignore
const rows = {
  room0:        ['expo',   'Main Stage',      'Hauptbühne',    800],
  room1:        ['expo',   'Room Aspen',      'Raum Espe',     60],
  room2:        ['expo',   'Forum B',         'Forum B',       120],
  room3:        ['expo',   'Online Stage',    'Online-Bühne'],
  room4:        ['expo',   'Winter Garden',   'Wintergarten',  0],
  room5:        ['expo',   'Room Birch',      'Raum Birke',    30],
  room6:        ['expo',   'Test Yard',       'Testhof',       40],
  room7:        ['expo',   'World Stream',    'Welt-Stream'],
  room8:        ['expo',   'Night Studio',    'Nachtstudio'],
  room9:        ['expo',   'Night Lounge',    'Nachtlounge'],
  summitHall:   ['summit', 'Customs Hall',    'Zollhalle',     400],
  summitLoft:   ['summit', 'Sail Loft',       'Segelboden',    80],
  summitPier:   ['summit', 'Pier 4',          'Anleger 4',     40],
  depotGate:    ['closed', 'Gate 12',         'Tor 12',        25],
  depotCanteen: ['closed', 'Canteen',         'Kantine',       90],
  forumChamber: ['forum',  'Council Chamber', 'Ratssaal',      150],
  forumStreet:  ['forum',  'Cooper Street',   'Böttcherweg',   30],
} satisfies Record<string, RoomRow>;
/**
 * `satisfies` checks the rows but keeps their literal keys, so a misspelt room in `nightRooms` or
 * in a session's row does not compile.
 */
export type RoomId = keyof typeof rows;

/** While the halls are closed, the sessions around now are streamed from here, for other time zones. */
export const nightRooms: Readonly<Partial<Record<RoomId, RoomId>>> = { room0: 'room3', room1: 'room8', room2: 'room9' };

/** What is on stage, with the sound in two languages. */
export const stageVideo: EmbeddedVideoJson = {
  kind: 'EMBED',
  url: '',
  urlSource: texts('/sample/media/stream/index.m3u8', '/sample/media/stream-de/index.m3u8'),
};

/** Some rooms are streamed, some are on the event's own map, one links to a page, and one has only its coordinates. */
const places: Readonly<Record<string, Partial<RoomJson>>> = {
  room0: { mapRef: { mapLayerId: 'ground', mapFeatureId: 'stage' }, video: stageVideo, livestreamId: 'stage' },
  room1: { mapUrl: '/sample/directions' },
  room2: { mapRef: { mapLayerId: 'upper', mapFeatureId: 'forum' } },
  room3: { video: stageVideo },
  room4: { mapRef: { mapLayerId: 'ground', mapFeatureId: 'garden' } },
  room5: { mapRef: { mapLayerId: 'upper', mapFeatureId: 'birch' } },
  room6: { geoPt: { lat: 53.5413, lon: 9.9841 } },
  room7: { livestreamId: 'world' },
  room8: { video: stageVideo },
  room9: { video: stageVideo },
};

/**
 * `order` is the position in the whole table, not within an event: `room0` gets 0 and
 * `summitHall`, the first room of its event, gets 10. Moving a row therefore renumbers the rooms
 * after it.
 */
export const rooms: readonly EntityRecord<RoomJson>[] = Object.entries<RoomRow>(rows).map(([id, [orgId, en, de, capacity]], order) => {
  const nameSource = texts(en, de);
  // The place comes last, so its fields would replace those before it. A room without an entry,
  // such as `summitLoft`, spreads `undefined`, which adds nothing.
  return { id, orgId, roomId: id, mtime: 0, order, capacity, nameSource, pubNameSource: nameSource, ...places[id] };
});
