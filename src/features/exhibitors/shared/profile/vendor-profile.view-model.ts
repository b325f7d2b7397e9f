/*
 * Joins everything the page of an exhibitor shows into one view stream and carries out the events
 * that the page sends back. The id in params selects the exhibitor; model follows it in any state,
 * and vendor passes on only the loaded ones. While it is loaded, display combines it with its
 * content, the viewer, the dashboard, the chat and the linked exhibitors, and
 * makeVendorDisplayView turns the result into the view. Events go through handle, which mostly
 * hands them to other services; only the chosen audience is kept here, and changing it also
 * changes what is loaded. The params must be set before an event or stream needs the id.
 */
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ViewAnalyticsService } from '@core/analytics/view-analytics.service';
import type { OrgAnalyticsId, OrgVendorId } from '@core/ids/org-ids';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { currentResults } from '@core/store/current-results';
import { isSameArray } from '@core/values/same-array';
import { WidgetParams } from '@core/view-model/widget-params';
import { ViewState } from '@core/view-model/view-state';
import { ChatNewsService } from '@features/chat/shared/reading/chat-news.service';
import type { StaffAction, StaffItemView } from '@features/participants/shared/contact/staff-item';
import { ViewerService } from '@features/participants/shared/contact/viewer.service';
import { OrgProfileContactActionService } from '@features/participants/shared/org-profile-contact-action.service';
import { DeepLinkUrlService } from '@navigation/hyperlinks/deep-link-url.service';
import { MapOpenVendorBoothRouteService } from '@navigation/screens/map-open-vendor-booth-route.service';
import { PairFinderLibRouteService } from '@navigation/screens/pair-finder-lib-route.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { PresenceService } from '@repositories/contact/presence.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { FullProfileService } from '@repositories/full-profile/full-profile.service';
import { VendorQueryService } from '@repositories/search/vendor-query.service';
import { type VendorDashboard, VendorDashboardService } from '@repositories/vendor/vendor-dashboard.service';
import { type VendorModel, VendorService } from '@repositories/vendor/vendor.service';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { DialogService } from '@ui-kit/dialogs/dialog.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { VendorCsvFileDownloadService } from '@ui-kit/file-transfer/vendor-csv-file-download.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, Subject, switchMap } from 'rxjs';
import { LeadListPermissionDialogService } from '../lead-list/lead-list-permission-dialog.service';
import { LeadListService } from '../lead-list/lead-list.service';
import { VendorRatingDialogComponent } from '../rating/vendor-rating-dialog.component';
import { VendorStarsService } from '../rating/vendor-stars.service';
import { StaffChoiceDialogComponent } from '../staff-choice/staff-choice-dialog.component';
import { ProductGalleryActionService } from './cards/product-gallery-action.service';
import { StaffAnswerService } from './cards/staff-answer.service';
import { VendorGalleryActionService } from './cards/vendor-gallery-action.service';
import { editsByLink } from './edits-by-link';
import { isVendorAdmin, makeVendorDisplayView, type VendorDisplayInput } from './make-vendor-display-view';
import { SECTION_FORM } from './section-form';
import { VendorChatWindowService } from './vendor-chat-window.service';
import { isNormal, ofVendor, VendorContentService } from './vendor-content.service';
import type { VendorDisplayAudience, VendorDisplayEvent, VendorDisplayView, VipSpotView } from './vendor-display-view';

/**
 * How many sub-exhibitors display asks for at first. SUB_EXHIBITORS_MORE asks for further ones.
 */
const OTHERS_AT_BOOTH = 10;

/**
 * RETRY is no event of the page's cards; it reloads the exhibitor as a whole.
 */
export type VendorProfileEvent = VendorDisplayEvent | { readonly type: 'RETRY' };

/** An exhibitor with all its sections, on its page and in the panel of the map. */
@Injectable()
export class VendorProfileViewModel {
  private readonly login = inject(LoginService);
  private readonly vendors = inject(VendorService);
  private readonly contents = inject(VendorContentService);
  private readonly queries = inject(VendorQueryService);
  private readonly dashboards = inject(VendorDashboardService);
  private readonly people = inject(FullProfileService);
  private readonly presence = inject(PresenceService);
  private readonly viewers = inject(ViewerService);
  private readonly favorites = inject(FavoriteService);
  private readonly stars = inject(VendorStarsService);
  private readonly leadLists = inject(LeadListService);
  private readonly permissions = inject(LeadListPermissionDialogService);
  private readonly galleryActions = inject(VendorGalleryActionService);
  private readonly productActions = inject(ProductGalleryActionService);
  private readonly staffAnswers = inject(StaffAnswerService);
  private readonly visitorLists = inject(VendorCsvFileDownloadService);
  private readonly contactActions = inject(OrgProfileContactActionService);
  private readonly registration = inject(OrgAnonRegistrationService);
  private readonly chatWindows = inject(VendorChatWindowService);
  private readonly chatNews = inject(ChatNewsService);
  private readonly dialogs = inject(DialogService);
  private readonly clipboard = inject(ClipboardService);
  private readonly deepLinks = inject(DeepLinkUrlService);
  private readonly vendorRoutes = inject(VendorLibRouteService);
  private readonly editSection = inject(SECTION_FORM);
  private readonly booths = inject(MapOpenVendorBoothRouteService);
  private readonly meetingRoutes = inject(PairFinderLibRouteService);
  private readonly errors = inject(ErrorNotificationService);

  readonly params = new WidgetParams<{ readonly orgVendorId: OrgVendorId }>();
  /**
   * The audience stays undefined until the user chooses one, and it outlasts a change of the
   * exhibitor in params.
   */
  private readonly state = new ViewState<{ readonly audience?: VendorDisplayAudience }>({});
  /** What of the galleries shows full screen. */
  private readonly openedMedia = new Subject<OrgAnalyticsId | undefined>();

  /**
   * Also emits while the exhibitor is missing or not normal, which view and chatId need: view then
   * shows the absence, and chatId becomes undefined. A new id drops the stream of the former
   * exhibitor.
   */
  private readonly model = this.params.select('orgVendorId').pipe(switchMap((id) => this.vendors.vendorModel(id, true)));
  /**
   * Stays silent while the exhibitor is not normal, so what is derived from it keeps its last
   * value instead of being emptied.
   */
  private readonly vendor = this.model.pipe(filter((vendor): vendor is VendorModel => !!vendor?.isNormal()));
  /**
   * Holds the profile ids of the staff who can be reached: if presence gives ben true and carl
   * false, the set holds only ben. When the package has neither chat nor direct calls, the list of
   * ids is empty, so nobody's presence is asked for.
   */
  private readonly reachable = ofVendor(
    this.vendor,
    ({ staff, quota }) => (quota.isVendorChatEnabled || quota.isDirectCallEnabled ? staff : []),
    (staff) => this.presence.isReachableChat(staff),
  ).pipe(map((reachable) => new Set([...reachable].flatMap(([profileId, isReachable]) => (isReachable ? profileId : [])))));
  /** Those of them who take video calls. */
  private readonly callable = combineLatest([this.vendor, this.reachable]).pipe(
    map(([{ quota }, reachable]) => (quota.isDirectCallEnabled && this.login.isLoggedIn() ? [...reachable] : [])),
    distinctUntilChanged(isSameArray),
    switchMap((profileIds) => this.people.fullProfileMap(profileIds, true)),
    map((people) => new Set([...people].flatMap(([profileId, { isReachableVideo }]) => (isReachableVideo ? profileId : [])))),
  );
  /** The chat with its staff, while one of them can be reached. */
  readonly chatId = combineLatest([this.model, this.reachable]).pipe(
    map(([vendor, reachable]) => (vendor?.isNormal() ? this.chatWindows.chatId(vendor, reachable) : undefined)),
    distinctUntilChanged(),
  );

  /**
   * Every normal state of the exhibitor maps to undefined, and distinctUntilChanged lets only the
   * first through. Without that, each change of the exhibitor would subscribe to all sources of
   * display again. For two normal states in a row display starts once and picks up the second
   * through its own streams. When the exhibitor becomes absent, switchMap ends display and emits
   * the absence.
   */
  readonly view: Observable<VendorDisplayView | Absence> = this.params.select('orgVendorId').pipe(
    switchMap((orgVendorId) =>
      this.model.pipe(
        map((vendor) => (vendor?.isNormal() ? undefined : absenceOf(vendor))),
        distinctUntilChanged(),
        switchMap((absence) => (absence ? of(absence) : this.display(orgVendorId))),
      ),
    ),
  );

  /**
   * takeUntilDestroyed is called without an argument and so needs the injection context of the
   * constructor. Tracking begins here, whether or not anybody subscribes to view.
   */
  constructor() {
    const analytics = inject(ViewAnalyticsService);
    analytics.trackVendor(
      this.model.pipe(
        map((vendor) => (vendor?.isNormal() ? vendor.orgVendorId : undefined)),
        takeUntilDestroyed(),
      ),
    );
    // An undefined id is passed on as well and means that the picture or video was closed.
    analytics.trackMediaGallery(this.openedMedia.pipe(takeUntilDestroyed()));
  }

  /**
   * Most events name the exhibitor they concern, which can be a linked one, as in VENDOR_CLICK.
   * STAFF_ANSWER, VIP_SPOT_APPLY, SUB_EXHIBITORS_MORE and RETRY do not, and use the one in params.
   * The void before a call discards its result, so the caller cannot wait for an action to finish.
   */
  handle(event: VendorProfileEvent): void {
    switch (event.type) {
      case 'FAVORITE':
        return void this.errors.follow(this.favorites.updateVendor(event.orgVendorId, event.isFavorite));
      case 'LEAD_LIST':
        return void this.leadLists.join(event.orgVendorId, event.isInLeadList);
      case 'LEAD_LIST_DOWNLOAD':
        return void this.leadLists.maybeDownloadLeadList(event);
      case 'REGISTER_ANON':
        return void this.registration.handleRegistrationOption(event.orgAnonConfigId);
      case 'RATING':
        return void this.dialogs.open(VendorRatingDialogComponent, { size: 'small', data: event.orgVendorId });
      case 'STARS':
        return this.stars.give(event.orgVendorId, event.stars);
      case 'VIP_SPOT_APPLY':
        return this.applyForVipSpot(event.vipSpot);
      case 'DISPLAY_AUDIENCE':
        // Reaches both display and right, so simulating a participant also stops the streams of
        // the dashboard and of the editable exhibitor.
        return this.state.update({ audience: event.audience });
      case 'COPY_ANON_LINK':
        return this.clipboard.copyLink(this.deepLinks.vendorAnon(event.orgVendorId));
      case 'MAP_LINK_CLICK':
        return void this.booths.gotoBooth(event.orgMapLayerId, event.orgMapFeatureId, event.orgVendorId);
      case 'STAFF':
        return void this.handleStaff(event.action);
      case 'STAFF_CLICK':
        return void this.contactActions.directCall(event.orgProfileId.profileId);
      case 'STAFF_ANSWER':
        // The event carries the fields of StaffAnswer itself, so it is passed on whole.
        return void this.staffAnswers.answer(this.orgVendorId, event);
      case 'VENDOR_CLICK':
        return void this.vendorRoutes.gotoDetail(event.orgVendorId, event.vendorRole);
      case 'SUB_EXHIBITORS_MORE':
        // Continues the query that display started. Both get it from othersAtBooth, so that the
        // organisation and the name of the query agree.
        return this.othersAtBooth().more();
      case 'MEDIA_VIEW':
        return this.openedMedia.next(event.orgAnalyticsId);
      case 'PORTFOLIO_ITEM_CLICK':
        return void this.leadLists.downloadPortfolioItem(event.orgVendorId, event.item, event.requireOptIn);
      case 'EDIT_SECTION':
        return void this.editSection(event.orgVendorId, event.section);
      case 'GALLERY':
        return void this.galleryActions.handle(event.action);
      case 'PRODUCT':
        return void this.productActions.handleVendorDetail(event.action);
      case 'STATS_DOWNLOAD':
        return void this.visitorLists.downloadVisitorCsv(event.orgVendorId, event.analyticsType, event.format);
      case 'OPEN_CHAT':
        return void this.chatWindows.open(event.chatId);
      case 'RETRY':
        return this.vendors.reload([this.orgVendorId]);
    }
  }

  /**
   * Read anew at each use, so a handler acts on the exhibitor shown at that moment. It needs
   * params to have a value.
   */
  private get orgVendorId(): OrgVendorId {
    return this.params.value.orgVendorId;
  }

  private display(orgVendorId: OrgVendorId): Observable<VendorDisplayView | Absence> {
    const { orgId } = orgVendorId;
    // The first view waits until each of these sources has emitted. That is why the dashboard
    // gives false and the chat undefined where they do not apply: a silent source would hold back
    // the whole page. Afterwards a change in any one of them makes a new view from the latest
    // values of the others.
    return combineLatest({
      vendor: this.shownVendor(),
      viewer: this.viewers.viewer(orgId),
      selectedAudience: this.state.select('audience'),
      isFavorite: this.favorites.isFavoriteVendor(orgVendorId),
      starsOf: this.stars.given(orgId),
      content: this.contents.content(orgVendorId, this.vendor),
      dashboard: this.dashboard(),
      callable: this.callable,
      subExhibitors: this.othersAtBooth()
        .start({ main: orgVendorId.vendorId, limit: OTHERS_AT_BOOTH })
        .pipe(map((results) => ({ vendors: currentResults(results), hasMore: results.status === 'PARTIAL' }))),
      superExhibitors: ofVendor(
        this.vendor,
        ({ main }) => main,
        (ids) => this.vendors.vendorProjectionArray(ids, true),
      ),
      chat: this.chat(),
    }).pipe(
      map(({ viewer, content, superExhibitors, starsOf, ...data }) => {
        const { organization } = viewer;
        // The view cannot be made without the organisation, so the page counts as loading until
        // that is there, even though the exhibitor is.
        if (!organization?.isNormal()) return 'LOADING';
        // The viewer is taken out of data above because its organisation is needed separately, and
        // is put back here. The fields below the two spreads win over fields of the same name.
        // Stars stay undefined until starsOf is known, and linked exhibitors that are not normal
        // are left out.
        const input = {
          ...data,
          ...content,
          viewer,
          organization,
          isByLink: editsByLink(this.login, data.vendor, organization),
          stars: starsOf?.(data.vendor),
          superExhibitors: superExhibitors.filter(isNormal),
          optInRequest: this.permissions.optInRequest(data.vendor),
        };
        return makeVendorDisplayView(input, this.contents.formats);
      }),
    );
  }

  /** What lets the user edit the page, except while they see it as a participant does. */
  private right(): Observable<'ADMIN' | 'LINK' | undefined> {
    // Yields ADMIN, LINK or undefined. The exhibitor emits at every change, so without
    // distinctUntilChanged each edit would restart the dashboard and the editable exhibitor, which
    // both switch on this value.
    return combineLatest([this.vendor, this.viewers.viewer(this.orgVendorId.orgId), this.state.select('audience')]).pipe(
      map(([vendor, { organization }, audience]) => {
        // The simulated audience takes away the right even from an admin: one who chooses
        // SIMULATE_PARTICIPANT gets undefined here, and with it the data a participant gets.
        if (!organization || !isVendorAdmin(vendor, organization) || audience === 'SIMULATE_PARTICIPANT') return undefined;
        // Both values let the user edit, but only ADMIN loads the dashboard.
        return editsByLink(this.login, vendor, organization) ? 'LINK' : 'ADMIN';
      }),
      distinctUntilChanged(),
    );
  }

  /** For those who edit it, with the titles of its documents in all languages, which they edit. */
  private shownVendor(): Observable<VendorModel> {
    // The undefined for those without the right is needed, since combineLatest below would
    // otherwise never emit for them.
    const source = this.right().pipe(switchMap((right) => (right ? this.vendors.vendorSource(this.orgVendorId, true) : of(undefined))));
    // The editable exhibitor wins once it is normal. Until then, or if it cannot be loaded, the
    // page shows the one that everybody gets.
    return combineLatest([this.vendor, source]).pipe(map(([vendor, source]) => (source?.isNormal() ? source : vendor)));
  }

  /**
   * False means that this user gets no dashboard, while undefined leaves room for one that is
   * still loading. Those who edit by a link get false.
   */
  private dashboard(): Observable<VendorDashboard | false | undefined> {
    return this.right().pipe(switchMap((right) => (right === 'ADMIN' ? this.dashboards.dashboard(this.orgVendorId) : of(false as const))));
  }

  private chat(): Observable<VendorDisplayInput['chat']> {
    // A new chat id drops the count of the former chat. The unread count travels together with its
    // id, so the button cannot show the count of another chat.
    return this.chatId.pipe(
      switchMap((chatId) => (chatId ? this.chatNews.count(chatId).pipe(map((unreadCount) => ({ chatId, unreadCount }))) : of(undefined))),
    );
  }

  private othersAtBooth() {
    // Starting the list and loading more both have to ask for the same organisation and query
    // name.
    return this.queries.queryBuilder(this.orgVendorId.orgId, 'sub-exhibitors');
  }

  /**
   * Meeting requests and lead lists need the exhibitor as well as the person and are handled here.
   * Any other action on a row goes to the general handler for contacts.
   */
  private handleStaff(action: StaffAction): Promise<void> {
    switch (action.type) {
      case 'VIP_SPOT_APPLY':
        return this.meetingRoutes.gotoVipPairFinder(action.orgProfileId, action.orgVendorId);
      case 'LEAD_LIST':
        return this.leadLists.downloadStaffLeadList(action.orgProfileId, action.orgVendorId);
      default:
        return this.contactActions.handle(action);
    }
  }

  /** Where several of the staff can be met, the user chooses one. */
  private applyForVipSpot({ staff }: VipSpotView): void {
    // The dialog closes with undefined when nobody was chosen, and then nothing happens. The same
    // goes for a member without a profile id.
    const meet = (member?: StaffItemView) =>
      member?.orgProfileId && void this.meetingRoutes.gotoVipPairFinder(member.orgProfileId, this.orgVendorId);
    // With exactly one person there is nothing to choose, so the meeting screen opens directly.
    // Otherwise the dialog hands its choice to the same function.
    if (staff.length === 1) meet(staff[0]);
    else
      this.dialogs
        .open<StaffChoiceDialogComponent, StaffItemView>(StaffChoiceDialogComponent, { size: 'small', data: staff })
        .afterClosed()
        .subscribe(meet);
  }
}
