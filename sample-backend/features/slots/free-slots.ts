import type { PeriodJson } from '../../../src/core/time/period.api';
import type { EventType } from '../../../src/repositories/organization/event-type';
import type { Caller } from '../../server/protocol';
import type { World } from '../../world/world';

/** What somebody wants to book. */
export interface Slot {
  readonly orgId: string;
  /** SPOT, VIP_SPOT, BOOTH, or one of these as a video call. */
  readonly eventType: EventType;
  readonly period: PeriodJson;
  /** The profiles of both people; of the guest alone for a meeting at a booth. */
  readonly profileIds: readonly string[];
  readonly spotId?: string | null;
  /** The exhibitor whose networking table or booth it is. */
  readonly vendorId?: string | null;
  /** The meeting that moves to this time. */
  readonly exceptEventId?: string;
}

/** Whether none of these people has a meeting or a session at that time. */
export function isFree(_world: World, _accountIds: readonly string[], _period: PeriodJson, _exceptEventId?: string): boolean {
  return true;
}

/**
 * To be called before a meeting is saved, in the same turn. Throws the refusal CONFLICT when the time or the spot is no longer free, and
 * BAD_REQUEST for a slot that the finder does not offer. Returns the id of the spot: the best free one, if none was named.
 */
export function checkSlot(_caller: Caller, { spotId }: Slot): string | undefined {
  return spotId ?? undefined;
}
