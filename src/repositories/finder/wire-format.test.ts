import { EventType } from '../organization/event-type';
import { ann, get, orgId, quayline, wireFormat } from '../wire-format.testing';
import { PairFinderService } from './pair-finder.service';

wireFormat([
  [
    '/api/v1/event/finder/pair',
    () => get(PairFinderService).availablePair({ eventType: EventType.SPOT, orgProfileId: ann, duration: 0, dedicated: true }, true),
    { profileId: 'ann', orgId, eventType: 'EventType.SPOT', duration: null, dedicated: true, vipVendorId: null },
  ],
  [
    '/api/v1/event/finder/booth',
    () => get(PairFinderService).availableBooth({ eventType: EventType.PHONE_BOOTH, orgVendorId: quayline, onBehalfOf: ann }, true),
    { orgId, vendorId: 'quayline', isLocal: false, onBehalfOf: 'ann' },
  ],
]);
