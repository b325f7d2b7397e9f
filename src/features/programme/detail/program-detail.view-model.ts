/*
 * Supplies the page of a session with its state and carries out what the user does there. The id
 * from the route selects the session, which becomes either a detailed view or a reason for its
 * absence, and the mobile header is derived from that result. Events from the page and the header
 * both end in handle, which passes them to the service in charge. Alongside, the constructor
 * reports views to the analytics and runs the redirects to a next session, until the page is
 * destroyed.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ViewAnalyticsService } from '@core/analytics/view-analytics.service';
import { OrgEventId } from '@core/ids/org-ids';
import { type Absence, absenceOf } from '@core/store/absence';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { favoriteMobileHeaderButton, qrLectureMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { NextLectureService } from '@navigation/next-lecture/next-lecture.service';
import { agendaScreens } from '@navigation/screens/agenda-lib-route.service';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ParticipantLibRouteService } from '@navigation/screens/participant-lib-route.service';
import { ProgramLibRouteService, programScreens } from '@navigation/screens/program-lib-route.service';
import { SpeedDateLibRouteService } from '@navigation/screens/speed-date-lib-route.service';
import { TicketScanLibRouteService } from '@navigation/screens/ticket-scan-lib-route.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { EventLectureService, type LectureModel } from '@repositories/lecture/lecture.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { map, merge, type Observable, of, startWith, switchMap } from 'rxjs';
import { ProgramItemActionService } from '../shared/card/program-item-action.service';
import { SpeakerRatingDialogService } from '../rating/speaker-rating-dialog.service';
import type { LectureDetailEvent, LectureDetailView } from './lecture-detail-view';
import { LectureDetailService } from './lecture-detail.service';
import { LectureVideoService } from './lecture-video.service';
import { RedirectToNextLectureVideoService } from './redirect-to-next-lecture-video.service';

export interface ProgramDetailView {
  /**
   * Known from the start, also while loading or when the session is absent, so that RETRY and
   * OPEN_PROGRAM have something to refer to.
   */
  readonly orgEventId: OrgEventId;
  readonly status: Absence | 'SHOWN';
  /**
   * Set only together with the status SHOWN.
   */
  readonly lecture?: LectureDetailView;
  readonly header: MobileHeader<ProgramDetailEvent>;
}

/**
 * The part that depends on the loaded session. The id and the header are added in one place, in
 * view.
 */
type Shown = Pick<ProgramDetailView, 'status' | 'lecture'>;

/**
 * Most events carry the id they were made for, so handling one does not depend on which session is
 * open by then.
 */
export type ProgramDetailEvent =
  | LectureDetailEvent
  | { readonly type: 'RETRY' | 'OPEN_PROGRAM' | 'SCAN_TICKETS'; readonly orgEventId: OrgEventId }
  | { readonly type: 'GO_BACK' };

/**
 * Provided by the page's component and not in root, so each page has its own, and
 * takeUntilDestroyed ends with that page.
 */
@Injectable()
export class ProgramDetailViewModel {
  private readonly lectures = inject(EventLectureService);
  private readonly details = inject(LectureDetailService);
  private readonly videos = inject(LectureVideoService);
  private readonly favorites = inject(FavoriteService);
  private readonly cardActions = inject(ProgramItemActionService);
  private readonly rating = inject(SpeakerRatingDialogService);
  private readonly program = inject(ProgramLibRouteService);
  private readonly participants = inject(ParticipantLibRouteService);
  private readonly vendors = inject(VendorLibRouteService);
  private readonly speedDates = inject(SpeedDateLibRouteService);
  private readonly ticketScans = inject(TicketScanLibRouteService);
  private readonly history = inject(HistoryRouteService);
  private readonly errors = inject(ErrorNotificationService);

  private readonly screen = injectScreen(programScreens.detail);
  /**
   * The component stays while the route changes, hence a stream of ids and not a single one.
   */
  private readonly orgEventId = this.screen.changes.pipe(map(({ orgId, eventId }) => OrgEventId.make(orgId, eventId)));

  /**
   * Fixed for the lifetime of the page; it also decides where a survey goes.
   */
  readonly isPhone = this.screen.isPhone;
  /** Opened from the user's calendar, where the other sessions do not belong. */
  readonly isInAgenda = this.screen.state === agendaScreens.lecture.desktop;
  /**
   * A new id drops the former session at once, and startWith puts LOADING in its place, so an old
   * session does not appear under a new id. It also gives the component the synchronous first
   * value that it requires. A later update of the same session replaces its details through the
   * inner switchMap, without going back to LOADING.
   */
  readonly view: Observable<ProgramDetailView> = this.orgEventId.pipe(
    switchMap((orgEventId) =>
      this.lectures.lectureModel(orgEventId, true).pipe(
        switchMap((lecture) => this.show(lecture)),
        startWith<Shown>({ status: 'LOADING' }),
        map((shown) => ({ ...shown, orgEventId, header: header(shown.lecture) })),
      ),
    ),
  );

  constructor() {
    // A session that is missing or not normal is passed on as undefined, so it does not count as
    // viewed, and neither does the one before it any longer.
    inject(ViewAnalyticsService).trackLecture(
      this.orgEventId.pipe(
        switchMap((orgEventId) => this.lectures.lectureModel(orgEventId, true)),
        map((lecture) => (lecture?.isNormal() ? lecture : undefined)),
        takeUntilDestroyed(),
      ),
    );
    // Both streams are subscribed to for their effects, and their values are ignored. This has to
    // stay in the constructor, because inject and takeUntilDestroyed need its injection context.
    merge(
      inject(NextLectureService).ignoreIfNextObs(this.orgEventId),
      inject(RedirectToNextLectureVideoService).maybeRedirect(this.orgEventId),
    )
      .pipe(takeUntilDestroyed())
      .subscribe();
  }

  /**
   * The results of navigation and dialogs are discarded with void: the caller is not told when or
   * how they end.
   */
  handle(event: ProgramDetailEvent): void {
    switch (event.type) {
      case 'SET_FAVORITE':
        // The update is handed to the error service, which follows its outcome in place of this
        // method.
        return void this.errors.follow(this.favorites.updateLecture(event.orgEventId, event.isFavorite));
      case 'RATE_SPEAKERS':
        return void this.rating.open(event.orgEventId);
      case 'SPEED_DATE_CLICK':
        return void this.speedDates.gotoDetail(event.orgEventId);
      case 'SPEAKER_CLICK':
        return void this.participants.gotoDetail(event.orgProfileId);
      case 'VENDOR_CLICK':
        return void this.vendors.gotoDetail(event.orgVendorId, event.vendorRole);
      case 'VIDEO_LANGUAGE_SELECT':
        // The language is kept in a service for the whole app, so the choice also applies to the
        // next session that is opened.
        return this.videos.selectLocale(event.locale);
      case 'GO_BACK':
        // Goes up through the history service, so the target is not decided here.
        return void this.history.up();
      case 'RETRY':
        // Nothing has to be returned: the open view is still subscribed to the session and
        // receives what the reload brings.
        return this.lectures.reload([event.orgEventId]);
      case 'OPEN_PROGRAM':
        return void this.program.gotoProgram(event.orgEventId.orgId);
      case 'SCAN_TICKETS':
        return void this.ticketScans.gotoSession(event.orgEventId);
      case 'CARD':
        return this.cardActions.handle(event.action);
    }
  }

  /**
   * Accepts undefined as well, for a session that is not found. That and a session that is not
   * normal end in a status without a lecture, which absenceOf chooses.
   */
  private show(lecture?: LectureModel): Observable<Shown> {
    if (!lecture?.isNormal()) return of({ status: absenceOf(lecture) });
    // A desktop has a column beside the session for the survey, a phone does not.
    return this.details.view(lecture, { hasSurveyColumn: !this.isPhone }).pipe(map((view) => ({ status: 'SHOWN', lecture: view })));
  }
}

/**
 * Without a session, while loading or when it is absent, only the back button is left.
 */
function header(lecture?: LectureDetailView): MobileHeader<ProgramDetailEvent> {
  if (!lecture) return { showGoBackButton: true };
  const { name, orgEventId, isFavorite, isCancelled, canCheckIn } = lecture;
  // The button shows the present state, while its event carries the opposite: with isFavorite
  // true, a click sends false. The button for scanning tickets comes before it, and only for a
  // user who can check in.
  const favorite = favoriteMobileHeaderButton({ label: $localize`:@@lecture_detail_lib.favorite:Favourite`, isActive: isFavorite });
  return {
    showGoBackButton: true,
    title: name,
    subtitle: isCancelled ? $localize`:@@lecture_list_lib.card.cancelled:Cancelled` : undefined, // also beside the chat
    hasOwnHeading: true,
    rightButtons: [
      ...(canCheckIn ? [{ ...qrLectureMobileHeaderButton(), event: { type: 'SCAN_TICKETS', orgEventId } as const }] : []),
      { ...favorite, event: { type: 'SET_FAVORITE', orgEventId, isFavorite: !isFavorite } },
    ],
  };
}
