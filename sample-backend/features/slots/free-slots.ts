import { Day } from '../../../src/core/time/day.api';
import { DateTimeRange } from '../../../src/core/time/date-time-range.api';
import type { PeriodJson } from '../../../src/core/time/period.api';
import { EventType, isVideocall } from '../../../src/repositories/organization/event-type';
import { recordIn } from '../../records/entities';
import { clock } from '../../server/clock';
import { Caller, refuse } from '../../server/protocol';
import type { World } from '../../world/world';
import { zoneOf } from '../accounts/own-account';
import { findEvent } from '../events/event-access';
import { visibleExhibitor } from '../exhibitors/exhibitor-access';
import { findPerson } from '../people/people-access';
import { personId } from '../people/people.data';
import { agendaOf, meetingsAt, rangeOf } from './agenda';
import { rosterSlots } from './rosters';
import { Company, freeSpots } from './spots';

/** What somebody wants to book. */
export interface Slot extends Company {
  readonly period: PeriodJson;
  readonly spotId?: string | null;
}

/** Whether none of these people has a meeting or a session at that time. */
export function isFree(world: World, accountIds: readonly string[], period: PeriodJson, exceptEventId?: string): boolean {
  return accountIds.every((id) => {
    const range = rangeOf(period, zoneOf(world.account.get(id)));
    return agendaOf(world, id).every((entry) => entry.eventId === exceptEventId || !entry.range.interiorIntersects(range));
  });
}

/**
 * To be called before a meeting is saved, in the same turn. Throws the refusal CONFLICT when the time or the spot is taken, or no longer
 * offered. Returns the id of the spot, which is the best free one if none was named; undefined for video calls and at booths.
 */
export function checkSlot(caller: Caller, { period, spotId, ...company }: Slot): string | undefined {
  const { world } = caller;
  if (!isAtBooth(company)) checkCompany(caller, company);
  const range = rangeOf(period, 'UTC');
  if (!isOffered(world, company, range) || !isFree(world, company.profileIds, period, company.exceptEventId)) throw refuse('CONFLICT');
  if (!isAtSpot(company)) return undefined;
  const spot = freeSpots(world, company, range).find((it) => !spotId || it.spotId === spotId);
  if (!spot) throw refuse('CONFLICT');
  return spot.spotId;
}

/** Refuses a kind of meeting that the event does not offer to these two people. */
export function checkCompany(caller: Caller, { orgId, eventType, profileIds, vendorId }: Company): void {
  const { isSpotEnabled, isPhoneSpotEnabled, isVipSpotEnabled } = findEvent(caller, orgId);
  const isVip = eventType === EventType.VIP_SPOT || eventType === EventType.PHONE_VIP_SPOT;
  const isEnabled = isVip ? isVipSpotEnabled : eventType === EventType.SPOT ? isSpotEnabled : isPhoneSpotEnabled;
  const people = profileIds.map((id) => findPerson(caller, orgId, id));
  if (!isEnabled || people.some(({ isPhony }) => isPhony)) throw refuse('FORBIDDEN');
  if (new Set(profileIds).size !== 2 || isVip !== !!vendorId) throw refuse('BAD_REQUEST');
  const { hasVipSpot, staff } = vendorId ? visibleExhibitor(caller, orgId, vendorId) : {};
  if (isVip && !(hasVipSpot && profileIds.some((id) => staff?.includes(id)))) throw refuse('BAD_REQUEST');
}

export function isAtBooth({ eventType }: Company): boolean {
  return eventType === EventType.BOOTH || eventType === EventType.PHONE_BOOTH;
}

export function isAtSpot({ eventType }: Company): boolean {
  return eventType === EventType.SPOT || eventType === EventType.VIP_SPOT;
}

/** The times at which the event lets people meet, or the exhibitor takes visitors; also those that are over or taken. */
export function timesFor(world: World, company: Company, duration: number): readonly DateTimeRange[] {
  if (isAtBooth(company)) return rosterSlots(world, company).map(({ range }) => range);
  return networkingTimes(world, company).flatMap((time) => {
    const slots: DateTimeRange[] = [];
    for (
      let slot = DateTimeRange.fromDuration(time.start, duration);
      slot.end <= time.end;
      slot = DateTimeRange.fromDuration(slot.end, duration)
    )
      slots.push(slot);
    return slots;
  });
}

/** Whether these people can meet then, as far as their agendas and the spots allow. */
export function isOffered(world: World, company: Company, range: DateTimeRange): boolean {
  if (range.start.getTime() < clock.now() || !attendAll(world, company, range)) return false;
  if (!isAtBooth(company)) return networkingTimes(world, company).some((it) => it.start <= range.start && range.end <= it.end);
  const slot = rosterSlots(world, company).find((it) => +it.range.start === +range.start && +it.range.end === +range.end);
  const booked = meetingsAt(world, range, company.exceptEventId).filter(
    (it) => it.orgVendorId === company.vendorId && EventType.fromJson(it.eventType) === company.eventType,
  );
  return booked.length < (slot?.numSlots ?? 0);
}

/** Whether all of them attend the event on that day: on site, or for a video call in any way. */
export function attendAll(world: World, { orgId, eventType, profileIds }: Company, { start }: DateTimeRange): boolean {
  const { course, timezone } = recordIn(world.event, orgId, orgId);
  const day = Day.fromDate(start, timezone!);
  return profileIds.every((id) => {
    const { isLocalWhenHybrid, remoteDays, visitDays } = recordIn(world.person, orgId, personId(orgId, id));
    if (!isVideocall(eventType) && course === 'HYBRID' && isLocalWhenHybrid === false) return false;
    const days = [...(visitDays ?? []), ...(isVideocall(eventType) ? (remoteDays ?? []) : [])];
    return !days.length || days.some((it) => Day.fromJson(it).equals(day));
  });
}

function networkingTimes(world: World, { orgId, eventType }: Company): readonly DateTimeRange[] {
  const { networking, phones, timezone } = recordIn(world.event, orgId, orgId);
  return (isVideocall(eventType) ? phones?.networking : networking)?.map((it) => rangeOf(it, timezone!)) ?? [];
}
