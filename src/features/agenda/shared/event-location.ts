import type { EventLocationClick } from '@features/programme/shared/rooms/event-location-click-action.service';
import type { EventModel } from '@repositories/event/event.service';
import { isVideocall } from '@repositories/organization/event-type';

export interface EventLocationView {
  readonly isVideocall: boolean;
  /** Of a video call, its label. */
  readonly text: string;
  /** For `EventLocationClickActionService`; absent when a click leads nowhere. */
  readonly click?: EventLocationClick;
}

type PlacedEvent = Pick<EventModel, 'eventType' | 'place' | 'placeAndAddress' | 'orgRoomId' | 'orgMapFeatureId' | 'orgVendorId'>;

/** Where a meeting takes place; undefined when nobody has said it. */
export function eventLocation(event: PlacedEvent): EventLocationView | undefined {
  if (isVideocall(event.eventType)) {
    return { isVideocall: true, text: $localize`:@@chat_lib.event-invitation-blurb.event_box.video_call:Video call` };
  }
  const text = event.placeAndAddress;
  return text ? { isVideocall: false, text, click: clickOf(event) } : undefined;
}

function clickOf({ place, orgRoomId, orgMapFeatureId, orgVendorId }: PlacedEvent): EventLocationClick | undefined {
  if (/^https?:\/\/\S+$/i.test(place)) return { action: 'EXTERNAL_URL', url: place };
  if (orgRoomId) return { action: 'ROOM_MAP', orgRoomId };
  if (orgMapFeatureId) return { action: 'MAP_FEATURE', orgMapFeatureId, orgVendorId };
  return orgVendorId && { action: 'VENDOR_DETAIL', orgVendorId, vendorRole: 'VendorRole.EXHIBITOR' };
}
