/*
 * Checks `applyGridState` on a few rows in memory: filters by operator, nested groups, sorting and
 * paging. Most cases go through `idsFor`, which joins the ids of the resulting rows, so one short
 * string shows both which rows were found and their order.
 */
import { applyGridState, type GridValue } from './grid-evaluator';
import type { GridCondition, GridFilter, GridOperator, GridState } from './grid-state.api';

type Row = Readonly<Record<string, GridValue>>;

/**
 * The gaps matter: `b` has no `isOn`, and `d` has no `seats`, `start` or `tags`, while the tags of
 * `c` are an empty list.
 */
const rows: readonly Row[] = [
  { id: 'a', name: 'Zoë Straße', seats: 10, isOn: true, start: new Date('2026-05-12T09:00Z'), tags: ['Cargo', 'Rail'] },
  { id: 'b', name: 'anton', seats: 9, start: new Date('2026-05-12T10:00Z'), tags: ['Rail'] },
  { id: 'c', name: 'Room 10', seats: 100, isOn: false, start: new Date('2026-05-13T09:00Z'), tags: [] },
  { id: 'd', name: 'Room 9', isOn: true },
];

function idsFor({ skip = 0, take = 50, sort = [], filter }: Partial<GridState>): string {
  return applyGridState(rows, { skip, take, sort, filter }, (row, field) => row[field])
    .rows.map(({ id }) => id)
    .join('');
}

// A missing flag counts as off, so `isOn eq false` finds `b` as well as `c`. A missing number has
// no order, so `seats lte 9` leaves out `d`. Negated operators turn the whole result round: `tags
// doesnotcontain cargo` drops `a` although its other tag does not match, and keeps rows without
// tags.
it.each<[string, GridOperator, GridCondition['value'], string]>([
  ['name', 'eq', 'zoe strasse', 'a'],
  ['name', 'neq', 'Anton', 'acd'],
  ['name', 'contains', 'ROOM', 'cd'],
  ['name', 'doesnotcontain', 'room', 'ab'],
  ['name', 'startswith', 'zoe', 'a'],
  ['name', 'endswith', '9', 'd'],
  ['seats', 'eq', 10, 'a'],
  ['seats', 'gt', 9, 'ac'],
  ['seats', 'gte', 10, 'ac'],
  ['seats', 'lt', 100, 'ab'],
  ['seats', 'lte', 9, 'b'],
  ['seats', 'isempty', null, 'd'],
  ['seats', 'isnotempty', null, 'abc'],
  ['isOn', 'eq', true, 'ad'],
  ['isOn', 'eq', false, 'bc'],
  ['start', 'gt', Date.parse('2026-05-12T09:00Z'), 'bc'],
  ['tags', 'contains', 'rail', 'ab'],
  ['tags', 'doesnotcontain', 'cargo', 'bcd'],
  ['tags', 'isempty', null, 'cd'],
])('finds by %s %s %s', (field, operator, value, found) => {
  expect(idsFor({ filter: { logic: 'and', filters: [{ field, operator, value }] } })).toBe(found);
});

it('joins conditions in groups', () => {
  const room: GridCondition = { field: 'name', operator: 'startswith', value: 'room' };
  const isOn: GridCondition = { field: 'isOn', operator: 'eq', value: true };
  const group = (logic: GridFilter['logic'], ...filters: GridFilter['filters']): GridFilter => ({ logic, filters });
  expect(idsFor({ filter: group('and', room, isOn) })).toBe('d');
  expect(idsFor({ filter: group('or', room, group('and', isOn)) })).toBe('acd');
  // A group without conditions follows `every` and `some` on an empty list: "and" lets all rows
  // through, "or" none.
  expect(idsFor({ filter: group('and') })).toBe('abcd');
  expect(idsFor({ filter: group('or') })).toBe('');
});

// Missing values sort below others: `d` is last by `seats` descending, and `b` comes before the
// false of `c` by `isOn`. Numbers within names compare as numbers, so "Room 9" precedes "Room 10".
it.each([
  ['name', 'asc', 'bdca'],
  ['seats', 'desc', 'cabd'],
  ['isOn', 'asc', 'bcad'],
  ['start', 'desc', 'cbad'],
] as const)('sorts by %s %s', (field, dir, order) => {
  expect(idsFor({ sort: [{ field, dir }] })).toBe(order);
});

// Without `c`, four rows are left, which sort to b1, b2, a1, a2. Skipping one and taking two gives
// b2 and a1, while `total` still counts all four.
it('keeps the order of rows that are equal in all sorted columns, and cuts the page last', () => {
  const few = ['b1', 'a1', 'b2', 'a2', 'c'].map((id) => ({ id, letter: id[0] }));
  const state: GridState = {
    skip: 1,
    take: 2,
    sort: [{ field: 'letter', dir: 'desc' }],
    filter: { logic: 'and', filters: [{ field: 'letter', operator: 'neq', value: 'c' }] },
  };
  const { rows, total } = applyGridState(few, state, (row) => row.letter);
  expect([rows.map(({ id }) => id), total]).toEqual([['b2', 'a1'], 4]);
});
