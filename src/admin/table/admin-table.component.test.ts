/*
 * Tests the admin table with rows from a backend that the tests play themselves. Each time the
 * table asks for rows, load records the requested state and returns a subject, and answer sends a
 * page through the latest one. The tests therefore decide when rows arrive, and check both what
 * the table shows and what it asks for next. Every test starts with a freshly opened table and an
 * empty list of requests.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { MatIconTestingModule } from '@angular/material/icon/testing';
import { provideStoreWith } from '@core/store/entity-store.testing';
import { provideScreen } from '@navigation/screens/inject-screen.testing';
import { newsScreens } from '@navigation/screens/news-lib-route.service';
import type { GridSelection } from '@repositories/grid/grid-selection.api';
import { firstPage, type GridState } from '@repositories/grid/grid-state.api';
import { Subject } from 'rxjs';
import type { AdminTable, TablePage } from './admin-table';
import { AdminTableComponent } from './admin-table.component';

interface Ticket {
  readonly id: string;
}

const table: AdminTable<Ticket> = {
  key: 'TICKET',
  rowId: ({ id }) => id,
  isSelectable: true,
  columns: [{ id: 'name', title: 'Name', width: 200, isTitle: true, value: ({ id }) => `Ticket ${id}`, filter: { kind: 'TEXT' } }],
};

describe('a table whose rows come from the backend', () => {
  let fixture: ComponentFixture<AdminTableComponent<Ticket>>;
  let element: HTMLElement;
  // In the order in which the table asked; the last one is the request it currently waits for.
  let requests: { readonly state: GridState; readonly pages: Subject<TablePage<Ticket>> }[];
  let selection: GridSelection;

  const load = (state: GridState) => {
    const pages = new Subject<TablePage<Ticket>>();
    requests.push({ state, pages });
    return pages;
  };
  // The total counts the rows of all pages, while the ids are those of the current page only. The
  // tick draws the result before the test goes on.
  const answer = (total: number, ...ids: string[]) => {
    requests.at(-1)!.pages.next({ status: 'READY', total, rows: ids.map((id) => ({ id })) });
    TestBed.tick();
  };
  const texts = (selector: string) => [...element.querySelectorAll(selector)].map((it) => it.textContent.trim());
  // The filter row has title cells as well, and they are left out here.
  const rows = () => texts('td.title:not(.filters td)');
  const click = (selector: string) => {
    element.querySelector<HTMLElement>(selector)!.click();
    TestBed.tick();
  };

  const open = async () => {
    fixture = TestBed.createComponent<AdminTableComponent<Ticket>>(AdminTableComponent);
    element = fixture.nativeElement;
    fixture.componentRef.setInput('table', table);
    fixture.componentRef.setInput('rows', load);
    // Keeps the last selection that the table reported, for the tests to compare.
    fixture.componentInstance.selection.subscribe((it) => (selection = it));
    fixture.autoDetectChanges();
    // Waits until the filter field is drawn, as a test below types into it.
    await vi.waitFor(() => expect(element.querySelector('mv-text-filter')).not.toBeNull());
  };

  beforeEach(async () => {
    requests = [];
    TestBed.configureTestingModule({
      imports: [MatIconTestingModule],
      providers: [provideStoreWith(), provideScreen(newsScreens.list, { orgId: 'expo' })],
    });
    await open();
  });

  it('shows no row of another page or event, and keeps those of the same page when it fails', () => {
    answer(120, 'a', 'b');
    expect(rows()).toEqual(['Ticket a', 'Ticket b']);

    click('[aria-label="Next page"]');
    // A page holds 50 rows, so the second one skips 50. Its rows are not there yet, and those of
    // the first page must be gone.
    expect([rows(), requests.at(-1)!.state.skip]).toEqual([[], 50]);
    answer(120, 'c');
    // The failure comes after a good answer for the same page, so its row stays next to the error.
    // Retrying sends rows through the same request.
    requests.at(-1)!.pages.next({ status: 'FAILED', retry: () => answer(119, 'd') });
    TestBed.tick();
    expect([rows(), texts('mv-load-error p')]).toEqual([['Ticket c'], ['The list could not be loaded.']]);
    click('mv-load-error button');
    expect([rows(), texts('mv-load-error')]).toEqual([['Ticket d'], []]);

    // Wrapped in a new function, because setting the same one again would be no change of the
    // input. A new source empties the table until it answers.
    fixture.componentRef.setInput('rows', (state: GridState) => load(state));
    TestBed.tick();
    expect(rows()).toEqual([]);
  });

  it('draws the rows in view first, then all, and keeps them when their values change', async () => {
    const ids = Array.from({ length: 50 }, (_, i) => `${i}`);
    answer(50, ...ids);
    // Right after the answer only a part of the 50 rows is drawn.
    expect(rows().length).toBeLessThan(50);
    await vi.waitFor(() => expect(rows()).toHaveLength(50));
    // The same ids in new objects: the rows must all stay, and not be drawn in steps again.
    answer(50, ...ids);
    expect(rows()).toHaveLength(50);
  });

  it('sorts from the first page on, and leaves a page that is gone', () => {
    answer(120, 'a');
    click('[aria-label="Page 3"]');
    // With a total of 120 the third page still exists, so an answer without rows is not yet an
    // empty list.
    answer(120); // until the next rows are read
    expect([requests.at(-1)!.state.skip, texts('mv-empty-state')]).toEqual([100, []]);
    // With 100 rows there are only two pages. The table leaves the third, which skipped 100, for
    // the last one, which skips 50.
    answer(100);
    expect(requests.at(-1)!.state.skip).toBe(50);
    click('th button');
    expect(requests.at(-1)!.state).toEqual({ skip: 0, take: 50, sort: [{ field: 'name', dir: 'asc' }] });
  });

  it('says that rows still load, and moves none from under the pointer or the focus', () => {
    // Sends the given ids as the whole list. If more is awaited, a loading state follows, which
    // must not remove the rows already shown.
    const show = (awaits: 'ROWS' | 'ORDER' | undefined, ...ids: string[]) => {
      requests.at(-1)!.pages.next({ status: 'READY', total: ids.length, rows: ids.map((id) => ({ id })), awaits });
      if (awaits) requests.at(-1)!.pages.next({ status: 'LOADING' });
      TestBed.tick();
    };
    const bones = () => element.querySelectorAll('.bones tr').length;
    fixture.componentInstance.open.subscribe(() => {});
    show('ROWS');
    // Without any rows eight placeholder rows are drawn and no empty state; below, with two rows
    // there, it is three.
    expect([bones(), texts('mv-empty-state')]).toEqual([8, []]);
    show('ROWS', 'b', 'c');
    expect([bones(), rows(), texts('mv-table-pager .loading')]).toEqual([3, ['Ticket b', 'Ticket c'], ['Still loading…']]);

    element.querySelector<HTMLElement>('tbody tr')!.focus();
    // The new row would push the others down. While a row has the focus, the table ends its
    // loading signs but holds the new row back.
    show(undefined, 'a', 'b', 'c');
    expect([bones(), rows(), texts('mv-table-pager .loading')]).toEqual([0, ['Ticket b', 'Ticket c'], []]);
    // Once the focus is gone, the held rows appear.
    (document.activeElement as HTMLElement).blur();
    TestBed.tick();
    expect(rows()).toEqual(['Ticket a', 'Ticket b', 'Ticket c']);
    // Nothing is awaited any more, so now the list counts as empty.
    show(undefined);
    expect(texts('mv-empty-state')).toHaveLength(1);
  });

  it('names the rows that open, and says how they do', () => {
    fixture.componentInstance.open.subscribe(() => {});
    answer(1, 'a');
    const row = element.querySelector('tbody tr')!;
    // The description is found through the id that the row refers to, as a screen reader would
    // find it.
    expect([row.ariaLabel, texts(`#${row.getAttribute('aria-describedby')}`)]).toEqual(['Ticket a', ['Enter opens it']]);
  });

  it('marks the row that takes the place of a removed one for its focus, until another page opens', () => {
    fixture.componentInstance.open.subscribe(() => {});
    const home = () => texts('[mvFocusHome] .title');
    answer(120, 'a', 'b', 'c');
    // The focus is on the second row, b. When b goes, c moves into its place and is marked; when c
    // goes too, the mark falls back to a, the last row left.
    element.querySelectorAll<HTMLElement>('tbody tr')[1]!.focus();
    answer(120, 'a', 'c');
    expect(home()).toEqual(['Ticket c']);
    answer(120, 'a');
    expect(home()).toEqual(['Ticket a']);
    click('[aria-label="Next page"]');
    answer(120, 'd');
    expect(home()).toEqual([]);
  });

  it('has nothing to select while no row matches', () => {
    answer(0);
    // Clicked while the total is 0. The click must not count later, when rows arrive.
    click('thead mat-checkbox input');
    answer(2, 'a', 'b');
    const all = element.querySelector<HTMLInputElement>('thead mat-checkbox input')!;
    expect([all.checked, all.disabled]).toEqual([false, false]);
  });

  it('selects all rows of all pages but some, until the filter changes, and keeps the filter until it is cleared', async () => {
    answer(120, 'a', 'b');
    click('thead mat-checkbox input');
    // Selecting all covers the total of 120, not just the two rows drawn.
    expect(texts('.toolbar strong')).toEqual(['120 selected']);
    click('[aria-label="Next page"]');
    answer(120, 'c', 'd');
    click('tbody mat-checkbox input');
    expect(texts('.toolbar strong')).toEqual(['119 selected']);
    // Kept as everything except some ids, as most of the rows were never loaded.
    expect(selection).toEqual({ mode: 'ALL_BUT', ids: ['c'] });
    // Only c is left, which is the one row excluded. Nothing remains selected, so the selection
    // turns into an empty list of picked rows.
    answer(1, 'c');
    expect(selection).toEqual({ mode: 'PICKED', ids: [] });

    const filter = element.querySelector<HTMLInputElement>('mv-text-filter input')!;
    filter.value = 'd';
    // Setting the value from code raises no event, so the input event is sent by hand.
    filter.dispatchEvent(new Event('input'));
    answer(1, 'd');
    const byName = { logic: 'and', filters: [{ field: 'name', operator: 'contains', value: 'd' }] };
    expect([requests.at(-1)!.state, selection.ids, texts('.toolbar strong')]).toEqual([
      { skip: 0, take: 50, sort: [], filter: byName },
      [],
      ['Nothing selected'],
    ]);

    const imported = new Subject<void>();
    fixture.componentRef.setInput('imported', imported);
    click('thead mat-checkbox input');
    // An import may change which rows there are, and the selection is dropped with it.
    imported.next();
    TestBed.tick();
    expect(texts('.toolbar strong')).toEqual(['Nothing selected']);

    click('thead mat-checkbox input');
    answer(120, 'd');
    click('[aria-label="Next page"]');
    answer(120, 'e');
    // Moving to another page keeps the selection of all.
    expect(texts('.toolbar strong')).toEqual(['120 selected']);
    click('[aria-label="Previous page"]');
    answer(1, 'd');

    // Somebody looks at another page, and comes back.
    fixture.destroy();
    // The new component runs in the same test bed, so services from before are still there. The
    // filter survives with them, and the table starts at the first page.
    await open();
    expect(requests.at(-1)!.state).toEqual({ skip: 0, take: 50, sort: [], filter: byName });
    answer(1, 'd');
    // The button in the pager clears the filter, both in the request and in the field.
    click('mv-table-pager button');
    expect([requests.at(-1)!.state, element.querySelector<HTMLInputElement>('mv-text-filter input')!.value]).toEqual([firstPage, '']);
  });
});
