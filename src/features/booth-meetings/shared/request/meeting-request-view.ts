import type { OrgProfileId } from '@core/ids/org-ids';
import type { Clock } from '@core/time/clock';
import type { Day } from '@core/time/day.api';
import type { Period } from '@core/time/period.api';
import type { ReferenceDate } from '@core/time/reference-date';
import { timesElsewhere } from '@features/agenda/shared/times-elsewhere';
import type { BoothEventType } from '@repositories/event/event-booth.api';
import { EventState } from '@repositories/event/event-readers';
import type { EventModel } from '@repositories/event/event.service';
import type { BoothFinderResult, FinderState } from '@repositories/finder/pair-finder.service';
import { EventType } from '@repositories/organization/event-type';
import { isBoothMeetingConfirmed, isOverWithoutStaff } from '../booth-meeting';

/** How many free times are shown at most, and on how many days. */
const MAX_FREE = 18;
const MAX_DAYS = 3;

/** What an admin reads who sees the page as a participant does, and presses a button that would send something. */
export const previewNote = $localize`:@@vendor_detail_lib.admin_preview.participant.note:In this preview, nothing is sent or booked.`;

/** The meetings of one kind that can be booked with the exhibitor. */
export interface MeetingOffer {
  readonly eventType: BoothEventType;
  /** While the search runs again, it has the result from before. */
  readonly search: FinderState<Pick<BoothFinderResult, 'available' | 'blocking' | 'declined'>>;
}

type OwnMeeting = Pick<EventModel, 'eventId' | 'eventType' | 'eventState' | 'period' | 'periodCollection' | 'admins' | 'creator' | 'rsvp'>;

export interface MeetingRequestInput {
  /** The exhibitor's. */
  readonly name: string;
  /** The event's. */
  readonly clock: Clock;
  /** The device's. */
  readonly here: Clock;
  readonly now: ReferenceDate;
  /** The user's meetings with the exhibitor. */
  readonly own: readonly OwnMeeting[];
  readonly offers: readonly MeetingOffer[];
  /** The kind that the user has chosen. */
  readonly eventType?: BoothEventType;
  /** The user can book for others. */
  readonly isOrganiser: boolean;
  readonly onBehalfOf?: OrgProfileId;
  readonly isPhone: boolean;
}

export interface TimeSlotView {
  readonly key: string;
  /** AVAILABLE: free. Otherwise it is a request of the user, which the exhibitor may have DECLINED, or never answered until it was OVER. */
  readonly status: 'AVAILABLE' | 'UNCONFIRMED' | 'CONFIRMED' | 'DECLINED' | 'CANCELLED' | 'OVER';
  readonly isVideocall: boolean;
  readonly period: Period;
  readonly startTime: string;
  /** When that is where the user is. Absent where the clocks agree. */
  readonly timesHere?: string;
  /** The time is taken by this request, or was. Absent where it can be booked, also after the exhibitor has declined a request for it. */
  readonly eventId?: string;
}

interface SlotDayView {
  readonly day: Day;
  readonly label: string;
  readonly slots: readonly TimeSlotView[];
}

export interface MeetingCardView {
  readonly title: string;
  /** Absent where there is no request, and no time to choose. */
  readonly text?: string;
  readonly eventType: BoothEventType;
  /** The user can switch between meetings and video calls. */
  readonly hasChoice: boolean;
  /** The user can book for somebody else. */
  readonly hasGuestSelect: boolean;
  readonly onBehalfOf?: OrgProfileId;
  /** That of the times. */
  readonly timezone: string;
  /** Of the free times; ENOUGH: the user has a meeting, and is offered no others. */
  readonly state: 'LOADING' | 'FAILED' | 'FREE' | 'NOTHING_FREE' | 'ENOUGH';
  readonly days: readonly SlotDayView[];
}

export interface MeetingRequestView {
  readonly card?: MeetingCardView;
  /** On phones, the kinds of meetings that can be booked by buttons. */
  readonly buttons: readonly BoothEventType[];
}

/** Who has a meeting with the exhibitor ahead sees only that. Phones show free times in the finder alone. */
export function makeMeetingRequestView(input: MeetingRequestInput): MeetingRequestView {
  const { own, now, isOrganiser, onBehalfOf, isPhone } = input;
  const hasMeeting = own.some(isMeetingAhead);
  const offers = input.offers.filter(({ search }) => isOrganiser || mayHaveTimes(search));
  const offer = offers.find(({ eventType }) => eventType === input.eventType) ?? offers[0];
  const free = offer && !hasMeeting ? freeTimes(offer, now) : [];
  // The finder says it if the times could not be loaded.
  const bookable = offers.filter((it) => it.search.status === 'ERROR' || freeTimes(it, now).length);
  const buttons = isPhone && !hasMeeting ? bookable.map(({ eventType }) => eventType) : [];
  if (!own.length && (isPhone || !offer)) return { buttons };

  const declined = new Set(input.offers.flatMap(({ search }) => search.result?.declined ?? []));
  const slots = slotsOf(
    own.flatMap((it) => requestsOf(it, declined)),
    isPhone ? [] : free,
  );
  const state = hasMeeting || isPhone || !offer ? 'ENOUGH' : searchState(offer, free.length > 0);
  return {
    buttons,
    card: {
      title: titleOf(offers.map(({ eventType }) => eventType)),
      text: textOf(own, declined) ?? (state === 'FREE' || state === 'LOADING' ? howToBook(input.name) : undefined),
      eventType: offer?.eventType ?? EventType.BOOTH,
      hasChoice: offers.length > 1 && offers.every(({ search }) => search.result) && !hasMeeting && !isPhone,
      hasGuestSelect: isOrganiser && !isPhone,
      onBehalfOf,
      timezone: input.clock.timezone,
      state,
      days: daysOf(slots, input),
    },
  };
}

type Slot = Omit<TimeSlotView, 'key' | 'startTime' | 'timesHere'>;

function isMeetingAhead({ eventState }: OwnMeeting): boolean {
  return eventState !== EventState.CANCELED && eventState !== EventState.PAST;
}

/** An exhibitor that takes no meetings of this kind has no times at all, not even some at which the user is busy. */
function mayHaveTimes({ status, result }: MeetingOffer['search']): boolean {
  return status !== 'SUCCESS' || !result || !result.available.isEmpty() || result.blocking.length > 0;
}

function freeTimes({ eventType, search }: MeetingOffer, now: ReferenceDate): readonly Slot[] {
  const ahead = (search.result?.available.periods ?? []).filter(({ start }) => now.isFuture(start));
  return ahead.slice(0, MAX_FREE).map((period) => ({ period, status: 'AVAILABLE', isVideocall: eventType === EventType.PHONE_BOOTH }));
}

function searchState({ search }: MeetingOffer, hasFree: boolean): MeetingCardView['state'] {
  if (search.status === 'ERROR') return 'FAILED';
  if (!search.result) return 'LOADING';
  return hasFree ? 'FREE' : 'NOTHING_FREE';
}

/** A time that is free again takes the place of the request for it, and shows if that was declined. */
function slotsOf(requests: readonly Slot[], free: readonly Slot[]): readonly Slot[] {
  const same = (slot: Slot) => (other: Slot) => slot.isVideocall === other.isVideocall && slot.period.equals(other.period);
  const isDeclined = (slot: Slot) => requests.filter(same(slot)).some(({ status }) => status === 'DECLINED');
  return [
    ...requests.filter((it) => !free.some(same(it))),
    ...free.map((it): Slot => (isDeclined(it) ? { ...it, status: 'DECLINED' } : it)),
  ];
}

/** A booking can propose several times. */
function requestsOf(meeting: OwnMeeting, declined: ReadonlySet<string>): readonly Slot[] {
  const { eventId, eventType, period, periodCollection } = meeting;
  const periods = period ? [period] : periodCollection.periods;
  const status = statusOf(meeting, declined);
  return periods.map((it) => ({ eventId, period: it, status, isVideocall: eventType === EventType.PHONE_BOOTH }));
}

function statusOf(meeting: OwnMeeting, declined: ReadonlySet<string>): Exclude<TimeSlotView['status'], 'AVAILABLE'> {
  if (meeting.eventState === EventState.CANCELED) return declined.has(meeting.eventId) ? 'DECLINED' : 'CANCELLED';
  if (isOverWithoutStaff(meeting)) return 'OVER';
  return isBoothMeetingConfirmed(meeting) ? 'CONFIRMED' : 'UNCONFIRMED';
}

/** The next days, or the last ones if nothing is ahead. */
function daysOf(slots: readonly Slot[], { clock, here, now }: MeetingRequestInput): readonly SlotDayView[] {
  const byDay = new Map<number, { readonly day: Day; readonly label: string; readonly slots: TimeSlotView[] }>();
  for (const slot of [...slots].sort((a, b) => a.period.start.getTime() - b.period.start.getTime())) {
    const { start, key } = slot.period;
    const timesHere = timesElsewhere(slot.period, { zone: here.timezone }, clock);
    const day = clock.dayOf(start);
    if (!byDay.has(day.key)) byDay.set(day.key, { day, label: clock.day(day), slots: [] });
    byDay.get(day.key)?.slots.push({ ...slot, key: `${key}${slot.eventId ?? ''}`, startTime: clock.time(start), timesHere });
  }
  const all = [...byDay.values()];
  const today = clock.dayOf(now.now);
  const next = all.filter(({ day }) => !day.isEarlierThan(today));
  return next.length ? next.slice(0, MAX_DAYS) : all.slice(-MAX_DAYS);
}

function titleOf([kind, ...others]: readonly BoothEventType[]): string {
  if (!kind || others.length)
    return $localize`:@@vendor_visitor_lib.meeting_request.title.meeting_or_video_call:Book a meeting or video call`;
  return bookingLabel(kind);
}

export function bookingLabel(kind: BoothEventType): string {
  return kind === EventType.BOOTH
    ? $localize`:@@vendor_visitor_lib.meeting_request.title.meeting:Book a meeting`
    : $localize`:@@vendor_visitor_lib.meeting_request.title.video_call:Book a video call`;
}

/** How the user's requests stand: a confirmed one comes before an open one, and that before a declined or cancelled one. */
function textOf(own: readonly OwnMeeting[], declined: ReadonlySet<string>): string | undefined {
  const current = own.filter(({ eventState }) => eventState !== EventState.PAST);
  for (const status of ['CONFIRMED', 'UNCONFIRMED', 'DECLINED', 'CANCELLED'] as const) {
    const meeting = current.find((it) => statusOf(it, declined) === status);
    if (meeting) return texts[status][meeting.eventType === EventType.PHONE_BOOTH ? 'online' : 'onSite'];
  }
  return undefined;
}

function howToBook(name: string): string {
  return $localize`:@@vendor_visitor_lib.meeting_request.text.default:Just select a time slot to book a meeting with ${name}:NAME:. Your own calendar entries are already respected.`;
}

const texts = {
  CONFIRMED: {
    onSite: $localize`:@@vendor_visitor_lib.meeting_request.text.on_site.confirmed:Congratulations, you have some scheduled meetings. Please check your calendar for more details or click the card.`,
    online: $localize`:@@vendor_visitor_lib.meeting_request.text.online.confirmed:Congratulations, you have some scheduled meetings. Please check your calendar for more details or click the card.`,
  },
  UNCONFIRMED: {
    onSite: $localize`:@@vendor_visitor_lib.meeting_request.text.on_site.unconfirmed:You have already requested a meeting which is not yet confirmed. Please wait for your meeting confirmation…`,
    online: $localize`:@@vendor_visitor_lib.meeting_request.text.online.unconfirmed:You have already requested a video call which is not yet confirmed. Please wait for your confirmation…`,
  },
  DECLINED: {
    onSite: $localize`:@@vendor_visitor_lib.meeting_request.text.on_site.declined:You have already requested a meeting which for some reason has been declined.`,
    online: $localize`:@@vendor_visitor_lib.meeting_request.text.online.declined:You have already requested a video call which for some reason has been declined.`,
  },
  CANCELLED: {
    onSite: $localize`:@@vendor_visitor_lib.meeting_request.text.on_site.cancelled:The meeting that you had requested was cancelled.`,
    online: $localize`:@@vendor_visitor_lib.meeting_request.text.online.cancelled:The video call that you had requested was cancelled.`,
  },
};
