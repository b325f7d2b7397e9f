import { TestBed } from '@angular/core/testing';
import { ViewAnalyticsService } from '@core/analytics/view-analytics.service';
import { OrgProductId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { OrgProfileContactActionService } from '@features/participants/shared/org-profile-contact-action.service';
import { HistoryService } from '@navigation/history/history.service';
import { provideScreen } from '@navigation/screens/inject-screen.testing';
import { productScreens } from '@navigation/screens/product-lib-route.service';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { ProductService } from '@repositories/product/product.service';
import { BehaviorSubject, type Observable } from 'rxjs';
import { ProductDetailPageViewModel } from './product-detail-page.view-model';

it('counts how long the product is seen, until its page is left', () => {
  const seen: unknown[] = [];
  const trackProduct = (shown: Observable<unknown>) => shown.subscribe({ next: (id) => seen.push(id), complete: () => seen.push('left') });
  TestBed.configureTestingModule({
    providers: [
      ProductDetailPageViewModel,
      provideStoreWith(),
      { provide: ProductService, useValue: { productModel: () => new BehaviorSubject({ isNormal: () => true }) } },
      provideScreen(productScreens.detail, { orgId: 'expo', catalogId: 'goods', productId: 'crate' }),
      ...[OrgAnonRegistrationService, OrgProfileContactActionService, HistoryService].map((it) => ({ provide: it, useValue: {} })),
      { provide: ViewAnalyticsService, useValue: { trackProduct, trackMediaGallery: () => undefined } },
    ],
  });
  TestBed.inject(ProductDetailPageViewModel);
  expect(seen).toEqual([OrgProductId.make('expo', 'goods', 'crate')]);
  TestBed.resetTestingModule();
  expect(seen.at(-1)).toBe('left');
});
