import type { Caller } from '../server/protocol';
import type { ColumnTitle } from './sheet-titles';

export type Cell = string | number | boolean | null | undefined;

/** What a sheet shows of a record of type R, by the English titles of its columns, which `sheet-titles.ts` has in all languages. */
export type Columns<R> = { readonly [title in ColumnTitle]?: (record: R, caller: Caller) => Cell };
