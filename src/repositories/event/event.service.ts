import { inject, Injectable } from '@angular/core';
import { ChatId, ChatType } from '@core/ids/chat-id';
import { OrgEventId, type OrgProfileId, type OrgSpotId, type OrgVendorId } from '@core/ids/org-ids';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { MessageType } from '@core/messages/message-type.api';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { LoginService } from '@core/session/login.service';
import { plainId } from '@core/store/declaration';
import { entityService, type ModelOf } from '@core/store/entity-service';
import { followMutation } from '@core/store/mutation';
import { type Period, PeriodCollection } from '@core/time/period.api';
import { map, type Observable } from 'rxjs';
import { type MembershipChange, membershipJson } from '../contact/membership';
import { boothEventTypes, EventType } from '../organization/event-type';
import { EventState, eventTypeOf } from './event-readers';
import { type ChangedEvent, eventApi, type EventCreation, type EventJson, type SpotEventType } from './event.api';
import { MeetingReply, type PeriodsJson, readMeeting } from './read-meeting';

/** Where a meeting was arranged: in an event, in the chat of two people or of a group, in a session for meetings, or in none of these. */
export type OriginKind = 'ORG' | 'STANDALONE' | 'PAIR' | 'GROUP' | 'MEET';

const originKinds: Partial<Readonly<Record<ChatType, OriginKind>>> = {
  [ChatType.PAIR]: 'PAIR',
  [ChatType.PROFILE]: 'PAIR',
  [ChatType.GROUP]: 'GROUP',
  [ChatType.MEET]: 'MEET',
};

export interface SpotBooking {
  /** From `makeProgressId`: one for each new meeting, which stays when the user tries again. */
  readonly progressId: string;
  readonly orgProfileId: OrgProfileId;
  readonly eventType: EventType;
  readonly period: Period;
  readonly orgSpotId?: OrgSpotId;
  /** The exhibitor for whose VIP meetings the user applies. */
  readonly vendorId?: OrgVendorId;
  /** The title of the meeting; without one, the backend names it. */
  readonly name?: string;
  readonly message: string;
}

export type CounterProposal = Pick<SpotBooking, 'period' | 'orgSpotId' | 'message'> & { readonly eventId: string };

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
    const fields = readMeeting(json, json.orgId ?? '');
    const { origin } = fields;
    const isLecture = orgEventId && eventType === EventType.LECTURE;
    const isCallWithExhibitor = eventType === EventType.PHONE_BOOTH && origin?.chatType === ChatType.VENDOR_USER;
    // Without the visitor, there is nothing left to plan.
    const isGivenUp = boothEventTypes.includes(eventType) && fields.rsvp.get(fields.creator) === MeetingReply.NO;
    return {
      ...fields,
      eventState: isGivenUp ? EventState.CANCELED : fields.eventState,
      eventId,
      eventType,
      orgId: json.orgId || undefined,
      orgEventId,
      originKind: json.orgId ? 'ORG' : ((origin && originKinds[origin.chatType]) ?? 'STANDALONE'),
      /**
       * Where its people write to each other: its own chat, as a rule. All admins of an exhibitor can come to a video call that was booked
       * with it, and they are in the visitor's chat with the exhibitor instead.
       */
      chatId: isCallWithExhibitor ? origin : isLecture ? ChatId.fromOrgEventId(orgEventId) : ChatId.fromEventId(eventId),
    };
  },
  reloadOn: [
    [MessageType.EVENT_DELETE, MessageType.VENDOR_EVENT_BOOTH, MessageType.LECTURE_CHANGE],
    // Meetings of which the user hears as an exhibitor's admin are read by `EventBoothService`.
    ({ eventId, eventIds, iAmAdmin }: { eventId?: string; eventIds?: readonly string[]; iAmAdmin?: boolean }) =>
      iAmAdmin ? [] : (eventIds ?? [eventId ?? '']),
  ],
}) {
  private readonly http = inject(HttpApiCallService);
  private readonly login = inject(LoginService);

  /** The user's meetings that the store holds, without those that the user has declined. */
  readonly nonRejectedMeetings: Observable<readonly EventModel[]> = this.held('').pipe(
    map((events) => {
      const accountId = this.login.accountId() ?? '';
      return events.filter(({ eventType, rsvp }) => {
        const reply = eventType === EventType.LECTURE ? undefined : rsvp.get(accountId);
        return reply && reply !== MeetingReply.NO;
      });
    }),
  );

  /** These messages bring the whole event, so a new meeting is there without a read. */
  constructor() {
    super();
    const messages = inject(IncomingMessageService);
    for (const type of [MessageType.EVENT_MINOR, MessageType.EVENT_LIFECYCLE, MessageType.EVENT_MAJOR])
      messages.on(type, (json: EventJson) => this.put('', [json], {}));
  }

  /** Arranges a meeting in a chat. Returns the new event's id. */
  createGeneric(creation: EventCreation) {
    return followMutation(this.http.post(eventApi.createGeneric, creation), (reply) => this.take(reply));
  }

  /** Books a free time with another participant. Returns the new event's id. */
  createSpot({ progressId, orgProfileId, eventType, period, orgSpotId, vendorId, name, message }: SpotBooking) {
    const { orgId, profileId } = orgProfileId;
    const creation = {
      ...{ progressId, orgId, profileId, message },
      ...(name && { name }),
      eventType: eventType as SpotEventType,
      period: period.toJson(),
      spotId: orgSpotId?.spotId ?? null,
      vipVendorId: vendorId?.vendorId ?? null,
    };
    return followMutation(this.http.post(eventApi.createSpot, creation), (reply) => this.take(reply));
  }

  /** Proposes another time for a meeting that was booked with `createSpot`. */
  counterProposal({ eventId, period, orgSpotId, message }: CounterProposal) {
    const proposal = { period: period.toJson(), spotId: orgSpotId?.spotId ?? null, message };
    const after = { period: proposal.period, ...(orgSpotId && { orgSpotId: orgSpotId.spotId }) };
    return this.updateBy(eventApi.counterProposal, eventId, proposal, after);
  }

  private take({ eventId, event }: ChangedEvent & { readonly eventId: string }): string {
    if (event) this.put('', [event], {});
    else this.reload([eventId]);
    return eventId;
  }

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

  /** Proposes other times than the invitation's: one to agree to, or several to vote on until `dueDate`. */
  proposeTimes(eventId: string, periods: readonly Period[], dueDate: Date) {
    const periodCollection = new PeriodCollection(periods).toPeriodJson();
    return this.updateBy(eventApi.proposeTimes, eventId, { dueDate: dueDate.getTime(), periodCollection }, timesOf(periodCollection));
  }

  /** Changes the times that are voted on. The votes on those that stay are kept. */
  updatePoll(eventId: string, periods: readonly Period[]) {
    const periodCollection = new PeriodCollection(periods).toPeriodJson();
    return this.updateBy(eventApi.updatePoll, eventId, { periodCollection }, timesOf(periodCollection));
  }

  /** Ends the vote with one of the proposed times. */
  selectPeriod(eventId: string, period: Period) {
    const choice = { period: period.toJson() };
    return this.updateBy(eventApi.selectPeriod, eventId, choice, choice);
  }

  rsvp(eventId: string, reply: MeetingReply) {
    const json = MeetingReply.toJson(reply);
    return this.updateBy(eventApi.rsvp, eventId, { reply: json }, { rsvp: { [this.login.accountId() ?? '']: json } });
  }

  changeMembership(eventId: string, change: MembershipChange) {
    return this.updateBy(eventApi.membership, eventId, membershipJson(change));
  }

  leave(eventId: string) {
    return this.updateBy(eventApi.leave, eventId, {}, 'GONE');
  }

  /** The event stays in the calendars, marked as cancelled. */
  cancel(eventId: string) {
    return this.updateBy(eventApi.cancel, eventId, {}, { eventState: 'CANCELED' });
  }
}

/** What a meeting has when these times are proposed for it: a single one is fixed. */
function timesOf(periodCollection: PeriodsJson): Pick<EventJson, 'period' | 'periodCollection'> {
  const { periods } = periodCollection;
  return periods.length === 1 ? { period: periods[0] } : { periodCollection };
}

export type EventModel = ModelOf<EventService>;
