import { TestBed } from '@angular/core/testing';
import { OrgMapFeatureId, OrgMapLayerId, OrgRoomId } from '@core/ids/org-ids';
import { ExternalLinkService } from '@core/links/external-link.service';
import { linkAddress } from '@core/links/safe-address';
import { MapLibRouteService } from '@navigation/screens/map-lib-route.service';
import { ScreenService } from '@navigation/screens/screen.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { RoomService } from '@repositories/room/room.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { of } from 'rxjs';
import { EventLocationClickActionService } from './event-location-click-action.service';
import { OpenLectureRoomService } from './open-lecture-room.service';

const orgRoomId = OrgRoomId.make('expo', 'stage');
const [ground, gallery] = [OrgMapLayerId.make('expo', 'ground'), OrgMapLayerId.make('expo', 'gallery')];
const feature = OrgMapFeatureId.make('expo', 'door');
const mapRef = { orgMapFeatureId: feature };

/** Returns a live record of what is shown to the user. */
function setUp(room: object, mapConfig: object = { initialLayerId: ground }): readonly unknown[] {
  const seen: unknown[] = [];
  const open = async (link: string) => (linkAddress(link) ? seen.push(link) : Promise.reject(new Error('refused')));
  TestBed.configureTestingModule({
    providers: [
      { provide: RoomService, useValue: { roomModel: () => of(undefined, room) } },
      { provide: ScreenService, useValue: { organization: async () => ({ mapConfig }) } },
      { provide: ExternalLinkService, useValue: { open } },
      { provide: MapLibRouteService, useValue: { gotoDetail: (layer: unknown, options: object) => seen.push({ layer, ...options }) } },
      { provide: VendorLibRouteService, useValue: {} },
      { provide: ErrorNotificationService, useValue: { showErrorPopup: () => seen.push('error') } },
    ],
  });
  return seen;
}

const onMap = { layer: ground, active: { entityType: 'ROOM', orgRoomId }, features: [feature], flyTo: feature };

it.each([
  ['its link rather than the map', { mapUrl: 'https://maps.test/stage', mapRef }, undefined, 'https://maps.test/stage'],
  ['its place on the map', { mapRef }, undefined, onMap],
  ['an error when it has neither', {}, undefined, 'error'],
  ['an error when the event has no map', { mapRef }, {}, 'error'],
  ['an error when its link is no web page', { mapUrl: 'javascript:alert(1)' }, undefined, 'error'],
])('shows of a room %s', async (_, room, mapConfig, expected) => {
  const seen = setUp(room, mapConfig);
  await TestBed.inject(OpenLectureRoomService).open(orgRoomId);
  expect(seen).toEqual([expected]);
});

it('prefers the link that came with the click', async () => {
  const seen = setUp({ mapUrl: 'https://maps.test/stage' });
  await TestBed.inject(OpenLectureRoomService).open(orgRoomId, 'https://maps.test/clicked');
  expect(seen).toEqual(['https://maps.test/clicked']);
});

it('leads from an agenda to the link of a room, and to a place on the layer where it is', async () => {
  const seen = setUp({ mapUrl: 'https://maps.test/stage', mapRef });
  const locations = TestBed.inject(EventLocationClickActionService);
  await locations.onClick({ action: 'ROOM_MAP', orgRoomId });
  await locations.onClick({ action: 'MAP_FEATURE', orgMapLayerId: gallery, orgMapFeatureId: feature });
  expect(seen).toEqual(['https://maps.test/stage', { layer: gallery, flyTo: feature }]);
});
