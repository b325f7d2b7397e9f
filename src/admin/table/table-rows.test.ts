/*
 * Subscribes to the two sources of table rows and checks the sequence of pages that each gives.
 * For inMemory, the tests emit lists and see how sorting, filtering, labels and rows that still
 * load respond. For fromServer, a test holds one Subject per request, so it decides when the
 * backend answers and can count the reads. Pages arrive synchronously, but the read after a page
 * has shrunk waits for a microtask.
 */
import { Locale } from '@core/locale/locale.api';
import { TranslatedText } from '@core/locale/translated-text.api';
import { StatusArray } from '@core/store/status-array';
import type { GridPage } from '@repositories/grid/grid-page';
import { firstPage, type GridCondition, type GridState } from '@repositories/grid/grid-state.api';
import { BehaviorSubject, of, Subject } from 'rxjs';
import type { AdminTable, TablePage, TableRows } from './admin-table';
import { fromServer, inMemory } from './table-rows';

interface Session {
  readonly name: TranslatedText;
  readonly start: Date;
}

const columns: AdminTable<Session>['columns'] = [
  { id: 'name', title: 'Name', width: 200, isPerLocale: true, value: ({ name }) => name },
  {
    id: 'day',
    title: 'Day',
    width: 100,
    value: ({ start }) => start,
    filter: { kind: 'LABEL', label: ({ start }) => `May ${start.getUTCDate()}` },
  },
];
/**
 * The Z makes the times UTC, to match getUTCDate in the label; otherwise the day could change with
 * the time zone of the machine.
 */
const session = (start: string, EN_US: string, DE_DE = ''): Session => ({
  name: TranslatedText.fromJson({ EN_US, DE_DE }).trim(),
  start: new Date(`2026-05-${start}Z`),
});

/** The pages that a table has got for a state, oldest first. */
function pagesOf<Row>(rows: TableRows<Row>, state: Partial<GridState> = {}, locales?: readonly Locale[]): TablePage<Row>[] {
  // The subscription stays open, so the returned array goes on growing when a test emits again.
  const pages: TablePage<Row>[] = [];
  rows({ ...firstPage, ...state }, locales).subscribe((page) => pages.push(page));
  return pages;
}

it('sorts a column per language by its texts, and offers the days of all rows', () => {
  const sessions = [session('13T09:00', 'Cargo', 'Fracht'), session('12T10:00', 'Bread', 'Brot'), session('12T09:00', 'Opening')];
  const all = new BehaviorSubject<readonly Session[]>(sessions);
  const day: GridCondition = { field: 'day', operator: 'eq', value: 'May 12' };
  const state: Partial<GridState> = { sort: [{ field: 'name:DE_DE', dir: 'asc' }], filter: { logic: 'and', filters: [day] } };
  const pages = pagesOf(inMemory(all, { columns }), state);
  // The row without a German text sorts before Brot. May 13 is among the labels although the
  // filter drops its row, because they are taken from all rows.
  expect(pages.at(-1)).toEqual({
    status: 'READY',
    rows: [sessions[2], sessions[1]],
    total: 2,
    labels: new Map([['day', ['May 12', 'May 13']]]),
  });

  // Another time on the chosen day is still that day.
  const moved = session('12T09:15', 'Opening');
  all.next([moved]);
  expect(pages.at(-1)).toMatchObject({ rows: [moved], total: 1 });
});

it.each([
  ['what its readers get, in the column of the main language', [Locale.DE_DE, Locale.EN_US], ['Boats', 'Fracht', 'Opening']],
  ['its own texts alone, in that of another language', [Locale.EN_US, Locale.DE_DE], ['Fracht']],
])('sorts and searches by %s', (_, locales, found) => {
  // With German as the first language, Boats and Opening count with their English texts and pass
  // isnotempty; with English first, they are empty in the German column and only Fracht is left.
  const all = of([session('12T09:00', 'Opening'), session('13T09:00', 'Cargo', 'Fracht'), session('14T09:00', 'Boats')]);
  const filter: GridState['filter'] = { logic: 'and', filters: [{ field: 'name:DE_DE', operator: 'isnotempty', value: null }] };
  const [page] = pagesOf(inMemory(all, { columns }), { sort: [{ field: 'name:DE_DE', dir: 'asc' }], filter }, locales).slice(-1);
  const names = page?.status === 'READY' ? page.rows.map(({ name }) => name.forReader(Locale.DE_DE, locales)) : [];
  expect(names).toEqual(found);
});

it('compares what takes place with times: by its start, and in a range also by its end', () => {
  const at = (start: number, end: number) => ({ start: new Date(start), end: new Date(end) });
  // There is no period for open, so it has neither a start nor an end to compare, and no condition
  // below finds it.
  const rows = { early: at(10, 12), late: at(11, 13), open: undefined };
  type Row = keyof typeof rows;
  const time: AdminTable<Row>['columns'][number] = {
    ...{ id: 'time', title: 'Time', width: 100, value: (row) => rows[row]?.start },
    filter: { kind: 'PERIOD', period: (row) => rows[row], label: () => '' },
  };
  const table = inMemory(of(Object.keys(rows) as Row[]), { columns: [time] });
  const found = (...filters: GridCondition[]) => pagesOf(table, { filter: { logic: 'and', filters } }).at(-1);
  const [from, until]: GridCondition[] = [
    { field: 'time', operator: 'gte', value: 10 },
    { field: 'time:end', operator: 'lte', value: 12 },
  ];
  expect(found({ field: 'time', operator: 'lte', value: 10 })).toMatchObject({ rows: ['early'] });
  expect(found(from!)).toMatchObject({ rows: ['early', 'late'] });
  // The start of late is in the range, but its end of 13 is past 12, and time:end compares the
  // end.
  expect(found(from!, until!)).toMatchObject({ rows: ['early'] });
});

it('shows what has come of a list that still loads, and what is left of one that has failed', () => {
  const list = new BehaviorSubject(new StatusArray<Session>([], 'INITIAL'));
  const retry = vi.fn();
  const pages = pagesOf(inMemory(list, { columns }, retry));
  // One LOADING comes from startWith and one from the empty list, hence the set.
  expect(new Set(pages.map((it) => it.status))).toEqual(new Set(['LOADING']));

  const statuses = (status: 'PARTIAL' | 'ERROR', sessions: readonly Session[]) => {
    // Emptied in place, because the open subscription pushes into this very array.
    pages.length = 0;
    list.next(new StatusArray(sessions, status));
    return pages.map((it) => it.status);
  };
  expect(statuses('PARTIAL', [session('12T09:00', 'Opening')])).toEqual(['READY', 'LOADING']);
  expect(statuses('ERROR', [session('12T09:00', 'Opening')])).toEqual(['READY', 'FAILED']);
  expect(statuses('ERROR', [])).toEqual(['FAILED']);
  expect(pages).toEqual([{ status: 'FAILED', retry }]);
});

it('keeps the rows of a page in place until all are there, with what they are sorted and filtered by', () => {
  interface Product {
    readonly id: string;
    /**
     * Undefined while it is not known yet, which isKnown of the column tells from false.
     */
    readonly isPublished?: boolean;
  }
  const table: Pick<AdminTable<Product>, 'rowId' | 'columns' | 'order'> = {
    rowId: ({ id }) => id,
    columns: [
      { id: 'id', title: 'Id', width: 100, value: ({ id }) => id },
      { id: 'isPublished', title: 'Published', width: 100, value: (it) => it.isPublished, isKnown: (it) => it.isPublished !== undefined },
    ],
    order: [{ field: 'isPublished', dir: 'asc' }],
  };
  const list = new BehaviorSubject(new StatusArray<Product>([], 'INITIAL'));
  const rows = inMemory(list, table);
  const published: GridCondition = { field: 'isPublished', operator: 'eq', value: true };
  const second = pagesOf(rows, { skip: 1, take: 2 });
  const filtered = pagesOf(rows, { filter: { logic: 'and', filters: [published] } });
  // What the last READY page awaits and shows, beside the status that came last of all.
  const last = (pages: readonly TablePage<Product>[]) => {
    const page = pages.flatMap((it) => (it.status === 'READY' ? it : [])).at(-1);
    return [page?.awaits, page?.rows.map(({ id }) => id).join(''), pages.at(-1)!.status];
  };

  const [a, b, c] = ['a', 'b', 'c'].map((id) => ({ id, isPublished: true }));
  list.next(new StatusArray([a!, b!, c!], 'PARTIAL'));
  expect([last(second), last(filtered)]).toEqual([
    ['ROWS', 'bc', 'LOADING'],
    ['ROWS', 'abc', 'LOADING'],
  ]);
  // The unfiltered page has all its rows but not their order, so b and c stay in place. The
  // filtered one cannot tell yet whether d and e belong to it, so it still awaits rows.
  list.next(new StatusArray([{ id: 'd' }, { id: 'e' }, a!, b!, c!], 'COMPLETE'));
  expect([last(second), last(filtered)]).toEqual([
    ['ORDER', 'bc', 'LOADING'],
    ['ROWS', 'abc', 'LOADING'],
  ]);
  // Now everything is known: false sorts before true, so the order is e, d, a, b, c, and skipping
  // one and taking two gives d and a.
  list.next(new StatusArray([{ id: 'd', isPublished: true }, { id: 'e', isPublished: false }, a!, b!, c!], 'COMPLETE'));
  expect([last(second), last(filtered)]).toEqual([
    [undefined, 'da', 'READY'],
    [undefined, 'dabc', 'READY'],
  ]);
  const whole = list.value.array;
  // The page was complete before, so its rows are not held in place: f, still unknown, sorts
  // first, which moves e and d onto the page.
  list.next(new StatusArray([...whole, { id: 'f' }], 'COMPLETE'));
  expect(last(second)).toEqual(['ORDER', 'ed', 'LOADING']);
  list.next(new StatusArray([...whole, { id: 'f', isPublished: true }], 'COMPLETE'));
  expect(last(second)).toEqual([undefined, 'da', 'READY']);
});

it('loads a failed page of the backend again', () => {
  const answers: Subject<GridPage<string> | undefined>[] = [];
  // push returns the new length, so each load hands out the Subject it has just added, and
  // answers[1] belongs to the second read.
  const pages = pagesOf(fromServer<string>(() => answers[answers.push(new Subject()) - 1]!));
  answers[0]!.next(undefined);
  const failed = pages.at(-1)!;
  expect(failed.status).toBe('FAILED');
  if (failed.status === 'FAILED') failed.retry();
  expect(pages.at(-1)).toEqual({ status: 'LOADING' });
  answers[1]!.next({ rows: ['a'], total: 51 });
  expect(pages.at(-1)).toEqual({ status: 'READY', rows: ['a'], total: 51 });
});

it('reads a page of the backend again when most of its rows were deleted, and more are left', async () => {
  const answers: Subject<GridPage<string>>[] = [];
  const pages = pagesOf(
    fromServer<string>(() => answers[answers.push(new Subject()) - 1]!),
    { take: 4 },
  );
  const first = answers[0]!;
  first.next({ rows: ['a', 'b', 'c', 'd'], total: 6 });
  first.next({ rows: ['c', 'd'], total: 4 });
  // Two of four rows are still half, so no read is queued; one would have run by the end of this
  // await.
  await Promise.resolve();
  expect(answers).toHaveLength(1);
  // One row is less than half of four, and a total of 3 says that there are more.
  first.next({ rows: ['d'], total: 3 });
  await Promise.resolve();
  expect(pages.at(-1)).toEqual({ status: 'LOADING' });
  // One that is short from the start is not read for ever.
  answers[1]!.next({ rows: ['d'], total: 3 });
  // Only a page that had enough rows before is read again; this one never had, so repeating it
  // starts no third read.
  answers[1]!.next({ rows: ['d'], total: 3 });
  await Promise.resolve();
  expect(answers).toHaveLength(2);
});
