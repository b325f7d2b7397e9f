import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { ClockService } from '@core/time/clock.service';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { searchText, searchWords } from '@core/values/search-text';
import { ViewState } from '@core/view-model/view-state';
import type { ProgramListPlace } from '@features/programme/shared/data/lecture-list.facade';
import { EventLocationClickActionService } from '@features/programme/shared/rooms/event-location-click-action.service';
import { MenuService } from '@navigation/menu/menu.service';
import { addMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { AgendaLibRouteService, agendaScreens } from '@navigation/screens/agenda-lib-route.service';
import { CreateEventLibRouteService } from '@navigation/screens/create-event-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { type BallotModel, PeriodBallotService } from '@repositories/ballot/period-ballot.service';
import { SupersededChatResolverService } from '@repositories/chat/superseded-chat-resolver.service';
import type { EventModel } from '@repositories/event/event.service';
import { isConfirmed, isPollRunning } from '@repositories/event/meeting-status';
import { EventType } from '@repositories/organization/event-type';
import { ActionSheetService } from '@ui-kit/action-sheet/action-sheet.service';
import type { PositionQuery } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import {
  auditTime,
  combineLatest,
  distinctUntilChanged,
  filter,
  map,
  type Observable,
  of,
  shareReplay,
  startWith,
  switchMap,
  take,
} from 'rxjs';
import { EventLocationService } from '../shared/event-location.service';
import { EventOriginService } from '../shared/event-origin.service';
import { UpcomingCalendarEventsService, type UpcomingEvents } from '../shared/upcoming-calendar-events.service';
import type { CalendarEventEvent } from './calendar-event.component';
import type { CalendarContext } from './calendar-event-view';
import { type CalendarRow, calendarRows, openingRow } from './calendar-rows';

/** ARRANGED: the meetings that the user has created. */
export type CalendarChoice = 'ALL' | 'CONFIRMED' | 'ARRANGED';

interface CalendarState {
  readonly choice: CalendarChoice;
  /** What the user searches for, in everything that is or was on the agenda. */
  readonly search: string;
}

export interface CalendarListView extends CalendarState {
  readonly header: MobileHeader<CalendarListEvent>;
  /** By which the rows were found. */
  readonly words: readonly string[];
  readonly rows: readonly CalendarRow[];
  readonly context: CalendarContext;
  /** More events may still come. */
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  /** Why there is no row, once that is certain. */
  readonly empty?: 'NOTHING' | 'NOTHING_CONFIRMED' | 'NOTHING_ARRANGED' | 'NOTHING_FOUND';
}

export type CalendarListEvent =
  | { readonly type: 'SHOW'; readonly choice: CalendarChoice }
  | { readonly type: 'SEARCH'; readonly search: string }
  | { readonly type: 'CREATE' }
  | { readonly type: 'EVENT'; readonly action: CalendarEventEvent; readonly place?: ProgramListPlace }
  | { readonly type: 'RETRY' };

/** Where the list was when the user opened a meeting, for the way back. */
@Injectable({ providedIn: 'root' })
export class CalendarPlaceService {
  private place: { readonly search: string; readonly row?: ProgramListPlace } = { search: '' };

  keep(search: string, row: ProgramListPlace | undefined): void {
    this.place = { search, row };
  }

  take() {
    const { place } = this;
    this.place = { search: '' };
    return place;
  }
}

const header: MobileHeader<CalendarListEvent> = {
  title: $localize`:@@mobile_lib.tab.calendar:Calendar`,
  showUserProfileButton: true,
  rightButtons: [
    {
      ...addMobileHeaderButton({ label: $localize`:@@feature_agenda_lib.mobile_calendar.add.title:Create event` }),
      event: { type: 'CREATE' },
    },
  ],
};

/** So much shows of what was found before today. */
const HITS_BEFORE_PX = 72;

/** Chats in which people arrange meetings. */
const meetingChats: readonly ChatType[] = [ChatType.PAIR, ChatType.PROFILE, ChatType.GROUP];

/** What the user has planned, by day. */
@Injectable()
export class CalendarListViewModel {
  private readonly upcoming = inject(UpcomingCalendarEventsService);
  private readonly accountId = inject(LoginService).accountId();
  private readonly time = inject(CurrentTimeFacade);
  private readonly clock = inject(ClockService).here;
  private readonly isPhone = inject(DeviceDetectService).isPhone;
  private readonly agenda = inject(AgendaLibRouteService);
  private readonly creation = inject(CreateEventLibRouteService);
  private readonly places = inject(CalendarPlaceService);
  private readonly locations = inject(EventLocationClickActionService);
  private readonly sheets = inject(ActionSheetService);
  private readonly menu = inject(MenuService);
  private readonly successors = inject(SupersededChatResolverService);
  private readonly eventLocations = inject(EventLocationService);
  private readonly origins = inject(EventOriginService);
  private readonly ballots = inject(PeriodBallotService);
  private readonly state: ViewState<CalendarState>;

  readonly view: Observable<CalendarListView>;
  /** The list opens at today, or where the user has left it for a meeting. */
  readonly scrollPosition: Observable<PositionQuery<CalendarRow>>;

  constructor() {
    const { state } = injectScreen();
    const isAt = ({ phone, desktop }: typeof agendaScreens.all) => state === phone || state === desktop;
    const choice = isAt(agendaScreens.confirmed) ? 'CONFIRMED' : isAt(agendaScreens.arranged) ? 'ARRANGED' : 'ALL';
    const { search, row: place } = this.places.take();
    this.state = new ViewState({ choice, search });

    const upcoming = this.upcoming.eventsAndEnrollments.pipe(startWith(undefined));
    const shown = combineLatest([upcoming, this.state]).pipe(switchMap(([upcoming, state]) => this.choose(upcoming, state)));
    this.view = combineLatest([shown, this.time.referenceDate, this.state]).pipe(
      map(([{ upcoming, events, ballots, words, isLoading }, { now }, { choice, search }]): CalendarListView => {
        const { accountId } = this;
        const hasFailed = upcoming?.events.status === 'ERROR';
        const rows = calendarRows(events, now, this.clock, { accountId, ballots });
        return {
          header,
          choice,
          search,
          words,
          rows,
          context: { upcoming: upcoming ?? { busy: StatusArray.makeInitial() }, accountId, ballots, now },
          isLoading,
          hasFailed,
          empty: isLoading || hasFailed || rows.length ? undefined : emptiness(choice, words, !!upcoming?.events.array.length),
        };
      }),
      shareReplay({ bufferSize: 1, refCount: true }),
    );

    let kept = place;
    this.scrollPosition = this.view.pipe(
      filter(({ isLoading }) => !isLoading),
      distinctUntilChanged((a, b) => a.words.join() === b.words.join()),
      map(({ rows, words }) => {
        const place = kept;
        kept = undefined;
        if (place && rows.some(({ id }) => id === place.rowId)) return ({ id }) => id === place.rowId && place.offset;
        const first = openingRow(rows, this.time.now) ?? rows.at(-1);
        return ({ id }) => id === first?.id && (words.length ? -HITS_BEFORE_PX : true);
      }),
    );
  }

  handle(event: CalendarListEvent): void {
    switch (event.type) {
      case 'SHOW':
        return this.show(event.choice);
      case 'SEARCH':
        return this.state.update({ search: event.search });
      case 'CREATE':
        return this.isPhone ? this.askWhatToCreate() : this.create(EventType.GENERIC);
      case 'EVENT':
        if (this.isPhone) this.places.keep(this.state.value.search, event.place);
        return this.handleEvent(event.action);
      case 'RETRY':
        return this.upcoming.retry();
    }
  }

  /** The events to show, with the votes on those whose time is open. */
  private choose(upcoming: UpcomingEvents | undefined, { choice, search }: CalendarState) {
    const words = searchWords(search);
    if (!upcoming) return of({ upcoming, words, events: [], ballots: new Map<string, BallotModel>(), isLoading: true });
    const events = words.length
      ? this.find([...upcoming.past, ...upcoming.cancelled, ...upcoming.events.array], words)
      : of(chosen(upcoming, choice, this.accountId, this.time.now));
    return events.pipe(
      switchMap((events) => {
        const polls = events.filter(isPollRunning).map(({ eventId }) => eventId);
        return this.ballots
          .ballotMap(polls, true)
          .pipe(map((ballots) => ({ upcoming, words, events, ballots, isLoading: upcoming.isLoading || ballots.size < polls.length })));
      }),
    );
  }

  /** The events that have all words in their name or place, or in what they belong to, as their rows show it. */
  private find(events: readonly EventModel[], words: readonly string[]): Observable<readonly EventModel[]> {
    const places = events.map((event) =>
      combineLatest([this.eventLocations.location(event), this.origins.origin(event)]).pipe(
        map(([place, origin]) => `${place?.text ?? ''} ${origin?.name ?? ''}`),
      ),
    );
    return (places.length ? combineLatest(places) : of([])).pipe(
      auditTime(0),
      map((places) =>
        events.filter(({ name }, i) => {
          const text = searchText(`${name} ${places[i]}`);
          return words.every((word) => text.includes(word));
        }),
      ),
    );
  }

  private handleEvent(event: CalendarEventEvent): void {
    switch (event.type) {
      case 'OPEN':
        return void this.agenda.gotoDetail(event.eventId);
      case 'LOCATION':
        return void this.locations.onClick(event.click);
    }
  }

  /** A phone has a screen for each choice. */
  private show(choice: CalendarChoice): void {
    if (!this.isPhone) this.state.update({ choice });
    else if (choice === 'ARRANGED') void this.agenda.gotoCalendarArranged();
    else void (choice === 'ALL' ? this.agenda.gotoCalendarAll() : this.agenda.gotoCalendarConfirmed());
  }

  private askWhatToCreate(): void {
    this.sheets.builder
      .title($localize`:@@feature_agenda_lib.mobile_calendar.add.title:Create event`)
      .addAction({
        label: $localize`:@@feature_agenda_lib.mobile_calendar.add.create_generic:New meeting`,
        icon: 'kiv-event_meeting',
        event: EventType.GENERIC,
      })
      .addAction({
        label: $localize`:@@feature_agenda_lib.mobile_calendar.add.create_videocall:New video call meeting`,
        icon: 'kiv-event_videocall',
        event: EventType.VIDEOCALL,
      })
      .open()
      .subscribe((eventType) => this.create(eventType));
  }

  /** In the chat that the user has open, if people arrange meetings there. */
  private create(eventType: EventType): void {
    const successor = (chatId: ChatId | undefined) =>
      chatId && meetingChats.includes(chatId.chatType) ? this.successors.resolve(chatId) : of(undefined);
    this.menu.chatId
      .pipe(take(1), switchMap(successor), take(1))
      .subscribe((chatId) => void this.creation.gotoCreateEventGeneric(chatId, eventType));
  }
}

function chosen(
  { events, arranged, cancelled }: UpcomingEvents,
  choice: CalendarChoice,
  accountId: string | undefined,
  now: Date,
): readonly EventModel[] {
  switch (choice) {
    case 'ALL':
      return [...events.array, ...cancelled.filter(({ period, dueDate }) => (period?.end ?? dueDate) > now)];
    case 'CONFIRMED':
      return events.array.filter((event) => isConfirmed(event, accountId));
    case 'ARRANGED':
      return arranged;
  }
}

function emptiness(choice: CalendarChoice, words: readonly string[], hasEvents: boolean): CalendarListView['empty'] {
  if (words.length) return 'NOTHING_FOUND';
  if (choice === 'ARRANGED') return 'NOTHING_ARRANGED';
  return choice === 'CONFIRMED' && hasEvents ? 'NOTHING_CONFIRMED' : 'NOTHING';
}
