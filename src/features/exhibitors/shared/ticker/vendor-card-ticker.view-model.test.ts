/*
 * Runs the view model against localStorage to check what NEXT_PAGE leaves there, starting from
 * good, extreme and broken entries.
 */
import { TestBed } from '@angular/core/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { VendorLibRouteService } from '@navigation/screens/vendor-lib-route.service';
import { VendorCardTickerViewModel } from './vendor-card-ticker.view-model';

afterEach(() => localStorage.clear());

it.each([
  ['goes on where each event was left', '{"expo":4,"forum":9}', { expo: 5, forum: 9 }],
  ['begins again before the count gets inexact', `{"expo":${Number.MAX_SAFE_INTEGER}}`, { expo: 0 }],
  ['replaces what cannot be read', '{"expo":', { expo: 1 }],
  ['replaces what is no page', '{"expo":"4"}', { expo: 1 }],
])('%s', (_, stored, expected) => {
  // The stored value sits inside an outer object, so a cut-off value makes the whole entry invalid
  // JSON, and the count starts from 0 and saves 1.
  localStorage.setItem('vendorCardTickerPages', `{"value":${stored}}`);
  TestBed.configureTestingModule({
    providers: [provideStoreWith(), VendorCardTickerViewModel, { provide: VendorLibRouteService, useValue: {} }],
  });
  const ticker = TestBed.inject(VendorCardTickerViewModel);
  // Setting the event reads its page, so this has to come before NEXT_PAGE: 4 becomes 5, while
  // forum keeps its 9.
  ticker.params.set({ orgId: 'expo', mode: 'sponsors' });
  ticker.handle({ type: 'NEXT_PAGE' });
  expect(JSON.parse(localStorage.getItem('vendorCardTickerPages')!)).toEqual({ value: expected });
});
