/*
 * Builds the rows of a select whose options arrive page by page from a searchable source.
 * Parameters from the widget and the open state and text from events feed two streams: the options
 * found and the options behind the chosen ids. The view combines both, hides or moves what is
 * already chosen, and derives what the last row says. Closing the list stops the search but leaves
 * the last result standing, and opening it starts a new one.
 */
import { Injectable } from '@angular/core';
import type { ListStatus } from '@core/store/status-array';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import { combineLatest, distinctUntilChanged, EMPTY, map, type Observable, of, startWith, switchMap } from 'rxjs';
import type { OptionSource, SelectOption } from './option-source';

export interface PagedSelectParams<Id> {
  readonly source: OptionSource<Id>;
  readonly chosen: readonly Id[];
  readonly isSingle: boolean;
}

export interface PagedSelectView<Id> {
  /**
   * The option is undefined for an id that the source returned nothing for.
   */
  readonly chosen: readonly { readonly id: Id; readonly option?: SelectOption<Id> }[];
  readonly options: readonly SelectOption<Id>[];
  /** What the last row of the list says. MORE loads the next page once it is visible. */
  readonly end?: 'LOADING' | 'MORE' | 'FAILED' | 'EMPTY';
  /** Changes with every page. */
  readonly count: number;
}

export type PagedSelectEvent =
  { readonly type: 'OPEN'; readonly isOpen: boolean } | { readonly type: 'TYPE'; readonly text: string } | { readonly type: 'MORE' };

@Injectable()
export class PagedSelectViewModel<Id> {
  readonly params = new WidgetParams<PagedSelectParams<Id>>();
  private readonly state = new ViewState({ isOpen: false, text: '' });

  /**
   * Spaces at either end do not count as a change, so going from 'ann' to 'ann ' starts no new
   * search.
   */
  private readonly text = this.state.select('text').pipe(
    map((text) => text.trim()),
    distinctUntilChanged(),
  );

  /** Nothing is searched while the list is closed. It keeps its rows, because it fades out. */
  private readonly found: Observable<{ readonly array: readonly SelectOption<Id>[]; readonly status: ListStatus }> = combineLatest([
    this.params.select('source'),
    this.state.select('isOpen'),
  ]).pipe(
    switchMap(([source, isOpen]) => (isOpen ? this.text.pipe(switchMap((text) => source.search(text))) : EMPTY)),
    startWith({ array: [], status: 'INITIAL' as const }),
  );

  /**
   * Options are matched to ids by position, so read has to answer in the order of the ids. With
   * nothing chosen an empty list is emitted at once, since the view cannot emit before this stream
   * has.
   */
  private readonly chosen = this.params.changes.pipe(
    switchMap(({ source, chosen }) =>
      (chosen.length ? source.read(chosen) : of([])).pipe(map((options) => chosen.map((id, i) => ({ id, option: options[i] })))),
    ),
  );

  readonly view: Observable<PagedSelectView<Id>> = combineLatest([this.found, this.chosen, this.params.select('isSingle')]).pipe(
    map(([{ array, status }, chosen, isSingle]) => {
      const isSearch = !!this.state.value.text.trim();
      // Chosen options are left out of the rows, except while searching in a single select, where
      // the current choice may turn up among the results.
      const ids = new Set(isSingle && isSearch ? [] : chosen.map(({ id }) => id));
      // Options with an empty label are dropped too.
      const others = array.filter(({ id, label }) => label && !ids.has(id));
      const current = isSingle && !isSearch ? chosen.flatMap(({ option }) => option ?? []) : [];
      const options = [...current, ...others];
      // The count is that of the loaded options, not of the visible rows. If a page holds nothing
      // but chosen options, the rows stay the same but the count still grows.
      return { chosen, options, count: array.length, end: endOf(status, options.length, !!current.length) };
    }),
  );

  handle(event: PagedSelectEvent): void {
    switch (event.type) {
      case 'OPEN':
        return this.state.update({ isOpen: event.isOpen });
      case 'TYPE':
        return this.state.update({ text: event.text });
      case 'MORE':
        return this.params.value.source.more();
    }
  }
}

/**
 * Loading and failure win over the number of rows, so rows kept from an earlier search can stand
 * above LOADING. With more pages left the answer is MORE even for zero rows, unless the current
 * choice is listed first. EMPTY needs a finished search that leaves no row to show.
 */
function endOf(status: ListStatus, count: number, hasCurrent: boolean): PagedSelectView<unknown>['end'] {
  if (status === 'ERROR') return 'FAILED';
  if (status === 'INITIAL') return 'LOADING';
  if (status === 'PARTIAL') return hasCurrent ? undefined : 'MORE';
  return count ? undefined : 'EMPTY';
}
