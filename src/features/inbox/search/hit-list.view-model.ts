/*
 * Joins the shared search of the inbox with the present reference date into one view for the list
 * of hits, and turns the events of that list into calls. OPEN leads to a route, while MORE goes to
 * the search service, whose hits are the same stream that feeds the view.
 */
import { inject, Injectable } from '@angular/core';
import type { ChatBlurbId } from '@core/ids/chat-id';
import type { ListStatus } from '@core/store/status-array';
import { CurrentTimeFacade } from '@core/time/current-time.facade';
import type { ReferenceDate } from '@core/time/reference-date';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import type { ChatHit } from '@repositories/chat-search/chat-search.service';
import { combineLatest, map, type Observable } from 'rxjs';
import { InboxSearchService } from './inbox-search.service';

export interface HitListView {
  readonly hits: readonly ChatHit[];
  readonly status: ListStatus;
  readonly referenceDate: ReferenceDate;
}

export type HitListEvent =
  | { readonly type: 'OPEN'; readonly chatBlurbId: ChatBlurbId }
  /** Loads further hits, or those that could not be loaded. */
  | { readonly type: 'MORE' };

/** The messages that the search of the inbox has found. */
@Injectable()
export class HitListViewModel {
  private readonly search = inject(InboxSearchService);
  private readonly routes = inject(InboxLibRouteService);

  /**
   * combineLatest waits until both sources have a value. After that either of them brings a new
   * view, so a new reference date alone repeats the same hits.
   */
  readonly view: Observable<HitListView> = combineLatest([this.search.hits, inject(CurrentTimeFacade).referenceDate]).pipe(
    map(([{ array: hits, status }, referenceDate]) => ({ hits, status, referenceDate })),
  );

  handle(event: HitListEvent): void {
    switch (event.type) {
      case 'OPEN':
        // `void` drops what the navigation returns.
        return void this.routes.gotoSearch(event.chatBlurbId);
      case 'MORE':
        return this.search.more();
    }
  }
}
