import { Injectable } from '@angular/core';
import type { OrgPostId } from '@core/ids/org-ids';
import { scrollToTop } from '@ui-kit/virtual-scroll/virtual-scroll-viewport.component';
import { BehaviorSubject, map, skip } from 'rxjs';
import type { PostSortBy } from './post-order';

/** Where a list was left. */
export interface ListPlace {
  readonly orgPostId: OrgPostId;
  /** In the list. */
  readonly index: number;
  /** Pixels of the row that were above the window. */
  readonly offset: number;
}

/** What the screens of the news remember until the next page load. */
@Injectable({ providedIn: 'root' })
export class NewsMemory {
  /** The order of all lists of posts. */
  readonly sortBy = new BehaviorSubject<PostSortBy>('NEWEST_FIRST');
  /** Brings lists to their top when the order changes. */
  readonly reordered = this.sortBy.pipe(
    skip(1),
    map(() => scrollToTop),
  );
  /** By event. */
  readonly feedPlaces = new Map<string, ListPlace>();
  /** The user has opened this post to write a comment. */
  toComment?: OrgPostId;
}
