/*
 * Determines when an exhibitor takes meetings and how many at a time. The event's settings come
 * from `slotConfig`, and `rosterOf` derives a roster from them unless the exhibitor has saved one.
 * `rosterSlots` then filters the opened times by who asks and by the days of the event, for the
 * finder as well as for the check before a booking.
 */
import { PeriodCollection, TimedPeriod } from '../../../src/core/time/period.api';
import type { BoothRosterItemJson, VendorBoothRosterJson } from '../../../src/repositories/booth-roster/vendor-booth-roster.api';
import { outsideOf } from '../../../src/repositories/organization/event-days';
import { EventType } from '../../../src/repositories/organization/event-type';
import { type MeetingSlotConfig, meetingSlotConfig } from '../../../src/repositories/organization/meeting-slot-config';
import { isBoothMeetingOffered } from '../../../src/repositories/vendor/is-booth-meeting-offered';
import { type EntityRecord, recordIn } from '../../records/entities';
import type { World } from '../../world';
import type { Exhibitor } from '../exhibitors/exhibitors.data';
import { personId } from '../../records/event-access';
import type { Pairing } from './spots';

/** The id is that of the exhibitor. */
export type Roster = EntityRecord<VendorBoothRosterJson> & { readonly vendorId: string };

/** The event's rules for meetings with exhibitors, of one kind. */
export function slotConfig(world: World, orgId: string, eventType: EventType): MeetingSlotConfig {
  const { eventBoothConfig, eventPhoneBoothConfig } = recordIn(world.event, orgId, orgId);
  return meetingSlotConfig(eventType)((eventType === EventType.BOOTH ? eventBoothConfig : eventPhoneBoothConfig) ?? undefined, orgId);
}

/** An exhibitor that has not changed anything takes as many meetings as the event provides for. */
export function rosterOf(world: World, { orgId, vendorId }: Pick<Exhibitor, 'orgId' | 'vendorId'>): Roster {
  // A saved roster is taken as it is. Fields that it lacks are not filled in from the event.
  const held = world.boothRoster.get(vendorId);
  if (held) return held;
  const [config, phoneConfig] = [slotConfig(world, orgId, EventType.BOOTH), slotConfig(world, orgId, EventType.PHONE_BOOTH)];
  const { eventBoothConfig, eventPhoneBoothConfig } = recordIn(world.event, orgId, orgId);
  return {
    id: vendorId,
    orgId,
    vendorId,
    mtime: 0,
    items: itemsOf(config),
    phoneItems: itemsOf(phoneConfig),
    autoConfirm: config.autoConfirm,
    phoneAutoConfirm: phoneConfig.autoConfirm,
    questionSource: eventBoothConfig?.questionSource ?? {},
    phoneQuestionSource: eventPhoneBoothConfig?.questionSource ?? {},
    isAnswerRequired: config.isAnswerRequired,
    isPhoneAnswerRequired: phoneConfig.isAnswerRequired,
  };
}

/**
 * With 2 default slots and times at 10:00 and 10:20, this gives two items with 2 places each.
 * Without default slots nothing is open until the exhibitor plans something.
 */
function itemsOf({ defaultSlots, timeSlots }: MeetingSlotConfig): readonly BoothRosterItemJson[] {
  return defaultSlots ? timeSlots().map(({ start }) => ({ time: start.getTime(), numSlots: defaultSlots })) : [];
}

/**
 * When an exhibitor takes these visitors, and how many at once. Organisers can limit that to the holders of some tickets. Times that they no longer
 * offer stay open, unless the event has lost the whole day.
 */
export function rosterSlots(world: World, { orgId, eventType, vendorId, profileIds }: Pairing) {
  const config = slotConfig(world, orgId, eventType);
  const exhibitor = recordIn(world.exhibitor, orgId, vendorId ?? '');
  const { items, phoneItems } = rosterOf(world, exhibitor);
  const { ticketsWhitelist: admitted } = config;
  // Somebody who is not registered for the event, or has no tickets, counts as holding none.
  const hasTicket = (id: string) => !!world.person.get(personId(orgId, id))?.tickets?.some((it) => admitted.includes(it));
  // An empty list of tickets admits everybody; otherwise each of the visitors needs one that is
  // listed.
  const isOffered = isBoothMeetingOffered(exhibitor, config) && (!admitted.length || profileIds.every(hasTicket));
  const { occurs, timezone } = recordIn(world.event, orgId, orgId);
  const isOutside = outsideOf({ occurs: PeriodCollection.fromJson(occurs), timezone: timezone ?? 'UTC' });
  // Held as milliseconds, because a Set compares Date objects by identity and would find no match.
  const times = new Set(config.timeSlots().map(({ start }) => start.getTime()));
  const opened = (eventType === EventType.BOOTH ? items : phoneItems) ?? [];
  const offered = isOffered ? opened.filter(({ time }) => times.has(time) || !isOutside(new Date(time))) : [];
  // The roster stores only starts. The length is that of the event's current settings, so changing
  // it from 20 to 30 minutes makes a slot at 11:00 end at 11:30 instead of 11:20.
  return offered.map(({ time, numSlots }) => ({ range: TimedPeriod.fromStartDate(new Date(time), config.duration), numSlots }));
}
