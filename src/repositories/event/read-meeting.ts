import { ChatId } from '@core/ids/chat-id';
import { OrgMapFeatureId, OrgRoomId, OrgSpotId, OrgVendorId } from '@core/ids/org-ids';
import { Period, PeriodCollection, type PeriodJson } from '@core/time/period.api';
import { FormattedText } from '@core/values/formatted-text';
import { type EnumValue, stringEnum } from '@core/values/string-enum';
import { date, object, oneOf, optionalText, texts } from '../json-fields';
import { eventReaders } from './event-readers';

/** What somebody answered to an invitation. */
export const MeetingReply = stringEnum('Reply', ['NONE', 'YES', 'MAYBE', 'NO'], 'NONE');
export type MeetingReply = EnumValue<typeof MeetingReply>;

/** OPEN: whoever takes part may invite others. */
export const EventPermission = stringEnum('EventPermission', ['CLOSED', 'OPEN'], 'CLOSED');
export type EventPermission = EnumValue<typeof EventPermission>;

export interface PeriodsJson {
  readonly periods: readonly PeriodJson[];
}

/** The fields of events that people arrange with each other: meetings, calls, spots and booth slots. */
export const readMeeting = object(
  {
    ...eventReaders,
    description: (json?: string) => FormattedText.fromPerson(undefined, json),
    /** Absent while the time is not decided. */
    period: (json?: PeriodJson) => json && Period.fromJson(json),
    /** The times that are proposed. */
    periodCollection: (json?: PeriodsJson) => PeriodCollection.fromJson(json?.periods),
    /** Until when its members can vote on the time. */
    dueDate: date,
    /** The event's start or, while its time is not decided, the deadline for votes. */
    nextTime: date,
    /** The answers of its members, by account id. */
    rsvp: (json: Readonly<Record<string, string>> = {}): ReadonlyMap<string, MeetingReply> =>
      new Map(Object.entries(json).map(([accountId, reply]) => [accountId, MeetingReply.fromJson(reply)])),
    /** Profile ids. */
    memberProfiles: texts,
    permission: oneOf(EventPermission, EventPermission.CLOSED),
    /** The chat in which it was arranged. Some older meetings name the chat of their creator alone, which is none. */
    origin: (json?: string) => (json && !/^PAIR-(.+)-\1$/.test(json) ? ChatId.parse(json) : undefined),
    /** What its creator wrote to all with the invitation, in lines like those of `description.plain`. */
    invitation: (json?: { readonly preview?: string; readonly fulltext?: string | null }) =>
      (json?.fulltext ?? json?.preview ?? '').replace(/\s*\n\s*/g, '\n').trim(),
    orgRoomId: (id: string | undefined, orgId) => (id ? OrgRoomId.make(orgId, id) : undefined),
    orgSpotId: (id: string | undefined, orgId) => (id ? OrgSpotId.make(orgId, id) : undefined),
    /** The exhibitor that the meeting is with. */
    orgVendorId: (id: string | undefined, orgId) => (id ? OrgVendorId.make(orgId, id) : undefined),
    /** Where the exhibitor's booth is on the map. */
    orgMapFeatureId: (id: string | undefined, orgId) => (id ? OrgMapFeatureId.make(orgId, id) : undefined),
    /** The exhibitor's question to the person who books a slot. */
    question: optionalText,
    /** Set when a member (`initiator`, an account id) has proposed other times than `initialPeriod`, which a vote from the start lacks. */
    counterProposal: (json?: { readonly initiator: string; readonly initialPeriod?: PeriodJson }) =>
      json && { initiator: json.initiator, initialPeriod: json.initialPeriod && Period.fromJson(json.initialPeriod) },
  },
  ({ period, place, address }) => ({
    isTimePoll: !period,
    placeAndAddress: [place, address].filter(Boolean).join(', '),
  }),
);
