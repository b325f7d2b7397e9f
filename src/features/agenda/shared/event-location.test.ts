import { TestBed } from '@angular/core/testing';
import { OrgMapFeatureId, OrgRoomId, OrgSpotId, OrgVendorId } from '@core/ids/org-ids';
import type { EventModel } from '@repositories/event/event.service';
import { EventType } from '@repositories/organization/event-type';
import { MapAvailability } from '@repositories/organization/organization-model';
import { OrganizationService } from '@repositories/organization/organization.service';
import { RoomService } from '@repositories/room/room.service';
import { SpotService } from '@repositories/spot/spot.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { of } from 'rxjs';
import type { EventLocationView } from './event-location';
import { EventLocationService } from './event-location.service';

const orgRoomId = OrgRoomId.make('expo', 'stage');
const orgSpotId = OrgSpotId.make('expo', 'pier');
const noSpot = { name: 'not found', isNormal: () => false, isSpecialNetwork: () => false, isSpecialPermission: () => false };
const orgVendorId = OrgVendorId.make('expo', 'quayline');
const orgMapFeatureId = OrgMapFeatureId.make('expo', 'a10');
const quayline = { orgVendorId, mapRef: { layerName: 'Hall 1', featureName: 'A10', count: 2, orgMapFeatureId }, isNormal: () => true };
const expo = { mapConfig: { availability: MapAvailability.ENABLED }, isNormal: () => true };

it.each<[string, Partial<EventModel>, object, Omit<EventLocationView, 'isVideocall'>]>([
  ['the name of its room', { orgRoomId }, { name: 'Stage', canBeFound: true }, { text: 'Stage', click: { action: 'ROOM_MAP', orgRoomId } }],
  ['a room that nobody finds', { orgRoomId }, { name: 'Stage', canBeFound: false }, { text: 'Stage' }],
  ['what was typed', {}, {}, { text: 'Pier 2', click: { action: 'PLACE', place: { text: 'Pier 2' } } }],
  ['that its meeting spot is gone', { orgSpotId, placeAndAddress: '' }, {}, { text: 'Meeting spot removed' }],
  ['what was agreed on since', { orgSpotId, eventType: EventType.SPOT }, {}, { text: 'Pier 2' }],
  ['a meeting point, which no map outside knows', { eventType: EventType.SPOT }, {}, { text: 'Pier 2' }],
  [
    'one booth until the exhibitor has chosen',
    { eventType: EventType.BOOTH, placeAndAddress: '', orgVendorId },
    {},
    { text: 'Hall 1, A10', click: { action: 'MAP_FEATURE', orgMapFeatureId, orgVendorId } },
  ],
])('shows as the place of a meeting %s', (_, event, room, expected) => {
  TestBed.configureTestingModule({
    providers: [
      { provide: RoomService, useValue: { roomModel: () => of({ ...room, getId: () => orgRoomId }) } },
      { provide: VendorService, useValue: { vendorModel: () => of(quayline) } },
      { provide: OrganizationService, useValue: { organizationModel: () => of(expo) } },
      { provide: SpotService, useValue: { spotModel: () => of(noSpot) } },
    ],
  });
  const meeting = { eventType: EventType.GENERIC, place: 'Pier 2', placeAndAddress: 'Pier 2', ...event } as EventModel;
  let location: EventLocationView | undefined;
  TestBed.inject(EventLocationService)
    .location(meeting)
    .subscribe((it) => (location = it));
  expect(location).toEqual({ isVideocall: false, ...expected });
});
