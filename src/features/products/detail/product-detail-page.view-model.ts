import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ViewAnalyticsService } from '@core/analytics/view-analytics.service';
import { type OrgAnalyticsId, OrgProductId } from '@core/ids/org-ids';
import { type Absence, absenceOf } from '@core/store/absence';
import { ViewerService } from '@features/participants/shared/contact/viewer.service';
import { OrgProfileContactActionService } from '@features/participants/shared/org-profile-contact-action.service';
import { HistoryRouteService } from '@navigation/history/history-route.service';
import { favoriteMobileHeaderButton } from '@navigation/mobile/mobile-header-button';
import type { MobileHeader } from '@navigation/mobile/show-mobile-header';
import { injectScreen } from '@navigation/screens/inject-screen';
import { ProductLibRouteService, productScreens } from '@navigation/screens/product-lib-route.service';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { CatalogService } from '@repositories/catalog/catalog.service';
import { FavoriteService } from '@repositories/favorite/favorite.service';
import { MarkConfigService } from '@repositories/mark-config/mark-config.service';
import { OrgProfileService } from '@repositories/org-profile/org-profile.service';
import { OrganizationService } from '@repositories/organization/organization.service';
import { type ProductModel, ProductService } from '@repositories/product/product.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, Subject, switchMap } from 'rxjs';
import { FormEditProductLibRouteService } from '../shared/form/form-edit-product-lib-route.service';
import { makeProductDetail, type ProductDetailEvent, type ProductDetailView } from './product-detail-view';

export interface ProductDetailPageView {
  /** OFF: the event shows no products any more. */
  readonly product: ProductDetailView | Absence | 'OFF';
  readonly header: MobileHeader<ProductDetailPageEvent>;
}

export type ProductDetailPageEvent = ProductDetailEvent | { readonly type: 'GO_BACK' | 'OPEN_LIST' | 'RETRY' };

/** The page of a product. */
@Injectable()
export class ProductDetailPageViewModel {
  private readonly products = inject(ProductService);
  private readonly organizations = inject(OrganizationService);
  private readonly catalogs = inject(CatalogService);
  private readonly markConfigs = inject(MarkConfigService);
  private readonly vendors = inject(VendorService);
  private readonly profiles = inject(OrgProfileService);
  private readonly viewers = inject(ViewerService);
  private readonly favorites = inject(FavoriteService);
  private readonly contactActions = inject(OrgProfileContactActionService);
  private readonly registration = inject(OrgAnonRegistrationService);
  private readonly forms = inject(FormEditProductLibRouteService);
  private readonly productRoutes = inject(ProductLibRouteService);
  private readonly vendorRoutes = inject(VendorLibRouteService);
  private readonly historyRoutes = inject(HistoryRouteService);
  private readonly errors = inject(ErrorNotificationService);

  private readonly screen = injectScreen(productScreens.detail);
  readonly orgProductId = OrgProductId.make(this.screen.params.orgId, this.screen.params.catalogId, this.screen.params.productId);
  /** What of the galleries shows full screen. */
  private readonly openedMedia = new Subject<OrgAnalyticsId | undefined>();

  readonly isPhone = this.screen.isPhone;
  readonly view: Observable<ProductDetailPageView> = this.organizations.organizationModel(this.orgProductId.orgId, true).pipe(
    map((organization) => !!organization?.isNormal() && !organization.products.isEnabled),
    distinctUntilChanged(),
    switchMap((isOff) => (isOff ? of('OFF' as const) : this.shown())),
    map((product) => ({ product, header: this.header(product) })),
  );

  constructor() {
    const analytics = inject(ViewAnalyticsService);
    analytics.trackProduct(
      this.products.productModel(this.orgProductId, true).pipe(
        map((product) => (product?.isNormal() ? this.orgProductId : undefined)),
        takeUntilDestroyed(),
      ),
    );
    analytics.trackMediaGallery(this.openedMedia.pipe(takeUntilDestroyed()));
    this.forms.deleted
      .pipe(
        filter((id) => id === this.orgProductId),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.handle({ type: 'GO_BACK' }));
  }

  handle(event: ProductDetailPageEvent): void {
    switch (event.type) {
      case 'VENDOR_CLICK':
        return void this.vendorRoutes.gotoDetail(event.orgVendorId, event.vendorRole);
      case 'FAVORITE':
        return void this.errors.follow(this.favorites.updateProduct(event.orgProductId, event.isFavorite));
      case 'EDIT':
        return void this.forms.showEditProductForm(event.orgProductId, event.orgVendorId);
      case 'STAFF':
        return void this.contactActions.handle(event.action);
      case 'GALLERY_VIEWED':
        return this.openedMedia.next(event.item?.orgAnalyticsId);
      case 'PORTFOLIO_REGISTER':
        return void this.registration.handleRegistrationOption(event.orgAnonConfigId);
      case 'GO_BACK':
        return void this.historyRoutes.back(() => this.openList());
      case 'OPEN_LIST':
        return void this.openList();
      case 'RETRY':
        return this.products.reload([this.orgProductId]);
    }
  }

  private openList(): Promise<void> {
    return this.productRoutes.gotoList(this.orgProductId.orgCatalogId);
  }

  private shown(): Observable<ProductDetailView | Absence> {
    return this.products
      .productModel(this.orgProductId, true)
      .pipe(switchMap((product) => (product?.isNormal() ? this.detail(product) : of(absenceOf(product)))));
  }

  private detail(product: ProductModel): Observable<ProductDetailView> {
    const { orgId, orgCatalogId } = this.orgProductId;
    return combineLatest({
      vendors: this.vendors.vendorModelArray(product.vendors, true),
      staff: this.profiles.orgProfileModelArray(product.staff, true),
      isFavorite: this.favorites.isFavoriteProduct(this.orgProductId),
      catalog: this.catalogs.catalogModel(orgCatalogId, true),
      markLabels: this.markConfigs.markLabels(orgId),
      viewer: this.viewers.viewer(orgId),
    }).pipe(map((data) => makeProductDetail({ ...data, product })));
  }

  private header(product: ProductDetailPageView['product']): MobileHeader<ProductDetailPageEvent> {
    const back = { showGoBackButton: true, backEvent: { type: 'GO_BACK' } } as const;
    if (typeof product === 'string') return { ...back, title: this.screen.title };
    const { orgProductId, name, isFavorite } = product;
    const star = favoriteMobileHeaderButton({ label: $localize`:@@inbox_lib.chat_header.favorite:Favourite`, isActive: isFavorite });
    return {
      ...back,
      title: name,
      hasOwnHeading: true,
      rightButtons: isFavorite === undefined ? [] : [{ ...star, event: { type: 'FAVORITE', orgProductId, isFavorite: !isFavorite } }],
    };
  }
}
