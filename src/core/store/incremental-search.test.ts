import { Subject } from 'rxjs';
import { IncrementalSearch, Page } from './incremental-search';
import { StatusArray } from './status-array';

describe('IncrementalSearch', () => {
  function start() {
    const pages: { readonly cursor?: string; readonly answer: (page?: Page<string>) => void }[] = [];
    const search = new IncrementalSearch<string>((cursor) => {
      const page = new Subject<Page<string> | undefined>();
      pages.push({ cursor, answer: (it) => page.next(it) });
      return page;
    });
    const seen: { value?: StatusArray<string> } = {};
    search.results.subscribe((results) => (seen.value = results));
    return { search, pages, seen };
  }

  it('adds one page for each time that more is wanted, also while one is on its way', () => {
    const { search, pages, seen } = start();
    search.results.subscribe();
    search.more();
    search.more();
    expect(pages).toHaveLength(1);
    pages[0]!.answer({ results: ['a'], cursor: '1' });
    expect(pages.map(({ cursor }) => cursor)).toEqual([undefined, '1']);
    pages[1]!.answer({ results: ['b'] });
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
    pages[2]!.answer({ results: ['b'] });
    expect(pages[2]!.cursor).toBe('1');
    expect(seen.value?.array).toEqual(['a', 'b']);
  });
});
