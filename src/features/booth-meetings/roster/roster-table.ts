import type { OrgEventId } from '@core/ids/org-ids';
import type { TimedPeriod } from '@core/time/period.api';
import type { EventStatusBadgeView } from '@features/agenda/shared/status-badge';
import type { BoothRosterItem } from '@repositories/booth-roster/vendor-booth-roster.service';
import type { ContactModel } from '@repositories/contact/contact.service';
import { EventState } from '@repositories/event/event-readers';
import type { EventModel } from '@repositories/event/event.service';
import type { MeetingSlotConfig } from '@repositories/organization/meeting-slot-config';
import type { VirtualTableLine } from '@ui-kit/virtual-table/virtual-table';
import { isBoothMeetingConfirmed, meetingPeriod, staffOf } from '../shared/booth-meeting';
import { meetingBadge } from '../shared/partner-meetings/meeting-badge';
import { fallsInto, rowAt } from './roster-days';

interface PersonView {
  readonly name: string;
  readonly photo?: string;
}

export interface BookedMeeting {
  readonly orgEventId: OrgEventId;
  readonly name: string;
  readonly visitor: PersonView;
  readonly staff?: PersonView;
  readonly isConfirmed: boolean;
  /** When it begins, if that is not the start of its row. */
  readonly time?: string;
  readonly badge?: EventStatusBadgeView;
}

/** One place at one time: booked, open for booking, or closed. */
export type RosterCell = BookedMeeting | 'OPEN' | 'CLOSED';

export interface RosterRow extends VirtualTableLine {
  readonly time: Date;
  /** As in "10:00". */
  readonly start: string;
  readonly end: string;
  /** It can no longer be changed. */
  readonly isPast: boolean;
  /** Visitors can book at least one place. */
  readonly isOpen: boolean;
  /** The event no longer has this time. Places that are still open can be closed, and no others opened. */
  readonly isFormer: boolean;
  /** One for each column. */
  readonly cells: readonly RosterCell[];
}

export interface RosterTable {
  readonly rows: readonly RosterRow[];
  readonly columns: readonly VirtualTableLine[];
  /** How many are usually open at a time of the day, or of the other days while it is closed. A press on a closed time opens as many. */
  readonly places: number;
  /** Where the current time lies in the rows. Undefined before and after the day. */
  readonly now?: number;
}

type Meeting = Pick<
  EventModel,
  | 'eventId'
  | 'orgEventId'
  | 'name'
  | 'ctime'
  | 'period'
  | 'periodCollection'
  | 'eventType'
  | 'eventState'
  | 'admins'
  | 'creator'
  | 'iAmCreator'
  | 'rsvp'
>;

export interface RosterTableInput {
  readonly slots: readonly TimedPeriod[];
  readonly config: Pick<MeetingSlotConfig, 'duration' | 'pad' | 'defaultSlots' | 'timeSlots'>;
  readonly items: readonly BoothRosterItem[];
  /** Those of the edited kind. */
  readonly meetings: readonly Meeting[];
  readonly contacts: ReadonlyMap<string, Pick<ContactModel, 'nameOrEmail' | 'photo'>>;
  /** Whether somebody still works for the exhibitor. The others no longer receive visitors. */
  readonly isOnStaff: (accountId: string) => boolean;
  readonly now: Date;
  /** Formats a time of day in the event's time zone. */
  readonly timeOf: (time: Date) => string;
}

/** The last column is always free, so that one more place can be opened. */
export function rosterTable({ slots, config, items, meetings, now, timeOf, ...people }: RosterTableInput): RosterTable {
  const numSlots = new Map(items.map((it) => [it.time.getTime(), it.numSlots]));
  const offered = new Set(config.timeSlots().map(({ start }) => start.getTime()));
  const bookedAt = new Map(slots.map((slot): [TimedPeriod, Meeting[]] => [slot, []]));
  for (const meeting of meetings) {
    const start = meetingPeriod(meeting)?.start;
    const slot = start && slots.filter((it) => fallsInto(it, config, start)).at(-1);
    if (slot) bookedAt.get(slot)!.push(meeting);
  }
  const rows = [...bookedAt].map(([slot, booked]) => ({
    slot,
    open: numSlots.get(slot.start.getTime()) ?? 0,
    booked: booked.sort(newestFirst),
    isFormer: !offered.has(slot.start.getTime()),
  }));
  const places = mostFrequent(rows.map(({ open }) => open)) ?? mostFrequent([...numSlots.values()]) ?? Math.max(config.defaultSlots, 1);
  const width = Math.max(places, ...rows.flatMap(({ open, booked }) => [open, booked.length])) + 1;
  const columns = Array.from({ length: width }, (_, index) => ({ index }));
  const position = rowAt(slots, config, now);
  return {
    rows: rows.map(({ slot, open, booked, isFormer }, index) => ({
      index,
      time: slot.start,
      start: timeOf(slot.start),
      end: timeOf(slot.end),
      isPast: slot.start <= now,
      isOpen: open > 0,
      isFormer,
      cells: columns.map((column) => {
        const meeting = booked[column.index];
        return meeting ? bookedMeeting(meeting, slot, people, timeOf) : column.index < open ? 'OPEN' : 'CLOSED';
      }),
    })),
    columns,
    places,
    now: position > 0 && position < slots.length ? position : undefined,
  };
}

/** The plan with another number of places at these times; 0 closes them. */
export function withPlaces(items: readonly BoothRosterItem[], times: readonly Date[], numSlots: number): readonly BoothRosterItem[] {
  const changed = new Set(times.map((time) => time.getTime()));
  const others = items.filter(({ time }) => !changed.has(time.getTime()));
  const opened = numSlots ? times.map((time) => ({ time, numSlots })) : [];
  return [...others, ...opened].sort((a, b) => a.time.getTime() - b.time.getTime());
}

/** Of those above 0; the smallest where several are. */
function mostFrequent(counts: readonly number[]): number | undefined {
  const times = new Map<number, number>();
  for (const count of counts) if (count) times.set(count, (times.get(count) ?? 0) + 1);
  return [...times].sort(([a, timesOfA], [b, timesOfB]) => timesOfB - timesOfA || a - b)[0]?.[0];
}

function newestFirst(a: Meeting, b: Meeting): number {
  return b.ctime.getTime() - a.ctime.getTime() || (a.eventId < b.eventId ? 1 : -1);
}

function bookedMeeting(
  event: Meeting,
  slot: TimedPeriod,
  { contacts, isOnStaff }: Pick<RosterTableInput, 'contacts' | 'isOnStaff'>,
  timeOf: RosterTableInput['timeOf'],
): BookedMeeting {
  const person = (accountId: string): PersonView => {
    const { nameOrEmail = '', photo } = contacts.get(accountId) ?? {};
    return { name: nameOrEmail, photo };
  };
  const { eventType, eventState, creator, iAmCreator, rsvp } = event;
  const admins = eventState === EventState.PAST ? event.admins : event.admins.filter(isOnStaff);
  const plan = { eventType, eventState, creator, iAmCreator, rsvp, admins };
  const staff = staffOf(plan);
  const { start } = meetingPeriod(event) ?? slot;
  return {
    orgEventId: event.orgEventId!,
    name: event.name,
    visitor: person(creator),
    staff: staff ? person(staff) : undefined,
    isConfirmed: isBoothMeetingConfirmed(event),
    time: start.getTime() === slot.start.getTime() ? undefined : timeOf(start),
    badge: meetingBadge(plan),
  };
}
