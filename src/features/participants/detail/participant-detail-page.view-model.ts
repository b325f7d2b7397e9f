/*
 * Combines a participant's profile, favourite state, event and neighbours in the search into one
 * view, and turns the page's events into navigation, favourite updates and the menu. The person
 * comes from the screen's parameters: OPEN and SWIPE only navigate, and the change of the screen
 * then leads to a new view. The search is shared with the list, so this page marks its person as
 * active there and asks for more results when the end is near. Subscriptions made in the
 * constructor end with the page.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ViewAnalyticsService } from '@core/analytics/view-analytics.service';
import { OrgProfileId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { favoriteMobileHeaderButton, menuMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ParticipantLibRouteService, ParticipantListFilter, participantScreens } from '@navigation/screens/participant-lib-route.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { type OrgProfileProjection, OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import type { SwipeDirection } from '@ui-kit/layout/swipe.directive';
import { combineLatest, delay, first, map, type Observable, of, startWith, switchMap, tap } from 'rxjs';
import { ParticipantSearchService } from '../data/participant-search.service';
import { ProfileDeleteDialogService } from '../shared/admin/profile-delete-dialog.service';
import { ParticipantMenuService } from '../shared/detail/participant-menu.service';
import { type Neighbours, neighboursOf } from './neighbours';
import { SwipeHintService } from './swipe-hint.service';

export interface ParticipantDetailPageView {
  readonly orgProfileId: OrgProfileId;
  /** Missing while there is no profile to show. */
  readonly fullName?: string;
  /**
   * Both are missing until the search has results. Later, `previous` is missing for the first
   * person and `next` for the last one loaded.
   */
  readonly previous?: OrgProfileId;
  readonly next?: OrgProfileId;
  /** The user organises the event. */
  readonly isOrganiser: boolean;
  readonly header: MobileHeader<ParticipantDetailPageEvent>;
}

/**
 * Each event carries what is needed about the person, such as the neighbours that were on display,
 * so handle() never has to read the current view.
 */
export type ParticipantDetailPageEvent =
  | { readonly type: 'OPEN'; readonly orgProfileId: OrgProfileId }
  | { readonly type: 'SWIPE'; readonly direction: SwipeDirection; readonly neighbours: Omit<Neighbours, 'isNearEnd'> }
  | { readonly type: 'MARK_FAVORITE'; readonly orgProfileId: OrgProfileId; readonly isFavorite: boolean }
  | { readonly type: 'OPEN_MENU'; readonly orgProfileId: OrgProfileId; readonly fullName: string }
  | { readonly type: 'GO_BACK' };

/** How long the user of a phone looks at a profile before the hint opens, in milliseconds. */
const hintDelay = 3_000;

/** The page of a participant, with the ways to the people before and after them in the search. */
@Injectable()
export class ParticipantDetailPageViewModel {
  private readonly profiles = inject(OrgProfileService);
  private readonly organizations = inject(OrganizationService);
  private readonly favorites = inject(FavoriteService);
  private readonly participants = inject(ParticipantLibRouteService);
  private readonly menus = inject(ParticipantMenuService);
  private readonly history = inject(HistoryRouteService);
  private readonly errors = inject(ErrorNotificationService);
  /**
   * Read once, when the page is created. It decides whether favourites are asked for, whether
   * there is a menu and which list goBack() leads to.
   */
  private readonly isLoggedIn = inject(LoginService).isLoggedIn();

  private readonly screen = injectScreen(participantScreens.detail);
  private readonly orgId = this.screen.params.orgId;
  private readonly search = inject(ParticipantSearchService).of(this.orgId);
  private readonly orgProfileId = this.screen.changes.pipe(map(({ orgId, profileId }) => OrgProfileId.make(orgId, profileId)));

  readonly isPhone = this.screen.isPhone;
  /**
   * combineLatest waits for all four sources, so each needs an early value: `of(undefined)` stands
   * in for the favourite of a visitor, and neighbours() starts with an empty object. For another
   * person, switchMap drops the sources of the one before, so no late answer shows up under the
   * new id. The steps with effects, setActive and loading more, run for each subscriber, and on
   * phones the hint below is a second one.
   */
  readonly view: Observable<ParticipantDetailPageView> = this.orgProfileId.pipe(
    tap((orgProfileId) => this.search.setActive(orgProfileId)),
    switchMap((orgProfileId) =>
      combineLatest([
        this.profiles.orgProfileProjection(orgProfileId, true),
        this.isLoggedIn ? this.favorites.isFavoriteProfile(orgProfileId) : of(undefined),
        this.neighbours(orgProfileId),
        this.organizations.organizationModel(this.orgId, true),
      ]).pipe(
        map(([profile, isFavorite, { previous, next }, organization]) => ({
          orgProfileId,
          fullName: profile?.isNormal() ? profile.fullName : undefined,
          previous,
          next,
          isOrganiser: !!organization?.iAmAdmin,
          header: this.header(profile, isFavorite),
        })),
      ),
    ),
  );

  constructor() {
    // Once the profile is deleted there is nothing left to show, so the page is left just as with
    // the back button.
    inject(ProfileDeleteDialogService)
      .deleted.pipe(takeUntilDestroyed())
      .subscribe(() => void this.goBack());
    // Passes undefined while there is no normal profile, so a person whose profile is missing is
    // not reported under their id.
    inject(ViewAnalyticsService).trackProfile(
      this.orgProfileId.pipe(
        switchMap((orgProfileId) => this.profiles.orgProfileProjection(orgProfileId, true)),
        map((profile) => (profile?.isNormal() ? profile.orgProfileId : undefined)),
        takeUntilDestroyed(),
      ),
    );
    const hint = inject(SwipeHintService);
    // The delay counts from the first profile with a name and does not start again when the user
    // moves on. takeUntilDestroyed comes after it, so leaving the page within the three seconds
    // cancels the hint.
    if (this.isPhone)
      this.view
        .pipe(
          first(({ fullName }) => !!fullName),
          delay(hintDelay),
          takeUntilDestroyed(),
        )
        .subscribe(() => hint.openOnce());
  }

  handle(event: ParticipantDetailPageEvent): void {
    switch (event.type) {
      case 'OPEN':
        return void this.participants.gotoDetail(event.orgProfileId);
      case 'SWIPE': {
        const { previous, next } = event.neighbours;
        // Swiping left leads on and swiping right leads back. At either end of the list the target
        // is undefined, as it is for vertical swipes, and nothing happens.
        const target = { LEFT: next, RIGHT: previous, UP: undefined, DOWN: undefined }[event.direction];
        return void (target && this.participants.gotoDetail(target));
      }
      // `isFavorite` is the state to be set, not the present one: header() has already negated it.
      case 'MARK_FAVORITE':
        return void this.errors.follow(this.favorites.updateProfile(event.orgProfileId, event.isFavorite));
      case 'OPEN_MENU': {
        const { orgProfileId, fullName } = event;
        const person = { orgProfileId, fullName, profileId: orgProfileId.profileId };
        // On phones the menu is a sheet, which needs no button beside it.
        return this.menus.open(document.body, person, () => this.goBack());
      }
      case 'GO_BACK':
        return void this.goBack();
    }
  }

  /** Visitors see nobody but the speakers. */
  private goBack(): Promise<void> {
    const { participants, orgId } = this;
    return this.history.up(() =>
      this.isLoggedIn ? participants.gotoListDefault(orgId) : participants.gotoList(orgId, ParticipantListFilter.SPEAKERS_MODERATORS),
    );
  }

  /**
   * Loads ahead while the user walks through the search. With 48 people found, isNearEnd becomes
   * true at index 46, the last but one. When the longer list arrives it is worked out again, and
   * at 96 people index 46 is no longer near the end. Somebody who is not in the list has index -1,
   * which counts as near the end only if fewer than two people were found.
   */
  private neighbours(orgProfileId: OrgProfileId): Observable<Partial<Neighbours>> {
    return this.search.participantProfileIds.pipe(
      map((found) => neighboursOf(orgProfileId, found)),
      tap(({ isNearEnd }) => isNearEnd && this.search.loadMoreIfAvailable()),
      startWith({}),
    );
  }

  private header(profile: OrgProfileProjection | undefined, isFavorite: boolean | undefined): MobileHeader<ParticipantDetailPageEvent> {
    const back = { showGoBackButton: true, backEvent: { type: 'GO_BACK' } } as const;
    // Covers both a profile that is still loading and one that cannot be shown: the way back must
    // work in either case.
    if (!profile?.isNormal()) return { ...back, title: this.screen.title };
    const { orgProfileId, fullName, isMyself } = profile;
    const star = favoriteMobileHeaderButton({ label: $localize`:@@inbox_lib.chat_header.favorite:Favourite`, isActive: isFavorite });
    // A visitor gets neither button, as `isFavorite` stays undefined for them. The user's own
    // profile has no menu, but it keeps the star if its favourite state is known.
    return {
      ...back,
      title: fullName,
      hasOwnHeading: true,
      rightButtons: [
        ...(isFavorite === undefined
          ? []
          : [{ ...star, event: { type: 'MARK_FAVORITE', orgProfileId, isFavorite: !isFavorite } } as const]),
        ...(this.isLoggedIn && !isMyself
          ? [{ ...menuMobileHeaderButton(), event: { type: 'OPEN_MENU', orgProfileId, fullName } } as const]
          : []),
      ],
    };
  }
}
