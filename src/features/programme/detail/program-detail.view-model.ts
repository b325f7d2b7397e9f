import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ViewAnalyticsService } from '@core/analytics/view-analytics.service';
import { OrgEventId } from '@core/ids/org-ids';
import { MenuService } from '@navigation/menu/menu.service';
import { favoriteMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import { MobileFacade } from '@navigation/mobile/mobile.facade';
import { NextLectureService } from '@navigation/next-lecture/next-lecture.service';
import { ParticipantLibRouteService } from '@navigation/screens/participant-lib-route.service';
import { ProgramLibRouteService, programScreens } from '@navigation/screens/program-lib-route.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { EventLectureService, LectureModel } from '@repositories/lecture/lecture.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { UIRouterGlobals } from '@uirouter/angular';
import { filter, map, merge, Observable, of, shareReplay, startWith, switchMap, withLatestFrom } from 'rxjs';
import { ProgramItemActionService } from '../shared/card/program-item-action.service';
import { SpeakerRatingDialogService } from '../rating/speaker-rating-dialog.service';
import { LectureDetailEvent, LectureDetailView } from './lecture-detail-view';
import { LectureDetailService } from './lecture-detail.service';
import { RedirectToNextLectureVideoService } from './redirect-to-next-lecture-video.service';

export interface ProgramDetailView {
  readonly orgEventId: OrgEventId;
  readonly status: 'LOADING' | 'SHOWN' | 'MISSING' | 'FORBIDDEN' | 'FAILED';
  readonly lecture?: LectureDetailView;
}

export type ProgramDetailEvent = LectureDetailEvent | { readonly type: 'RETRY' | 'OPEN_PROGRAM'; readonly orgEventId: OrgEventId };

@Injectable()
export class ProgramDetailViewModel {
  private readonly lectures = inject(EventLectureService);
  private readonly details = inject(LectureDetailService);
  private readonly favorites = inject(FavoriteService);
  private readonly cardActions = inject(ProgramItemActionService);
  private readonly rating = inject(SpeakerRatingDialogService);
  private readonly program = inject(ProgramLibRouteService);
  private readonly participants = inject(ParticipantLibRouteService);
  private readonly vendors = inject(VendorLibRouteService);
  private readonly errors = inject(ErrorNotificationService);
  private readonly mobile = inject(MobileFacade);

  /** By the screen, not by the window: the frame around it stays when the window changes its size. */
  readonly isPhone = inject(UIRouterGlobals).current.name === programScreens.detail.phone.name;
  private readonly orgEventId = inject(MenuService).orgEventId.pipe(filter((id) => !!id));

  readonly view: Observable<ProgramDetailView> = this.orgEventId.pipe(
    switchMap((orgEventId) =>
      this.lectures.lectureModel(orgEventId, true).pipe(
        switchMap((lecture) => this.show(lecture)),
        startWith({ status: 'LOADING' } as const),
        map((shown) => ({ ...shown, orgEventId })),
      ),
    ),
    shareReplay({ bufferSize: 1, refCount: true }),
  );

  constructor() {
    inject(ViewAnalyticsService).trackLecture(
      this.orgEventId.pipe(
        switchMap((orgEventId) => this.lectures.lectureModel(orgEventId, true)),
        map((lecture) => (lecture?.isNormal() ? lecture : undefined)),
        takeUntilDestroyed(),
      ),
    );
    merge(
      inject(NextLectureService).ignoreIfNextObs(this.orgEventId),
      inject(RedirectToNextLectureVideoService).maybeRedirect(this.orgEventId),
    )
      .pipe(takeUntilDestroyed())
      .subscribe();
    if (this.isPhone) this.keepPhoneHeader();
  }

  handle(event: ProgramDetailEvent): void {
    switch (event.type) {
      case 'SET_FAVORITE':
        return void this.errors.follow(this.favorites.updateLecture(event.orgEventId, event.isFavorite));
      case 'RATE_SPEAKERS':
        return void this.rating.open(event.orgEventId);
      case 'SPEAKER_CLICK':
        return void this.participants.gotoDetail(event.orgProfileId);
      case 'VENDOR_CLICK':
        return void this.vendors.gotoDetail(event.orgVendorId, event.vendorRole);
      case 'RETRY':
        return this.lectures.reload([event.orgEventId]);
      case 'OPEN_PROGRAM':
        return void this.program.gotoProgram(event.orgEventId.orgId);
      default:
        return this.cardActions.handle(event);
    }
  }

  private show(lecture?: LectureModel): Observable<Omit<ProgramDetailView, 'orgEventId'>> {
    if (!lecture) return of({ status: 'LOADING' });
    if (lecture.isSpecialNetwork()) return of({ status: 'FAILED' });
    if (!lecture.isNormal()) return of({ status: lecture.isSpecialPermission() ? 'FORBIDDEN' : 'MISSING' });
    return this.details.view(lecture, { hasSurveyColumn: !this.isPhone }).pipe(map((view) => ({ status: 'SHOWN', lecture: view })));
  }

  private keepPhoneHeader(): void {
    const label = $localize`:@@lecture_detail_lib.favorite:Favourite`;
    const shown = this.view.pipe(map(({ lecture }) => lecture));
    shown.pipe(takeUntilDestroyed()).subscribe((lecture) =>
      this.mobile.setHeaderConfig({
        showGoBackButton: true,
        title: lecture?.name,
        hasOwnHeading: !!lecture,
        rightButtons: lecture && [favoriteMobileHeaderButton({ label, isActive: lecture.isFavorite })],
      }),
    );
    this.mobile.headerButtonClick.pipe(withLatestFrom(shown), takeUntilDestroyed()).subscribe(([{ type }, lecture]) => {
      if (type === 'favorite' && lecture)
        this.handle({ type: 'SET_FAVORITE', orgEventId: lecture.orgEventId, isFavorite: !lecture.isFavorite });
    });
  }
}
