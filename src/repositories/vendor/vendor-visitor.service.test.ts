/*
 * Runs VendorVisitorService against an answer function that stands in for the backend. One test
 * counts the polling requests under fake timers while the tab is hidden and shown again; the other
 * follows the paged search from cursor to cursor. Both collect emissions in `seen`, so they can
 * check intermediate states as well as the last one.
 */
import { TestBed } from '@angular/core/testing';
import { setTabVisible } from '@core/config/browser-tab-visibility.testing';
import { OrgProfileId, OrgVendorId } from '@core/ids/org-ids';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { SECOND } from '@core/time/time-units';
import { type VendorVisitor, VendorVisitorService } from './vendor-visitor.service';

const vendor = OrgVendorId.make('expo', 'quayline');

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('reads the visitors of an exhibitor again every ten seconds, also after a failure, but only while the user can see them', () => {
  vi.useFakeTimers();
  const visitors = { success: true, visitors: [{ userType: 'PROFILE', profileId: 'anna', lastSeen: 5, totalDuration: 9 }] };
  // The second failure must leave no trace in `seen`: the service keeps the list that it holds,
  // and the same reference is not emitted twice.
  const answers: object[] = [{ success: false }, visitors, { success: false }];
  const sent: object[] = [];
  const answer = (_: object, request: object) => {
    sent.push(request);
    return answers.shift() ?? visitors;
  };
  TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
  const seen: (readonly VendorVisitor[] | undefined)[] = [];
  const shown = TestBed.inject(VendorVisitorService)
    .currentVisitors(vendor)
    .subscribe((it) => seen.push(it));
  // Requests go out at 0, 10 and 20 seconds; 29 stops just short of the fourth.
  vi.advanceTimersByTime(29 * SECOND);
  expect(sent).toHaveLength(3);
  expect(sent[0]).toEqual({ orgId: 'expo', vendorId: 'quayline', visitors: true, visitorsByDay: false, visitorsTotal: false, limit: 25 });
  expect(seen).toEqual([undefined, [{ orgProfileId: OrgProfileId.make('expo', 'anna'), lastSeen: new Date(5), totalDuration: 9 }]]);

  setTabVisible(false);
  vi.advanceTimersByTime(60 * SECOND);
  expect(sent).toHaveLength(3);
  setTabVisible(true);
  // Showing the tab starts a new timer with a delay of 0, which still needs a tick of the fake
  // clock.
  vi.advanceTimersByTime(0);
  expect(sent).toHaveLength(4);
  shown.unsubscribe();
  vi.advanceTimersByTime(60 * SECOND);
  expect(sent).toHaveLength(4);
});

it('finds all visitors of an exhibitor in pages', () => {
  const visitors = [9, 8, 8, 5, 2].map((lastSeen, i) => ({ userType: 'PROFILE', profileId: `p${i}`, lastSeen, totalDuration: 1 }));
  // The bound is inclusive, so the cursor must lie below the earliest time read: after 9, 8, 8 it
  // is 7, and the next page holds 5 and 2. With 8, both eights would come again.
  const answer = (_: object, { limit, before = Infinity }: { readonly limit?: number; readonly before?: number }) => ({
    success: true,
    visitors: visitors.filter(({ lastSeen }) => lastSeen <= before).slice(0, limit),
  });
  TestBed.configureTestingModule({ providers: provideStoreWith(answer) });
  const search = TestBed.inject(VendorVisitorService).searchBuilder(vendor, 'test');
  const seen: string[] = [];
  search.start({ limit: 3 }).subscribe(({ array, status }) => seen.push(`${array.length} ${status}`));
  search.more();
  search.more();
  expect(seen.at(-1)).toBe('5 COMPLETE');
  expect(seen).toContain('3 PARTIAL');
});
