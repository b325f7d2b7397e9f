import type { ChatId } from '@core/ids/chat-id';
import type { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import type { Period } from '@core/time/period.api';
import type { ReferenceDate } from '@core/time/reference-date';
import type { FormattedText } from '@core/values/formatted-text';
import { isBoothMeetingConfirmed, isExhibitorSide } from '@features/booth-meetings/shared/booth-meeting';
import { meetingBadge } from '@features/booth-meetings/shared/partner-meetings/meeting-badge';
import { type LinkedVendorView, linkedVendorView } from '@features/exhibitors/shared/small-card/vendor-small-card-view';
import type { EventLocationClick } from '@features/programme/shared/rooms/event-location-click-action.service';
import type { EditMode } from '@navigation/screens/agenda-lib-route.service';
import type { BallotModel } from '@repositories/ballot/period-ballot.service';
import type { ContactModel } from '@repositories/contact/contact.service';
import { EventState } from '@repositories/event/event-readers';
import type { EventModel } from '@repositories/event/event.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { canProposeTimes, isBooth, isPollRunning, meetingStatus, type MeetingStatus, replyOf } from '@repositories/event/meeting-status';
import { isLeftBehind } from '@repositories/organization/event-days';
import { EventType, isVideocall, spotEventTypes } from '@repositories/organization/event-type';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { VendorRole } from '@repositories/organization/vendor-role';
import type { SpotModel } from '@repositories/spot/spot.service';
import type { VendorModel } from '@repositories/vendor/vendor.service';
import type { EventLocationView } from '../shared/event-location';
import type { EventOrigin } from '../shared/event-origin.service';
import { canInvite, canLeave } from '../shared/meeting-people';
import type { BusyTimes } from '../shared/busy-times';
import { cancelled, type EventStatusBadgeView, statusBadge, withoutExhibitor } from '../shared/status-badge';
import { type MeetingCallState, meetingCallState } from '../shared/video-call-access';
import { participantsOf, type ParticipantView, type PeopleEvent } from './participants-view';
import { timePoll, type TimePollView } from './time-poll-view';

/** What the user can answer now. NONE: nothing, as when the meeting is over or its time is voted on. */
export type DisplayState = 'PENDING_REPLY' | 'ATTENDING' | 'MAYBE' | 'DECLINED' | 'CANCELED' | 'NONE';

export type MeetingEvent =
  | { readonly type: 'REPLY'; readonly reply: MeetingReply }
  | { readonly type: 'EDIT'; readonly mode: EditMode }
  | { readonly type: 'RESCHEDULE' | 'ANSWER_BOOKING'; readonly orgEventId: OrgEventId }
  | { readonly type: 'CANCEL' | 'VOTE' | 'DECLINE_POLL' | 'DOWNLOAD' | 'JOIN_CALL' | 'TEST_CALL' | 'REMOVE_PICTURE' | 'OPEN_CHAT' }
  | { readonly type: 'CHOOSE_TIME'; readonly period: Period }
  | { readonly type: 'ADD_PICTURE'; readonly tempFileId: string }
  | { readonly type: 'LOCATION'; readonly click: EventLocationClick }
  | { readonly type: 'PEOPLE'; readonly action: PeopleEvent }
  | { readonly type: 'VENDOR'; readonly orgVendorId: OrgVendorId; readonly vendorRole: VendorRole }
  | { readonly type: 'OPEN_MEETING'; readonly eventId: string };

export interface MeetingView {
  readonly eventId: string;
  readonly name: string;
  readonly creator?: ContactModel;
  /** What the user is asked to do. */
  readonly request?: string;
  readonly displayState: DisplayState;
  /** The user has to vote on the time. */
  readonly hasToVote: boolean;
  /** How the organiser of a vote goes on that has led to nothing. */
  readonly wayOn?: 'PERIOD' | 'OPTIONS';
  /** The time has changed since the user has agreed: accepting means the new one. */
  readonly isRescheduled: boolean;
  readonly canSayMaybe: boolean;
  /** How the user proposes another time. */
  readonly proposal?: MeetingEvent;
  /** Somebody has booked the meeting with an exhibitor, for which the user answers. */
  readonly booking?: { readonly orgEventId: OrgEventId; readonly isConfirmed: boolean };
  /** The organiser of the meeting can change it. */
  readonly canEdit: boolean;
  /** The times and places of an event are booked, so those meetings are rescheduled instead. */
  readonly canMove: boolean;
  /** A place that was booked can be replaced once it is gone. */
  readonly canChangePlace: boolean;
  readonly canCancel: boolean;
  /** Of two people who meet, the organiser who declines cancels the meeting, and so does the visitor of an exhibitor. */
  readonly cancelsByDeclining: boolean;
  readonly canLeave: boolean;
  readonly canInvite: boolean;
  /** Where the user can write to the others. */
  readonly chatId?: ChatId;
  readonly call?: MeetingCallState;
  /** There will be a video call, for which the user can try camera and microphone. */
  readonly canTestCall: boolean;
  readonly now: ReferenceDate;
  readonly period?: Period;
  /** That of the event in which it takes place. */
  readonly timezone?: string;
  readonly isLeftBehind: boolean;
  /** The time before somebody has proposed another one. */
  readonly initialPeriod?: Period;
  /** Until when people can vote on the time. */
  readonly dueDate?: Date;
  /** Two people who arrange a meeting in their chat need no deadline. */
  readonly canChangeDueDate: boolean;
  readonly location?: EventLocationView;
  readonly origin?: EventOrigin;
  readonly badge?: EventStatusBadgeView;
  readonly picture?: string;
  /** What the exhibitor wanted to know; the description is the answer. */
  readonly question?: string;
  readonly description: FormattedText;
  /** What was written with the invitation, unless the description says the same. */
  readonly invitation?: string;
  readonly poll?: TimePollView;
  readonly participants: readonly ParticipantView[];
  readonly vendor?: LinkedVendorView;
}

export interface MeetingData {
  readonly accountId?: string;
  /** False for a guest who has opened the link of an e-mail. */
  readonly isLoggedIn: boolean;
  readonly event: EventModel;
  readonly contacts: ReadonlyMap<string, ContactModel>;
  readonly ballot: BallotModel | undefined;
  readonly vendor: VendorModel | undefined;
  readonly organization: OrganizationModel | undefined;
  /** The meeting point that was booked. */
  readonly spot: SpotModel | undefined;
  readonly location: EventLocationView | undefined;
  readonly origin: EventOrigin | undefined;
  /** What the user has planned. */
  readonly upcoming: BusyTimes;
  readonly now: ReferenceDate;
  readonly isReschedulingEnabled: boolean;
}

export function meetingView(data: MeetingData): MeetingView {
  const { event, contacts, organization, accountId, isLoggedIn } = data;
  const members = [...event.rsvp.keys()];
  const status = meetingStatus(event, accountId, data.now.now, data.ballot);
  const displayState = displayStateOf(event, status, accountId);
  const poll = data.ballot?.isNormal() ? timePoll(event, data.ballot, contacts, data.now, accountId, status) : undefined;
  const vendor = data.vendor?.isNormal() ? linkedVendorView(data.vendor, organization?.isNormal() ? organization : undefined) : undefined;
  const isBookedWithUser = isBookedWith(data);
  const canEdit = event.iAmAdmin && isAhead(event) && !isBookedWithUser;
  const canCancel = canEdit && displayState !== 'CANCELED';
  const wayOn = canEdit && !event.orgId && poll?.isHopeless ? (isPollRunning(event) ? 'OPTIONS' : 'PERIOD') : undefined;
  const isPollOpen = isPollRunning(event) && event.isTimePoll;
  const call = displayState === 'CANCELED' ? undefined : meetingCallState(event, data.now, accountId);
  const initialPeriod = event.counterProposal?.initialPeriod;
  return {
    eventId: event.eventId,
    name: event.name,
    creator: contacts.get(event.creator),
    request: wayOn
      ? $localize`:@@agenda_lib.detail.poll.hopeless:You cannot meet at these times. Try another one!`
      : requestFor(data, status, displayState),
    displayState,
    hasToVote: status === 'VOTE',
    wayOn,
    isRescheduled: !!event.counterProposal || event.creator === accountId,
    // A time that somebody keeps free for the user is taken or left.
    canSayMaybe: !isBooked(event),
    proposal: proposalFor(data, displayState),
    booking:
      isBookedWithUser && isAhead(event) && event.orgEventId
        ? { orgEventId: event.orgEventId, isConfirmed: isBoothMeetingConfirmed(event) }
        : undefined,
    canEdit,
    canMove: canEdit && !event.orgId,
    canChangePlace: canEdit && !isVideocall(event.eventType) && (!event.orgId || !!data.spot?.isSpecialExists()),
    canCancel,
    cancelsByDeclining: canCancel && (isBooth(event) ? event.creator === accountId : event.originKind === 'PAIR' && members.length === 2),
    canLeave: isLoggedIn && canLeave(event, accountId),
    canInvite: isLoggedIn && canInvite(event, accountId),
    chatId: isLoggedIn && members.length > 1 && event.rsvp.has(accountId ?? '') ? event.chatId : undefined,
    call,
    canTestCall: call === 'SOON' || (isPollOpen && isVideocall(event.eventType) && event.rsvp.get(accountId ?? '') !== MeetingReply.NO),
    now: data.now,
    period: event.period,
    timezone: organization?.timezone,
    isLeftBehind: isAhead(event) && isLeftBehind(event.eventType, event.period, organization),
    initialPeriod: event.period && initialPeriod?.equals(event.period) ? undefined : initialPeriod, // it may be back where it was
    dueDate: isPollOpen ? event.dueDate : undefined,
    canChangeDueDate: canEdit && isPollOpen && !(event.originKind === 'PAIR' && members.length < 3),
    location: data.location,
    origin: data.origin,
    badge: badgeOf(data, status, displayState),
    picture: event.backgroundImage,
    question: event.eventType === EventType.BOOTH ? event.question : undefined,
    description: event.description,
    invitation: event.invitation === event.description.plain ? undefined : event.invitation,
    poll,
    participants: participantsOf(event, contacts),
    vendor,
  };
}

function isAhead({ eventState }: EventModel): boolean {
  return eventState !== EventState.CANCELED && eventState !== EventState.PAST;
}

/** The user answers for the exhibitor. */
function isBookedWith({ event, accountId, vendor, organization }: MeetingData): boolean {
  return isBooth(event) && isExhibitorSide(event, accountId, vendor, organization);
}

function isBooked({ eventType }: EventModel): boolean {
  return eventType !== EventType.GENERIC && eventType !== EventType.VIDEOCALL;
}

function displayStateOf(event: EventModel, status: MeetingStatus | undefined, accountId = ''): DisplayState {
  // Exhibitors confirm on a page of their own.
  if (status !== 'CANCELED' && isBooth(event) && (replyOf(event, accountId) ?? MeetingReply.NONE) === MeetingReply.NONE) return 'NONE';
  switch (status) {
    case 'CANCELED':
    case 'MAYBE':
      return status;
    case 'ASKED':
      return 'PENDING_REPLY';
    case 'WAITING':
    case 'CONFIRMED':
    case 'ALONE':
      return 'ATTENDING';
    case 'DECLINED':
      return event.isTimePoll ? 'NONE' : status;
    default:
      return 'NONE';
  }
}

function requestFor({ event, contacts, accountId }: MeetingData, status: MeetingStatus | undefined, displayState: DisplayState) {
  const initiator = event.counterProposal && (contacts.get(event.counterProposal.initiator)?.nameOrEmail ?? '');
  if (displayState === 'PENDING_REPLY') {
    if (initiator !== undefined)
      return $localize`:@@agenda_lib.event_details.reply_header_rescheduled:${initiator}:name: has proposed a new meeting time, please answer!`;
    return event.creator === accountId
      ? $localize`:@@agenda_lib.event_details.reply_header_moved:Your meeting was moved, please answer!`
      : $localize`:@@agenda_lib.event_details.reply_header:Please answer this invitation!`;
  }
  if (status !== 'VOTE') return undefined;
  return initiator === undefined
    ? $localize`:@@agenda_lib.event_details.reply_poll_header:Please answer this poll!`
    : $localize`:@@agenda_lib.event_details.reply_poll_header_rescheduled:${initiator}:name: has proposed other times, please vote!`;
}

function proposalFor({ event, accountId, isReschedulingEnabled }: MeetingData, displayState: DisplayState): MeetingEvent | undefined {
  if (canProposeTimes(event, accountId)) return { type: 'EDIT', mode: 'COUNTER' };
  const { orgEventId } = event;
  const isMovable = isReschedulingEnabled && spotEventTypes.includes(event.eventType);
  const isOpen = displayState === 'PENDING_REPLY' || displayState === 'ATTENDING';
  return isMovable && isOpen && orgEventId ? { type: 'RESCHEDULE', orgEventId } : undefined;
}

function badgeOf(data: MeetingData, status: MeetingStatus | undefined, displayState: DisplayState): EventStatusBadgeView | undefined {
  const { event, upcoming, accountId, vendor } = data;
  if (isBooth(event) && vendor?.isSpecialExists() && isAhead(event)) return withoutExhibitor;
  const badge =
    event.eventState !== EventState.CANCELED && isBookedWith(data)
      ? meetingBadge(event)
      : displayState === 'DECLINED' // the others may meet without the user
        ? undefined
        : isBooth(event)
          ? boothBadge(event)
          : statusBadge(event, upcoming, accountId, status);
  return badge?.message ? { ...badge, request: undefined } : undefined; // the page has buttons for what is asked
}

function boothBadge({ eventState }: EventModel): EventStatusBadgeView | undefined {
  switch (eventState) {
    // By whom is not known.
    case EventState.CANCELED:
      return cancelled;
    case EventState.SCHEDULED:
    case EventState.RUNNING: {
      const message = $localize`:@@agenda_lib.detail.status_badge.meeting_confirmed:Confirmed meeting`;
      return { message, tone: 'success', icon: 'kiv-check' };
    }
    case EventState.PAST:
      return undefined;
    default: {
      const message = $localize`:@@agenda_lib.detail.status_badge.booth_unconfirmed:Waiting for confirmation by partner company`;
      return { message, tone: 'warning' };
    }
  }
}
