/*
 * Runs the room and location services against a fake venue and checks what the user would get to
 * see. The real services for rooms, menus and the map route do the work; data, device, links,
 * screens and popups are replaced by stubs. Those stubs write into one list, in order, whether it
 * is an opened link, a map position, a menu title or an error text. A test therefore calls setUp
 * first, then injects a service, awaits the click and compares the whole list.
 */
import { TestBed } from '@angular/core/testing';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { OrgMapFeatureId, OrgMapLayerId, OrgRoomId, OrgVendorId } from '@core/ids/org-ids';
import { NetworkConnectionStatusChangeService } from '@core/requests/online.facade';
import { ExternalLinkService } from '@core/links/external-link.service';
import { linkAddress } from '@core/links/safe-address';
import { MapLibRouteService } from '@navigation/screens/map-lib-route.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { MapFeatureQueryService } from '@repositories/map/map-feature.service';
import { RoomService } from '@repositories/room/room.service';
import { ActionMenuService } from '@ui-kit/action-sheet/action-menu.service';
import type { ActionSheetAction } from '@ui-kit/action-sheet/action-sheet.component';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { of } from 'rxjs';
import { EventLocationClickActionService } from './event-location-click-action.service';
import { OpenLectureRoomService } from './open-lecture-room.service';
import type { Place } from './place-menu.service';

const orgRoomId = OrgRoomId.make('expo', 'stage');
const orgVendorId = OrgVendorId.make('expo', 'quayline');
const ground = OrgMapLayerId.make('expo', 'ground');
const feature = (id: string) => OrgMapFeatureId.make('expo', id);
/**
 * Three spots on the map, used below to tell which one a room leads to.
 */
const [door, foyer, stage] = [feature('door'), feature('foyer'), feature('stage')];

/** Returns a live record of what is shown to the user. */
function setUp(
  fields: object,
  { features = [], initialLayerId = ground, isIOS = false, isOnline = true }: Partial<Venue> = {},
): readonly unknown[] {
  // Filled after setUp has returned, so tests must keep this same array and read it only once the
  // click is done.
  const seen: unknown[] = [];
  // The given fields come last and can override the default, as the case of a room that cannot be
  // read does. The stubbed store has no room at hand and first emits undefined, so the service has
  // to wait for this one.
  const room = { isSpecialNetwork: () => false, ...fields };
  // Uses the real address check, so a javascript: link is rejected as it would be in the app, and
  // nothing is recorded.
  const open = async (link: string) => (linkAddress(link) ? seen.push(link) : Promise.reject(new Error('refused')));
  /** The way there is the last choice. */
  const choose = (_: HTMLElement, title: string, actions: readonly ActionSheetAction<unknown>[]) => {
    // Recorded before the choice runs, so a menu's title always precedes the address it leads to.
    seen.push(title);
    // Emits during the subscription, so the action runs before the menu's open returns.
    return of(actions.at(-1)!.event);
  };
  // Emits an empty initial state before the result. Code that settled for the first value would
  // find no features and report the wrong error.
  const results = of({ status: 'INITIAL', array: [] }, features ? { status: 'COMPLETE', array: features } : { status: 'ERROR', array: [] });
  // Turns null back into undefined, which stands for an event without a map.
  const organization = { mapConfig: { initialLayerId: initialLayerId ?? undefined }, isSpecialNetwork: () => false };
  TestBed.configureTestingModule({
    providers: [
      { provide: RoomService, useValue: { now: () => undefined, roomModel: () => of(undefined, room) } },
      { provide: MapFeatureQueryService, useValue: { queryBuilder: () => ({ start: () => results }) } },
      { provide: ScreenService, useValue: { organization: async () => organization } },
      { provide: ExternalLinkService, useValue: { open } },
      { provide: MapLibRouteService, useValue: { gotoDetail: (layer: unknown, options: object) => seen.push({ layer, ...options }) } },
      { provide: NetworkConnectionStatusChangeService, useValue: { isAnswered: { value: isOnline } } },
      { provide: VendorLibRouteService, useValue: {} },
      { provide: DeviceDetectService, useValue: { isIOS } },
      { provide: ActionMenuService, useValue: { open: choose } },
      { provide: ErrorNotificationService, useValue: { showErrorPopup: (text: string) => seen.push(text) } },
    ],
  });
  return seen;
}

interface Venue {
  /** Null if they cannot be read. */
  readonly features: readonly object[] | null;
  /**
   * Null for an event without a map. Leaving it undefined would bring in the default, the ground
   * layer.
   */
  readonly initialLayerId: OrgMapLayerId | null;
  readonly isIOS: boolean;
  /**
   * Whether the network stub reports a connection.
   */
  readonly isOnline: boolean;
}

const isOnMap = true;
/**
 * Expected when the place is known not to open, as opposed to the next text, for data that could
 * not be read.
 */
const noMap = 'This room cannot be shown on a map.';
const unread = 'This place could not be loaded. Please try again.';
/**
 * Holds two rooms and comes first in the list, so picking simply the first match would wrongly end
 * at the foyer.
 */
const shared = { orgMapFeatureId: foyer, rooms: [orgRoomId, OrgRoomId.make('expo', 'bar')] };
/**
 * With these the stage is expected: the foyer is shared, and the stage comes before the door,
 * though both belong to the room alone.
 */
const features = [shared, { orgMapFeatureId: stage, rooms: [orgRoomId] }, { orgMapFeatureId: door, rooms: [orgRoomId] }];
/**
 * The record left by the map route stub: the layer, merged with the options it was called with.
 */
const at = (place: OrgMapFeatureId, active: object) => ({ layer: ground, active, features: [place], flyTo: place });
const onMap = at(stage, { entityType: 'ROOM', orgRoomId });
/**
 * Names the foyer, which the search would pass over, so arriving there proves that the reference
 * was used.
 */
const mapRef = { orgMapLayerId: ground, orgMapFeatureId: foyer };
const atFoyer = at(foyer, { entityType: 'ROOM', orgRoomId });

// Each row holds a title, the room's fields, changes to the venue and the single thing that should
// be seen.
it.each<[string, object, Partial<Venue>, unknown]>([
  ['its link rather than the map', { mapUrl: 'https://maps.test/stage', isOnMap }, { features }, 'https://maps.test/stage'],
  ['the first place on the map that it does not share', { isOnMap }, { features }, onMap],
  ['the place that it names, at once without a connection', { isOnMap, mapRef }, { features, isOnline: false }, atFoyer],
  ['the place that it names, when the others cannot be read', { isOnMap, mapRef }, { features: null }, atFoyer],
  ['an error when it has neither', {}, {}, noMap],
  ['an error when its place is gone', { isOnMap }, {}, noMap],
  ['that its place cannot be read', { isOnMap }, { features: null }, unread],
  ['that it cannot be read itself', { isSpecialNetwork: () => true }, {}, unread],
  ['an error when the event has no map', { isOnMap }, { features, initialLayerId: null }, noMap],
  ['an error when its link is no web page', { mapUrl: 'javascript:alert(1)' }, {}, noMap],
])('shows of a room %s', async (_, room, venue, expected) => {
  const seen = setUp(room, venue);
  await TestBed.inject(OpenLectureRoomService).open(orgRoomId);
  // Exactly one entry: a popup in addition to an opened map would fail too.
  expect(seen).toEqual([expected]);
});

// The flag is for iOS. There the link carries the name and, if known, the point; elsewhere a point
// replaces the name, so "Yard" is missing from that address.
it.each<[string, Place, boolean, string]>([
  [
    'an address',
    { text: 'Café Rosa, Hafenstraße 3' },
    false,
    'https://www.google.com/maps/search/?api=1&query=Caf%C3%A9%20Rosa%2C%20Hafenstra%C3%9Fe%203',
  ],
  ['a point', { text: 'Yard', geoPt: { lat: 53.5, lon: -9.9 } }, false, 'https://www.google.com/maps/search/?api=1&query=53.5,-9.9'],
  ['an address', { text: 'Pier & Quay' }, true, 'maps:?q=Pier%20%26%20Quay'],
  ['a point', { text: 'Yard', geoPt: { lat: 53.5, lon: -9.9 } }, true, 'maps:?q=Yard&ll=53.5,-9.9'],
])('leads to %s that is on no map of the event: %o, on iOS: %s', async (_, place, isIOS, address) => {
  // The room stays empty because a place is opened without reading one.
  const seen = setUp({}, { isIOS });
  await TestBed.inject(EventLocationClickActionService).onClick({ action: 'PLACE', place });
  expect(seen).toEqual([place.text, address]);
});

it('leads to a room of which only the coordinates are known', async () => {
  // With neither a link nor isOnMap, the room falls through to the device's map, and its name
  // becomes the menu's title.
  const seen = setUp({ name: 'Yard', geoPt: { lat: 53.5, lon: -9.9 } });
  await TestBed.inject(OpenLectureRoomService).open(orgRoomId);
  expect(seen).toEqual(['Yard', 'https://www.google.com/maps/search/?api=1&query=53.5,-9.9']);
});

it('prefers the link that came with the click', async () => {
  // The room has a link of its own, so the test can tell which of the two was used.
  const seen = setUp({ mapUrl: 'https://maps.test/stage' });
  await TestBed.inject(OpenLectureRoomService).open(orgRoomId, 'https://maps.test/clicked');
  expect(seen).toEqual(['https://maps.test/clicked']);
});

it('leads from an agenda to the link of a room, and to the booth of an exhibitor', async () => {
  // Both a link and a place on the map, to show that the link wins when the click comes from an
  // agenda too.
  const seen = setUp({ mapUrl: 'https://maps.test/stage', isOnMap });
  const locations = TestBed.inject(EventLocationClickActionService);
  await locations.onClick({ action: 'ROOM_MAP', orgRoomId });
  await locations.onClick({ action: 'MAP_FEATURE', orgMapFeatureId: door, orgVendorId });
  // Both clicks share one record, in the order they were awaited. The exhibitor becomes the active
  // entity at the door.
  expect(seen).toEqual(['https://maps.test/stage', at(door, { entityType: 'VENDOR', orgVendorId })]);
});
