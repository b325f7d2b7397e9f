import { inject, Injectable } from '@angular/core';
import { ChatId } from '@core/ids/chat-id';
import { FeatureService } from '@core/features/feature.service';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { Period } from '@core/time/period.api';
import { UserAction } from '@core/view-model/user-action';
import { ViewState } from '@core/view-model/view-state';
import { ChatWindowService } from '@features/chat/shared/windows/chat-window.service';
import { EventLocationClickActionService } from '@features/programme/shared/rooms/event-location-click-action.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { AgendaLibRouteService, agendaScreens } from '@navigation/screens/agenda-lib-route.service';
import { EditEventBoothLibRouteService } from '@navigation/screens/edit-event-booth-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { PairFinderLibRouteService } from '@navigation/screens/pair-finder-lib-route.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { PeriodBallotService } from '@repositories/ballot/period-ballot.service';
import { ChatSendService } from '@repositories/chat/chat-send.service';
import { ContactService } from '@repositories/contact/contact.service';
import { type EventModel, EventService } from '@repositories/event/event.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { isPollRunning } from '@repositories/event/meeting-status';
import { OrganizationService } from '@repositories/organization/organization.service';
import { PhoneService } from '@repositories/phone/phone.service';
import { SpotService } from '@repositories/spot/spot.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { GenericDialogService } from '@ui-kit/dialogs/generic-dialog.service';
import { ICalOpenService } from '@ui-kit/file-transfer/i-cal-open.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, startWith, switchMap, take } from 'rxjs';
import { DeclinePollDialogComponent } from '../shared/decline-poll-dialog.component';
import { EventLocationService } from '../shared/event-location.service';
import { EventOriginService } from '../shared/event-origin.service';
import { InvitationReplyService } from '../shared/invitation-reply.service';
import { meetingRefusal } from '../shared/meeting-people';
import { UpcomingCalendarEventsService } from '../shared/upcoming-calendar-events.service';
import { VideoCallAccess } from '../shared/video-call-access';
import { ChooseTimeDialogComponent, type TimeChoice } from './choose-time-dialog.component';
import { MeetingPeopleService } from './meeting-people.service';
import { type MeetingEvent, type MeetingView, meetingView } from './meeting-view';

export interface MeetingDetailView {
  readonly meeting: MeetingView | Absence;
  /** The answer that is on its way. */
  readonly replying?: MeetingReply;
  readonly isSavingPicture: boolean;
  /** A call is being started. */
  readonly isCallStarting: boolean;
  /** The user is in the meeting's call, or in another one. */
  readonly runningCall?: 'OWN' | 'OTHER';
  readonly pictureError?: string;
  /** What the user has written to the others waits in the chat. */
  readonly hasUnsentMessage: boolean;
  readonly header: MobileHeader;
}

export type MeetingDetailEvent = MeetingEvent | { readonly type: 'GO_BACK' | 'RETRY' };

/** The page of a meeting. It follows what the others do. */
@Injectable()
export class MeetingDetailViewModel {
  private readonly login = inject(LoginService);
  private readonly events = inject(EventService);
  private readonly contacts = inject(ContactService);
  private readonly ballots = inject(PeriodBallotService);
  private readonly vendors = inject(VendorService);
  private readonly organizations = inject(OrganizationService);
  private readonly spots = inject(SpotService);
  private readonly upcoming = inject(UpcomingCalendarEventsService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly calls = inject(VideoCallAccess);
  private readonly phones = inject(PhoneService);
  private readonly features = inject(FeatureService);
  private readonly people = inject(MeetingPeopleService);
  private readonly replies = inject(InvitationReplyService);
  private readonly calendarFiles = inject(ICalOpenService);
  private readonly places = inject(EventLocationService);
  private readonly origins = inject(EventOriginService);
  private readonly locations = inject(EventLocationClickActionService);
  private readonly agendaRoutes = inject(AgendaLibRouteService);
  private readonly finderRoutes = inject(PairFinderLibRouteService);
  private readonly boothRoutes = inject(EditEventBoothLibRouteService);
  private readonly vendorRoutes = inject(VendorLibRouteService);
  private readonly dialogs = inject(GenericDialogService);
  private readonly forms = inject(DialogService);
  private readonly sending = inject(ChatSendService);
  private readonly windows = inject(ChatWindowService);
  private readonly history = inject(HistoryRouteService);

  private readonly screen = injectScreen(agendaScreens.detail);
  private readonly eventId = this.screen.params.eventId;
  private readonly state = new ViewState<{ readonly reply: MeetingReply }>({
    reply: MeetingReply.NONE,
  });
  private readonly replying = new UserAction();
  private readonly savingPicture = new UserAction();

  private readonly found = this.events.eventModel(this.eventId, true);
  private readonly event = this.found.pipe(filter((event): event is EventModel => !!event?.isNormal()));
  private readonly chatId = this.event.pipe(
    map(({ chatId }) => chatId),
    distinctUntilChanged(),
  );

  readonly isPhone = this.screen.isPhone;
  readonly view: Observable<MeetingDetailView> = combineLatest([
    this.found.pipe(
      map((event) => (event?.isNormal() ? 'SHOWN' : absenceOf(event))),
      distinctUntilChanged(),
      switchMap((status) => (status === 'SHOWN' ? this.meeting().pipe(startWith('LOADING' as const)) : of(status))),
    ),
    this.state,
    this.replying.state,
    this.savingPicture.state,
    this.calls.isStarting,
    this.phones.entered,
    this.chatId.pipe(
      switchMap((chatId) => this.sending.hasFailure(chatId)),
      startWith(false),
    ),
  ]).pipe(
    map(([meeting, { reply }, replying, savingPicture, isCallStarting, phone, hasUnsentMessage]) => ({
      meeting,
      replying: replying.inProgress ? reply : undefined,
      isSavingPicture: savingPicture.inProgress,
      isCallStarting,
      runningCall: phone && (phone.eventId === this.eventId ? 'OWN' : 'OTHER'),
      pictureError: savingPicture.error,
      hasUnsentMessage,
      header: header(meeting),
    })),
  );

  handle(event: MeetingDetailEvent): void {
    const { eventId } = this;
    switch (event.type) {
      case 'REPLY':
        if (this.replying.inProgress) return;
        this.state.update({ reply: event.reply });
        return this.replying.run(async () => void (await this.replies.reply(eventId, event.reply)));
      case 'EDIT':
        return void this.agendaRoutes.gotoMobileEdit(eventId, event.mode);
      case 'CANCEL':
        return this.askToCancel();
      case 'RESCHEDULE':
        return void this.finderRoutes.gotoPairFinderReschedule(event.orgEventId);
      case 'ANSWER_BOOKING':
        return void this.boothRoutes.gotoEditEvent(event.orgEventId);
      case 'VOTE':
        return void this.agendaRoutes.gotoEventTimePoll(eventId);
      case 'DECLINE_POLL':
        return void this.forms.open(DeclinePollDialogComponent, { size: 'small', data: eventId });
      case 'CHOOSE_TIME':
        return this.choose(event.period);
      case 'DOWNLOAD':
        return void this.calendarFiles.openEvent(eventId);
      case 'JOIN_CALL':
        return void this.calls.enter(ChatId.fromEventId(eventId), eventId);
      case 'TEST_CALL':
        return void this.calls.test();
      case 'OPEN_CHAT':
        return void this.chatId.pipe(take(1)).subscribe((chatId) => void this.windows.open(chatId, false));
      case 'ADD_PICTURE':
        return this.savingPicture.run(() => this.events.update(eventId, { backgroundImage: event.tempFileId }), {
          refused: meetingRefusal,
        });
      case 'REMOVE_PICTURE':
        return this.askToRemovePicture();
      case 'LOCATION':
        return void this.locations.onClick(event.click);
      case 'PEOPLE':
        return this.people.handle(eventId, event.action);
      case 'VENDOR':
        return void this.vendorRoutes.gotoDetail(event.orgVendorId, event.vendorRole);
      case 'OPEN_MEETING':
        return void this.agendaRoutes.gotoDetail(event.eventId);
      case 'GO_BACK':
        return void this.history.back();
      case 'RETRY':
        return this.events.reload([eventId]);
    }
  }

  private meeting(): Observable<MeetingView> {
    const event = this.event;
    const people = event.pipe(
      map(({ creator, rsvp }) => [...new Set([creator, ...rsvp.keys()])].sort()),
      distinctUntilChanged((a, b) => a.join() === b.join()),
    );
    return combineLatest({
      event,
      contacts: people.pipe(switchMap((ids) => this.contacts.contactMap(ids, true))),
      ballot: this.with(
        ({ isTimePoll, periodCollection }) => isTimePoll || periodCollection.periods.length > 1,
        () => this.ballots.ballotModel(this.eventId, true),
      ),
      vendor: this.with(
        ({ orgVendorId }) => orgVendorId,
        (id) => this.vendors.vendorModel(id, true),
      ),
      organization: this.with(
        ({ orgId }) => orgId,
        (id) => this.organizations.organizationModel(id, true),
      ),
      spot: this.with(
        ({ orgSpotId }) => orgSpotId,
        (id) => this.spots.spotModel(id, true),
      ),
      location: event.pipe(switchMap((it) => this.places.location(it))),
      origin: event.pipe(switchMap((it) => this.origins.origin(it))),
      upcoming: this.upcoming.eventsAndEnrollments,
      now: this.time.referenceDate,
    }).pipe(
      map((data) =>
        meetingView({
          ...data,
          accountId: this.login.accountId(),
          isLoggedIn: this.login.isLoggedIn(),
          isReschedulingEnabled: this.features.rescheduleMeeting.isEnabled,
        }),
      ),
    );
  }

  /** Reads what only some meetings have. */
  private with<K, T>(keyOf: (event: EventModel) => K, read: (key: NonNullable<K>) => Observable<T | undefined>): Observable<T | undefined> {
    return this.event.pipe(
      map(keyOf),
      distinctUntilChanged(),
      switchMap((key) => (key ? read(key) : of(undefined))),
    );
  }

  private askToCancel(): void {
    this.dialogs.open({
      title: $localize`:@@agenda_lib.detail.cancel.title:Cancel the meeting?`,
      text: $localize`:@@agenda_lib.detail.cancel.text:It stays in everybody's calendar, marked as cancelled.`,
      cancelButton: { label: $localize`:@@agenda_lib.detail.cancel.keep:Keep it` },
      submitButton: {
        label: $localize`:@@agenda_lib.detail.cancel:Cancel meeting`,
        kind: 'danger',
        run: () => this.events.cancel(this.eventId),
        refused: meetingRefusal,
      },
    });
  }

  private choose(period: Period): void {
    this.event.pipe(take(1)).subscribe((event) => {
      const data: TimeChoice = { eventId: event.eventId, name: event.name, period, isPollOpen: isPollRunning(event) };
      this.forms.open(ChooseTimeDialogComponent, { size: 'small', data });
    });
  }

  private askToRemovePicture(): void {
    this.dialogs.open({
      title: $localize`:@@agenda_lib.detail.picture.remove.title:Remove the picture?`,
      cancelButton: { label: $localize`:@@cancel:Cancel` },
      submitButton: {
        label: $localize`:@@agenda_lib.detail.picture.remove:Remove picture`,
        kind: 'danger',
        run: () => this.events.update(this.eventId, { deleteBackgroundImage: true }),
        refused: meetingRefusal,
      },
    });
  }
}

function header(meeting: MeetingView | Absence): MobileHeader {
  const title = $localize`:@@agenda_lib.detail.mobile.header.title.text:Meeting invitation`;
  if (typeof meeting === 'string') return { showGoBackButton: true, title };
  const { creator } = meeting;
  return {
    showGoBackButton: true,
    title,
    hasOwnHeading: true,
    subtitle: creator && $localize`:@@agenda_lib.detail.mobile.header.subtitle.text:Created by ${creator.nameOrEmail}:name:`,
    photo: creator?.photo,
  };
}
