import type { Locale } from '@core/locale/locale.api';
import type { TranslatedText } from '@core/locale/translated-text.api';
import type { Clock } from '@core/time/clock';
import type { GridValue } from '@repositories/grid/grid-evaluator';
import type { GridCondition, GridFilter, GridSort, GridState } from '@repositories/grid/grid-state.api';
import type { Observable } from 'rxjs';

/** Under which name the device stores the columns of a table. */
export type GridPreferenceKey =
  | 'TICKET_CATEGORY'
  | 'NON_REGISTERED_ACCESS'
  | 'ROOM'
  | 'LECTURE_FORMAT'
  | 'CONNECTION'
  | 'TICKET'
  | 'LECTURE'
  | 'PERSON'
  | 'SPEAKER'
  | 'INVITATION'
  | 'VENDOR'
  | 'SPONSOR_CATEGORY'
  | 'VENDOR_CATEGORY'
  | 'PRODUCT'
  | 'PROPOSAL'
  | 'GROUP'
  | 'MEETING_SPOT'
  | 'SPOT_RESERVATION'
  | 'VIP_SPOT_RESERVATION'
  | 'ON_SITE_MEETING'
  | 'VIRTUAL_MEETING'
  | 'BOOKING'
  | 'PARTNER_BOOKING'
  | 'SESSION_BOOKING'
  | 'EVENT_TICKET'
  | 'ORG_PAGE_GRID'
  | 'PAGE_TAB'
  | 'BADGE_TAG'
  | 'SUBJECT_TAG'
  | 'TICKET_TAG'
  | 'LECTURE_OFFICIAL_TAG'
  | 'LECTURE_SPEAKER_TAG'
  | 'QUICK_FILTER_BUTTONS_GRID'
  | 'AGENCY_TAG'
  | 'AGENCY_EVENT'
  | 'AGENCY_EMAIL_TEMPLATE_GRID'
  | 'SAMPLE'
  | 'ORDERED_SAMPLE';

/** The width of a column of `dateTimeAndZone`. */
export const timeWidth = ({ isAway }: Clock) => (isAway ? 235 : 200);

/** What a cell shows, and what its column is sorted and filtered by. Lists match if one of their entries does. */
export type CellValue = GridValue;

/** What the user can enter below the heading of a column. */
export type ColumnFilter<Row> =
  | { readonly kind: 'TEXT' | 'NUMBER' | 'YES_NO' }
  /** By typing a name. The backend compares the id; `field` is its name for it, if that is not the column's. */
  | { readonly kind: 'PERSON' | 'EXHIBITOR'; readonly field?: string }
  /** `canBeEmpty`: also for those that have none, or any. `isSingle`: the choices exclude or contain each other. */
  | { readonly kind: 'CHOICE'; readonly choices: readonly FilterChoice[]; readonly canBeEmpty?: boolean; readonly isSingle?: boolean }
  /**
   * For rows in memory: one of the labels that their values have, such as the days of their dates. They are offered in the column's order, or by
   * `order`. TEXT: character by character, "10" before "2".
   */
  | { readonly kind: 'LABEL'; readonly label: (row: Row) => string; readonly order?: ((row: Row) => number) | 'TEXT' }
  /** For rows in memory whose values are dates: those before, after or between times. */
  | { readonly kind: 'DATE' }
  /** The same for what takes place. `label`: the day on which it starts, as in "2026-06-17", which can also be chosen. */
  | {
      readonly kind: 'PERIOD';
      readonly period: (row: Row) => { readonly start: Date; readonly end: Date } | undefined;
      readonly label: (row: Row) => string;
    };

/** Either a value that the column must have, or any other condition, which is asked for when the user chooses it. */
export type FilterChoice = { readonly label: string } & (
  { readonly value: string | number | boolean } | { readonly condition: () => ColumnCondition }
);

/**
 * What the user wants of one column. A filter cell gets the column and its condition, and gives the new one, or undefined for none:
 * `<mv-column-filter [column]="column" [condition]="…" (conditionChange)="…" />`. The table joins the conditions of all columns.
 */
export type ColumnCondition = GridCondition | GridFilter;

/** `Id`: for rows that the backend sorts, the columns that it knows. */
export interface TableColumn<Row, Id extends string = string> {
  /** The name that the backend has for the column in the state of the table. */
  readonly id: Id;
  readonly title: string;
  readonly width: number;
  /** For the name of the rows, if a phone is to show the next column beside it. */
  readonly phoneWidth?: number;
  /** Hidden until the user shows it. */
  readonly isHidden?: boolean;
  /** There is one such column for each language of the event. Its id is then `name:EN_US`. Without `isHidden`, all but the first begin hidden. */
  readonly isPerLocale?: boolean;
  /** With `isPerLocale`, all the translations. */
  readonly value: (row: Row) => CellValue | TranslatedText;
  /** False while the value of a row still loads. `value` may say something that stands in for it until then. */
  readonly isKnown?: (row: Row, locale: Locale) => boolean;
  /**
   * What the cell says, if not simply the value. Dates need it, as they are shown in the event's time zone. `index` is the row's place on the
   * page.
   */
  readonly text?: (row: Row, index: number) => string;
  /** The name of the row: it is bold, and stays in view while the table scrolls sideways. */
  readonly isTitle?: boolean;
  readonly align?: 'end';
  /** False for a column that cannot be sorted by. */
  readonly isSortable?: boolean;
  readonly filter?: ColumnFilter<Row>;
}

/**
 * A table of the console. `<mv-admin-table [table]="roomsTable" [rows]="rows" (open)="edit($event)" />` shows it, with a toolbar as its
 * content, such as `mv-import-button` and `mv-export-button`. The rows come from `recordRows`, or in pages from the backend by `fromServer`. A
 * cell that is more than text has a template: `<ng-template mvCell="video" let-row>`; with `mv-row-name`, it marks the row that was edited last.
 */
export interface AdminTable<Row, Id extends string = string> {
  /** Tables with the same one share how the user has arranged their columns. */
  readonly key: GridPreferenceKey;
  readonly rowId: (row: Row) => string;
  /** In the order of the screen, until the user moves them. */
  readonly columns: readonly TableColumn<Row, Id>[];
  /** For rows in memory: their order where the user asks for none. */
  readonly order?: readonly GridSort[];
  /** The room for the buttons of a row, if there is more than one. */
  readonly commandsWidth?: number;
  /** Rows can be ticked, for the actions of the toolbar. */
  readonly isSelectable?: boolean;
  /** False if all rows stand on one page. */
  readonly isPaged?: boolean;
  /** By default 50. */
  readonly pageSize?: number;
  /** The backend searches one language at a time: while the user filters by texts in one, the filters of the others are disabled. */
  readonly hasOneSearchLocale?: boolean;
  /**
   * The user gives the rows their order, by dragging or with the keyboard: `[reorder]="…"` saves it. This is the position that a row has now.
   * Such rows are not sorted, filtered or paged.
   */
  readonly orderOf?: (row: Row) => number;
}

/** A row that the user has moved, with its new position. */
export interface RowOrder<Row> {
  readonly row: Row;
  readonly order: number;
}

/** What a table shows for one state. The last READY rows stay while LOADING or FAILED. */
export type TablePage<Row> =
  | { readonly status: 'LOADING' }
  | { readonly status: 'FAILED'; readonly retry: () => void }
  | {
      readonly status: 'READY';
      readonly rows: readonly Row[];
      /** Of all pages. */
      readonly total: number;
      /** What still loads: further rows, or only what the order depends on. */
      readonly awaits?: 'ROWS' | 'ORDER';
      /** For the filters of the kinds LABEL and PERIOD, by the id of their column: what all rows have, '' for nothing. */
      readonly labels?: ReadonlyMap<string, readonly string[]>;
    };

export type ReadyPage<Row> = Extract<TablePage<Row>, { readonly status: 'READY' }>;

/**
 * Gives the page for a state, and its later changes; unsubscribe when the state changes. Made by `inMemory` and `fromServer`. `locales` are those
 * of the table.
 */
export type TableRows<Row> = (state: GridState, locales?: readonly Locale[]) => Observable<TablePage<Row>>;
