import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { BrowserTabVisibilityService } from '@core/config/browser-tab-visibility.service';
import { OrgVendorId } from '@core/ids/org-ids';
import { LocaleNameService } from '@core/locale/locale-name.service';
import type { Locale } from '@core/locale/locale.api';
import { LocaleService } from '@core/locale/locale.service';
import { log } from '@core/log/logger';
import { LoginService } from '@core/session/login.service';
import { type Absence, absenceOf } from '@core/store/absence';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import { ViewState } from '@core/view-model/view-state';
import { injectScreen } from '@navigation/screens/inject-screen';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { LoginLocaleService } from '@navigation/signin/login-locale.service';
import { eventDates } from '@repositories/organization/event-dates';
import { type OrganizationModel, OrganizationService } from '@repositories/organization/organization.service';
import { VendorService, type VendorSource } from '@repositories/vendor/vendor.service';
import {
  combineLatest,
  combineLatestWith,
  distinctUntilChanged,
  filter,
  map,
  type Observable,
  of,
  shareReplay,
  skip,
  startWith,
  switchMap,
  take,
} from 'rxjs';
import { StaffAnswerService } from '../shared/profile/cards/staff-answer.service';
import { LeadListService } from '../shared/lead-list/lead-list.service';
import { ProductGalleryActionService } from '../shared/profile/cards/product-gallery-action.service';
import { VendorGalleryActionService } from '../shared/profile/cards/vendor-gallery-action.service';
import { makeVendorDisplayView } from '../shared/profile/make-vendor-display-view';
import { VendorContentService } from '../shared/profile/vendor-content.service';
import type { VendorDisplayAudience, VendorDisplayEvent, VendorDisplayView } from '../shared/profile/vendor-display-view';
import { editsByLink } from '../shared/profile/edits-by-link';
import { EditingEndService } from './editing-end.service';
import { SectionFormService } from './section-form.service';

export interface VendorEditorView {
  readonly orgVendorId: OrgVendorId;
  readonly vendor: VendorDisplayView | Absence;
  /** The event's name and dates. */
  readonly event: string;
}

export type VendorEditorEvent = VendorDisplayEvent | { readonly type: 'CLOSE' | 'RETRY' };

/** The page on which an exhibitor is edited. It also works for people without an account, who have come by an edit link. */
@Injectable()
export class VendorEditorViewModel {
  private readonly vendors = inject(VendorService);
  private readonly organizations = inject(OrganizationService);
  private readonly contents = inject(VendorContentService);
  private readonly time = inject(CurrentTimeFacade);
  private readonly galleryActions = inject(VendorGalleryActionService);
  private readonly productActions = inject(ProductGalleryActionService);
  private readonly staffAnswers = inject(StaffAnswerService);
  private readonly leadLists = inject(LeadListService);
  private readonly forms = inject(SectionFormService);
  private readonly routes = inject(VendorLibRouteService);
  private readonly login = inject(LoginService);
  private readonly leaving = inject(EditingEndService);

  private readonly locales = inject(LocaleService);
  private readonly loginLocale = inject(LoginLocaleService);
  private readonly frontendLocales = inject(LocaleNameService).availableFrontend();
  private readonly location = inject(Location);

  /** People who have come by an edit link see nothing else of the event. */
  readonly hasPublicPage = this.login.isLoggedIn();

  private readonly params = injectScreen().params;
  private readonly orgVendorId = OrgVendorId.make(this.params.orgId!, this.params.vendorId!);
  private readonly state = new ViewState<{ readonly audience: VendorDisplayAudience }>({ audience: 'ADMIN' });

  private readonly source = this.vendors.vendorSource(this.orgVendorId, true).pipe(shareReplay({ bufferSize: 1, refCount: true }));
  private readonly vendor = this.source.pipe(filter((vendor): vendor is VendorSource => !!vendor?.isNormal()));
  private readonly organization = this.organizations
    .organizationModel(this.orgVendorId.orgId, true)
    .pipe(filter((organization): organization is OrganizationModel => !!organization?.isNormal()));

  private readonly event = this.organization.pipe(
    map((it) => [it.name, eventDates(it, this.locales.acceptLanguage())].filter(Boolean).join(' · ')),
    startWith(''),
  );

  readonly view: Observable<VendorEditorView> = this.source.pipe(
    map((vendor) => (vendor?.isNormal() ? undefined : absenceOf(vendor))),
    distinctUntilChanged(),
    switchMap((absence) => (absence ? of(absence) : this.display(this.orgVendorId))),
    combineLatestWith(this.event),
    map(([vendor, event]) => ({ orgVendorId: this.orgVendorId, vendor, event })),
  );

  constructor() {
    if (this.hasPublicPage) return;
    if (this.locales.isDefault) this.vendor.pipe(take(1), takeUntilDestroyed()).subscribe(({ locale }) => this.speak(locale));
    // No message tells them what the organisers have decided meanwhile.
    inject(BrowserTabVisibilityService)
      .isVisibleObs.pipe(skip(1), filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this.vendors.reload([this.orgVendorId]));
  }

  handle(event: VendorEditorEvent): void {
    switch (event.type) {
      case 'EDIT_SECTION':
        return this.forms.open(this.orgVendorId, event.section);
      case 'DISPLAY_AUDIENCE':
        return this.state.update({ audience: event.audience });
      case 'GALLERY':
        return void this.galleryActions.handle(event.action);
      case 'PRODUCT':
        return void this.productActions.handleFormEdit(event.action, this.orgVendorId);
      case 'STAFF_ANSWER':
        return void this.staffAnswers.answer(this.orgVendorId, event);
      case 'PORTFOLIO_ITEM_CLICK':
        return void this.leadLists.downloadPortfolioItem(event.orgVendorId, event.item, false);
      case 'CLOSE':
        if (!this.hasPublicPage) {
          return void this.source
            .pipe(take(1))
            .subscribe((vendor) => void this.leaving.finish(!!vendor?.isNormal() && vendor.needsApproval));
        }
        return void this.vendors
          .vendorProjection(this.orgVendorId, false)
          .pipe(take(1))
          .subscribe((vendor) => void this.routes.gotoDetail(this.orgVendorId, vendor?.primaryRole));
      case 'RETRY':
        return this.vendors.reload([this.orgVendorId]);
      case 'MEDIA_VIEW':
        return;
      // The view offers none of these here.
      case 'FAVORITE':
      case 'LEAD_LIST':
      case 'LEAD_LIST_DOWNLOAD':
      case 'REGISTER_ANON':
      case 'RATING':
      case 'STARS':
      case 'VIP_SPOT_APPLY':
      case 'COPY_ANON_LINK':
      case 'MAP_LINK_CLICK':
      case 'STAFF':
      case 'STAFF_CLICK':
      case 'VENDOR_CLICK':
      case 'SUB_EXHIBITORS_MORE':
      case 'STATS_DOWNLOAD':
      case 'OPEN_CHAT':
        return log.warn('ignoring action on form:', event.type);
    }
  }

  /** Whoever has not chosen a language gets that of the exhibitor's e-mails. */
  private speak(locale: Locale): void {
    if (this.locales.isLocale(locale) || !this.frontendLocales.includes(locale)) return;
    this.loginLocale.setLocale(locale, this.location.path());
  }

  private display(orgVendorId: OrgVendorId): Observable<VendorDisplayView> {
    return combineLatest({
      vendor: this.vendor,
      organization: this.organization,
      content: this.contents.content(orgVendorId, this.vendor),
      selectedAudience: this.state.select('audience'),
      time: this.time.referenceDate,
    }).pipe(
      map(({ content, organization, time, ...data }) => {
        const input = {
          ...data,
          ...content,
          organization,
          isForm: true,
          isByLink: editsByLink(this.login, data.vendor, organization),
          viewer: { own: undefined, organization, anon: false, now: time.now } as const,
          isFavorite: undefined,
          dashboard: false,
          callable: new Set<string>(),
          subExhibitors: { vendors: [], hasMore: false },
          superExhibitors: [],
          chat: undefined,
          optInRequest: { photo: () => undefined, video: () => undefined },
        } as const;
        return withoutWaysIntoEvent(makeVendorDisplayView(input, this.contents.formats));
      }),
    );
  }
}

/** Without the links and buttons that lead to other screens of the event. */
function withoutWaysIntoEvent(view: VendorDisplayView): VendorDisplayView {
  const { header, location, contactInfo, staff } = view;
  return {
    ...view,
    header: { ...header, leadListJoin: undefined, leadListDownload: undefined, rating: undefined, vipSpotApply: undefined },
    location: location && { ...location, places: location.places.map(({ hall, booth, name }) => ({ hall, booth, name })) },
    contactInfo: contactInfo && { ...contactInfo, isVendorAnonEnabled: false },
    staff: staff && { ...staff, staff: staff.staff.map((it) => ({ ...it, orgProfileId: undefined, buttons: [] })) },
  };
}
