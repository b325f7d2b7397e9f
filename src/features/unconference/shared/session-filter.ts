/** Which of the participants' sessions a page shows. */
export type SessionFilter = 'POPULAR' | 'NEW' | 'UPCOMING' | 'ALL';

export interface FilterButton {
  readonly label: string;
  readonly filter: SessionFilter;
  readonly isSelected: boolean;
}

export type WallBarEvent = { readonly type: 'FILTER'; readonly filter: SessionFilter } | { readonly type: 'CREATE' };
