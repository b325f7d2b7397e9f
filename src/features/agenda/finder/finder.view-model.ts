import { inject, Injectable } from '@angular/core';
import { linkErrorText } from '@core/hyperlinks/hyperlink-error';
import { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { makeProgressId } from '@core/ids/progress-id';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceOf } from '@core/store/absence';
import type { Mutation } from '@core/store/entity-store';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { DayFormatService } from '@core/time/day-format.service';
import { Period, PeriodCollection } from '@core/time/period.api';
import { TimeFormatService } from '@core/time/time-format.service';
import { isSameArray } from '@core/values/same-array';
import { UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { VendorBoothRosterService } from '@repositories/booth-roster/vendor-booth-roster.service';
import type { BoothEventType } from '@repositories/event/event-booth.api';
import { EventBoothService } from '@repositories/event/event-booth.service';
import type { SpotEventType } from '@repositories/event/event.api';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { PairFinderService } from '@repositories/finder/pair-finder.service';
import { EventLectureService } from '@repositories/lecture/lecture.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { EventType } from '@repositories/organization/event-type';
import { OrganizationService } from '@repositories/organization/organization.service';
import { SpotService } from '@repositories/spot/spot.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { formRefusal, type Refusal } from '@ui-kit/error-notification/form-refusal';
import { ToastService } from '@ui-kit/toasts/toast.service';
import { combineLatest, distinctUntilChanged, map, type Observable, of, scan, shareReplay, startWith, Subject, switchMap } from 'rxjs';
import {
  absentView,
  type FinderChoice,
  type FinderEvent,
  type FinderInput,
  type FinderView,
  makeFinderView,
  type Meeting,
  type PairMeeting,
  type Submission,
} from './finder-view';

/** The texts of the screens' URLs. With a `profileId` it is about a person, with an `eventId` about a meeting, else about an exhibitor. */
export type FinderParams = Partial<
  Readonly<Record<'orgId' | 'profileId' | 'eventId' | 'vendorId' | 'eventType' | 'onBehalfOf' | 'period', string>>
>;

interface State extends FinderChoice {
  /** Another choice is another meeting, but a second attempt at the same one is not. */
  readonly progressId: string;
  /** Grows when everything that is free has to be read again. */
  readonly revision: number;
}

const LONG_TOAST = 6000;

/** Finds a time, and what else a meeting needs, and books it. */
@Injectable()
export class FinderViewModel {
  private readonly finder = inject(PairFinderService);
  private readonly events = inject(EventService);
  private readonly booths = inject(EventBoothService);
  private readonly lectures = inject(EventLectureService);
  private readonly organizations = inject(OrganizationService);
  private readonly profiles = inject(OrgProfileService);
  private readonly vendors = inject(VendorService);
  private readonly rosters = inject(VendorBoothRosterService);
  private readonly spots = inject(SpotService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly toasts = inject(ToastService);
  private readonly login = inject(LoginService);
  private readonly formats = { times: inject(TimeFormatService), days: inject(DayFormatService) };

  private readonly state = new ViewState<State>({
    step: 'TIME',
    dedicated: true,
    answer: '',
    message: '',
    progressId: makeProgressId(),
    revision: 0,
  });
  private readonly booking = new UserAction();
  private readonly refused = formRefusal((refusal) => this.refusalText(refusal));
  private readonly ended = new Subject<void>();

  readonly params = new WidgetParams<FinderParams>();
  /** Emits once the meeting is booked. */
  readonly booked: Observable<void> = this.ended;

  readonly view: Observable<FinderView> = this.params.changes.pipe(
    switchMap((params) => this.meeting(params)),
    distinctUntilChanged(),
    switchMap((meeting) =>
      typeof meeting === 'string'
        ? of(absentView(meeting, findTime))
        : this.input(meeting).pipe(map((input) => makeFinderView(input, this.formats))),
    ),
  );

  constructor() {
    // What was free when the finder was last open may be taken.
    this.finder.initialize();
  }

  handle(event: FinderEvent): void {
    switch (event.type) {
      case 'SELECT_TIME':
        return this.choose({ step: 'TIME', time: event.selectedTime, spot: undefined });
      case 'SELECT_SPOT':
        return this.choose({ spot: event.selectedSpot });
      case 'DURATION':
        return this.choose({ duration: event.duration, time: undefined, spot: undefined });
      case 'DEDICATED':
        return this.choose({ dedicated: event.dedicated, time: undefined, spot: undefined });
      case 'ANSWER_QUESTION':
        return this.state.update({ answer: event.answer });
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

  private choose(choice: Partial<FinderChoice>): void {
    this.booking.clearError();
    this.state.update({ ...choice, progressId: makeProgressId() });
  }

  private refresh(): void {
    const { eventId } = this.params.value;
    if (eventId) this.events.reload([eventId]);
    this.finder.initialize();
    this.state.update({ revision: this.state.value.revision + 1 });
  }

  private submit(submission: Submission): void {
    this.booking.run(() => this.book(submission), {
      done: () => {
        void this.toasts.simple(this.confirmation(submission), LONG_TOAST);
        this.ended.next();
      },
      refused: this.refused,
    });
  }

  private refusalText(refusal: Refusal): string {
    // Without a reason, the backend did not respond.
    if (refusal.reason) this.refresh();
    return isTaken(refusal.reason) ? taken : linkErrorText(refusal);
  }

  private book({ meeting, period, orgSpotId, partner, guest }: Submission): Observable<Mutation<string>> {
    const { progressId, message, answer } = this.state.value;
    if (meeting.kind === 'BOOTH') {
      return this.booths.createBooth(meeting.orgVendorId, {
        progressId,
        eventType: meeting.eventType,
        name: [partner, guest].filter(Boolean).join(' – '),
        note: answer.trim() || message.trim(),
        periodCollection: new PeriodCollection([period]).toPeriodJson(),
        onBehalfOf: meeting.onBehalfOf?.profileId ?? null,
      });
    }
    const { moved, orgProfileId, eventType, orgVendorId: vendorId } = meeting;
    const place = { period, orgSpotId, message: message.trim() };
    if (moved) return this.events.counterProposal({ eventId: moved.eventId, ...place });
    return this.events.createSpot({ progressId, orgProfileId, eventType, vendorId, ...place });
  }

  /** With whom and when. */
  private confirmation({ meeting, period, partner }: Submission): string {
    const time = `${this.formats.days.formatDayWithWeekday(period.startDay)}, ${this.formats.times.formatTimes(period)}`;
    return meeting.kind === 'PAIR' && meeting.moved
      ? $localize`:@@agenda_lib.pair_finder.suggested:New time suggested to ${partner}:NAME:: ${time}:TIME:`
      : $localize`:@@agenda_lib.pair_finder.booked:Meeting with ${partner}:NAME:: ${time}:TIME:`;
  }

  private meeting({ orgId = '', profileId, eventId, vendorId, eventType = '', ...booth }: FinderParams): Observable<Meeting | Absence> {
    if (eventId) return this.events.eventModel(eventId, true).pipe(map((event) => this.movedMeeting(event)));
    const type = EventType.fromJsonOr(eventType, undefined);
    const orgVendorId = vendorId ? OrgVendorId.make(orgId, vendorId) : undefined;
    if (profileId && isPairType(type))
      return of<Meeting>({ kind: 'PAIR', eventType: type, orgProfileId: OrgProfileId.make(orgId, profileId), orgVendorId });
    if (!orgVendorId || !isBoothType(type)) return of<Absence>('MISSING');
    const onBehalfOf = booth.onBehalfOf ? OrgProfileId.make(orgId, booth.onBehalfOf) : undefined;
    if (booth.period) this.state.update({ time: Period.fromJson(JSON.parse(booth.period)) });
    return of<Meeting>({ kind: 'BOOTH', eventType: type, orgVendorId, onBehalfOf });
  }

  private movedMeeting(event: EventModel | undefined): Meeting | Absence {
    if (!event?.isNormal()) return absenceOf(event);
    const { eventType, orgId, memberProfiles, orgVendorId } = event;
    const other = memberProfiles.find((id) => id !== this.login.profileId());
    if (!orgId || !other || !isPairType(eventType)) return 'MISSING';
    return { kind: 'PAIR', eventType, orgProfileId: OrgProfileId.make(orgId, other), orgVendorId, moved: event };
  }

  private input(meeting: Meeting): Observable<FinderInput> {
    const { orgId } = meeting.kind === 'PAIR' ? meeting.orgProfileId : meeting.orgVendorId;
    const isBooth = meeting.kind === 'BOOTH';
    const slots = this.slots(meeting).pipe(shareReplay({ bufferSize: 1, refCount: true }));
    const organization = this.organizations.organizationModel(orgId, true);
    const events = slots.pipe(
      map(({ result }) => [...(result?.blocking ?? []), ...(result?.declined ?? [])]),
      distinctUntilChanged(isSameArray),
      switchMap((ids) => this.events.eventModelArray(ids, true)),
      map((models) => models.flatMap((it) => (it?.isNormal() ? [it] : []))),
    );
    return combineLatest({
      meeting: of(meeting),
      choice: this.state,
      booking: this.booking.state,
      now: this.time.referenceDate,
      slots,
      events,
      colors: combineLatest([events.pipe(switchMap((it) => this.formatsOf(it))), organization]).pipe(
        map(([formats, org]) => new Map(formats.map(([eventId, format]) => [eventId, org?.formatColors.get(format)]))),
      ),
      organization,
      accountId: of(this.login.accountId()),
      guest:
        isBooth && meeting.onBehalfOf
          ? this.profiles.orgProfileModel(meeting.onBehalfOf, true)
          : this.profiles.ownProfileModel(orgId, true),
      partner: isBooth ? this.vendors.vendorModel(meeting.orgVendorId, true) : this.profiles.orgProfileModel(meeting.orgProfileId, true),
      roster: isBooth ? this.rosters.rosterModel(meeting.orgVendorId, true) : of(undefined),
      spots: isBooth ? of('LOADING' as const) : this.freeSpots(meeting),
    });
  }

  private slots(meeting: Meeting): Observable<FinderInput['slots']> {
    return combineLatest([this.state.select('duration'), this.state.select('dedicated')]).pipe(
      switchMap(([duration, dedicated]): Observable<FinderInput['slots']> => {
        if (meeting.kind === 'BOOTH') {
          const { eventType, orgVendorId, onBehalfOf } = meeting;
          return this.finder.availableBooth({ eventType, orgVendorId, onBehalfOf }, true);
        }
        const { eventType, orgProfileId, orgVendorId } = meeting;
        const query = { eventType, orgProfileId, duration };
        return this.finder.availablePair(orgVendorId ? { ...query, vendorId: orgVendorId.vendorId } : { ...query, dedicated }, true);
      }),
      scan((before, { status, result }) => ({ status, result: result ?? before.result })),
    );
  }

  /** The formats of the sessions among these events. */
  private formatsOf(events: readonly EventModel[]): Observable<readonly (readonly [eventId: string, format: string])[]> {
    const ids = events.flatMap(({ eventType, orgEventId }) => (eventType === EventType.LECTURE && orgEventId ? orgEventId : []));
    return this.lectures
      .lectureModelArray(ids, true)
      .pipe(map((lectures) => lectures.flatMap((it) => (it?.orgFormat ? [[it.orgEventId.eventId, it.orgFormat] as const] : []))));
  }

  /** Searched when the user is about to choose one, and again when one was taken. */
  private freeSpots({ orgProfileId }: PairMeeting): Observable<FinderInput['spots']> {
    const { orgId } = orgProfileId;
    const people = [orgProfileId, OrgProfileId.make(orgId, this.login.profileId() ?? '')];
    return combineLatest([this.state.select('step'), this.state.select('time'), this.state.select('revision')]).pipe(
      switchMap(([step, period]) => {
        if (step !== 'SPOT' || !period) return of('LOADING' as const);
        return this.spots.find(orgId, period, people).pipe(
          switchMap((ids) => (ids ? this.spots.spotModelArray(ids, true) : of(undefined))),
          map((spots) => {
            if (!spots) return 'FAILED';
            return spots.some((it) => !it) ? 'LOADING' : spots.flatMap((it) => (it?.isNormal() ? [it] : []));
          }),
          startWith('LOADING' as const),
        );
      }),
    );
  }
}

const findTime = $localize`:@@screens.pair_finder:Find a time to meet`;
const taken = $localize`:@@agenda_lib.pair_finder.taken:This has just been taken. Please choose again from what is still free.`;

function isTaken(reason: string | undefined): boolean {
  return ['SLOT_TAKEN', 'SPOT_TAKEN', 'CONFLICT'].includes(reason?.split('.').at(-1) ?? '');
}

const isPairType = (type: EventType | undefined): type is SpotEventType => pairTypes.some((it) => it === type);
const isBoothType = (type: EventType | undefined): type is BoothEventType => boothTypes.some((it) => it === type);
const pairTypes = [EventType.SPOT, EventType.PHONE_SPOT, EventType.VIP_SPOT, EventType.PHONE_VIP_SPOT];
const boothTypes = [EventType.BOOTH, EventType.PHONE_BOOTH];
