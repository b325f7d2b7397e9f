import { CdkDrag, type CdkDragDrop, CdkDragHandle, CdkDragPreview, CdkDropList } from '@angular/cdk/drag-drop';
import { CdkScrollable } from '@angular/cdk/scrolling';
import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChildren,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { outputFromObservable, takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { MatButton } from '@angular/material/button';
import { MatCheckbox } from '@angular/material/checkbox';
import { MatIcon } from '@angular/material/icon';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import type { Locale } from '@core/locale/locale.api';
import { numberText } from '@core/locale/number-text';
import type { Outcome } from '@core/view-model/user-action';
import { countSelected, type GridSelection, isSelected, noSelection } from '@repositories/grid/grid-selection.api';
import { type GridFilter, PAGE_SIZE } from '@repositories/grid/grid-state.api';
import { ConnectOverlayDirective } from '@ui-kit/connect-overlay/connect-overlay.directive';
import { labelOf } from '@ui-kit/controls/label-of';
import { ErrorNotificationService } from '@ui-kit/error-notification/error-notification.service';
import { EmptyStateComponent } from '@ui-kit/list-states/empty-state.component';
import { LoadErrorComponent } from '@ui-kit/list-states/load-error.component';
import { EMPTY, NEVER, type Observable, scan, Subject, switchMap } from 'rxjs';
import { refusedChange } from '../card/refused-change';
import type { AdminTable, ReadyPage, RowOrder, TablePage, TableRows } from './admin-table';
import type { BulkChanges } from './bulk-changes';
import { BulkProgressComponent } from './bulk-progress.component';
import { drawnInSteps } from './drawn-in-steps';
import { ColumnFilterComponent } from './filters/column-filter.component';
import { MoveButtonsComponent } from './move-buttons.component';
import { PagerComponent } from './pager.component';
import { RowArrangement } from './row-arrangement';
import { TableCellDirective } from './table-cell.directive';
import { cellText, type DrawnColumn, isAwaited, isForeign, searchLocale } from './table-columns';
import { TableState } from './table-state';

export { TableCellDirective };

interface Reply<Row> {
  readonly request: object;
  readonly page: TablePage<Row>;
  /** The last rows for the same request. */
  readonly ready?: ReadyPage<Row>;
}

interface Stored<Row> {
  readonly rows: readonly Row[];
  /** They were shown before their order was known. */
  readonly isMovable: boolean;
}

interface DrawnRow<Row> {
  readonly id: string;
  readonly index: number;
  readonly row: Row;
  readonly title: string;
  /** For each shown column; undefined while it loads. */
  readonly cells: readonly (DrawnCell | undefined)[];
}

interface DrawnCell {
  readonly text: string;
  readonly hint: string | null;
}

/** The widths of the columns for ticks or grips, and for the button of a row. */
const START_WIDTH = 52;
const COMMANDS_WIDTH = 60;
const MOVES_WIDTH = 96;
const LEAST_TITLE_WIDTH = 180;
/** In place of 0, which browsers take for any width. */
const NO_COMMANDS_WIDTH = 1;

let count = 0;

const labels = {
  width: (column: string) => $localize`:@@org_admin.grid.width:Width of ${column}:column:`,
  foreign: $localize`:@@org_admin.grid.foreign:Missing in the main language`,
  select: (row: string) => $localize`:@@org_admin.grid.select:Select ${row}:row:`,
};

/**
 * The table of the console, as its declaration says. Its content is the toolbar, and the templates of cells:
 *
 *     <mv-admin-table [table]="table" [rows]="rows" (open)="edit($event)">
 *       <button matButton="outlined" (click)="add()">Add</button>
 *       <ng-template mvCell="commands" let-row let-label="label"><mv-delete-button [name]="label" (buttonClick)="remove(row)" /></ng-template>
 *     </mv-admin-table>
 */
@Component({
  selector: 'mv-admin-table',
  imports: [
    BulkProgressComponent,
    CdkDrag,
    CdkDragHandle,
    CdkDragPreview,
    CdkDropList,
    CdkScrollable,
    ColumnFilterComponent,
    ConnectOverlayDirective,
    EmptyStateComponent,
    LoadErrorComponent,
    MatButton,
    MatCheckbox,
    MatIcon,
    MatProgressSpinner,
    MoveButtonsComponent,
    NgTemplateOutlet,
    PagerComponent,
  ],
  templateUrl: './admin-table.component.html',
  styleUrl: './admin-table.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AdminTableComponent<Row> {
  private readonly errors = inject(ErrorNotificationService);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly scroller = viewChild.required<ElementRef<HTMLElement>>('scroll');

  readonly table = input.required<AdminTable<Row>>();
  readonly rows = input.required<TableRows<Row>>();
  /** The languages of the event, if the table has columns per language. */
  readonly locales = input<readonly Locale[]>([]);
  /** Where the rows come from, if nothing on the page adds any. */
  readonly emptyText = input<string>();
  /** Something that changes the rows runs. */
  readonly isBusy = input(false);
  /** What is done with many rows. */
  readonly changes = input<BulkChanges<{ readonly orgId: string }>>();
  /** Which of the ticked rows somebody has deleted, also on other pages: they lose their ticks. */
  readonly deleted = input<(rowIds: readonly string[]) => Observable<readonly string[]>>();
  /** Emits when an import has ended. "All" would then mean rows that the user has not seen, so it loses its tick. */
  readonly imported = input<Observable<unknown>>(NEVER);
  /** Saves the new positions of the rows that have moved, in a table with `orderOf`. A refusal is shown, and the rows go back. */
  readonly reorder = input<(changes: readonly RowOrder<Row>[]) => Observable<Outcome>>();
  private readonly opened = new Subject<Row>();
  /** A click or Enter on a row. */
  readonly open = outputFromObservable(this.opened);

  /** A page can show several tables. */
  protected readonly id = `table-${count++}`;
  protected readonly format = numberText;
  protected readonly its = new TableState(this.table, this.locales);

  /** The user sees only some of the rows. */
  readonly isFiltered = computed(() => !!this.its.filter());
  protected readonly isOrdered = computed(() => !!this.table().orderOf);
  protected readonly hasFilters = computed(() => !this.isOrdered() && this.table().columns.some(({ filter }) => filter));
  private readonly searchLocale = computed(() => (this.table().hasOneSearchLocale ? searchLocale(this.its.filter()) : undefined));
  private readonly cells = contentChildren<TableCellDirective<Row>>(TableCellDirective);
  protected readonly templates = computed(() => new Map(this.cells().map((cell) => [cell.mvCell(), cell.template])));

  protected readonly pageSize = computed(() => this.table().pageSize ?? PAGE_SIZE);
  protected readonly console = { panelClass: 'mv-console' };
  protected readonly labels = labels;
  protected readonly startWidth = START_WIDTH;
  protected readonly hasStart = computed(() => this.isOrdered() || !!this.table().isSelectable);
  protected readonly titleColumn = computed(() => this.its.shown().find(({ isTitle }) => isTitle));
  protected readonly commandsWidth = computed(() =>
    this.templates().has('commands') ? (this.table().commandsWidth ?? COMMANDS_WIDTH) : NO_COMMANDS_WIDTH,
  );
  /** With the arrows that move a row. On phones, they lie over its end. */
  protected readonly endWidth = computed(() => this.commandsWidth() + (this.isOrdered() && !this.its.isPhone ? MOVES_WIDTH : 0));
  /**
   * The least width, as CSS. What is left goes to the stretched column, else to the last one, with the buttons of the rows. The stretched column
   * also gives way, if that lets all others fit into the page.
   */
  protected readonly width = computed(() => {
    const columns = this.its.shown().reduce((sum, { id }) => sum + this.its.column(id).getSize(), 0);
    const width = (this.hasStart() ? START_WIDTH : 0) + columns + this.endWidth();
    const stretched = this.its.stretched();
    const spare = stretched ? Math.max(this.its.column(stretched.id).getSize() - LEAST_TITLE_WIDTH, 0) : 0;
    return `min(${width}px, max(0px, (${width - spare}px - 100%) * 9999))`;
  });

  private readonly request = computed(() => ({ load: this.rows(), state: this.its.gridState(), locales: this.its.languages() }));
  private readonly reply = toSignal(
    toObservable(this.request).pipe(
      switchMap((request) =>
        request.load(request.state, request.locales).pipe(
          scan((held: Reply<Row>, page): Reply<Row> => ({ request, page, ready: page.status === 'READY' ? page : held.ready }), {
            request,
            page: { status: 'LOADING' },
          }),
        ),
      ),
    ),
  );
  /** Rows are only shown for the request that they answer. */
  private readonly current = computed(() => (this.reply()?.request === this.request() ? this.reply() : undefined));
  protected readonly ready = computed(() => this.current()?.ready);
  protected readonly isLoading = computed(() => (this.current()?.page.status ?? 'LOADING') === 'LOADING');
  protected readonly failure = computed(() => {
    const page = this.current()?.page;
    return page?.status === 'FAILED' ? page : undefined;
  });
  /** The number of rows of all pages; while others load, that of those before. */
  protected readonly total = linkedSignal<{ load: TableRows<Row>; total?: number }, number>({
    source: () => ({ load: this.rows(), total: this.ready()?.total }),
    computation: ({ load, total }, before) => total ?? (before?.source.load === load ? before.value : 0),
  });
  /** In place of the rows that come. About as many, so that the pager stays where it is; a few if some are there. */
  protected readonly bones = computed(() => {
    const { rows, awaits, total } = this.ready() ?? {};
    if (rows?.length || (rows && !awaits && !total))
      return Array.from({ length: awaits === 'ROWS' ? Math.min(this.pageSize() - rows.length, 3) : 0 });
    const expected = this.total() - this.its.pageIndex() * this.pageSize();
    return Array.from({ length: expected > 0 ? Math.min(expected, 24) : 8 });
  });

  /** While one row is dragged, all stay as they are. */
  private readonly held = signal<readonly Row[] | undefined>(undefined);
  /** Counts how often the pointer or the focus has left a row. */
  protected readonly leaves = signal(0);
  /** Rows whose order has become known take their places when neither the pointer nor the focus is on one. */
  private readonly stored = linkedSignal<{ readonly reply?: Reply<Row>; readonly leaves: number }, Stored<Row>>({
    source: () => ({ reply: this.current(), leaves: this.leaves() }),
    computation: ({ reply }, before) => {
      const { rows = [], awaits } = reply?.ready ?? {};
      const isMoving = !awaits && before?.value.isMovable && before.source.reply?.request === reply?.request;
      const body = this.element.querySelector('tbody');
      const isHeld = isMoving && (body?.matches(':hover') || body?.contains(document.activeElement));
      if (!isHeld) return { rows, isMovable: !!awaits };
      const latest = new Map(rows.map((row) => [this.table().rowId(row), row]));
      return { ...before.value, rows: before.value.rows.map((row) => latest.get(this.table().rowId(row)) ?? row) };
    },
  });
  protected readonly arrangement = new RowArrangement<Row>(
    this.table,
    () => this.stored().rows,
    (changes) => this.saveOrder(changes),
  );
  protected readonly drawn = computed(() => {
    const columns = this.its.columns();
    const title = columns.find(({ isTitle }) => isTitle) ?? columns[0]!;
    return (this.held() ?? this.arrangement.rows()).map((row, i): DrawnRow<Row> => ({
      id: this.table().rowId(row),
      index: i,
      row,
      title: cellText(title, row, i),
      cells: this.its.shown().map((column) => (isAwaited(column, row) ? undefined : this.cell(column, row, i))),
    }));
  });

  /** `drawn` knows the next rows a moment before they show. */
  private onScreen: readonly DrawnRow<Row>[] = [];

  /** The table comes after its toolbar, and then the filters of its columns. */
  protected readonly drawnFilters = drawnInSteps({ count: () => this.its.shown().length, first: 0, step: 2 });
  /** With room for one more: a row that the user adds shows at once, and can have the focus. */
  protected readonly drawnRows = drawnInSteps({ count: () => this.drawn().length + 1, first: 3, step: 5, round: () => !this.ready() });

  /** Rows that keep their elements are drawn twice as fast. Those that move or go need their own, or the next one would get their focus. */
  protected readonly hasOwnElements = computed(() => this.isOrdered() || this.templates().has('commands'));

  /** The row in which the focus was last, on the same page. */
  private readonly focused = linkedSignal<unknown, DrawnRow<Row> | undefined>({
    source: this.its.gridState,
    computation: () => undefined,
  });
  /** The one that has taken the place of that row, when it has been removed. */
  protected readonly successor = computed(() => {
    const [rows, focused] = [this.drawn(), this.focused()];
    return focused && !rows.some(({ id }) => id === focused.id) ? rows[Math.min(focused.index, rows.length - 1)]?.id : undefined;
  });
  /** The tab key leads to one row, and the arrow keys from there to the others. */
  protected readonly tabStop = computed(() => this.successor() ?? this.focused()?.id ?? this.drawn()[0]?.id);

  /** Rows that were picked one by one stay selected under another filter; "all that match" cannot. */
  protected readonly picked = linkedSignal<{ rows: TableRows<Row>; filter?: GridFilter }, GridSelection>({
    source: () => ({ rows: this.rows(), filter: this.its.filter() }),
    computation: ({ rows }, before) => (before?.source.rows === rows && before.value.mode === 'PICKED' ? before.value : noSelection),
  });
  readonly selectedCount = computed(() => countSelected(this.picked(), this.total()));
  /** Of "all but some", nothing is left when a change has taken the others out of the filter. */
  readonly selection = outputFromObservable(toObservable(computed(() => (this.selectedCount() > 0 ? this.picked() : noSelection))));

  constructor() {
    toObservable(computed(() => ({ deleted: this.deleted(), ids: this.picked().ids })))
      .pipe(
        switchMap(({ deleted, ids }) => (deleted && ids.length ? deleted(ids) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe((gone) => gone.length && this.picked.update((it) => ({ ...it, ids: it.ids.filter((id) => !gone.includes(id)) })));
    toObservable(this.imported)
      .pipe(
        switchMap((imported) => imported),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.picked.update((it) => (it.mode === 'ALL_BUT' ? noSelection : it)));
    // The last page may be gone after rows have been removed.
    effect(() => {
      const ready = this.ready();
      const last = Math.ceil((ready?.total ?? 0) / this.pageSize()) - 1;
      if (last >= 0 && this.its.pageIndex() > last) this.its.openPage(last);
    });
    // Another page, order or filter is read from its first row.
    afterRenderEffect(() => {
      this.its.gridState();
      this.scroller().nativeElement.scrollTop = 0;
    });
    afterRenderEffect(() => {
      this.onScreen = this.drawn();
    });
  }

  protected get isOpenable(): boolean {
    return this.opened.observed;
  }

  protected isOtherLanguage({ isPerLocale, locale }: DrawnColumn<Row>): boolean {
    const searched = this.searchLocale();
    return !!isPerLocale && !!searched && locale !== searched;
  }

  private cell(column: DrawnColumn<Row>, row: Row, index: number): DrawnCell {
    const text = cellText(column, row, index);
    if (isForeign(column, row)) return { text: `⚠️ ${text}`, hint: `${text}\n${labels.foreign}` };
    return { text, hint: column.isTitle ? text : null };
  }

  protected labelOf(column: DrawnColumn<Row>, { title, index }: DrawnRow<Row>): string {
    return column !== this.titleColumn() && title ? labelOf(column.title, title) : `${column.title} ${index + 1}`;
  }

  /** For the page, when the selected rows are gone or done; those with the ids are left. */
  clearSelection(left: readonly string[] = []): void {
    this.picked.set({ mode: 'PICKED', ids: left });
  }

  /** For the page, when there is a new row, which comes first. */
  showAll(): void {
    this.its.showAll();
  }

  protected holdWidth(): void {
    this.its.holdWidth(this.element.querySelector<HTMLElement>('th.title')?.offsetWidth ?? 0);
  }

  protected isSelected(id: string): boolean {
    return isSelected(this.picked(), id);
  }

  protected select(id: string): void {
    this.picked.update((selection) => ({
      ...selection,
      ids: selection.ids.includes(id) ? selection.ids.filter((it) => it !== id) : [...selection.ids, id],
    }));
  }

  protected selectAll(isChecked: boolean): void {
    this.picked.set(isChecked ? { mode: 'ALL_BUT', ids: [], filter: this.its.filter() } : noSelection);
  }

  /** Controls in a row, and marking text to copy it, do not open the row. */
  protected press({ target }: Event): void {
    const isControl = (target as Element).closest('button, a, input, textarea, label, [role="combobox"], .start, .commands');
    const drawn = this.drawnAt(target);
    if (drawn && !isControl && getSelection()?.isCollapsed !== false) this.opened.next(drawn.row);
  }

  protected onKey(event: KeyboardEvent): void {
    const row = event.target;
    if (!(row instanceof HTMLTableRowElement)) return;
    const next = { ArrowDown: row.nextElementSibling, ArrowUp: row.previousElementSibling }[event.key];
    if (next) (next as HTMLElement).focus();
    else if (event.key === 'Enter') this.press(event);
    else return;
    event.preventDefault();
  }

  protected onFocus({ target }: Event): void {
    this.focused.set(this.drawnAt(target));
  }

  private drawnAt(target: EventTarget | null): DrawnRow<Row> | undefined {
    return this.onScreen[(target as Element).closest('tr')?.sectionRowIndex ?? -1];
  }

  protected hold(): void {
    this.held.set(this.arrangement.rows());
  }

  /** A drop says nothing if the rows have changed since the drag began. */
  protected drop({ previousIndex, currentIndex }: CdkDragDrop<unknown>): void {
    const ids = (rows: readonly Row[] = []) => rows.map(this.table().rowId).join();
    const isUnchanged = ids(this.held()) === ids(this.arrangement.rows());
    this.held.set(undefined);
    if (isUnchanged && previousIndex !== currentIndex) void this.arrangement.move(previousIndex, currentIndex);
  }

  private saveOrder(changes: readonly RowOrder<Row>[]): Promise<boolean> {
    const reorder = this.reorder();
    return reorder && changes.length ? this.errors.follow(reorder(changes), refusedChange) : Promise.resolve(true);
  }
}
