import type { LinkedVendorView } from '@features/exhibitors/shared/small-card/vendor-small-card-view';
import type { EventLocationClick } from '@features/programme/shared/rooms/event-location-click-action.service';
import type { EventModel } from '@repositories/event/event.service';
import { isVideocall } from '@repositories/organization/event-type';
import type { SpotModel } from '@repositories/spot/spot.service';

export interface EventLocationView {
  readonly isVideocall: boolean;
  /** Of a video call, its label. */
  readonly text: string;
  /** For `EventLocationClickActionService`; absent when a click leads nowhere. */
  readonly click?: EventLocationClick;
}

/** Where a meeting takes place; undefined when nobody has said it. */
export function eventLocation(
  event: Pick<EventModel, 'eventType' | 'place' | 'placeAndAddress' | 'orgRoomId' | 'orgVendorId'>,
): EventLocationView | undefined {
  if (isVideocall(event.eventType)) {
    return { isVideocall: true, text: $localize`:@@chat_lib.event-invitation-blurb.event_box.video_call:Video call` };
  }
  const text = event.placeAndAddress;
  return text ? { isVideocall: false, text, click: clickOf(event) } : undefined;
}

/** Where a meeting takes place that was booked in an event: at a meeting point, or at the booth of an exhibitor. */
export function bookedPlace(spot: SpotModel | undefined, vendor: LinkedVendorView | undefined): EventLocationView | undefined {
  if (spot?.name) return { isVideocall: false, text: spot.name };
  if (!vendor?.hallAndBooth) return undefined;
  const { orgVendorId, vendorRole, hallAndBooth } = vendor;
  return { isVideocall: false, text: hallAndBooth, click: { action: 'VENDOR_DETAIL', orgVendorId, vendorRole } };
}

function clickOf({
  place,
  orgRoomId,
  orgVendorId,
}: Pick<EventModel, 'place' | 'orgRoomId' | 'orgVendorId'>): EventLocationClick | undefined {
  if (/^https?:\/\/\S+$/i.test(place)) return { action: 'EXTERNAL_URL', url: place };
  if (orgRoomId) return { action: 'ROOM_MAP', orgRoomId };
  return orgVendorId && { action: 'VENDOR_DETAIL', orgVendorId, vendorRole: 'VendorRole.EXHIBITOR' };
}
