/*
 * Turns the parameters of a screen into a stream of views for finding a time, and books what the
 * user submits. The parameters first become a meeting or the reason why there is none; the
 * meeting, the user's choices and the progress of the booking then make up each view. Events from
 * the view come back through `handle`, which changes the shared state or starts a booking. A new
 * meeting goes through a record that knows its earlier attempts, a move through a proposal for the
 * existing meeting. After a success, the toast comes first, then the view ends and `booked` emits.
 */
import { inject, Injectable } from '@angular/core';
import { NewRecord } from '@core/forms/new-record';
import { OrgEventId, OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { inDoubt } from '@core/requests/doubts';
import { sendAgain } from '@core/requests/once';
import { type Refusal, refusalWords } from '@core/requests/refusal';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceOf } from '@core/store/absence';
import type { Mutation } from '@core/store/mutation';
import { Period, PeriodCollection } from '@core/time/period.api';
import { isUncertain, UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { pairFinderScreens } from '@navigation/screens/pair-finder-lib-route.service';
import type { BoothEventType } from '@repositories/event/event-booth.api';
import { EventBoothService } from '@repositories/event/event-booth.service';
import type { SpotEventType } from '@repositories/event/event.api';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { isConfirmed } from '@repositories/event/meeting-status';
import { PairFinderService } from '@repositories/finder/pair-finder.service';
import { boothEventTypes, EventType, spotEventTypes } from '@repositories/organization/event-type';
import { formRefusal } from '@ui-kit/error-notification/form-refusal';
import { ToastService } from '@ui-kit/toasts/toast.service';
import {
  combineLatest,
  distinctUntilChanged,
  finalize,
  firstValueFrom,
  map,
  type Observable,
  of,
  Subject,
  switchMap,
  takeLast,
  takeUntil,
  tap,
} from 'rxjs';
import { DAYS_AT_ONCE } from './finder-days';
import { type ChoiceState, FinderInputService } from './finder-input.service';
import {
  absentView,
  dayAndTimes,
  type FinderChoice,
  type FinderEvent,
  type FinderMeeting,
  type FinderView,
  makeFinderView,
  type Submission,
  takenText,
} from './finder-view';

/** The texts of the screens' URLs. With a `profileId` it is about a person, with an `eventId` about a meeting, else about an exhibitor. */
export type FinderParams = Partial<
  Readonly<Record<'orgId' | 'profileId' | 'eventId' | 'vendorId' | 'eventType' | 'onBehalfOf' | 'period', string>>
>;

/** What a new meeting is booked with. */
interface Booking extends Pick<Submission, 'meeting' | 'period' | 'orgSpotId'> {
  readonly name: string;
  /**
   * The answer to the exhibitor's question if there is one, else the typed message, trimmed.
   */
  readonly message: string;
  /** Who meets, as the exhibitor reads it. */
  readonly people: readonly string[];
}

const LONG_TOAST = 6000;

/** Finds a time, and what else a meeting needs, and books it. */
@Injectable()
export class FinderViewModel {
  private readonly inputs = inject(FinderInputService);
  private readonly finder = inject(PairFinderService);
  private readonly events = inject(EventService);
  private readonly booths = inject(EventBoothService);
  private readonly toasts = inject(ToastService);
  private readonly login = inject(LoginService);

  /**
   * What the user has chosen and typed. It lives outside the stream of meetings, so a meeting that
   * is loaded again does not reset it.
   */
  private readonly state = new ViewState<ChoiceState>({
    step: 'TIME',
    dedicated: true,
    answer: '',
    name: '',
    message: '',
    revision: 0,
    listed: { count: DAYS_AT_ONCE },
  });
  /** The one meeting that is booked here. Only after a refusal, the next attempt is another one. */
  private newMeeting = this.makeMeeting();
  private readonly booking = new UserAction();
  private readonly refused = formRefusal((refusal) => this.refusalText(refusal));
  /**
   * Has to be declared before `booked` and `view`, which use it while the fields are set up.
   */
  private readonly ended = new Subject<void>();

  readonly params = new WidgetParams<FinderParams>();
  /** Emits once the meeting is booked. */
  readonly booked: Observable<void> = this.ended;

  /**
   * `distinctUntilChanged` drops an absence that repeats, as it is a string. Meetings are compared
   * by reference, so a newly made one builds the view again, from the same state. `switchMap`
   * leaves the former meeting's requests behind.
   */
  readonly view: Observable<FinderView> = this.params.changes.pipe(
    switchMap((params) => this.meeting(params)),
    distinctUntilChanged(),
    switchMap((meeting) =>
      typeof meeting === 'string'
        ? this.state.pipe(map((choice) => absentView(meeting, pairFinderScreens.create.title, choice)))
        : combineLatest([this.inputs.input(meeting, this.state), this.booking.state]).pipe(
            map(([input, booking]) => makeFinderView({ ...input, booking })),
          ),
    ),
    // While it closes, it still shows what was booked, although that is no longer free.
    takeUntil(this.ended),
  );

  constructor() {
    // What was free when the finder was last open may be taken.
    this.finder.initialize();
  }

  /**
   * Choices go through `choose`, which also clears the last error. Typing, paging and changing the
   * step go straight to the state, so the error stays while the user writes.
   */
  handle(event: FinderEvent): void {
    switch (event.type) {
      case 'SELECT_TIME':
        // Setting the step keeps the user at the times even if the state still names a later one.
        // The spot goes, because it was chosen for the former time.
        return this.choose({ step: 'TIME', time: event.selectedTime, spot: undefined });
      case 'SELECT_SPOT':
        return this.choose({ spot: event.selectedSpot });
      case 'DAY':
        // A time that no longer shows would be booked unseen.
        this.choose({ time: undefined, spot: undefined });
        return this.state.update({ listed: { from: event.day, count: DAYS_AT_ONCE } });
      case 'MORE_DAYS': {
        const { listed } = this.state.value;
        // Keeps the first day and lengthens the list: after two of these events it is three times
        // `DAYS_AT_ONCE` long. `DAY` sets it back to one.
        return this.state.update({ listed: { ...listed, count: listed.count + DAYS_AT_ONCE } });
      }
      case 'DURATION':
        return this.choose({ duration: event.duration, time: undefined, spot: undefined });
      case 'DEDICATED':
        return this.choose({ dedicated: event.dedicated, time: undefined, spot: undefined });
      case 'ANSWER_QUESTION':
        return this.state.update({ answer: event.answer });
      case 'UPDATE_NAME':
        return this.state.update({ name: event.name });
      case 'UPDATE_MESSAGE':
        return this.state.update({ message: event.message });
      case 'STEP':
        return this.state.update({ step: event.step });
      case 'SUBMIT':
        return this.submit(event.submission);
      case 'RETRY':
        return this.refresh();
    }
  }

  /**
   * Another choice ends the doubt about a lost booking in the view. `newMeeting` still remembers
   * that attempt and settles it with the next save.
   */
  private choose(choice: Partial<FinderChoice>): void {
    this.booking.clearError();
    this.state.update({ ...choice, isUnsure: false });
  }

  /**
   * Forgets the times found so far but keeps choices and typed text. `revision` counts up, so that
   * the state differs from the last one even if no choice has changed.
   */
  private refresh(): void {
    const { eventId } = this.params.value;
    if (eventId) this.events.reload([eventId]);
    this.finder.initialize();
    this.state.update({ revision: this.state.value.revision + 1 });
  }

  private submit(submission: Submission): void {
    this.booking.run(() => this.bookOnce(submission), {
      done: async ({ model }) => {
        // The outcome may be just an id. The event is then looked up, since the toast needs its
        // period and whether it is confirmed.
        const event = typeof model === 'string' ? await firstValueFrom(this.events.eventModel(model, false)) : model;
        void this.toasts.simple(this.confirmation(submission, event), LONG_TOAST);
        this.ended.next();
        // The view has ended by now, so dropping the booth's times cannot change what it still
        // shows.
        if (submission.meeting.kind === 'BOOTH') this.finder.dropBooth(submission.meeting.orgVendorId);
      },
      refused: this.refused,
    });
  }

  /**
   * Does more than find the words. With a reason, the backend has said no: the times are searched
   * again and the next attempt starts a new record. Without one, the record is kept, so that the
   * next attempt can settle the one in doubt.
   */
  private refusalText(refusal: Refusal): string {
    // Without a reason, the backend did not respond.
    if (refusal.reason) {
      this.refresh();
      this.newMeeting = this.makeMeeting();
    }
    // The reasons of the calls differ in their prefix, so only the ending is compared:
    // 'CreateSpotEventReason.CONFLICT' gives the text about a taken time.
    return refusal.reason?.endsWith('.CONFLICT') ? takenText : refusalWords(refusal);
  }

  /** Ends with the meeting, or its id. */
  private bookOnce({ meeting, period, orgSpotId, partner, guest }: Submission): Observable<Mutation<string | EventModel>> {
    // An answer of blanks is trimmed to an empty text, and the typed message is used instead.
    const { answer, ...typed } = this.state.value;
    // Nobody is asked for both.
    const message = answer.trim() || typed.message.trim();
    const moved = meeting.kind === 'PAIR' && meeting.moved;
    // Marks the choice as unsure while the request still runs, as soon as its outcome is in doubt.
    // A time that vanishes from the list may then be the user's own.
    const doubt = inDoubt().subscribe(() => this.state.update({ isUnsure: true }));
    // A move changes a meeting that exists, so it needs no record that could create a second one.
    const booked: Observable<Mutation<string | EventModel>> = moved
      ? this.events.counterProposal({ eventId: moved.eventId, period, orgSpotId, message })
      : this.newMeeting.save({ meeting, period, orgSpotId, name: typed.name.trim(), message, people: [partner, guest] });
    // Only the final outcome counts: it clears the mark, or sets it if the answer stayed
    // uncertain. `finalize` also ends the subscription when the booking fails or is cancelled.
    return booked.pipe(
      takeLast(1),
      tap((outcome) => this.state.update({ isUnsure: isUncertain(outcome) })),
      finalize(() => doubt.unsubscribe()),
    );
  }

  /**
   * First called while the fields are set up, before `params` exists, so the parameters may be
   * read only inside the callbacks.
   */
  private makeMeeting(): NewRecord<Booking, string> {
    return new NewRecord({
      // `sendAgain` gets a function, so each attempt makes a new request, but with the same
      // `progressId`.
      create: (booking: Booking, progressId) => sendAgain(() => this.book(booking, progressId)),
      remove: (eventId) => {
        const { orgId = '', vendorId = '', onBehalfOf } = this.params.value;
        // It belongs to the guest.
        if (!onBehalfOf) return this.events.remove(eventId);
        // For a meeting booked on behalf of a guest, the exhibitor declines it instead of removing
        // it.
        return this.booths.updateBooth(OrgEventId.make(orgId, eventId), OrgVendorId.make(orgId, vendorId), { reject: true });
      },
    });
  }

  private book({ meeting, period, orgSpotId, name, message, people }: Booking, progressId: string): Observable<Mutation<string>> {
    if (meeting.kind === 'BOOTH') {
      // A missing name leaves no stray dash: 'Ben Adler' and undefined give 'Ben Adler', two names
      // are joined by ' – '. The typed name is not used for a booth.
      return this.booths.createBooth(meeting.orgVendorId, {
        progressId,
        eventType: meeting.eventType,
        name: people.filter(Boolean).join(' – '),
        note: message,
        periodCollection: new PeriodCollection([period]).toPeriodJson(),
        onBehalfOf: meeting.onBehalfOf?.profileId ?? null,
      });
    }
    // Only meetings with a person are left here. The exhibitor is undefined unless the parameters
    // or the moved meeting name one.
    const { orgProfileId, eventType, orgVendorId: vendorId } = meeting;
    return this.events.createSpot({ progressId, orgProfileId, eventType, vendorId, period, orgSpotId, name, message });
  }

  /** With whom and when. */
  private confirmation(submission: Submission, event: EventModel | undefined): string {
    const { partner } = submission;
    // The period of the booked event wins over the submitted one, which is used when the event
    // could not be read.
    const time = dayAndTimes(event?.period ?? submission.period, submission);
    if (isMove(submission)) return $localize`:@@agenda_lib.pair_finder.proposed:New time proposed to ${partner}:NAME:: ${time}:TIME:`;
    // Without an event, or with one that is not confirmed for this account, it is called a
    // request.
    return event?.isNormal() && isConfirmed(event, this.login.accountId())
      ? $localize`:@@agenda_lib.pair_finder.booked:Meeting with ${partner}:NAME:: ${time}:TIME:`
      : $localize`:@@agenda_lib.pair_finder.requested:Meeting request sent to ${partner}:NAME:: ${time}:TIME:`;
  }

  /**
   * The order decides: a meeting to move comes first, then a person with a kind for pairs, then an
   * exhibitor with a kind for booths. A person with a booth kind and no exhibitor, such as 'ben'
   * with 'BOOTH', ends as 'MISSING'.
   */
  private meeting({
    orgId = '',
    profileId,
    eventId,
    vendorId,
    eventType = '',
    ...booth
  }: FinderParams): Observable<FinderMeeting | Absence> {
    if (eventId) return this.events.eventModel(eventId, true).pipe(map((event) => this.movedMeeting(event)));
    const type = EventType.fromJsonOr(eventType, undefined);
    const orgVendorId = vendorId ? OrgVendorId.make(orgId, vendorId) : undefined;
    if (profileId && isPairType(type))
      return of<FinderMeeting>({ kind: 'PAIR', eventType: type, orgProfileId: OrgProfileId.make(orgId, profileId), orgVendorId });
    if (!orgVendorId || !isBoothType(type)) return of<Absence>('MISSING');
    const onBehalfOf = booth.onBehalfOf ? OrgProfileId.make(orgId, booth.onBehalfOf) : undefined;
    // A time given by the URL, as JSON, is chosen before the meeting is emitted, so the first view
    // already has it.
    if (booth.period) this.state.update({ time: Period.fromJson(JSON.parse(booth.period)) });
    return of<FinderMeeting>({ kind: 'BOOTH', eventType: type, orgVendorId, onBehalfOf });
  }

  /**
   * Everything but the id of the meeting comes from the event, also the organisation. `moved` is
   * what later makes `bookOnce` propose a time instead of booking.
   */
  private movedMeeting(event: EventModel | undefined): FinderMeeting | Absence {
    if (!event?.isNormal()) return absenceOf(event);
    const { eventType, orgId, memberProfiles, orgVendorId } = event;
    // The first member who is not the logged-in profile: of 'anna' and 'ben', Anna gets 'ben'.
    // Someone who is alone in the meeting has nobody to propose a time to.
    const other = memberProfiles.find((id) => id !== this.login.profileId());
    if (!orgId || !other || !isPairType(eventType)) return 'MISSING';
    return { kind: 'PAIR', eventType, orgProfileId: OrgProfileId.make(orgId, other), orgVendorId, moved: event };
  }
}

const isMove = ({ meeting }: Submission) => meeting.kind === 'PAIR' && !!meeting.moved;
/**
 * `some` compares a wider type with the list, which `includes` would not accept. An unknown kind
 * is undefined here and matches nothing.
 */
const isPairType = (type: EventType | undefined): type is SpotEventType => spotEventTypes.some((it) => it === type);
const isBoothType = (type: EventType | undefined): type is BoothEventType => boothEventTypes.some((it) => it === type);
