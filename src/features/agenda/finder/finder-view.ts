import type { OrgProfileId, OrgSpotId, OrgVendorId } from '@core/ids/org-ids';
import { type Absence, absenceOf } from '@core/store/absence';
import type { Day } from '@core/time/day.api';
import type { Period } from '@core/time/period.api';
import type { ReferenceDate } from '@core/time/reference-date';
import type { ActionState } from '@core/view-model/user-action';
import { submitMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import type { BoothEventType } from '@repositories/event/event-booth.api';
import type { SpotEventType } from '@repositories/event/event.api';
import type { EventModel } from '@repositories/event/event.service';
import { FinderEmptyReason } from '@repositories/finder/finder.api';
import type { BoothFinderResult, FinderState, PairFinderResult } from '@repositories/finder/pair-finder.service';
import type { OrgProfileModel } from '@repositories/org-profile/org-profile.service';
import { EventType, isVideocall } from '@repositories/organization/event-type';
import type { SpotModel } from '@repositories/spot/spot.service';
import type { VendorModel } from '@repositories/vendor/vendor.service';
import type { PersonView } from '@ui-kit/people/person.component';
import { type FinderClocks, type FinderDays, timeOption } from './finder-days';

/** What the user chooses, in this order: a free time, a meeting spot, the answer to the exhibitor's question. */
export type FinderStep = 'TIME' | 'SPOT' | 'QUESTION';

/** A meeting with another participant. */
export interface PairMeeting {
  readonly kind: 'PAIR';
  readonly eventType: SpotEventType;
  readonly orgProfileId: OrgProfileId;
  /** The exhibitor at whose networking table they meet. */
  readonly orgVendorId?: OrgVendorId;
  /** The meeting that gets a new time. */
  readonly moved?: EventModel;
}

/** A meeting at the booth of an exhibitor, or by video call. */
export interface BoothMeeting {
  readonly kind: 'BOOTH';
  readonly eventType: BoothEventType;
  readonly orgVendorId: OrgVendorId;
  readonly onBehalfOf?: OrgProfileId;
}

export type FinderMeeting = PairMeeting | BoothMeeting;

/** What the user has chosen and typed. */
export interface FinderChoice {
  readonly step: FinderStep;
  readonly duration?: number;
  readonly dedicated: boolean;
  readonly time?: Period;
  /** The answer to the booking was lost. The time may be taken by this very meeting. */
  readonly isUnsure?: boolean;
  readonly spot?: OrgSpotId;
  readonly answer: string;
  /** The title of the meeting. */
  readonly name: string;
  readonly message: string;
}

/** What an exhibitor asks those who book a meeting. */
export interface Question {
  readonly question: string;
  readonly isAnswerRequired: boolean;
  readonly from: PersonView;
}

export interface FinderInput extends FinderClocks {
  readonly meeting: FinderMeeting;
  readonly choice: FinderChoice;
  readonly booking: ActionState;
  readonly now: ReferenceDate;
  /** While a search runs, the result is that of the search before. */
  readonly slots: FinderState<PairFinderResult | BoothFinderResult>;
  readonly days: FinderDays;
  /** Who will come: the user, or for whom the user books. */
  readonly guest: OrgProfileModel | undefined;
  readonly partner: OrgProfileModel | VendorModel | undefined;
  /** Also after the partner has gone. */
  readonly partnerName?: string;
  /** The organisers have switched such meetings off. */
  readonly isOff: boolean;
  /** What the event calls the networking table at which they meet. */
  readonly table?: string;
  readonly question: Question | 'NONE' | 'LOADING';
  /** The free ones at the chosen time, the best first. */
  readonly spots: readonly SpotModel[] | 'LOADING' | 'FAILED';
}

/** What the last step books. */
export interface Submission extends FinderClocks {
  readonly meeting: FinderMeeting;
  readonly period: Period;
  readonly orgSpotId?: OrgSpotId;
  /** With whom. */
  readonly partner: string;
  /** Of a meeting with an exhibitor, who is coming. */
  readonly guest: string;
}

export type FinderEvent =
  | { readonly type: 'SELECT_TIME'; readonly selectedTime: Period }
  | { readonly type: 'SELECT_SPOT'; readonly selectedSpot: OrgSpotId }
  | { readonly type: 'ANSWER_QUESTION'; readonly answer: string }
  /** Lists the times from this day on. */
  | { readonly type: 'DAY'; readonly day: Day }
  | { readonly type: 'MORE_DAYS' }
  | { readonly type: 'DURATION'; readonly duration: number }
  | { readonly type: 'DEDICATED'; readonly dedicated: boolean }
  | { readonly type: 'UPDATE_NAME'; readonly name: string }
  | { readonly type: 'UPDATE_MESSAGE'; readonly message: string }
  | { readonly type: 'STEP'; readonly step: FinderStep }
  | { readonly type: 'SUBMIT'; readonly submission: Submission }
  | { readonly type: 'RETRY' };

export interface TimeContent {
  readonly type: 'TIME';
  /** The networking table at which they meet, by video call. */
  readonly table?: string;
  /** Absent where the length of the meeting is fixed. */
  readonly duration?: { readonly selected: number; readonly options: readonly number[] };
  /** Whether only the reserved meeting spots are searched. Absent where there are none. */
  readonly dedicated?: boolean;
  /** Absent while they load. */
  readonly days?: FinderDays;
  /** There is no day ahead on which both attend. */
  readonly neverMeet: boolean;
  /** The key of the chosen time. */
  readonly selected?: string;
}

export interface SpotContent {
  readonly type: 'SPOT';
  /** With whom and when. */
  readonly time: string;
  /** Absent while they load. The first one is recommended. */
  readonly spots?: readonly SpotModel[];
  readonly selected?: OrgSpotId;
}

export interface QuestionContent extends Question {
  readonly type: 'QUESTION';
  /** For whom somebody else books. */
  readonly guest?: PersonView;
  /** With whom and when. */
  readonly time: string;
  readonly answer: string;
}

export interface AbsentContent {
  readonly type: 'ABSENT';
  /** OFF: the event does not offer such meetings, or no longer. */
  readonly absence: Absence | 'OFF';
  /** Who is gone. */
  readonly partnerName?: string;
  /** What the user has typed in the steps that no longer show. */
  readonly unsent?: string;
}

export type FinderContent = AbsentContent | TimeContent | SpotContent | QuestionContent;

export interface FinderView {
  readonly title: string;
  readonly isVideocall: boolean;
  readonly header: MobileHeader<FinderEvent>;
  readonly content: FinderContent;
  /** The optional title of a new meeting. Absent where the meeting gets none, or none yet. */
  readonly name?: string;
  /** The optional message to the other person. Absent where none can be sent yet. */
  readonly message?: string;
  /** The user has typed something in one of the steps. */
  readonly hasText: boolean;
  readonly back?: FinderEvent;
  readonly forward?: { readonly event?: FinderEvent; readonly label: string };
  readonly booking: ActionState;
}

interface Step {
  readonly content: FinderContent;
  /** All is chosen that the next step, or the booking, needs. */
  readonly isComplete: boolean;
}

const failed: Step = { content: { type: 'ABSENT', absence: 'FAILED' }, isComplete: false };

export function makeFinderView(input: FinderInput): FinderView {
  const { meeting, choice, booking, partnerName } = input;
  const { eventType } = meeting;
  const time = chosenTime(input);
  const steps = stepsOf(input);
  const step = time && steps.includes(choice.step) ? choice.step : 'TIME';
  const [before, after] = [steps[steps.indexOf(step) - 1], steps[steps.indexOf(step) + 1]];

  const { content: found, isComplete } = stepOf(step, time, input);
  const unsent = typedIn(choice);
  const content: FinderContent = found.type === 'ABSENT' ? { ...found, partnerName, unsent } : found;
  // While the answer to a question is missing, the rest of that step shows already.
  const isLast = !after && (isComplete || content.type === 'QUESTION');
  const isReschedule = meeting.kind === 'PAIR' && !!meeting.moved;
  const label = after ? $localize`:@@next:Next` : isReschedule ? proposeTime : bookMeeting;
  const submission = time && submissionOf(input, time, content);
  const last: FinderEvent | undefined = submission && { type: 'SUBMIT', submission };
  const event = isComplete ? (after ? ({ type: 'STEP', step: after } as const) : last) : undefined;
  // No other step helps.
  const isOver = content.type === 'ABSENT' && content.absence !== 'FAILED';
  const back = !isOver && before ? ({ type: 'STEP', step: before } as const) : undefined;
  // Whoever had already chosen a time reads why they are back at the times.
  const isTaken = content.type === 'TIME' && !time && !!choice.time;
  const error = isTaken ? (booking.error ?? takenText) : booking.error;
  const title = (name?: string) => (step === 'TIME' ? timeTitle(eventType, isReschedule, name) : titles[step]);

  return {
    title: title(partnerName),
    isVideocall: isVideocall(eventType),
    header: {
      title: title(),
      // The other steps say it beside the time.
      subtitle: step === 'TIME' ? partnerName : undefined,
      showGoBackButton: true,
      backEvent: back,
      rightButtons: isOver ? [] : [{ ...submitMobileHeaderButton(label, booking.inProgress || !event), event }],
    },
    content,
    name: meeting.kind === 'PAIR' && !isReschedule && isLast ? choice.name : undefined,
    message: isLast && step !== 'QUESTION' ? choice.message : undefined,
    hasText: !!unsent,
    back,
    forward: isOver ? undefined : { label, event },
    // Why the last attempt was refused, the page then says itself.
    booking: { ...booking, error: input.isOff ? undefined : error },
  };
}

/** In place of the steps, when it is not known what to look for. */
export function absentView(absence: Absence, title: string, choice: FinderChoice): FinderView {
  const unsent = typedIn(choice);
  return {
    title,
    isVideocall: false,
    header: { title, showGoBackButton: true },
    content: { type: 'ABSENT', absence, unsent },
    hasText: !!unsent,
    booking: { inProgress: false },
  };
}

function typedIn({ answer, name, message }: FinderChoice): string | undefined {
  const texts = [name, message, answer].map((it) => it.trim()).filter(Boolean);
  return texts.length ? texts.join('\n\n') : undefined;
}

/** A video call needs no spot, and a networking table or a booth is one. */
function stepsOf({ meeting, question }: FinderInput): readonly FinderStep[] {
  if (meeting.eventType === EventType.SPOT) return ['TIME', 'SPOT'];
  return typeof question === 'string' ? ['TIME'] : ['TIME', 'QUESTION'];
}

/** The chosen time, unless it has begun or somebody else has taken it. */
function chosenTime({ choice: { time, isUnsure }, booking, slots: { status, result }, now }: FinderInput): Period | undefined {
  if (!time || !now.isFuture(time.start)) return undefined;
  return booking.inProgress || isUnsure || status !== 'SUCCESS' || result?.available.periods.some((it) => it.equals(time))
    ? time
    : undefined;
}

function stepOf(step: FinderStep, time: Period | undefined, input: FinderInput): Step {
  const { choice, meeting, partner, spots, question } = input;
  const guest = meeting.kind === 'BOOTH' && meeting.onBehalfOf ? input.guest : undefined;
  if (partner && !partner.isNormal()) return { content: { type: 'ABSENT', absence: absenceOf(partner) }, isComplete: false };
  if (input.isOff) return { content: { type: 'ABSENT', absence: 'OFF' }, isComplete: false };
  if (!time || step === 'TIME') return timeStep(time, input);
  const chosen = timeInWords(time, input);
  if (step === 'SPOT') {
    if (spots === 'FAILED') return failed;
    const { result } = input.slots;
    const reserved = result && 'dedicated' in result ? result.dedicated : [];
    const free = spots === 'LOADING' ? undefined : spots.filter((it) => !reserved.length || reserved.includes(it.getId()));
    const selected = free?.find((it) => it.getId() === choice.spot)?.getId();
    return { content: { type: 'SPOT', time: chosen, spots: free, selected }, isComplete: !!selected };
  }
  if (typeof question === 'string') throw new Error('there is no question');
  const { answer } = choice;
  return {
    content: { type: 'QUESTION', ...question, guest, time: chosen, answer },
    isComplete: !question.isAnswerRequired || !!answer.trim(),
  };
}

/** "Wednesday, 17 Jun 2026, 10:00 – 10:20 AM (Berlin: 11:00 – 11:20 AM)" */
export function dayAndTimes(period: Period, clocks: FinderClocks): string {
  const { clock } = clocks;
  const { times, timesThere } = timeOption(period, clocks);
  return `${clock.day(clock.dayOf(period))}, ${times}${timesThere ? ` (${timesThere})` : ''}`;
}

function timeInWords(time: Period, input: FinderInput): string {
  const when = dayAndTimes(time, input);
  const { partnerName } = input;
  return partnerName ? $localize`:@@agenda_lib.pair_finder.with_whom:With ${partnerName}:NAME:: ${when}:TIME:` : when;
}

function timeStep(time: Period | undefined, { choice, slots, days, question, table }: FinderInput): Step {
  const { result, status } = slots;
  if (status === 'ERROR') return failed;
  const pair = result && 'durations' in result ? result : undefined;
  return {
    content: {
      type: 'TIME',
      table,
      duration: pair?.durations.length ? { selected: choice.duration ?? pair.duration, options: pair.durations } : undefined,
      dedicated: pair?.more || !choice.dedicated ? choice.dedicated : undefined,
      days: status === 'SUCCESS' ? days : undefined,
      neverMeet: result?.emptyReason === FinderEmptyReason.VISIT,
      selected: time?.key,
    },
    // Whether an exhibitor asks something decides what comes next.
    isComplete: !!time && question !== 'LOADING',
  };
}

function submissionOf({ meeting, clock, there, partnerName = '', guest }: FinderInput, period: Period, content: FinderContent): Submission {
  const orgSpotId = content.type === 'SPOT' ? content.selected : undefined;
  return { meeting, period, orgSpotId, clock, there, partner: partnerName, guest: guest?.fullName ?? '' };
}

export const takenText = $localize`:@@agenda_lib.pair_finder.taken:This is no longer free.`;
const bookMeeting = $localize`:@@agenda_lib.pair-finder.question_step.header:Book meeting`;
const proposeTime = $localize`:@@agenda_lib.pair-finder.propose_time:Propose time`;

const titles = {
  SPOT: $localize`:@@agenda_lib.pair-finder.spot_step.popup_header:Select meeting spot`,
  QUESTION: bookMeeting,
};

function timeTitle(eventType: EventType, isReschedule: boolean, name?: string): string {
  if (isVideocall(eventType)) {
    if (isReschedule) {
      return name
        ? $localize`:@@agenda_lib.pair-finder.time.header.videocall_with_reschedule:Pick new video call time with ${name}:NAME:`
        : $localize`:@@agenda_lib.pair-finder.time.header.videocall_reschedule:Pick new video call time`;
    }
    return name
      ? $localize`:@@agenda_lib.pair-finder.time.header.videocall_with:Pick video call time with ${name}:NAME:`
      : $localize`:@@agenda_lib.pair-finder.time.header.videocall:Pick video call time`;
  }
  if (isReschedule) {
    return name
      ? $localize`:@@agenda_lib.pair-finder.time.header.on_premise_with_reschedule:Pick new meeting time with ${name}:NAME:`
      : $localize`:@@agenda_lib.pair-finder.time.header.on_premise_reschedule:Pick new meeting time`;
  }
  return name
    ? $localize`:@@agenda_lib.pair-finder.time.header.on_premise_with:Pick meeting time with ${name}:NAME:`
    : $localize`:@@agenda_lib.pair-finder.time.header.on_premise:Pick meeting time`;
}
