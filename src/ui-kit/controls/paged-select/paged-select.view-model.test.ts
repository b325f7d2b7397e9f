/*
 * Checks how the view model of a paged select turns typing, opening, paging and choosing into
 * rows. A setup helper puts an in-memory search of four names behind the real IncrementalSearch,
 * with failures that can be switched on, and keeps the latest view in a variable. The tests send
 * events through small wrappers, move the fake clock past the half second that typing waits, and
 * compare the row ids followed by the end marker.
 */
import { TestBed } from '@angular/core/testing';
import { IncrementalSearch, type Page } from '@core/store/incremental-search';
import { NEVER, of } from 'rxjs';
import { fixedOptions, searchedOptions, type SelectOption } from './option-source';
import { type PagedSelectView, PagedSelectViewModel } from './paged-select.view-model';

const people = ['Anna', 'Annika', 'Ben', 'Zoe'].map((name) => ({ id: name, label: name }));

function setUp({ chosen = [] as readonly string[], isSingle = false } = {}) {
  vi.useFakeTimers();
  const searched: string[] = [];
  const answers = { isFailing: false };
  /** Two on each page. */
  const load = ({ text }: { readonly text?: string }, cursor: string | null): Page<SelectOption<string>> | undefined => {
    // Logs each request as text, a bar and the cursor, so '|' is the first page for empty text and
    // 'z|' the first page for 'z'.
    searched.push(`${text}|${cursor ?? ''}`);
    // The first page has a null cursor, which Number turns into 0.
    const start = Number(cursor);
    // Just the label is put in lower case, so the tests have to type lower-case text.
    const found = people.filter(({ label }) => label.toLowerCase().includes(text!));
    // The cursor is the index of the next page, or undefined if nobody is left there: with four
    // found, start 0 gives '2' and start 2 gives none.
    return answers.isFailing ? undefined : { results: found.slice(start, start + 2), cursor: found[start + 2] && `${start + 2}` };
  };
  const search = new IncrementalSearch((query: { readonly text?: string }, cursor) => of(load(query, cursor)), NEVER);
  const source = { ...searchedOptions(search, {}, (it: SelectOption<string>) => it), read: fixedOptions(people).read };

  TestBed.configureTestingModule({ providers: [PagedSelectViewModel] });
  const viewModel = TestBed.inject<PagedSelectViewModel<string>>(PagedSelectViewModel);
  const choose = (...ids: readonly string[]) => viewModel.params.set({ source, chosen: ids, isSingle });
  choose(...chosen);
  let view!: PagedSelectView<string>;
  viewModel.view.subscribe((it) => (view = it));
  const list = () => [...view.options.map(({ id }) => id), view.end];
  const open = (isOpen = true) => viewModel.handle({ type: 'OPEN', isOpen });
  const type = (text: string) => viewModel.handle({ type: 'TYPE', text });
  const more = () => viewModel.handle({ type: 'MORE' });
  return { answers, searched, choose, list, open, type, more };
}

// The fake clock from setUp is global and would otherwise leak into the next test.
afterEach(() => vi.useRealTimers());

it('searches while the list is open, for the last text of every half second', () => {
  const { searched, open, type } = setUp();
  vi.advanceTimersByTime(1000);
  expect(searched).toEqual([]);

  open();
  expect(searched).toEqual(['|']);
  type('an');
  vi.advanceTimersByTime(400);
  type('ann ');
  vi.advanceTimersByTime(100);
  // Trimmed, this is the same text as 'ann ' before it, so the two lead to one search. 'an' was
  // replaced after 400 ms and is never searched.
  type('ann');
  vi.advanceTimersByTime(500);
  expect(searched).toEqual(['|', 'ann|']);

  open(false);
  type('');
  vi.advanceTimersByTime(500);
  expect(searched).toEqual(['|', 'ann|']);
  // Opening searches at once, without the clock moving, and repeats the empty text although it was
  // searched before.
  open();
  expect(searched).toEqual(['|', 'ann|', '|']);
});

it('narrows what was found before until the results for the new text arrive', () => {
  const { searched, list, open, type } = setUp();
  open();
  expect(list()).toEqual(['Anna', 'Annika', 'MORE']);
  type('annik');
  expect(list()).toEqual(['Annika', 'LOADING']);
  type('z');
  // Zoe matches, but was not on the loaded page of Anna and Annika, so no row is left until the
  // answer comes.
  expect(list()).toEqual(['LOADING']);
  vi.advanceTimersByTime(500);
  expect(list()).toEqual(['Zoe', undefined]);
  expect(searched).toEqual(['|', 'z|']);
});

it('offers the next page, but nobody who is chosen', () => {
  const { choose, list, open, more } = setUp({ chosen: ['Anna'] });
  expect(list()).toEqual(['LOADING']);
  open();
  expect(list()).toEqual(['Annika', 'MORE']);
  more();
  expect(list()).toEqual(['Annika', 'Ben', 'Zoe', undefined]);
  // Anna comes back and Ben goes without another search, because the rows are filtered from what
  // was already found.
  choose('Ben');
  expect(list()).toEqual(['Anna', 'Annika', 'Zoe', undefined]);
});

it('says when nobody is found, and searches again after a failure', () => {
  const { answers, list, open, type, more } = setUp();
  type('nobody');
  open();
  expect(list()).toEqual(['EMPTY']);

  answers.isFailing = true;
  type('z');
  vi.advanceTimersByTime(500);
  expect(list()).toEqual(['FAILED']);
  answers.isFailing = false;
  // After a failure, MORE repeats the search that failed, so the text need not be typed again.
  more();
  expect(list()).toEqual(['Zoe', undefined]);
});

it('lists the chosen one first where only one can be chosen, until something is typed', () => {
  const { list, open, type } = setUp({ chosen: ['Zoe'], isSingle: true });
  open();
  // Ben and Zoe are still to be loaded, yet there is no MORE row while the chosen one leads the
  // list.
  expect(list()).toEqual(['Zoe', 'Anna', 'Annika', undefined]);
  type('ann');
  expect(list()).toEqual(['Anna', 'Annika', 'LOADING']);
});
