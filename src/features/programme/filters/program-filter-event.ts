import type { ProgramDisplay } from '@repositories/organization/program-display';
import type { FilterDay, FilterKind, ProgramFilterTagState } from '../shared/data/program-filter.facade';

/** The events of the programme's filter controls. */
export type ProgramFilterEvent =
  | { readonly type: 'SEARCH_TEXT'; readonly query: string }
  | { readonly type: 'TOGGLE_MOBILE_SEARCH'; readonly isSearchShown: boolean }
  | { readonly type: 'SET_ONLY_FAVORITES'; readonly onlyFavorites: boolean }
  | { readonly type: 'SELECT_DAY'; readonly day: FilterDay }
  | { readonly type: 'SET_FILTERS'; readonly filters: Partial<ProgramFilterTagState> }
  | { readonly type: 'EXPAND_FILTER_GROUP'; readonly kind: FilterKind; readonly expanded: boolean }
  | { readonly type: 'RESET_FILTERS' }
  | { readonly type: 'SHOW_ALL' }
  | { readonly type: 'OPEN_SCHEDULE' }
  | { readonly type: 'ADD_TO_CALENDAR' }
  | { readonly type: 'SELECT_TIMEZONE'; readonly orgId: string; readonly timezone: string }
  | { readonly type: 'SELECT_PROGRAM_DISPLAY'; readonly orgId: string; readonly selection: ProgramDisplay };
