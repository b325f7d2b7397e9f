/*
 * Runs the view model of the map search against a store with a scripted backend and a fake clock.
 * The answer function records each text it is asked for, then fails or returns the names that the
 * current test has set in found. A subscription keeps the latest view for the assertions and keeps
 * the shared stream alive between them.
 */
import { TestBed } from '@angular/core/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { searchApi, type VendorSearchQuery } from '@repositories/search/search.api';
import type { Subscription } from 'rxjs';
import { type MapSearchView, MapSearchViewModel } from './map-search.view-model';

describe('The search of the map', () => {
  let asked: string[];
  let isAway: boolean;
  let found: (initial: string) => { readonly names: readonly string[]; readonly more?: boolean; readonly cursor?: string };
  let view: MapSearchView;
  let viewModel: MapSearchViewModel;
  let screen: Subscription;

  const type = (text: string) => viewModel.handle({ type: 'SEARCH', text });
  const shown = () => view.results.map(({ vendor }) => vendor.name);

  beforeEach(() => {
    vi.useFakeTimers();
    [asked, isAway] = [[], false];
    found = () => ({ names: ['Emberquay', 'Sunlatch', 'Lanternway'] });
    // Stands in for the backend. The text is recorded before a failure is returned, so failed
    // requests count as asked, too.
    const answer = ({ url }: { readonly url: string }, request: object) => {
      if (url !== searchApi.vendors.url) return { success: false, reason: 'NOT_FOUND' };
      const { text, initial } = request as Required<VendorSearchQuery>;
      asked.push(text);
      if (isAway) return { success: false, reason: 'PERMISSION' };
      // A test may add more or cursor to its names; these override the default of a complete page.
      const { names, ...page } = found(initial);
      const results = names.map((name) => ({ vendorId: name, name, vendor: 'standard', mtime: 1, score: 1 }));
      return { success: true, results, more: false, ...page };
    };
    TestBed.configureTestingModule({ providers: [MapSearchViewModel, provideStoreWith(answer)] });
    viewModel = TestBed.inject(MapSearchViewModel);
    viewModel.params.set({ orgId: 'expo' });
    screen = viewModel.view.subscribe((it) => (view = it));
  });

  afterEach(() => {
    screen.unsubscribe();
    vi.useRealTimers();
  });

  it('asks for the first letter and the whole text, not for those between', async () => {
    // Subscribing has already sent the initial empty text through the throttle, which opens a
    // pause of 300 ms. It has to pass first, or the first letter would be held back as well.
    await vi.advanceTimersByTimeAsync(1000);
    ['l', 'la', ' lan '].forEach(type);
    await vi.advanceTimersByTimeAsync(1000);
    // The first letter goes out at once. The two later texts fall into the pause, of which only
    // the last is sent when it ends, trimmed to 'lan'.
    expect(asked).toEqual(['l', 'lan']);
  });

  it('shows first whose name begins with the text, and chooses it for a text that has just been typed', async () => {
    await vi.advanceTimersByTimeAsync(1000);
    type('e');
    type('la');
    // Asked for while the view still belongs to 'e', so the promise has to wait for the results of
    // 'la'.
    const best = viewModel.best();
    await vi.advanceTimersByTimeAsync(1000);
    expect(shown()).toEqual(['Lanternway', 'Emberquay', 'Sunlatch']);
    expect((await best)?.name).toBe('Lanternway');
  });

  it('shows a name that begins with the text before as many others as a page has, and that there are more', async () => {
    const hits = (count: number) => Array.from({ length: count }, (_, i) => `Emberquay ${i}`);
    // Only the second query, for names filed under a letter, carries an initial; for 'quay' it is
    // Q. The plain search gets 20 other hits and a sign that there are more.
    found = (initial) => (initial === 'Q' ? { names: ['Quayline', 'Quiet Quays'] } : { names: hits(20), more: true, cursor: 'next' });
    await vi.advanceTimersByTimeAsync(1000);
    type('quay');
    const best = viewModel.best();
    await vi.advanceTimersByTimeAsync(1000);
    // Quiet Quays is dropped because it does not begin with the text. Quayline and the 20 hits
    // make 21, and the cut to 20 removes the last hit.
    expect([shown(), view.hasMore]).toEqual([['Quayline', ...hits(19)], true]);
    expect((await best)?.name).toBe('Quayline');
  });

  it('finds nothing for no text, and tries again after a failure', async () => {
    await vi.advanceTimersByTimeAsync(1000);
    isAway = true;
    type('la');
    await vi.advanceTimersByTimeAsync(1000);
    expect(view.state).toBe('FAILED');
    isAway = false;
    viewModel.handle({ type: 'RETRY' });
    expect([view.state, shown().length]).toEqual(['DONE', 3]);
    type(' ');
    await vi.advanceTimersByTimeAsync(1000);
    // The two requests are the failed one and its retry. The blank text is trimmed to an empty
    // one, which clears the results without a request.
    expect([asked, shown()]).toEqual([['la', 'la'], []]);
  });
});
