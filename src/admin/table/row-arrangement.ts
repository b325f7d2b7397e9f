import { moveItemInArray } from '@angular/cdk/drag-drop';
import { computed, signal, type Signal } from '@angular/core';
import type { AdminTable, RowOrder } from './admin-table';

/** Saves the new positions, and returns whether that worked. */
export type SaveOrder<Row> = (changes: readonly RowOrder<Row>[]) => Promise<boolean>;

/** Shows rows in the order that the user has given them, until the backend has it or refuses it. */
export class RowArrangement<Row> {
  /** The ids of the rows in the new order. */
  private readonly wanted = signal<readonly string[] | undefined>(undefined);
  private readonly saving = signal(false);
  readonly isSaving = this.saving.asReadonly();

  readonly rows: Signal<readonly Row[]> = computed(() => {
    const [stored, wanted] = [this.stored(), this.wanted()];
    if (!wanted) return stored;
    const byId = new Map(stored.map((row) => [this.table().rowId(row), row]));
    const left = wanted.flatMap((id) => byId.get(id) ?? []);
    // The new order says nothing about rows that have come meanwhile.
    return left.length === stored.length ? left : stored;
  });

  constructor(
    private readonly table: () => Pick<AdminTable<Row>, 'rowId' | 'orderOf'>,
    private readonly stored: () => readonly Row[],
    private readonly save: SaveOrder<Row>,
  ) {}

  /** Moves made during a save are saved together after it. */
  async move(from: number, to: number): Promise<void> {
    const ids = this.rows().map(this.table().rowId);
    moveItemInArray(ids, from, to);
    this.wanted.set(ids);
    if (this.saving()) return;
    this.saving.set(true);
    try {
      let saved: unknown;
      do saved = this.wanted();
      while ((await this.save(this.changes())) && saved !== this.wanted());
    } finally {
      this.wanted.set(undefined);
      this.saving.set(false);
    }
  }

  private changes(): readonly RowOrder<Row>[] {
    return this.rows()
      .map((row, order) => ({ row, order }))
      .filter(({ row, order }) => this.table().orderOf?.(row) !== order);
  }
}
