import { BreakpointObserver } from '@angular/cdk/layout';
import { TestBed } from '@angular/core/testing';
import { ViewAnalyticsService } from '@core/analytics/view-analytics.service';
import { OrgVendorId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { OrgProfileContactActionService } from '@features/participants/shared/org-profile-contact-action.service';
import { HistoryService } from '@navigation/history/history.service';
import { provideScreen } from '@navigation/screens/inject-screen.testing';
import { vendorScreens } from '@navigation/screens/vendor-lib-route.service';
import { OrgAnonRegistrationService } from '@navigation/signin/org-anon-registration.service';
import { VendorService } from '@repositories/vendor/vendor.service';
import { BehaviorSubject, NEVER, type Observable } from 'rxjs';
import { SECTION_FORM } from '../shared/profile/section-form';
import { VendorChatWindowService } from '../shared/profile/vendor-chat-window.service';
import { VendorGalleryActionService } from '../shared/profile/cards/vendor-gallery-action.service';
import { VendorProfileViewModel } from '../shared/profile/vendor-profile.view-model';
import { VendorDetailViewModel } from './vendor-detail.view-model';

function open(width: number) {
  const seen: unknown[] = [];
  const trackVendor = (shown: Observable<unknown>) => shown.subscribe({ next: (id) => seen.push(id), complete: () => seen.push('left') });
  const invite = vi.fn(() => NEVER);
  const orgVendorId = OrgVendorId.make('expo', 'quay');
  const vendor = new BehaviorSubject({ orgVendorId, staff: [], quota: {}, isNormal: (): boolean => true });
  TestBed.configureTestingModule({
    providers: [
      VendorDetailViewModel,
      VendorGalleryActionService,
      VendorProfileViewModel,
      provideStoreWith(),
      { provide: VendorService, useValue: { vendorModel: () => vendor } },
      provideScreen(vendorScreens.exhibitor, { orgId: 'expo', vendorId: 'quay' }),
      ...[OrgAnonRegistrationService, OrgProfileContactActionService, HistoryService, SECTION_FORM].map((it) => ({
        provide: it,
        useValue: {},
      })),
      { provide: ViewAnalyticsService, useValue: { trackVendor, trackMediaGallery: () => undefined } },
      { provide: VendorChatWindowService, useValue: { invite } },
    ],
  });
  const observer = TestBed.inject(BreakpointObserver);
  vi.spyOn(observer, 'isMatched').mockImplementation((query) => width >= Number(/width >= (\d+)px/.exec(String(query))?.[1]));
  TestBed.inject(VendorDetailViewModel);
  return { seen, invite, orgVendorId, vendor };
}

it('counts how long the exhibitor is seen, until it is withdrawn or its page is left', () => {
  const { seen, orgVendorId, vendor } = open(1280);
  vendor.next({ ...vendor.value, isNormal: () => false });
  expect(seen).toEqual([orgVendorId, undefined]);
  TestBed.resetTestingModule();
  expect(seen.at(-1)).toBe('left');
});

it.each([
  [1180, 1],
  [820, 0],
])('at a width of %i px, opens %i windows over the page by itself', (width, windows) => {
  expect(open(width).invite).toHaveBeenCalledTimes(windows);
});
