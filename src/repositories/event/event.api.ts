import type { TranslatedTextJson } from '@core/locale/translated-text.api';
import { ById, call } from '@core/requests/call';
import { reasonEnum } from '@core/requests/reason-enum';
import type { PeriodJson } from '@core/time/period.api';
import type { EventType } from '../organization/event-type';
import type { JsonOf } from '../organization/json-fields';
import type { meetingFields, Reply } from './meeting-fields';

type NameOf<T extends string> = T extends `${string}.${infer Name}` ? Name : never;

/** An event of any kind. Lectures have more fields; see `LectureJson`. */
export type EventJson = JsonOf<typeof meetingFields> & {
  readonly eventId: string;
  readonly mtime: number;
  readonly eventType: EventType | NameOf<EventType>;
  /** The event, in the sense of a fair or congress, that it belongs to. */
  readonly orgId?: string | null;
};

/** Account ids. */
export interface MembershipChange {
  readonly addMembers?: readonly string[];
  readonly removeMembers?: readonly string[];
  readonly addAdmins?: readonly string[];
  readonly removeAdmins?: readonly string[];
}

/** The response to a change may contain the updated event. Otherwise the event has to be read again. */
export type ChangedEvent = { readonly eventId?: string; readonly event?: EventJson };

type OneEvent = { readonly eventId: string };

function declaration(verb: string) {
  return { url: `/api/v1/event/${verb}`, log: `Event ${verb}`, reasonEnum: reasonEnum('UpdateEventReason') } as const;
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
  selectPeriod: change<{ readonly period: PeriodJson }>('select-period'),
  rsvp: change<{ readonly reply: NameOf<Reply> }>('rsvp'),
  membership: change<MembershipChange>('membership'),
  leave: call<OneEvent>()(declaration('leave')),
  cancel: change('cancel'),
  remove: call<OneEvent>()(declaration('delete')),
};
