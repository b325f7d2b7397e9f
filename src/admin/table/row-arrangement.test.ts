/*
 * Tests how moved rows are shown and saved, against a fake backend that each test answers by hand.
 * Every call of `save` is recorded and stays pending until its `end` is called, so the state in
 * between can be checked.
 */
import { signal } from '@angular/core';
import type { RowOrder } from './admin-table';
import { RowArrangement } from './row-arrangement';

interface Room {
  readonly id: string;
  readonly order: number;
}

describe('rows that the user orders', () => {
  const table = () => ({ rowId: ({ id }: Room) => id, orderOf: ({ order }: Room) => order });
  /** Rooms with these orders, named a, b, c … */
  const rooms = (...orders: readonly number[]) => orders.map((order, i) => ({ id: 'abcde'[i]!, order }));
  const stored = signal<readonly Room[]>([]);
  let saves: { readonly changes: string; readonly end: (isSaved: boolean) => Promise<void> }[];
  let arrangement: RowArrangement<Room>;
  const shown = () =>
    arrangement
      .rows()
      .map(({ id }) => id)
      .join('');

  beforeEach(() => {
    saves = [];
    const save = (changes: readonly RowOrder<Room>[]) =>
      new Promise<boolean>((resolve) =>
        saves.push({
          changes: changes.map(({ row, order }) => row.id + order).join(' '),
          // Stores the new orders before it resolves, so that the rows already stand right when
          // the arrangement drops its own order. A refusal leaves them as they were.
          end: async (isSaved) => {
            const orders = new Map(changes.map(({ row, order }) => [row.id, order]));
            if (isSaved)
              stored.update((all) => all.map((it) => ({ ...it, order: orders.get(it.id) ?? it.order })).sort((a, b) => a.order - b.order));
            resolve(isSaved);
            // Gives the waiting `move` time to go on, so that its next save or its end has
            // happened when `end` returns.
            await Promise.resolve().then(() => undefined);
          },
        }),
      );
    arrangement = new RowArrangement(table, stored, save);
  });

  // Each row's order becomes its index, and only rows whose order differs are saved. With 0, 0, 0,
  // moving a behind b gives b a c: b keeps 0, a gets 1 and c gets 2.
  it.each([
    { orders: [0, 1, 2], from: 2, to: 0, changes: 'c0 a1 b2' },
    { orders: [0, 1, 2], from: 1, to: 2, changes: 'c1 b2' },
    { orders: [3, 4, 5], from: 2, to: 1, changes: 'a0 c1 b2' },
    { orders: [0, 0, 0], from: 0, to: 1, changes: 'a1 c2' },
  ])('with the orders $orders, moving $from to $to saves $changes', ({ orders, from, to, changes }) => {
    stored.set(rooms(...orders));
    void arrangement.move(from, to);
    expect(saves[0]!.changes).toBe(changes);
  });

  it('keep their new order while it is saved, together with what is moved meanwhile', async () => {
    stored.set(rooms(0, 1, 2));
    void arrangement.move(0, 1);
    // Starts from the shown b a c, not from the stored a b c, and waits for the pending save.
    void arrangement.move(1, 2);
    expect(shown()).toBe('bca');
    expect(saves).toHaveLength(1);
    await saves[0]!.end(true);
    // The first save stored b0 a1 c2, so for b c a only c and a still differ.
    expect(saves[1]!.changes).toBe('c1 a2');
    expect(shown()).toBe('bca');
    await saves[1]!.end(true);
    expect([shown(), arrangement.isSaving()]).toEqual(['bca', false]);
  });

  it('go back when the backend refuses', async () => {
    stored.set(rooms(0, 1, 2));
    void arrangement.move(0, 2);
    await saves[0]!.end(false);
    expect([shown(), arrangement.isSaving(), saves.length]).toEqual(['abc', false, 1]);
  });

  it('keep their new order when one of them goes, and show what is stored once others have come', () => {
    stored.set(rooms(0, 1, 2));
    void arrangement.move(0, 2);
    // The wanted order is b c a; without c, b a is left.
    stored.set(rooms(0, 1));
    expect(shown()).toBe('ba');
    // The wanted order does not know d, so it finds 3 of 4 rows and gives way to the stored one.
    stored.set(rooms(0, 1, 2, 3));
    expect(shown()).toBe('abcd');
  });
});
