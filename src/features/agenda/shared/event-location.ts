import type { EventLocationClick } from '@features/programme/shared/rooms/event-location-click-action.service';
import type { EventModel } from '@repositories/event/event.service';
import { EventType, isVideocall } from '@repositories/organization/event-type';

export interface EventLocationView {
  readonly isVideocall: boolean;
  /** Of a video call, its label. */
  readonly text: string;
  /** For `EventLocationClickActionService`; absent when a click leads nowhere. */
  readonly click?: EventLocationClick;
}

type PlacedEvent = Pick<EventModel, 'eventType' | 'place' | 'placeAndAddress' | 'orgMapFeatureId' | 'orgVendorId'>;

/** Where a meeting takes place; undefined when nobody has said it. */
export function eventLocation(event: PlacedEvent): EventLocationView | undefined {
  if (isVideocall(event.eventType)) {
    return { isVideocall: true, text: $localize`:@@chat_lib.event-invitation-blurb.event_box.video_call:Video call` };
  }
  const text = event.placeAndAddress;
  return text ? { isVideocall: false, text, click: clickOf(event) } : undefined;
}

function clickOf({ eventType, place, placeAndAddress, orgMapFeatureId, orgVendorId }: PlacedEvent): EventLocationClick | undefined {
  if (/^https?:\/\/\S+$/i.test(place)) return { action: 'EXTERNAL_URL', url: place };
  if (orgMapFeatureId) return { action: 'MAP_FEATURE', orgMapFeatureId, orgVendorId };
  if (orgVendorId) return { action: 'VENDOR_DETAIL', orgVendorId, vendorRole: 'VendorRole.EXHIBITOR' };
  // No map knows the meeting points of an event.
  return eventType === EventType.GENERIC ? { action: 'PLACE', place: { text: placeAndAddress } } : undefined;
}
