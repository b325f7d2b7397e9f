/*
 * Fixes the URLs and bodies for listing, reading and updating registrations. The update expects
 * just the changed fields beside the ids, and a null that is sent, not dropped.
 */
import { OrgBookingId } from '@core/ids/org-ids';
import { firstHundred, get, orgId, wireFormat } from '../wire-format.testing';
import { BookingService } from './booking.service';

const seat = OrgBookingId.make(orgId, 'seat');

wireFormat([
  ['/api/v1/org/booking/list', () => get(BookingService).list(orgId, true), firstHundred],
  ['/api/v1/org/booking/read', () => get(BookingService).bookingModel(seat, true), { orgId, bookingIdList: ['seat'] }],
  [
    '/api/v1/org/booking/update',
    () => get(BookingService).update(seat, { inviteState: 'INVITED', ticket: null }),
    { orgId, bookingId: 'seat', inviteState: 'INVITED', ticket: null },
  ],
]);
