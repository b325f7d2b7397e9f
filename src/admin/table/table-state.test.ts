/*
 * Opens several TableState objects for tables with one key and checks what they share: the
 * arrangement of columns passes between them, while filters stay apart when one table has a fixed
 * order.
 */
import { EnvironmentInjector, runInInjectionContext, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideScreen } from '@navigation/screens/inject-screen.testing';
import { newsScreens } from '@navigation/screens/news-lib-route.service';
import type { AdminTable, ColumnCondition } from './admin-table';
import { TableState } from './table-state';

interface Page {
  readonly id: string;
}

const column = (id: string) => ({ id, title: id, width: 100, value: () => id });
const table: AdminTable<Page> = { key: 'ORG_PAGE_GRID', rowId: ({ id }) => id, columns: [column('title'), column('type')] };
const ordered: AdminTable<Page> = { ...table, orderOf: () => 0, columns: [column('order'), ...table.columns] };

describe('tables with the same key', () => {
  // Each call makes a separate state, but from the same injector, so they share the layouts and
  // queries kept in the root.
  const open = (its: AdminTable<Page>) =>
    runInInjectionContext(TestBed.inject(EnvironmentInjector), () => new TableState(signal(its), signal([])));
  const shown = (state: TableState<Page>) => state.shown().map(({ id }) => id);

  beforeEach(() => {
    localStorage.clear();
    TestBed.configureTestingModule({ providers: [provideScreen(newsScreens.list, { orgId: 'expo' })] });
  });

  it('have their columns in common, also those that one of them lacks', () => {
    const [first, second, other] = [open(ordered), open(ordered), open(table)];
    first.column('order').toggleVisibility(false);
    // This table has no order column, yet what it stores keeps that column hidden, as merging
    // retains stored columns that it lacks.
    other.column('type').toggleVisibility(false);
    const third = open(ordered);
    TestBed.tick();
    for (const state of [first, second, third]) expect([shown(state), state.isRearranged()]).toEqual([['title'], true]);
    // The defaults stored here lack order, so the other tables put it back before title, visible
    // again.
    other.resetColumns();
    TestBed.tick();
    expect([shown(second), second.isRearranged()]).toEqual([['order', 'title', 'type'], false]);
  });

  it('do not share a filter with one that has a fixed order, and so has none', () => {
    const condition: ColumnCondition = { field: 'title', operator: 'contains', value: 'a' };
    open(table).column('title').setFilterValue(condition);
    open(ordered).showAll();
    // New states read the remembered queries, where a fixed order has a key of its own, so showAll
    // left the filter alone.
    expect([open(ordered).filter(), open(table).filter()]).toEqual([undefined, { logic: 'and', filters: [condition] }]);
  });
});
