import { EventType } from '../../../src/repositories/organization/event-type';
import { present, translate } from '../../records/present';
import type { Caller } from '../../server/protocol';
import type { Meeting } from './meetings.data';

/** The meeting spot, or where the exhibitor receives visitors: its booth, unless it has chosen another place. */
export function reservedPlace(caller: Caller, { orgId, orgSpotId, orgVendorId, eventType, placeSource }: Meeting): readonly string[] {
  const { spot: spots, exhibitor } = caller.world;
  const spot = spots.get(orgSpotId ?? '');
  const chosen = translate(caller, orgId)(placeSource);
  const isAtBooth = EventType.fromJson(eventType) === EventType.BOOTH && !chosen;
  const { hall, booth } = (isAtBooth && exhibitor.get(orgVendorId ?? '')) || {};
  return [spot && present(spot, caller, false).name, chosen, hall, booth].filter((it) => !!it) as string[];
}
