import type { OrgEventId, OrgVendorId } from '@core/ids/org-ids';
import type { Period } from '@core/time/period.api';
import type { ReferenceDate } from '@core/time/reference-date';
import type { FormattedText } from '@core/values/formatted-text';
import { type LinkedVendorView, linkedVendorView } from '@features/exhibitors/shared/small-card/vendor-small-card-view';
import type { EventLocationClick } from '@features/programme/shared/rooms/event-location-click-action.service';
import type { EditMode } from '@navigation/screens/agenda-lib-route.service';
import type { BallotModel } from '@repositories/ballot/period-ballot.service';
import type { ContactModel } from '@repositories/contact/contact.service';
import { EventState } from '@repositories/event/event-fields';
import type { EventModel } from '@repositories/event/event.service';
import { Reply } from '@repositories/event/meeting-fields';
import { EventType } from '@repositories/organization/event-type';
import type { OrganizationModel } from '@repositories/organization/organization.service';
import type { VendorRole } from '@repositories/organization/vendor-role';
import type { VendorModel } from '@repositories/vendor/vendor.service';
import type { CalendarEventEvent } from '../list/calendar-event.component';
import type { CalendarContext } from '../list/calendar-event-view';
import { calendarRows, type EventRow } from '../list/calendar-rows';
import type { EventLocationView } from '../shared/event-location';
import { isBooth, isCancelledFor, isPollRunning } from '../shared/reply-status';
import { type EventStatusBadgeView, statusBadge } from '../shared/status-badge';
import { type MeetingCallState, meetingCallState } from '../shared/video-call-access';
import { type TimePollView, timePoll } from './time-poll-view';

/** What the user can answer now. NONE: nothing, as when the meeting is over or its time is voted on. */
export type DisplayState = 'PENDING_REPLY' | 'ATTENDING' | 'MAYBE' | 'DECLINED' | 'CANCELED' | 'NONE';

export type MeetingEvent =
  | { readonly type: 'REPLY'; readonly reply: Reply }
  | { readonly type: 'EDIT'; readonly mode: EditMode }
  | { readonly type: 'RESCHEDULE'; readonly orgEventId: OrgEventId }
  | { readonly type: 'CANCEL' | 'VOTE' | 'DOWNLOAD' | 'SHOW_DAY' | 'JOIN_CALL' | 'REMOVE_PICTURE' }
  | { readonly type: 'CHOOSE_TIME'; readonly period: Period }
  | { readonly type: 'ADD_PICTURE'; readonly tempFileId: string }
  | { readonly type: 'LOCATION'; readonly click: EventLocationClick }
  | { readonly type: 'PERSON'; readonly accountId: string }
  | { readonly type: 'VENDOR'; readonly orgVendorId: OrgVendorId; readonly vendorRole: VendorRole }
  | { readonly type: 'CALENDAR'; readonly action: CalendarEventEvent };

export interface ParticipantView {
  readonly accountId: string;
  /** Undefined while it is loading. */
  readonly contact?: ContactModel;
  readonly reply: Reply;
  readonly isOrganizer: boolean;
}

export interface MeetingView {
  readonly eventId: string;
  readonly name: string;
  readonly creator?: ContactModel;
  /** What the user is asked to do. */
  readonly request?: string;
  readonly displayState: DisplayState;
  /** Another time was proposed: accepting means the new one. */
  readonly isRescheduled: boolean;
  readonly canSayMaybe: boolean;
  /** Set if the user can propose another time. */
  readonly reschedulable?: OrgEventId;
  /** The organiser of the meeting can change it. */
  readonly canEdit: boolean;
  /** The times and places of an event are booked, so those meetings are rescheduled instead. */
  readonly canMove: boolean;
  readonly canCancel: boolean;
  readonly call?: MeetingCallState;
  readonly now: ReferenceDate;
  readonly period?: Period;
  /** The time before somebody has proposed another one. */
  readonly initialPeriod?: Period;
  /** Until when people can vote on the time. */
  readonly dueDate?: Date;
  readonly location?: EventLocationView;
  readonly badge?: EventStatusBadgeView;
  readonly picture?: string;
  /** What the exhibitor wanted to know; the description is the answer. */
  readonly question?: string;
  readonly description: FormattedText;
  readonly poll?: TimePollView;
  readonly participants: readonly ParticipantView[];
  readonly vendor?: LinkedVendorView;
  /** What else the user has on the day of an invitation, which is among it. */
  readonly day?: { readonly rows: readonly EventRow[]; readonly isComplete: boolean; readonly context: CalendarContext };
}

export interface MeetingData extends CalendarContext {
  readonly event: EventModel;
  readonly contacts: ReadonlyMap<string, ContactModel>;
  readonly ballot: BallotModel | undefined;
  readonly vendor: VendorModel | undefined;
  readonly organization: OrganizationModel | undefined;
  /** The meeting point that was booked. */
  readonly location: EventLocationView | undefined;
  /** What the user has planned. */
  readonly agenda: readonly EventModel[];
  readonly now: ReferenceDate;
  readonly isReschedulingEnabled: boolean;
  readonly showsWholeDay: boolean;
}

/** How much of a full day shows at first. */
const FEW = 3;

const bookedWithPeople: readonly EventType[] = [EventType.SPOT, EventType.PHONE_SPOT, EventType.VIP_SPOT, EventType.PHONE_VIP_SPOT];

export function meetingView(data: MeetingData): MeetingView {
  const { event, contacts, organization, accountId } = data;
  const members = [...event.rsvp.keys()];
  const displayState = displayStateOf(event, accountId);
  const poll = data.ballot?.isNormal() ? timePoll(event, data.ballot, contacts, members, accountId) : undefined;
  const vendor = data.vendor?.isNormal() ? linkedVendorView(data.vendor, organization?.isNormal() ? organization : undefined) : undefined;
  const canEdit = event.iAmAdmin && event.eventState !== EventState.CANCELED;
  const isOpen = displayState !== 'CANCELED' && event.eventState !== EventState.PAST;
  return {
    eventId: event.eventId,
    name: event.name,
    creator: contacts.get(event.creator),
    request: requestFor(data, displayState, poll),
    displayState,
    isRescheduled: !!event.counterProposal,
    // A time that somebody keeps free for the user is taken or left.
    canSayMaybe: !isBooked(event),
    reschedulable: data.isReschedulingEnabled && isOpen && bookedWithPeople.includes(event.eventType) ? event.orgEventId : undefined,
    canEdit,
    canMove: canEdit && !event.orgId,
    canCancel: event.iAmAdmin && isOpen,
    call: displayState === 'CANCELED' ? undefined : meetingCallState(event, data.now, accountId),
    now: data.now,
    period: event.period,
    initialPeriod: event.counterProposal?.initialPeriod,
    dueDate: isPollRunning(event) && event.isTimePoll ? event.dueDate : undefined,
    location: data.location,
    badge: badgeOf(data, displayState),
    picture: event.backgroundImage,
    question: event.eventType === EventType.BOOTH ? event.question : undefined,
    description: event.description,
    poll,
    participants: participantsOf(event, members, contacts),
    vendor,
    day: displayState === 'PENDING_REPLY' && event.period ? dayOf(data, event.period) : undefined,
  };
}

function isBooked({ eventType }: EventModel): boolean {
  return eventType !== EventType.GENERIC && eventType !== EventType.VIDEOCALL;
}

function displayStateOf(event: EventModel, accountId: string | undefined): DisplayState {
  const { eventState, counterProposal, creator, rsvp } = event;
  if (isCancelledFor(event, accountId)) return 'CANCELED';
  if (!accountId || eventState === EventState.PAST || event.isTimePoll) return 'NONE';
  switch (rsvp.get(accountId)) {
    case Reply.YES:
      return 'ATTENDING';
    case Reply.MAYBE:
      return 'MAYBE';
    case Reply.NO:
      return 'DECLINED';
    case Reply.NONE:
      // Who has invited answers only when somebody proposes another time. Exhibitors confirm on a page of their own.
      if (creator === accountId && !counterProposal) return 'ATTENDING';
      return isBooth(event) ? 'NONE' : 'PENDING_REPLY';
    case undefined:
      return 'NONE';
  }
}

function requestFor({ event, contacts, accountId }: MeetingData, displayState: DisplayState, poll?: TimePollView): string | undefined {
  if (displayState === 'PENDING_REPLY' && event.counterProposal) {
    const name = contacts.get(event.counterProposal.initiator)?.fullName ?? '';
    return $localize`:@@agenda_lib.event_details.reply_header_rescheduled:${name}:name: has proposed a new meeting time, please answer!`;
  }
  if (displayState === 'PENDING_REPLY') return $localize`:@@agenda_lib.event_details.reply_header:Please answer this invitation!`;
  const isAsked = poll?.canVote && !poll.hasVoted && event.creator !== accountId && event.rsvp.get(accountId ?? '') !== Reply.NO;
  return isAsked ? $localize`:@@agenda_lib.event_details.reply_poll_header:Please answer this poll!` : undefined;
}

function badgeOf({ event, upcoming, accountId }: MeetingData, displayState: DisplayState): EventStatusBadgeView | undefined {
  if (isBooth(event)) return boothBadge(event);
  // The others may meet without the user.
  const badge = displayState === 'DECLINED' ? undefined : statusBadge(event, upcoming, accountId);
  return badge && { ...badge, request: undefined }; // the page asks for the answer above
}

function boothBadge({ eventState }: EventModel): EventStatusBadgeView | undefined {
  switch (eventState) {
    case EventState.CANCELED: {
      const message = $localize`:@@agenda_lib.detail.status_badge.booth_canceled:Meeting cancelled by partner company`;
      return { message, tone: 'error', icon: 'kiv-close' };
    }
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

/** Who has invited comes first. */
function participantsOf(
  { creator, rsvp }: EventModel,
  members: readonly string[],
  contacts: MeetingData['contacts'],
): readonly ParticipantView[] {
  const invited = members.filter((id) => id !== creator);
  return [...(members.includes(creator) ? [creator] : []), ...invited].map((accountId) => ({
    accountId,
    contact: contacts.get(accountId),
    reply: rsvp.get(accountId) ?? Reply.NONE,
    isOrganizer: accountId === creator,
  }));
}

function dayOf({ event, agenda, now, accountId, upcoming, showsWholeDay }: MeetingData, { startDay, endDay }: Period): MeetingView['day'] {
  let isOnDay = false;
  const rows = calendarRows([...agenda.filter((it) => it.period && it.eventId !== event.eventId), event], now.now).filter(
    (row): row is EventRow => {
      if (row.kind === 'DAY') isOnDay = !row.day.isEarlierThan(startDay) && !row.day.isLaterThan(endDay);
      return row.kind === 'EVENT' && isOnDay;
    },
  );
  const isComplete = showsWholeDay || rows.length <= FEW;
  const before = rows.findIndex((row) => row.event === event) - 1;
  const from = Math.max(0, Math.min(before, rows.length - FEW));
  return { rows: isComplete ? rows : rows.slice(from, from + FEW), isComplete, context: { accountId, upcoming } };
}
