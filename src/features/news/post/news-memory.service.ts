import { inject, Injectable } from '@angular/core';
import type { OrgPostId } from '@core/ids/org-ids';
import { HistoryService } from '@navigation/history/history.service';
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
  private readonly history = inject(HistoryService);
  private visits = 0;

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

  /** Called when a screen with a post is created. Who comes back to it finds the post as they left it, who opens it again sees its start. */
  startVisit(): string {
    if (!this.history.hasReturned) this.visits++;
    return `visit ${this.visits} of `;
  }
}
