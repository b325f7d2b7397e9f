import { moveItemInArray } from '@angular/cdk/drag-drop';
import { ApplicationRef, computed, inject, InjectionToken, linkedSignal, type Signal, signal } from '@angular/core';
import { DeviceDetectService } from '@core/config/device-detect.service';
import { isSame } from '@core/forms/merge';
import type { Locale } from '@core/locale/locale.api';
import { LocaleFlagService } from '@core/locale/locale-flag.service';
import { AccountStorageService } from '@core/session/account-storage.service';
import { type GridFilter, type GridState, PAGE_SIZE } from '@repositories/grid/grid-state.api';
import {
  type ColumnDef,
  columnFilteringFeature,
  type ColumnFiltersState,
  columnOrderingFeature,
  columnResizingFeature,
  columnSizingFeature,
  columnVisibilityFeature,
  functionalUpdate,
  injectTable,
  rowSortingFeature,
  type SortingState,
  tableFeatures,
  type Updater,
} from '@tanstack/angular-table';
import { adminAgencyId } from '../frame/admin-agency';
import { adminOrgId } from '../frame/admin-org-id';
import type { AdminTable, ColumnCondition } from './admin-table';
import { drawnColumns } from './table-columns';
import { defaultLayout, fittingLayout, isDefaultLayout, type StoredLayout, type TableLayout } from './table-layout';

const features = tableFeatures({
  columnFilteringFeature,
  columnOrderingFeature,
  columnResizingFeature,
  columnSizingFeature,
  columnVisibilityFeature,
  rowSortingFeature,
});

/** The rows come in pages, sorted and filtered, so TanStack Table gets none. */
const noRows: object[] = [];

/** Which rows the user asks for. */
interface Query {
  readonly pageIndex: number;
  readonly sorting: SortingState;
  readonly columnFilters: ColumnFiltersState;
}
const firstQuery: Query = { pageIndex: 0, sorting: [], columnFilters: [] };

/** Those of all tables, by event or agency, until the page is loaded anew. */
const QUERIES = new InjectionToken('queries of tables', { providedIn: 'root', factory: () => new Map<string, Query>() });

/** The columns that the user has arranged since the page was loaded. Tables on the screen that share a key follow each other. */
const LAYOUTS = new InjectionToken('arranged columns of tables', {
  providedIn: 'root',
  factory: () => signal<Readonly<Record<string, StoredLayout>>>({}),
});

/** What the user has done to a table: its columns, stored on the device, and which rows it shows. Needs an injection context. */
export class TableState<Row> {
  private readonly flags = inject(LocaleFlagService);
  private readonly storage = inject(AccountStorageService);
  readonly isPhone = inject(DeviceDetectService).isPhone;
  private readonly application = inject(ApplicationRef);
  private readonly queries = inject(QUERIES);
  private readonly layouts = inject(LAYOUTS);
  private readonly owner = adminAgencyId() || adminOrgId();

  readonly languages = computed(() => this.locales(), { equal: (a, b) => a.join() === b.join() });
  readonly columns = computed(() => drawnColumns(this.table(), this.languages(), (locale) => this.flags.getFlagOrCode(locale)));
  private readonly byId = computed(() => new Map(this.columns().map((column) => [column.id, column])));
  private readonly definitions = computed(() =>
    this.columns().map(({ id, isSortable }): ColumnDef<typeof features, object> => ({
      id,
      accessorFn: () => undefined, // without one, TanStack Table does not sort by the column
      enableSorting: isSortable !== false && !this.table().orderOf,
      sortDescFirst: false,
      minSize: 60,
      maxSize: 1200,
    })),
  );

  private readonly storageKey = computed(() => `Mivora-table-${this.table().key}` as const);
  private readonly defaults = computed(() => defaultLayout(this.columns(), this.isPhone));
  private readonly stored = computed(() => this.layouts()[this.storageKey()] ?? this.storage.get<StoredLayout>(this.storageKey()));
  private readonly layout = computed(() => fittingLayout(this.stored(), this.languages(), this.defaults()));
  readonly isRearranged = computed(() => !isDefaultLayout(this.layout(), this.defaults()));

  /** A table in a fixed order always shows all rows, also beside a filtered one with the same key. */
  private readonly queryKey = computed(() => [this.owner, this.table().key, this.table().orderOf ? 'ORDERED' : ''].join(' '));
  private readonly asked = linkedSignal(() => this.queries.get(this.queryKey()) ?? firstQuery);
  /** Without the columns that the table has no more. */
  private readonly query = computed((): Query => {
    const [{ pageIndex, sorting, columnFilters }, columns] = [this.asked(), this.byId()];
    return {
      pageIndex,
      sorting: sorting.filter(({ id }) => columns.has(id)),
      columnFilters: columnFilters.filter(({ id }) => columns.has(id)),
    };
  });

  private readonly grid = injectTable(() => ({
    features,
    columns: this.definitions(),
    data: noRows,
    state: { ...this.layout(), sorting: this.query().sorting, columnFilters: this.query().columnFilters },
    columnResizeMode: 'onChange' as const,
    manualFiltering: true,
    manualSorting: true,
    enableMultiSort: false,
    onColumnOrderChange: (next: Updater<string[]>) => this.arrange('columnOrder', next),
    onColumnSizingChange: (next: Updater<Record<string, number>>) => this.arrange('columnSizing', next),
    onColumnVisibilityChange: (next: Updater<Record<string, boolean>>) => this.arrange('columnVisibility', next),
    onSortingChange: (next: Updater<SortingState>) => this.askFor('sorting', next),
    onColumnFiltersChange: (next: Updater<ColumnFiltersState>) => this.askFor('columnFilters', next),
  }));

  /** All columns, in the order of the screen. */
  readonly arranged = computed(() => this.grid.getAllLeafColumns().flatMap(({ id }) => this.byId().get(id) ?? []));
  /** A phone begins with the name of the row, as it has no space for more. */
  readonly shown = computed(() => {
    const shown = this.grid.getVisibleLeafColumns().flatMap(({ id }) => this.byId().get(id) ?? []);
    return this.isPhone ? shown.sort((a, b) => Number(!!b.isTitle) - Number(!!a.isTitle)) : shown;
  });
  /** The title of the rows takes the free space, until the user sets a width. */
  readonly stretched = computed(() => {
    const [{ columnSizing }, defaults] = [this.layout(), this.defaults().columnSizing];
    const isSized = Object.entries(defaults).some(([id, width]) => columnSizing[id] !== width);
    return isSized ? undefined : this.shown().find(({ isTitle }) => isTitle);
  });
  readonly pageIndex = computed(() => this.query().pageIndex);

  private readonly conditions = computed(() => this.query().columnFilters);
  readonly filter = computed<GridFilter | undefined>(
    () => {
      const filters = this.conditions().map(({ value }) => value as ColumnCondition);
      return filters.length ? { logic: 'and', filters } : undefined;
    },
    { equal: isSame },
  );
  readonly gridState = computed<GridState>(
    () => {
      const { isPaged, orderOf, pageSize = PAGE_SIZE } = this.table();
      if (orderOf || isPaged === false) return { skip: 0, take: Number.MAX_SAFE_INTEGER, sort: [] };
      const [{ pageIndex, sorting }, filter] = [this.query(), this.filter()];
      return {
        skip: pageIndex * pageSize,
        take: pageSize,
        sort: sorting.map(({ id, desc }) => ({ field: id, dir: desc ? 'desc' : 'asc' })),
        ...(filter && { filter }),
      };
    },
    { equal: isSame },
  );

  constructor(
    private readonly table: Signal<AdminTable<Row>>,
    private readonly locales: Signal<readonly Locale[]>,
  ) {}

  /** A column, to read and change its state. */
  column(id: string) {
    return this.grid.getColumn(id)!;
  }

  condition(id: string): ColumnCondition | undefined {
    return this.column(id).getFilterValue() as ColumnCondition | undefined;
  }

  openPage(pageIndex: number): void {
    this.ask({ ...this.query(), pageIndex });
  }

  /** The first page of all rows. */
  showAll(): void {
    this.ask(firstQuery);
  }

  clearFilters(): void {
    this.grid.setColumnFilters([]);
  }

  /** Gives the stretched column the width that it has on the screen, before any is changed: so its edge does not jump. */
  holdWidth(width: number): void {
    const stretched = this.stretched();
    if (!stretched) return;
    this.widen(stretched.id, width - this.column(stretched.id).getSize());
    this.application.tick(); // or TanStack Table would not know the width yet
  }

  /** The edge of the column follows the pointer. */
  drag(id: string, event: Event): void {
    if (event.type === 'mousedown') event.preventDefault(); // or the browser marks text
    this.grid
      .getFlatHeaders()
      .find(({ column }) => column.id === id)
      ?.getResizeHandler()(event);
  }

  widen(id: string, pixels: number): void {
    const column = this.column(id);
    const { minSize = 0, maxSize = Infinity } = column.columnDef;
    this.grid.setColumnSizing((sizes) => ({ ...sizes, [id]: Math.min(Math.max(column.getSize() + pixels, minSize), maxSize) }));
  }

  /** Moves a column to another place among all, or among those that are shown. */
  move(from: number, to: number, among: readonly { readonly id: string }[]): void {
    const moved = among.map(({ id }) => id);
    moveItemInArray(moved, from, to);
    const isMoved = new Set(moved);
    this.grid.setColumnOrder((order) => order.map((id) => (isMoved.has(id) ? moved.shift()! : id)));
  }

  resetColumns(): void {
    this.store(this.defaults());
  }

  private arrange<K extends keyof TableLayout>(part: K, next: Updater<TableLayout[K]>): void {
    this.store({ ...this.layout(), [part]: functionalUpdate(next, this.layout()[part]) });
  }

  private store(layout: TableLayout): void {
    const stored = { locales: this.languages(), ...layout };
    this.storage.set(this.storageKey(), stored);
    this.layouts.update((all) => ({ ...all, [this.storageKey()]: stored }));
  }

  /** Other rows begin with their first page. */
  private askFor<K extends 'sorting' | 'columnFilters'>(part: K, next: Updater<Query[K]>): void {
    this.ask({ ...this.query(), pageIndex: 0, [part]: functionalUpdate(next, this.query()[part]) });
  }

  private ask(query: Query): void {
    this.asked.set(query);
    this.queries.set(this.queryKey(), query);
  }
}
