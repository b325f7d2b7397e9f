import { Injectable } from '@angular/core';
import type { OrgPostId } from '@core/ids/org-ids';
import { BehaviorSubject } from 'rxjs';
import type { PostSortBy } from './post-order';

/** Where a list was left. */
export interface ListPlace {
  readonly rowId: string;
  /** Of the row in the list. */
  readonly index: number;
  /** Pixels of the row that were above the window. */
  readonly offset: number;
}

/** What the screens of the news remember until the next page load. */
@Injectable({ providedIn: 'root' })
export class NewsMemory {
  /** The order of all lists of posts. */
  readonly sortBy = new BehaviorSubject<PostSortBy>('NEWEST_FIRST');
  /** By event. */
  readonly feedPlaces = new Map<string, ListPlace>();
  /** The user has opened this post to write a comment. */
  toComment?: OrgPostId;
}
