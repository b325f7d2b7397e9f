import { inject, Injectable } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { StatusArray } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { ViewState } from '@core/view-model/view-state';
import type { ListPlace } from '@features/programme/shared/data/lecture-list.facade';
import { EventLocationClickActionService } from '@features/programme/shared/rooms/event-location-click-action.service';
import { MenuService } from '@navigation/menu/menu.service';
import { addMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { AgendaLibRouteService, agendaScreens } from '@navigation/screens/agenda-lib-route.service';
import { CreateEventLibRouteService } from '@navigation/screens/create-event-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { SupersededChatResolverService } from '@repositories/chat/superseded-chat-resolver.service';
import { EventType } from '@repositories/organization/event-type';
import { ActionSheetService } from '@ui-kit/action-sheet/action-sheet.service';
import type { PositionQuery } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { combineLatest, filter, map, type Observable, of, shareReplay, startWith, switchMap, take } from 'rxjs';
import { isConfirmed } from '../shared/reply-status';
import { UpcomingCalendarEventsService } from '../shared/upcoming-calendar-events.service';
import type { CalendarEventEvent } from './calendar-event.component';
import type { CalendarContext } from './calendar-event-view';
import { type CalendarRow, calendarRows, isOpeningRow } from './calendar-rows';

export type CalendarChoice = 'ALL' | 'CONFIRMED';

export interface CalendarListView {
  readonly header: MobileHeader<CalendarListEvent>;
  readonly choice: CalendarChoice;
  readonly rows: readonly CalendarRow[];
  readonly context: CalendarContext;
  /** More events may still come. */
  readonly isLoading: boolean;
  readonly hasFailed: boolean;
  /** Why there is no row, once that is certain. */
  readonly empty?: 'NOTHING' | 'NOTHING_CONFIRMED';
}

export type CalendarListEvent =
  | { readonly type: 'SHOW'; readonly choice: CalendarChoice }
  | { readonly type: 'CREATE' }
  | { readonly type: 'EVENT'; readonly action: CalendarEventEvent; readonly place?: ListPlace }
  | { readonly type: 'RETRY' };

/** Where the list was when the user opened a meeting, for the way back. */
@Injectable({ providedIn: 'root' })
export class CalendarPlaceService {
  private place?: ListPlace;

  keep(place: ListPlace | undefined): void {
    this.place = place;
  }

  take(): ListPlace | undefined {
    const { place } = this;
    this.place = undefined;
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

/** Chats in which people arrange meetings. */
const meetingChats: readonly ChatType[] = [ChatType.PAIR, ChatType.PROFILE, ChatType.GROUP];

/** What the user has planned, by day. */
@Injectable()
export class CalendarListViewModel {
  private readonly upcoming = inject(UpcomingCalendarEventsService);
  private readonly accountId = inject(LoginService).accountId();
  private readonly time = inject(CurrentTimeFacade);
  private readonly isPhone = inject(DeviceDetectService).isPhone;
  private readonly agenda = inject(AgendaLibRouteService);
  private readonly creation = inject(CreateEventLibRouteService);
  private readonly places = inject(CalendarPlaceService);
  private readonly locations = inject(EventLocationClickActionService);
  private readonly sheets = inject(ActionSheetService);
  private readonly menu = inject(MenuService);
  private readonly successors = inject(SupersededChatResolverService);
  private readonly state: ViewState<{ readonly choice: CalendarChoice }>;

  readonly view: Observable<CalendarListView>;
  /** The list opens at today, or where the user has left it for a meeting. */
  readonly scrollPosition: Observable<PositionQuery<CalendarRow>>;

  constructor() {
    const { state } = injectScreen();
    const { phone, desktop } = agendaScreens.confirmed;
    this.state = new ViewState({ choice: state === phone || state === desktop ? 'CONFIRMED' : 'ALL' });

    const upcoming = this.upcoming.eventsAndEnrollments.pipe(startWith(undefined));
    this.view = combineLatest([upcoming, this.time.referenceDate, this.state]).pipe(
      map(([upcoming, { now }, { choice }]): CalendarListView => {
        const { accountId } = this;
        const events = upcoming?.events.array ?? [];
        const shown = choice === 'ALL' ? events : events.filter((event) => isConfirmed(event, accountId));
        const isLoading = !upcoming || upcoming.isLoading;
        const hasFailed = upcoming?.events.status === 'ERROR';
        return {
          header,
          choice,
          rows: calendarRows(shown, now),
          context: { upcoming: upcoming ?? { busy: StatusArray.makeInitial() }, accountId },
          isLoading,
          hasFailed,
          empty: isLoading || hasFailed || shown.length ? undefined : events.length ? 'NOTHING_CONFIRMED' : 'NOTHING',
        };
      }),
      shareReplay({ bufferSize: 1, refCount: true }),
    );

    this.scrollPosition = this.view.pipe(
      filter(({ isLoading }) => !isLoading),
      take(1),
      map(({ rows }) => {
        const place = this.places.take();
        if (place && rows.some(({ id }) => id === place.rowId)) return ({ id }) => id === place.rowId && place.offset;
        const first = rows.find((row) => isOpeningRow(row, this.time.now)) ?? rows.at(-1);
        return ({ id }) => id === first?.id;
      }),
    );
  }

  handle(event: CalendarListEvent): void {
    switch (event.type) {
      case 'SHOW':
        return this.show(event.choice);
      case 'CREATE':
        return this.isPhone ? this.askWhatToCreate() : this.create(EventType.GENERIC);
      case 'EVENT':
        if (this.isPhone) this.places.keep(event.place);
        return this.handleEvent(event.action);
      case 'RETRY':
        return this.upcoming.retry();
    }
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
