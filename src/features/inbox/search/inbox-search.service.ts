import { inject, Injectable } from '@angular/core';
import { StatusArray } from '@core/store/status-array';
import { SECOND } from '@core/time/time-units';
import { ViewState } from '@core/view-model/view-state';
import { MenuFacade } from '@navigation/menu/menu.facade';
import { UserMenuState } from '@navigation/states/route-enums';
import { type ChatHit, ChatSearchService } from '@repositories/chat-search/chat-search.service';
import { combineLatest, distinctUntilChanged, map, type Observable, shareReplay, startWith, switchMap, throttleTime } from 'rxjs';

/** While the user types, it is searched at most once in this time. */
const SEARCH_PAUSE = 0.7 * SECOND;

const searching = StatusArray.makeInitial<ChatHit>();

/** The search of the inbox. All its lists share it, and it lasts until the user leaves the inbox. */
@Injectable({ providedIn: 'root' })
export class InboxSearchService {
  private readonly search = inject(ChatSearchService).searchBuilder(null, 'inbox');
  private readonly state = new ViewState({ text: '', isFieldShown: false });

  /** As it was typed. */
  readonly text = this.state.select('text');
  /** Whether the search field of a phone is open. */
  readonly isFieldShown = this.state.select('isFieldShown');

  private readonly queries = this.text.pipe(
    map(() => this.query),
    distinctUntilChanged(),
  );
  readonly isSearching = this.queries.pipe(
    map((query) => !!query),
    distinctUntilChanged(),
  );
  /** What is found by the present text, and nothing else. INITIAL until the answer has come. */
  readonly hits: Observable<StatusArray<ChatHit>> = combineLatest([this.queries, this.found()]).pipe(
    map(([query, { text, hits }]) => (query === text && !hits.isStatusInitial ? withoutDoubles(hits) : searching)),
    distinctUntilChanged(),
    shareReplay(1),
  );

  constructor() {
    this.hits.subscribe(); // so that they are still there when the user comes back from one of them
    inject(MenuFacade).user.subscribe((menu) => menu !== UserMenuState.INBOX && this.state.update({ text: '', isFieldShown: false }));
  }

  /** What is searched for; empty if nothing is. */
  get query(): string {
    return this.state.value.text.trim();
  }

  setText(text: string): void {
    this.state.update({ text });
  }

  /** Without the field, a phone lists the chats again. */
  showField(isFieldShown: boolean): void {
    this.state.update({ text: '', isFieldShown });
  }

  /** Loads further hits, or tries again after a failure. */
  more(): void {
    this.search.more();
  }

  private found(): Observable<{ readonly text: string; readonly hits: StatusArray<ChatHit> }> {
    return this.queries.pipe(
      throttleTime(SEARCH_PAUSE, undefined, { leading: false, trailing: true }),
      switchMap((text) => this.search.start({ text }).pipe(map((hits) => ({ text, hits })))),
      startWith({ text: '', hits: searching }),
    );
  }
}

/** A message that arrives between two pages shifts the second one. */
function withoutDoubles({ array, status }: StatusArray<ChatHit>): StatusArray<ChatHit> {
  return new StatusArray([...new Map(array.map((hit) => [hit.chatBlurbId, hit])).values()], status);
}
