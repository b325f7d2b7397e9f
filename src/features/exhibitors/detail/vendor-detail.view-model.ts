import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatDialog } from '@angular/material/dialog';
import { ViewAnalyticsService } from '@core/analytics/view-analytics.service';
import { type OrgAnalyticsId, OrgVendorId } from '@core/ids/org-ids';
import { type Absence, absenceOf } from '@core/store/absence';
import { ViewState } from '@core/view-model/view-state';
import type { StaffAction, StaffItemView } from '@features/participants/shared/contact/staff-item';
import { ViewerService } from '@features/participants/shared/contact/viewer.service';
import { OrgProfileContactActionService } from '@features/participants/shared/org-profile-contact-action.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { HistoryService } from '@navigation/history/history.service';
import { DeepLinkUrlService } from '@navigation/hyperlinks/deep-link-url.service';
import { favoriteMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { FormEditVendorLibRouteService } from '@navigation/screens/form-edit-vendor-lib-route.service';
import { MapLibRouteService } from '@navigation/screens/map-lib-route.service';
import { networkingTableScreens } from '@navigation/screens/networking-table-lib-route.service';
import { PairFinderLibRouteService } from '@navigation/screens/pair-finder-lib-route.service';
import type { AnyScreen } from '@navigation/screens/screen';
import { VendorLibRouteService, vendorScreens } from '@navigation/screens/vendor-lib-route.service';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { PresenceService } from '@repositories/contact/presence.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { VendorRole } from '@repositories/organization/vendor-role';
import { VendorQueryService } from '@repositories/search/vendor-query.service';
import { type VendorDashboard, VendorDashboardService } from '@repositories/vendor/vendor-dashboard.service';
import { type VendorModel, VendorService } from '@repositories/vendor/vendor.service';
import { ClipboardService } from '@ui-kit/clipboard/clipboard.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { VendorCsvFileDownloadService } from '@ui-kit/file-transfer/vendor-csv-file-download.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, Subject, switchMap } from 'rxjs';
import { LeadListPermissionDialogService } from '../shared/lead-list/lead-list-permission-dialog.service';
import { LeadListService } from '../shared/lead-list/lead-list.service';
import { VendorRatingDialogService } from '../shared/rating/vendor-rating-dialog.service';
import { StaffChoiceDialogComponent } from '../shared/staff-choice/staff-choice-dialog.component';
import { ProductGalleryActionService } from '../shared/profile/cards/product-gallery-action.service';
import { VendorGalleryActionService } from '../shared/profile/cards/vendor-gallery-action.service';
import { isVendorAdmin, makeVendorDisplayView, type VendorDisplayInput } from '../shared/profile/make-vendor-display-view';
import { VendorChatWindowService } from '../shared/profile/vendor-chat-window.service';
import { found, isNormal, ofVendor, VendorContentService } from '../shared/profile/vendor-content.service';
import type { VendorDisplayAudience, VendorDisplayEvent, VendorDisplayView, VipSpotView } from '../shared/profile/vendor-display-view';

const OTHERS_AT_BOOTH = 10;

export interface VendorDetailPageView {
  readonly vendor: VendorDisplayView | Absence;
  readonly header: MobileHeader<VendorDetailPageEvent>;
}

export type VendorDetailPageEvent = VendorDisplayEvent | { readonly type: 'CLOSE' | 'OPEN_LIST' | 'RETRY' };

/** The page of an exhibitor, a sponsor or a networking table. */
@Injectable()
export class VendorDetailViewModel {
  private readonly vendors = inject(VendorService);
  private readonly contents = inject(VendorContentService);
  private readonly queries = inject(VendorQueryService);
  private readonly dashboards = inject(VendorDashboardService);
  private readonly presence = inject(PresenceService);
  private readonly viewers = inject(ViewerService);
  private readonly favorites = inject(FavoriteService);
  private readonly leadLists = inject(LeadListService);
  private readonly permissions = inject(LeadListPermissionDialogService);
  private readonly ratings = inject(VendorRatingDialogService);
  private readonly galleryActions = inject(VendorGalleryActionService);
  private readonly productActions = inject(ProductGalleryActionService);
  private readonly visitorLists = inject(VendorCsvFileDownloadService);
  private readonly contactActions = inject(OrgProfileContactActionService);
  private readonly registration = inject(OrgAnonRegistrationService);
  private readonly chatWindows = inject(VendorChatWindowService);
  private readonly dialogs = inject(MatDialog);
  private readonly clipboard = inject(ClipboardService);
  private readonly deepLinks = inject(DeepLinkUrlService);
  private readonly vendorRoutes = inject(VendorLibRouteService);
  private readonly forms = inject(FormEditVendorLibRouteService);
  private readonly mapRoutes = inject(MapLibRouteService);
  private readonly meetingRoutes = inject(PairFinderLibRouteService);
  private readonly history = inject(HistoryService);
  private readonly historyRoutes = inject(HistoryRouteService);
  private readonly errors = inject(ErrorNotificationService);

  private readonly screen = injectScreen(vendorScreens.exhibitor);
  readonly orgVendorId = OrgVendorId.make(this.screen.params.orgId, this.screen.params.vendorId);
  private readonly state = new ViewState<{ readonly audience?: VendorDisplayAudience }>({});
  /** What of the galleries shows full screen. */
  private readonly openedMedia = new Subject<OrgAnalyticsId | undefined>();

  readonly isPhone = this.screen.isPhone;

  private readonly model = this.vendors.vendorModel(this.orgVendorId, true);
  private readonly vendor = this.model.pipe(filter((vendor): vendor is VendorModel => !!vendor?.isNormal()));
  private readonly reachable = ofVendor(
    this.vendor,
    ({ staff, quota }) => (quota.isVendorChatEnabled || quota.isDirectCallEnabled ? staff : []),
    (staff) => this.presence.isReachableChat(staff),
  ).pipe(map((reachable) => new Set([...reachable].flatMap(([profileId, isReachable]) => (isReachable ? profileId : [])))));
  private readonly chatId = combineLatest([this.vendor, this.reachable]).pipe(
    map(([vendor, reachable]) => this.chatWindows.chatId(vendor, reachable)),
    distinctUntilChanged(),
  );

  readonly view: Observable<VendorDetailPageView> = this.model.pipe(
    map((vendor) => (vendor?.isNormal() ? undefined : absenceOf(vendor))),
    distinctUntilChanged(),
    switchMap((absence) => (absence ? of(absence) : this.display())),
    map((vendor) => ({ vendor, header: this.header(vendor) })),
  );

  constructor() {
    const analytics = inject(ViewAnalyticsService);
    analytics.trackVendor(
      this.screen.changes.pipe(
        map(() => this.orgVendorId),
        takeUntilDestroyed(),
      ),
    );
    analytics.trackMediaGallery(this.openedMedia.pipe(takeUntilDestroyed()));
    if (!this.isPhone) this.chatWindows.invite(this.chatId).pipe(takeUntilDestroyed()).subscribe();
  }

  handle(event: VendorDetailPageEvent): void {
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
        return void this.ratings.open(event.orgVendorId);
      case 'VIP_SPOT_APPLY':
        return this.applyForVipSpot(event.vipSpot);
      case 'DISPLAY_AUDIENCE':
        return this.state.update({ audience: event.audience });
      case 'COPY_ANON_LINK':
        return this.clipboard.copyLink(this.deepLinks.vendorAnon(event.orgVendorId));
      case 'MAP_LINK_CLICK': {
        const { orgVendorId, orgMapLayerId, orgMapFeatureId } = event;
        const active = { entityType: 'VENDOR', orgVendorId } as const;
        return void this.mapRoutes.gotoDetail(orgMapLayerId, { active, features: [orgMapFeatureId], flyTo: orgMapFeatureId });
      }
      case 'STAFF':
        return void this.handleStaff(event.action);
      case 'STAFF_CLICK':
        return void this.contactActions.directCall(event.orgProfileId.profileId);
      case 'VENDOR_CLICK':
        return void this.vendorRoutes.gotoDetail(event.orgVendorId, event.vendorRole);
      case 'SUB_EXHIBITORS_MORE':
        return this.othersAtBooth().more();
      case 'MEDIA_VIEW':
        return this.openedMedia.next(event.orgAnalyticsId);
      case 'PORTFOLIO_ITEM_CLICK':
        return void this.leadLists.downloadPortfolioItem(event.orgVendorId, event.item, event.requireOptIn);
      case 'EDIT_SECTION':
        return void this.forms.gotoEdit(event.orgVendorId, event.section);
      case 'GALLERY':
        return void this.galleryActions.handle(event.action);
      case 'PRODUCT':
        return void this.productActions.handleVendorDetail(event.action);
      case 'STATS_DOWNLOAD':
        return void this.visitorLists.downloadVisitorCsv(event.orgVendorId, event.analyticsType, event.format);
      case 'OPEN_CHAT':
        return void this.chatWindows.open(event.chatId);
      case 'CLOSE':
        return void (this.history.previous() ? this.historyRoutes.back() : this.openList());
      case 'OPEN_LIST':
        return void this.openList();
      case 'RETRY':
        return this.vendors.reload([this.orgVendorId]);
    }
  }

  private display(): Observable<VendorDisplayView | Absence> {
    const { orgVendorId } = this;
    const { orgId } = orgVendorId;
    return combineLatest({
      vendor: this.shownVendor(),
      viewer: this.viewers.viewer(orgId),
      selectedAudience: this.state.select('audience'),
      isFavorite: this.favorites.isFavoriteVendor(orgVendorId),
      content: this.contents.content(orgVendorId, this.vendor),
      dashboard: this.dashboard(),
      reachable: this.reachable,
      subExhibitors: this.othersAtBooth()
        .start({ main: orgVendorId.vendorId, limit: OTHERS_AT_BOOTH })
        .pipe(map((results) => ({ vendors: found(results), hasMore: results.status === 'PARTIAL' }))),
      superExhibitors: ofVendor(
        this.vendor,
        ({ main }) => main,
        (ids) => this.vendors.vendorProjectionArray(ids, true),
      ),
      chat: this.chat(),
    }).pipe(
      map(({ viewer, content, superExhibitors, ...data }) => {
        const { organization } = viewer;
        if (!organization?.isNormal()) return 'LOADING';
        const input = {
          ...data,
          ...content,
          viewer,
          organization,
          superExhibitors: superExhibitors.filter(isNormal),
          optInRequest: this.permissions.optInRequest(data.vendor),
        };
        return makeVendorDisplayView(input, this.contents.formats);
      }),
    );
  }

  /** True for admins, except while they see the page as a participant does. */
  private isAdminView(): Observable<boolean> {
    return combineLatest([this.vendor, this.viewers.viewer(this.orgVendorId.orgId), this.state.select('audience')]).pipe(
      map(([vendor, { organization }, audience]) => isVendorAdmin(vendor, organization) && audience !== 'SIMULATE_PARTICIPANT'),
      distinctUntilChanged(),
    );
  }

  /** For admins with the titles of its documents in all languages, which they edit. */
  private shownVendor(): Observable<VendorModel> {
    const source = this.isAdminView().pipe(
      switchMap((isAdmin) => (isAdmin ? this.vendors.vendorSource(this.orgVendorId, true) : of(undefined))),
    );
    return combineLatest([this.vendor, source]).pipe(map(([vendor, source]) => (source?.isNormal() ? source : vendor)));
  }

  private dashboard(): Observable<VendorDashboard | false | undefined> {
    return this.isAdminView().pipe(switchMap((isShown) => (isShown ? this.dashboards.dashboard(this.orgVendorId) : of(false as const))));
  }

  private chat(): Observable<VendorDisplayInput['chat']> {
    return this.chatId.pipe(
      switchMap((chatId) =>
        chatId ? this.chatWindows.unreadCount(chatId).pipe(map((unreadCount) => ({ chatId, unreadCount }))) : of(undefined),
      ),
    );
  }

  private othersAtBooth() {
    return this.queries.queryBuilder(this.orgVendorId.orgId, 'sub-exhibitors');
  }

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
    const meet = (member?: StaffItemView) =>
      member?.orgProfileId && void this.meetingRoutes.gotoVipPairFinder(member.orgProfileId, this.orgVendorId);
    if (staff.length === 1) meet(staff[0]);
    else
      this.dialogs
        .open(StaffChoiceDialogComponent, { data: staff, width: '440px', maxWidth: 'calc(100vw - 32px)' })
        .afterClosed()
        .subscribe(meet);
  }

  private openList(): Promise<void> {
    return this.vendorRoutes.gotoList(this.orgVendorId.orgId, this.role());
  }

  private role(): VendorRole {
    const { state } = this.screen;
    const isOn = ({ desktop, phone }: AnyScreen) => state === desktop || state === phone;
    if (isOn(vendorScreens.sponsor)) return VendorRole.SPONSOR;
    return isOn(networkingTableScreens.detail) ? VendorRole.NETWORKING_TABLE : VendorRole.EXHIBITOR;
  }

  private header(vendor: VendorDisplayView | Absence): MobileHeader<VendorDetailPageEvent> {
    const back = { showGoBackButton: true, backEvent: { type: 'CLOSE' } } as const;
    if (typeof vendor === 'string') return { ...back, title: this.screen.title };
    const { orgVendorId, name, isFavorite } = vendor.header;
    const star = favoriteMobileHeaderButton({ label: $localize`:@@inbox_lib.chat_header.favorite:Favourite`, isActive: isFavorite });
    return {
      ...back,
      title: name,
      hasOwnHeading: true,
      rightButtons: isFavorite === undefined ? [] : [{ ...star, event: { type: 'FAVORITE', orgVendorId, isFavorite: !isFavorite } }],
    };
  }
}
