import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { type ById, call, type ChannelMessageJson } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { PeriodJson } from '@core/time/period.api';
import type { AddressBookEntryJson } from '../contact/contact.api';
import type { MembershipChange } from '../contact/membership';
import type { EventType } from '../organization/event-type';
import type { JsonOf } from '../json-fields';
import type { EventPermission, MeetingReply, PeriodsJson, readMeeting } from './read-meeting';

type NameOf<T extends string> = T extends `${string}.${infer Name}` ? Name : never;

/** An event of any kind. Lectures have more fields; see `LectureJson`. */
export type EventJson = JsonOf<typeof readMeeting> & {
  readonly eventId: string;
  readonly mtime: number;
  readonly eventType: EventType | NameOf<EventType>;
  /** The event, in the sense of a fair or congress, that it belongs to. */
  readonly orgId?: string | null;
};

/** A meeting or video call that somebody arranges in a chat. */
export interface EventCreation {
  /** Made up by the client for each new meeting. A request that comes again with the same one creates no second meeting. */
  readonly progressId: string;
  readonly eventType: 'EventType.GENERIC' | 'EventType.VIDEOCALL';
  /** The chat in which it is arranged. `null`: in none. */
  readonly originChatId: string | null;
  readonly name: string;
  readonly place: string;
  readonly address: string;
  /** To all who are invited. */
  readonly note: string;
  /** One time is fixed, several are voted on. */
  readonly periodCollection: PeriodsJson;
  /** When the vote ends, or a fixed time begins. */
  readonly dueDate: number;
  /** The id of a temporary file. */
  readonly photo: string | null;
  readonly permission: NameOf<EventPermission>;
  readonly newGroupName: null;
  readonly participant: readonly AddressBookEntryJson[];
  /** Account ids. */
  readonly admins: readonly string[];
}

/** The options of the spreadsheet of who meets. */
export interface MeetingExportOptions {
  readonly eventTypes: readonly EventType[];
}

export type SpotEventType = 'EventType.SPOT' | 'EventType.PHONE_SPOT' | 'EventType.VIP_SPOT' | 'EventType.PHONE_VIP_SPOT';

/** A free time that somebody books with another participant of an event. CONFLICT: the time or the meeting point was taken meanwhile. */
export interface SpotCreation {
  /** As in `EventCreation`. */
  readonly progressId: string;
  readonly orgId: string;
  /** The other participant. */
  readonly profileId: string;
  readonly eventType: SpotEventType;
  readonly period: PeriodJson;
  /** The meeting point; `null` for a video call. */
  readonly spotId: string | null;
  /** The exhibitor for whose VIP meetings the user applies. */
  readonly vipVendorId: string | null;
  /** The title of the meeting; without one, the backend names it. */
  readonly name?: string;
  readonly message: string;
}

/** The response to a change may contain the updated event. Otherwise the event has to be read again. */
export type ChangedEvent = {
  readonly eventId?: string;
  readonly event?: EventJson;
  readonly channel?: readonly ChannelMessageJson[];
};
type CreatedEvent = ChangedEvent & { readonly eventId: string };

type OneEvent = { readonly eventId: string };

/** NOT_PERMITTED: only its organisers may do that. */
function declaration(verb: string) {
  return {
    url: `/api/v1/event/${verb}`,
    log: `Event ${verb}`,
    reasonEnum: reasonEnum('UpdateEventReason', ['CONFLICT', 'NOT_PERMITTED']),
  } as const;
}

function change<C extends object>(verb: string) {
  return call<OneEvent & C, ChangedEvent>()(declaration(verb));
}

/** Events of all kinds are read by one call, without their organisation. `source` adds what organisers edit of a lecture. */
export function readEvents<Json>() {
  return call<{ readonly eventIdList: readonly string[]; readonly source: boolean }, { readonly eventById: ById<Json> }>()({
    url: '/api/v1/event/read',
    log: 'Read events',
    reasonEnum: reasonEnum('ReadEventReason'),
    payload: ['eventById'],
  });
}

export const eventApi = {
  names: { id: 'eventId', byId: 'eventById', one: 'event' },
  read: readEvents<EventJson>(),
  createGeneric: call<EventCreation, CreatedEvent>()({
    url: '/api/v1/event/create',
    log: 'Event create',
    reasonEnum: reasonEnum('CreateEventReason'),
    skipRetry: true,
    payload: ['eventId'],
  }),
  createSpot: call<SpotCreation, CreatedEvent>()({
    url: '/api/v1/event/spot/create',
    log: 'Spot event create',
    reasonEnum: reasonEnum('CreateSpotEventReason', ['CONFLICT']),
    skipRetry: true,
    payload: ['eventId'],
  }),
  /** Proposes another time, or another meeting point, for a meeting that was booked with `createSpot`. */
  counterProposal: call<
    OneEvent & { readonly period: PeriodJson; readonly spotId: string | null; readonly message: string },
    ChangedEvent
  >()({
    url: '/api/v1/event/spot/counter-proposal',
    log: 'Spot event counter-proposal',
    reasonEnum: reasonEnum('UpdateSpotEventReason', ['CONFLICT']),
    skipRetry: true,
  }),
  /** Proposes other times for an invitation: one to agree to, or several to vote on. CLOSED: the vote is over. */
  proposeTimes: call<OneEvent & { readonly dueDate: number; readonly periodCollection: PeriodsJson }, ChangedEvent>()({
    url: '/api/v1/event/counter-proposal',
    log: 'Event counter-proposal',
    reasonEnum: reasonEnum('CounterProposalReason', ['CLOSED']),
    skipRetry: true,
  }),
  /** Changes the times of a vote. One that is left is fixed. CLOSED: the vote is over. */
  updatePoll: call<OneEvent & { readonly periodCollection: PeriodsJson }, ChangedEvent>()({
    url: '/api/v1/event/update-poll',
    log: 'Event update poll',
    reasonEnum: reasonEnum('UpdatePollReason', ['CLOSED']),
    skipRetry: true,
  }),
  update: change<{
    readonly name?: TranslatedTextJson;
    readonly description?: TranslatedTextJson;
    /** The id of a temporary file. */
    readonly backgroundImage?: string;
    readonly deleteBackgroundImage?: true;
  }>('update'),
  location: change<{ readonly place: string; readonly address: string }>('location'),
  dueDate: change<{ readonly dueDate: number }>('due-date'),
  movePeriod: change<{ readonly period: PeriodJson }>('move-period'),
  selectPeriod: call<OneEvent & { readonly period: PeriodJson }, ChangedEvent>()({ ...declaration('select-period'), skipRetry: true }),
  rsvp: change<{ readonly reply: NameOf<MeetingReply> }>('rsvp'),
  membership: change<Required<MembershipChange>>('membership'),
  leave: call<OneEvent>()({ ...declaration('leave'), doneReasons: ['NOT_FOUND'] }),
  cancel: change('cancel'),
  remove: call<OneEvent>()({ ...declaration('delete'), doneReasons: ['NOT_FOUND'] }),
};
