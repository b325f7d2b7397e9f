import { Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { OrgEventId } from '@core/ids/org-ids';
import { MessageType } from '@core/messages/message-type.api';
import { plainId } from '@core/store/declaration';
import { entityService, ModelOf } from '@core/store/entity-service';
import type { Period } from '@core/time/period.api';
import { EventType } from '../organization/event-type';
import { eventTypeOf } from './event-fields';
import { eventApi, MembershipChange } from './event.api';
import { meetingFields, Reply } from './meeting-fields';

/**
 * Calendar entries by their id alone: meetings, calls, booth slots, and lectures with only the common fields. `EventLectureService` has
 * the whole lecture.
 */
@Injectable({ providedIn: 'root' })
export class EventService extends entityService({
  name: 'event',
  id: plainId,
  api: eventApi,
  empty: { eventId: '', mtime: 0, eventType: 'GENERIC' },
  model: (json, eventId) => {
    const eventType = eventTypeOf(json);
    const orgEventId = json.orgId ? OrgEventId.make(json.orgId, eventId) : undefined;
    return {
      ...meetingFields(json, json.orgId ?? ''),
      eventId,
      eventType,
      orgId: json.orgId || undefined,
      orgEventId,
      chatId: orgEventId && eventType === EventType.LECTURE ? ChatId.fromOrgEventId(orgEventId) : ChatId.fromEventId(eventId),
    };
  },
  reloadOn: [
    [
      MessageType.EVENT_MINOR,
      MessageType.EVENT_LIFECYCLE,
      MessageType.EVENT_MAJOR,
      MessageType.EVENT_DELETE,
      MessageType.VENDOR_EVENT_BOOTH,
      MessageType.LECTURE_CHANGE,
    ],
    ({ eventId, eventIds }: { eventId?: string; eventIds?: readonly string[] }) => eventIds ?? [eventId ?? ''],
  ],
}) {
  location(eventId: string, place: string, address: string) {
    return this.updateBy(eventApi.location, eventId, { place, address });
  }

  /** Sets the deadline for the members' votes. */
  dueDate(eventId: string, dueDate: Date) {
    return this.updateBy(eventApi.dueDate, eventId, { dueDate: dueDate.getTime() });
  }

  movePeriod(eventId: string, period: Period) {
    return this.updateBy(eventApi.movePeriod, eventId, { period: period.toJson() });
  }

  /** Ends the vote with one of the proposed times. */
  selectPeriod(eventId: string, period: Period) {
    return this.updateBy(eventApi.selectPeriod, eventId, { period: period.toJson() });
  }

  rsvp(eventId: string, reply: Reply) {
    return this.updateBy(eventApi.rsvp, eventId, { reply: Reply.toJson(reply) });
  }

  changeMembership(eventId: string, change: MembershipChange) {
    return this.updateBy(eventApi.membership, eventId, change);
  }

  leave(eventId: string) {
    return this.updateBy(eventApi.leave, eventId, {});
  }

  /** The event stays in the calendars, marked as cancelled. */
  cancel(eventId: string) {
    return this.updateBy(eventApi.cancel, eventId, {});
  }
}

export type EventModel = ModelOf<EventService>;
