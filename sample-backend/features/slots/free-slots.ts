import { eachMinuteOfInterval } from 'date-fns';
import { Day } from '../../../src/core/time/day.api';
import { type PeriodJson, TimedPeriod } from '../../../src/core/time/period.api';
import { boothEventTypes, EventType, isVideocall } from '../../../src/repositories/organization/event-type';
import { recordIn } from '../../records/entities';
import { refuseWith } from '../../records/refuse-with';
import { clock } from '../../server/clock';
import { type Caller, refuse } from '../../server/protocol';
import type { World } from '../../world';
import { systemTexts as texts } from '../../world/words';
import { zoneOf } from '../accounts/own-account';
import { accountIdOf, findEvent, personId } from '../../records/event-access';
import { visibleExhibitor } from '../exhibitors/exhibitor-access';
import { findPerson } from '../people/people-access';
import type { Person } from '../people/people.data';
import { isDayOf, rangeOf } from '../../records/period-range';
import { agendaOf, meetingsAt } from './agenda';
import { rosterSlots } from './rosters';
import { freeSpots, type Pairing } from './spots';

/** What somebody wants to book. */
export interface Slot extends Pairing {
  readonly period: PeriodJson;
  readonly spotId?: string | null;
}

/** Whether none of these people has a meeting or a session at that time. */
export function isFree(world: World, profileIds: readonly string[], period: PeriodJson, exceptEventId?: string): boolean {
  return freeTimes(world, profileIds)(period, exceptEventId);
}

/** The same for thousands of times: what these people have planned is read once. */
export function freeTimes(world: World, profileIds: readonly string[]): (period: PeriodJson, exceptEventId?: string) => boolean {
  const agendas = profileIds.map(accountIdOf).map((id) => ({ zone: zoneOf(world.account.get(id)), entries: agendaOf(world, id) }));
  return (period, exceptEventId) =>
    agendas.every(({ zone, entries }) => {
      const range = rangeOf(period, zone);
      return entries.every((entry) => entry.eventId === exceptEventId || !entry.range.overlaps(range));
    });
}

/**
 * To be called before a meeting is saved, in the same turn. Throws the refusal CONFLICT when the time or the spot is taken, or no longer
 * offered. Returns the id of the spot, which is the best free one if none was named; undefined for video calls and at booths.
 */
export function checkSlot(caller: Caller, { period, spotId, ...pairing }: Slot): string | undefined {
  const { world } = caller;
  if (!isAtBooth(pairing)) checkPairing(caller, pairing);
  const range = rangeOf(period, 'UTC');
  if (!isOffered(world, pairing, range) || !isFree(world, pairing.profileIds, period, pairing.exceptEventId)) throw taken(caller);
  if (!isAtSpot(pairing)) return undefined;
  const spot = freeSpots(world, pairing, range).find((it) => !spotId || it.spotId === spotId);
  if (!spot) throw taken(caller);
  return spot.spotId;
}

function taken(caller: Caller) {
  return refuseWith(
    caller,
    texts(
      'This time is no longer free.',
      'Diese Zeit ist nicht mehr frei.',
      'Cet horaire n’est plus libre.',
      'Esta hora ya no está libre.',
      'Este horário já não está livre.',
    ),
    'CONFLICT',
  );
}

/** Refuses a kind of meeting that the event does not offer to these two people. */
export function checkPairing(caller: Caller, { orgId, eventType, profileIds, vendorId, exceptEventId }: Pairing): void {
  const { isSpotEnabled, isPhoneSpotEnabled, isVipSpotEnabled } = findEvent(caller, orgId);
  const isVip = eventType === EventType.VIP_SPOT || eventType === EventType.PHONE_VIP_SPOT;
  const isEnabled = isVip ? isVipSpotEnabled : eventType === EventType.SPOT ? isSpotEnabled : isPhoneSpotEnabled;
  const people = profileIds.map((id) => findPerson(caller, orgId, id));
  if (!isEnabled || people.some(({ isPhony }) => isPhony)) throw refuse('FORBIDDEN');
  if (new Set(profileIds).size !== 2 || isVip !== !!vendorId) throw refuse('BAD_REQUEST');
  if (!vendorId) return;
  const { hasVipSpot, staff, vipCategories } = visibleExhibitor(caller, orgId, vendorId);
  const guests = people.filter(({ profileId }) => !staff?.includes(profileId));
  if (!hasVipSpot || guests.length === people.length) throw refuse('BAD_REQUEST');
  const isInvited = ({ category, categories }: Person) => vipCategories?.some((it) => it === category || categories?.includes(it));
  if (!exceptEventId && vipCategories?.length && !guests.every(isInvited)) throw refuse('FORBIDDEN');
}

export function isAtBooth({ eventType }: Pairing): boolean {
  return boothEventTypes.includes(eventType);
}

export function isAtSpot({ eventType }: Pairing): boolean {
  return eventType === EventType.SPOT || eventType === EventType.VIP_SPOT;
}

/** The times at which the event lets people meet, or the exhibitor takes visitors; also those that are over or taken. */
export function timesFor(world: World, pairing: Pairing, duration: number): readonly TimedPeriod[] {
  if (isAtBooth(pairing)) return rosterSlots(world, pairing).map(({ range }) => range);
  return networkingTimes(world, pairing).flatMap((time) =>
    eachMinuteOfInterval(time, { step: duration })
      .map((start) => TimedPeriod.fromStartDate(start, duration))
      .filter(({ end }) => end <= time.end),
  );
}

/** Whether the event, or the exhibitor, lets these people meet then. Their agendas and the spots are another matter. */
export function isOffered(world: World, pairing: Pairing, range: TimedPeriod): boolean {
  if (range.start.getTime() < clock.now() || !attendAll(world, pairing, range)) return false;
  if (!isAtBooth(pairing)) return networkingTimes(world, pairing).some((it) => it.start <= range.start && range.end <= it.end);
  const slot = rosterSlots(world, pairing).find((it) => +it.range.start === +range.start && +it.range.end === +range.end);
  const booked = meetingsAt(world, range, pairing.exceptEventId).filter(
    (it) => it.orgVendorId === pairing.vendorId && EventType.fromJson(it.eventType) === pairing.eventType,
  );
  return booked.length < (slot?.numSlots ?? 0);
}

/** Whether all of them attend the event on that day: on site, or for a video call in any way. */
export function attendAll(world: World, { orgId, eventType, profileIds }: Pairing, { start }: TimedPeriod): boolean {
  const event = recordIn(world.event, orgId, orgId);
  const { course, timezone } = event;
  const day = Day.fromDate(start, timezone!);
  return profileIds.every((id) => {
    const { isLocalWhenHybrid, remoteDays, visitDays } = recordIn(world.person, orgId, personId(orgId, id));
    if (!isVideocall(eventType) && course === 'HYBRID' && isLocalWhenHybrid === false) return false;
    const chosen = [...(visitDays ?? []), ...(isVideocall(eventType) ? (remoteDays ?? []) : [])].map((it) => Day.fromJson(it));
    // One that was put off can have become any other.
    const areKept = chosen.every((it) => isDayOf(event, it));
    return !chosen.length || !areKept || chosen.some((it) => it.equals(day));
  });
}

function networkingTimes(world: World, { orgId, eventType }: Pairing): readonly TimedPeriod[] {
  const { networking, phones, timezone } = recordIn(world.event, orgId, orgId);
  return (isVideocall(eventType) ? phones?.networking : networking)?.map((it) => rangeOf(it, timezone!)) ?? [];
}
