import { searchText } from '@core/values/search-text';
import type { GridCondition, GridFilter, GridOperator, GridSort, GridState } from './grid-state.api';

// Shared by the tables that hold all their rows, and the sample backend.

/** What a row has in a column. */
export type GridValue = string | number | boolean | Date | readonly string[] | null | undefined;

export type GridValueOf<Row> = (row: Row, field: string) => GridValue;

/**
 * The rows on the page of a state, and how many match its filter. Rows that are equal in all sorted columns keep their order. `sortedBy`
 * is for columns whose filter compares something else, such as the key of a label.
 */
export function applyGridState<Row>(
  rows: readonly Row[],
  { skip, take, sort, filter }: GridState,
  valueOf: GridValueOf<Row>,
  sortedBy = valueOf,
): { readonly rows: readonly Row[]; readonly total: number } {
  const found = filter ? rows.filter(testOf(filter, valueOf)) : rows;
  return { rows: sortRows(found, sort, sortedBy).slice(skip, skip + take), total: found.length };
}

export function sortRows<Row>(rows: readonly Row[], sort: readonly GridSort[], valueOf: GridValueOf<Row>): readonly Row[] {
  if (!sort.length) return rows;
  const signs = sort.map(({ dir }) => (dir === 'asc' ? 1 : -1));
  const compare = (a: readonly Comparable[], b: readonly Comparable[]) => {
    for (let i = 0; i < signs.length; i++) {
      const order = compareValues(a[i]!, b[i]!);
      if (order) return signs[i]! * order;
    }
    return 0;
  };
  return rows
    .map((row) => ({ row, values: sort.map(({ field }) => comparable(valueOf(row, field))) }))
    .sort((a, b) => compare(a.values, b.values))
    .map(({ row }) => row);
}

type Comparable = string | number;

/** Ignores case and accents. False is less than true, and nothing is less than anything. */
function comparable(value: GridValue): Comparable {
  if (typeof value === 'number') return value;
  if (typeof value === 'boolean' || value instanceof Date) return Number(value);
  return searchText(typeof value === 'string' ? value : (value ?? []).join(', '));
}

/** "Room 9" is less than "Room 10". */
const collator = new Intl.Collator(undefined, { numeric: true });

function compareValues(a: Comparable, b: Comparable): number {
  return typeof a === 'number' && typeof b === 'number' ? a - b : collator.compare(String(a), String(b));
}

type Test<T> = (it: T) => boolean;

function testOf<Row>(filter: GridFilter | GridCondition, valueOf: GridValueOf<Row>): Test<Row> {
  if ('logic' in filter) {
    const tests = filter.filters.map((it) => testOf(it, valueOf));
    return filter.logic === 'and' ? (row) => tests.every((test) => test(row)) : (row) => tests.some((test) => test(row));
  }
  const test = valueTest(filter.operator, filter.value);
  return (row) => test(valueOf(row, filter.field));
}

function valueTest(operator: GridOperator, value: GridCondition['value']): Test<GridValue> {
  const wanted = comparable(value);
  const text = String(wanted);
  const some =
    (test: (text: string, held: Comparable) => boolean): Test<GridValue> =>
    (held) =>
      (isList(held) ? held : [held]).some((entry) => {
        // A record may lack a flag that is off.
        const it = comparable(typeof value === 'boolean' ? (entry ?? false) : entry);
        return test(String(it), it);
      });
  const someOrder = (test: Test<number>) => some((text, held) => !!text && test(compareValues(held, wanted)));

  switch (operator) {
    case 'eq':
      return some((it) => it === text);
    case 'contains':
      return some((it) => it.includes(text));
    case 'startswith':
      return some((it) => it.startsWith(text));
    case 'endswith':
      return some((it) => it.endsWith(text));
    case 'gt':
      return someOrder((order) => order > 0);
    case 'gte':
      return someOrder((order) => order >= 0);
    case 'lt':
      return someOrder((order) => order < 0);
    case 'lte':
      return someOrder((order) => order <= 0);
    case 'isempty':
      return (held) => comparable(held) === '';
    case 'neq':
      return not(valueTest('eq', value));
    case 'doesnotcontain':
      return not(valueTest('contains', value));
    case 'isnotempty':
      return not(valueTest('isempty', value));
  }
}

function isList(value: GridValue): value is readonly string[] {
  return Array.isArray(value);
}

function not<T>(test: Test<T>): Test<T> {
  return (it) => !test(it);
}
