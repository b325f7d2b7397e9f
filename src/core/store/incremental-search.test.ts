/*
 * Drives the paged search without a backend: each request for a page is recorded and stays open
 * until the test answers it by its index. An answer is a page, a refusal, or undefined for a
 * failure. It reaches the search synchronously, so the expectations can follow in the next
 * statement. The cursors that were asked for show where a read started or resumed, with null for
 * the first page. Outages are imitated by a subject that announces the reconnection, and pauses by
 * fake timers.
 */
import { Subject } from 'rxjs';
import { IncrementalSearch, type NoPage, type Page } from './incremental-search';
import type { StatusArray } from './status-array';

describe('IncrementalSearch', () => {
  function start() {
    const pages: { readonly text: string; readonly cursor: string | null; readonly answer: (page?: Page<string> | NoPage) => void }[] = [];
    const reconnections = new Subject<void>();
    const search = new IncrementalSearch<{ readonly text: string }, string>(({ text }, cursor) => {
      const page = new Subject<Page<string> | NoPage | undefined>();
      // Emits without completing, so a page that a test never answers counts as one that hangs.
      pages.push({ text, cursor, answer: (it) => page.next(it) });
      return page;
    }, reconnections);
    // All subscriptions of a test write here, so it holds what was emitted last, whichever `find`
    // it came through.
    const seen: { value?: StatusArray<string> } = {};
    const find = (text: string) => search.start({ text }).subscribe((results) => (seen.value = results));
    // The first page is therefore requested before a test begins: `pages[0]` exists and awaits its
    // answer.
    const listening = find('a');
    return { search, pages, seen, find, reconnections, listening };
  }

  it('adds one page for each time that more is wanted, also while one is on its way', () => {
    const { search, pages, seen } = start();
    search.more();
    search.more();
    expect(pages).toHaveLength(1);
    pages[0]!.answer({ results: ['a'], cursor: '1' });
    expect(pages.map(({ cursor }) => cursor)).toEqual([null, '1']);
    // `more: false` outweighs the cursor: although '2' is given, the list is complete and a
    // further `more()` sends nothing.
    pages[1]!.answer({ results: ['b'], cursor: '2', more: false });
    search.more();
    expect(pages).toHaveLength(2);
    expect(seen.value).toMatchObject({ array: ['a', 'b'], status: 'COMPLETE' });
  });

  it('keeps what it has when a page fails, and tries that page again', () => {
    const { search, pages, seen } = start();
    pages[0]!.answer({ results: ['a'], cursor: '1' });
    search.more();
    pages[1]!.answer(undefined);
    expect(seen.value).toMatchObject({ array: ['a'], status: 'ERROR' });
    search.more();
    // Asking again clears the error at once, before the answer is there.
    expect(seen.value).toMatchObject({ array: ['a'], status: 'PARTIAL' });
    pages[2]!.answer({ results: ['b'] });
    expect(pages[2]!.cursor).toBe('1');
    expect(seen.value?.array).toEqual(['a', 'b']);
  });

  it('reads again after an outage what has failed or hangs, once for all who listen', () => {
    const { search, pages, seen, find, reconnections } = start();
    find('a');
    // The first page has not been answered yet, so it is requested anew with cursor null; the two
    // listeners cause one request, not two.
    reconnections.next();
    pages[1]!.answer({ results: ['a'], cursor: '1' });
    // Nothing has failed or is open now, so this reconnection must not add a request.
    reconnections.next();
    expect(pages).toHaveLength(2);
    search.more();
    pages[2]!.answer(undefined);
    reconnections.next();
    expect(seen.value).toMatchObject({ array: ['a'], status: 'ERROR' }); // the message stays until there is an answer
    pages[3]!.answer({ results: ['b'] });
    expect(pages.map(({ cursor }) => cursor)).toEqual([null, null, '1', '1']);
    expect(seen.value).toMatchObject({ array: ['a', 'b'], status: 'COMPLETE' });
  });

  it('asks for a failed page again after growing pauses, but not after a refusal', () => {
    vi.useFakeTimers();
    const { pages, seen } = start();
    // Each pause is checked on both sides: after the first failure there is still one request at
    // 999 ms, and a second at 1,000 ms.
    for (const [count, pause] of [1_000, 2_000, 4_000].entries()) {
      pages[count]!.answer(undefined);
      vi.advanceTimersByTime(pause - 1);
      expect(pages).toHaveLength(count + 1);
      vi.advanceTimersByTime(1);
      expect(pages).toHaveLength(count + 2);
    }
    pages[3]!.answer({ success: false, reason: 'FORBIDDEN' });
    // Far longer than the pauses before, so a retry that was merely postponed would show up.
    vi.advanceTimersByTime(120_000);
    expect([pages.length, seen.value?.status]).toEqual([4, 'ERROR']);
    vi.useRealTimers();
  });

  it('replaces after an outage what the device has found', () => {
    const { pages, seen, reconnections } = start();
    // Preliminary results are shown but count as a failure, which is why the reconnection reads
    // them again and replaces them instead of appending.
    pages[0]!.answer({ results: ['cached'], isPreliminary: true });
    expect(seen.value).toMatchObject({ array: ['cached'], status: 'ERROR' });
    reconnections.next();
    pages[1]!.answer({ results: ['a'] });
    reconnections.next();
    expect([pages.length, seen.value?.array]).toEqual([2, ['a']]);
  });

  it('reads nothing again for a screen that has gone', () => {
    const { pages, reconnections, listening } = start();
    pages[0]!.answer(undefined);
    listening.unsubscribe();
    reconnections.next();
    expect(pages).toHaveLength(1);
  });

  it('shows the results of the former query until the first of the new one are there, and drops late ones', () => {
    const { pages, seen, find } = start();
    pages[0]!.answer({ results: ['a'], cursor: '1' });
    find('ab');
    find('abc');
    expect(seen.value).toMatchObject({ array: ['a'], status: 'INITIAL' });
    // The answer to 'ab' comes when 'abc' is already wanted, so it changes neither the results nor
    // the status.
    pages[1]!.answer({ results: ['ab'] });
    expect(seen.value).toMatchObject({ array: ['a'], status: 'INITIAL' });
    pages[2]!.answer({ results: ['abc'] });
    expect(pages[2]).toMatchObject({ text: 'abc', cursor: null });
    expect(seen.value).toMatchObject({ array: ['abc'], status: 'COMPLETE' });
  });

  it('shows what it has while it reads as many results again, and then what others have changed', () => {
    vi.useFakeTimers();
    const { search, pages, seen, find, reconnections } = start();
    pages[0]!.answer({ results: ['a', 'c'], cursor: '2' });
    search.more();
    pages[1]!.answer({ results: ['d'], cursor: '3' });
    find('a');
    expect(pages).toHaveLength(2); // they are new
    vi.advanceTimersByTime(10_000);
    find('a');
    // Three results were shown and this page brings two, so the next page is read as well, from
    // cursor '2'. Until it is there, the old three stay, so that the list does not shrink
    // meanwhile.
    pages[2]!.answer({ results: ['a', 'b'], cursor: '2' });
    expect(seen.value).toMatchObject({ array: ['a', 'c', 'd'], status: 'PARTIAL' });
    pages[3]!.answer({ results: ['c', 'd'], cursor: '4' });
    expect(seen.value).toMatchObject({ array: ['a', 'b', 'c', 'd'], status: 'PARTIAL' });
    vi.advanceTimersByTime(10_000);
    reconnections.next();
    search.more();
    // A failed refresh leaves the list as it was, and the `more()` that waited for it goes on from
    // the last good cursor, '4'.
    pages[4]!.answer(undefined);
    expect(seen.value).toMatchObject({ array: ['a', 'b', 'c', 'd'], status: 'PARTIAL' });
    pages[5]!.answer({ results: ['e'] });
    expect(pages.map(({ cursor }) => cursor)).toEqual([null, '2', null, '2', null, '4']);
    expect(seen.value).toMatchObject({ array: ['a', 'b', 'c', 'd', 'e'], status: 'COMPLETE' });
    vi.useRealTimers();
  });

  it('finds its results again, and asks again where there are none', () => {
    const { search, pages, seen, find } = start();
    pages[0]!.answer({ results: ['a'] });
    find('a');
    expect(pages).toHaveLength(1);
    search.restart();
    // The restart has dropped 'a', so this failure leaves an empty list, and the same query is
    // then sent again instead of being taken as answered.
    pages[1]!.answer(undefined);
    expect(seen.value).toMatchObject({ array: [], status: 'ERROR' });
    find('a');
    pages[2]!.answer({ results: ['b'] });
    expect(seen.value?.array).toEqual(['b']);
  });
});
