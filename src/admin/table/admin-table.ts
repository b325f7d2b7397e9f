import type { Locale } from '@core/locale/locale.api';
import type { GridCondition, GridFilter, GridState } from '@repositories/grid/grid-state.api';
import type { Observable } from 'rxjs';

/** Under which name the device stores the columns of a table. */
export type GridPreferenceKey =
  | 'TICKET_CATEGORY'
  | 'SUBJECT_TAG'
  | 'LECTURE_OFFICIAL_TAG'
  | 'LECTURE_SPEAKER_TAG'
  | 'QUICK_FILTER_BUTTONS_GRID'
  | 'NON_REGISTERED_ACCESS'
  | 'ORG_PAGE_GRID'
  | 'AGENCY_EMAIL_TEMPLATE_GRID'
  | 'ROOM'
  | 'CONNECTION'
  | 'TICKET';

/** What a cell shows as text, and what its column is sorted and filtered by. Lists match if one of their entries does. */
export type CellValue = string | number | boolean | Date | readonly string[] | undefined;

/** What the user can enter below the heading of a column. */
export type ColumnFilter =
  | { readonly kind: 'TEXT' | 'NUMBER' | 'YES_NO' | 'PERSON' | 'EXHIBITOR' }
  | { readonly kind: 'CHOICE'; readonly choices: readonly { readonly value: string; readonly label: string }[] };

/**
 * What the user wants of one column. A filter cell gets the column and its condition, and gives the new one, or undefined for none:
 * `<mv-column-filter [column]="column" [condition]="…" (conditionChange)="…" />`. The table joins the conditions of all columns.
 */
export type ColumnCondition = GridCondition | GridFilter;

export interface TableColumn<Row> {
  /** The name that the backend has for the column in the state of the table. */
  readonly id: string;
  readonly title: string;
  readonly width: number;
  /** Hidden until the user shows it. */
  readonly isHidden?: boolean;
  /** There is one such column for each language of the event; all but the first begin hidden. Its id is then `name:EN_US`. */
  readonly isPerLocale?: boolean;
  readonly value: (row: Row, locale: Locale) => CellValue;
  readonly align?: 'end';
  /** False for a column that cannot be sorted by. */
  readonly isSortable?: boolean;
  readonly filter?: ColumnFilter;
}

/**
 * A table of the console. `<mv-admin-table [table]="roomsTable" [rows]="rows" (open)="edit($event)" />` shows it, with a toolbar as its
 * content. A cell that is more than text has a template: `<ng-template mvCell="video" let-row>`.
 */
export interface AdminTable<Row> {
  readonly key: GridPreferenceKey;
  readonly rowId: (row: Row) => string;
  /** In the order of the screen, until the user moves them. */
  readonly columns: readonly TableColumn<Row>[];
  /** Rows can be ticked, for the actions of the toolbar. */
  readonly isSelectable?: boolean;
  /** The user gives the rows their order, by dragging or with the keyboard; they are not sorted, filtered or paged. */
  readonly isOrdered?: boolean;
}

/** A row that the user has moved, with its new position. */
export interface RowOrder<Row> {
  readonly row: Row;
  readonly order: number;
}

export interface TablePage<Row> {
  readonly rows: readonly Row[];
  /** Of all pages. */
  readonly total: number;
}

/** Gives the page for a state. Made by `inMemory(rows)` and `fromServer(load)`. */
export type TableRows<Row> = (state: GridState) => Observable<TablePage<Row>>;
