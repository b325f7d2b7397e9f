import { ViewState } from '@core/view-model/view-state';
import type { DirectoryQuery, DirectorySearch } from './directory-search';

/** Changes the text or the filters. */
export interface NarrowEvent<Q> {
  readonly type: 'NARROW';
  readonly changes: Partial<Q>;
}

/** What users do with a directory. `Q` is what they search for. */
export type DirectoryEvent<Q = never> =
  | NarrowEvent<Q>
  | { readonly type: 'ONLY_FAVORITES'; readonly onlyFavorites: boolean }
  | { readonly type: 'SHOW_SEARCH'; readonly isShown: boolean }
  | { readonly type: 'SHOW_DRAWER'; readonly isOpen: boolean }
  | { readonly type: 'RESET_FILTERS' | 'SHOW_ALL' | 'LOAD_MORE' | 'RETRY' };

/** What all directories have in common. The view model of each screen creates its own instance with `new`. */
export class DirectoryControls<Q extends DirectoryQuery, T, Id> {
  /** On phones. */
  readonly state = new ViewState({ isSearchShown: false, isDrawerOpen: false });

  constructor(private readonly search: DirectorySearch<Q, T, Id>) {
    this.state.update({ isSearchShown: !!search.current.text });
  }

  handle(event: DirectoryEvent<Q>): void {
    switch (event.type) {
      case 'NARROW':
        return this.search.narrow(event.changes);
      case 'ONLY_FAVORITES':
        this.state.update({ isSearchShown: false });
        return this.search.showFavorites(event.onlyFavorites);
      case 'SHOW_SEARCH':
        this.state.update({ isSearchShown: event.isShown });
        return event.isShown ? this.search.showTop() : undefined;
      case 'SHOW_DRAWER':
        return this.state.update({ isDrawerOpen: event.isOpen });
      case 'RESET_FILTERS':
        return this.search.showAll(this.search.current.text);
      case 'SHOW_ALL':
        return this.search.showAll();
      case 'LOAD_MORE':
        return this.search.loadMoreIfAvailable();
      case 'RETRY':
        return this.search.retry();
    }
  }
}
