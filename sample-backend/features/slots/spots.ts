import { TimedPeriod } from '../../../src/core/time/period.api';
import { EventType } from '../../../src/repositories/organization/event-type';
import type { SpotJson, SpotOwnerJson } from '../../../src/repositories/spot/spot.api';
import { type EntityRecord, recordsIn } from '../../records/entities';
import type { World } from '../../world';
import { clock } from '../../server/clock';
import { meetingsAt } from './agenda';

export type Spot = EntityRecord<SpotJson>;

/** Who wants to meet, and how. */
export interface Pairing {
  readonly orgId: string;
  /** SPOT, VIP_SPOT, BOOTH, or one of these as a video call. */
  readonly eventType: EventType;
  /** The profiles of both people; of the guest alone for a meeting at a booth. */
  readonly profileIds: readonly string[];
  /** The exhibitor whose networking table or booth it is. */
  readonly vendorId?: string | null;
  /** The meeting that moves to another time. */
  readonly exceptEventId?: string;
}

/** The spots that are kept for these people at some time ahead: for a VIP meeting the tables of the exhibitor, else what one of them holds. */
export function heldSpots(world: World, pairing: Pairing): readonly Spot[] {
  return recordsIn(world.spot, pairing.orgId).filter(({ owners }) =>
    owners?.some((it) => it.time.end > clock.now() && isKeptFor(world, pairing, it)),
  );
}

/** Where these people can meet at that time, the best first: what is kept for them, then by the organisers' order. */
export function freeSpots(world: World, pairing: Pairing, range: TimedPeriod): readonly Spot[] {
  const choices = recordsIn(world.spot, pairing.orgId).flatMap((spot) => {
    const owners = spot.owners?.filter(({ time }) => TimedPeriod.fromJson(time).overlaps(range)) ?? [];
    const isKept = owners.some(
      (it) => isKeptFor(world, pairing, it) && it.time.start <= range.start.getTime() && range.end.getTime() <= it.time.end,
    );
    const isOpen = isKept || (!owners.length && pairing.eventType === EventType.SPOT);
    return isOpen && hasPlace(world, pairing, spot, range) ? { spot, isKept } : [];
  });
  return choices.sort((a, b) => Number(b.isKept) - Number(a.isKept) || a.spot.priority - b.spot.priority).map(({ spot }) => spot);
}

function isKeptFor(world: World, { eventType, profileIds, vendorId }: Pairing, { isVip, vendors, profiles }: SpotOwnerJson): boolean {
  if (eventType === EventType.VIP_SPOT) return isVip && vendors.includes(vendorId ?? '');
  const holders = [...profiles, ...vendors.flatMap((id) => world.exhibitor.get(id)?.staff ?? [])];
  return !isVip && profileIds.some((it) => holders.includes(it));
}

/** The capacity counts meetings at the same time, and the limit all. */
function hasPlace(world: World, { exceptEventId }: Pairing, { orgId, spotId, capacity, limit }: Spot, range: TimedPeriod): boolean {
  const countIn = (time: TimedPeriod) =>
    meetingsAt(world, time, exceptEventId).filter((it) => it.orgId === orgId && it.orgSpotId === spotId).length;
  return countIn(range) < (capacity || 1) && (!limit || countIn(always) < limit);
}

const always = TimedPeriod.fromDates(new Date(0), new Date(8e15));
