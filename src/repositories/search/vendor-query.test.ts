/*
 * Checks when `administeredBy` repeats its search. Fake timers let its pause pass at once, the
 * backend stub reads `own` at each request, and `searches` counts the requests.
 */
import { TestBed } from '@angular/core/testing';
import { fakeIndexedDb } from '@core/cache/indexed-db.testing';
import { IncomingMessageService } from '@core/messages/incoming-message.service';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { searchApi } from './search.api';
import { VendorQueryService } from './vendor-query.service';

describe('the exhibitors that somebody administers', () => {
  fakeIndexedDb();
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('follow the changes of their event, however many come at once', async () => {
    let own = ['quay'];
    const searches = vi.fn();
    TestBed.configureTestingModule({
      providers: provideStoreWith(({ url }) => {
        if (url !== searchApi.vendorQuery.url) return { success: false };
        searches();
        return { success: true, vendors: own.map((vendorId) => ({ vendorId, mtime: 1, quota: {} })), more: false };
      }),
    });
    // Only `orgId` matters to the service; the exhibitor named in the message does not narrow the
    // search.
    const change = (orgId: string) =>
      TestBed.inject(IncomingMessageService).handleReply([{ type: 'VENDOR_CHANGE', data: { orgId, vendorId: 'dock' } }]);
    let shown: readonly string[] = [];
    const results = TestBed.inject(VendorQueryService).administeredBy('expo', 'vera');
    results.subscribe(({ array }) => (shown = array.map(({ orgVendorId }) => orgVendorId.vendorId)));
    // The first search does not wait for the pause, so its result is there before any timer
    // advances.
    expect(shown).toEqual(['quay']);

    own = ['quay', 'dock'];
    // A change in another event is filtered out, so the new list stays unseen even after a minute.
    change('fair');
    await vi.advanceTimersByTimeAsync(60_000);
    expect(shown).toEqual(['quay']);
    // Ten changes fall into one pause and cause one search, which makes two with the initial one.
    for (let i = 0; i < 10; i++) change('expo');
    await vi.advanceTimersByTimeAsync(60_000);
    expect(shown).toEqual(['quay', 'dock']);
    expect(searches).toHaveBeenCalledTimes(2);
  });
});
