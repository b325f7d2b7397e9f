import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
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

interface Query {
  readonly text: string;
  /** The only chat that is searched. */
  readonly chatId?: ChatId;
}

interface SearchState extends Query {
  readonly isFieldShown: boolean;
  readonly takesFocus: boolean;
}

const closed: SearchState = { text: '', chatId: undefined, isFieldShown: false, takesFocus: false };
const isSameQuery = (a: Query, b: Query) => a.text === b.text && a.chatId === b.chatId;

/** The search of the inbox. All its lists share it, and it lasts until the user leaves the inbox. */
@Injectable({ providedIn: 'root' })
export class InboxSearchService {
  private readonly searches = inject(ChatSearchService);
  private readonly state = new ViewState(closed);

  /** As it was typed. */
  readonly text = this.state.select('text');
  /** The only chat that is searched; undefined for all of them. */
  readonly chatId = this.state.select('chatId');
  /** Whether the search field of a phone is open. */
  readonly isFieldShown = this.state.select('isFieldShown');
  /** The user has just asked for the field. */
  readonly takesFocus = this.state.select('takesFocus');

  private readonly queries = this.state.pipe(
    map(({ chatId }): Query => ({ text: this.query, chatId })),
    distinctUntilChanged(isSameQuery),
  );
  readonly isSearching = this.queries.pipe(
    map(({ text }) => !!text),
    distinctUntilChanged(),
  );
  /** What is found by the present text, and nothing else. INITIAL until the answer has come. */
  readonly hits: Observable<StatusArray<ChatHit>> = combineLatest([this.queries, this.found()]).pipe(
    map(([query, { searched, hits }]) => (isSameQuery(query, searched) && !hits.isStatusInitial ? withoutDoubles(hits) : searching)),
    distinctUntilChanged(),
    shareReplay(1),
  );

  constructor() {
    this.hits.subscribe(); // so that they are still there when the user comes back from one of them
    inject(MenuFacade).user.subscribe((menu) => menu !== UserMenuState.INBOX && this.state.next(closed));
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
    this.state.next({ ...closed, isFieldShown, takesFocus: isFieldShown });
  }

  /** Begins the search of one chat. */
  searchIn(chatId: ChatId): void {
    this.state.next({ text: '', chatId, isFieldShown: true, takesFocus: true });
  }

  /** Goes on in all chats. */
  searchAll(takesFocus: boolean): void {
    this.state.update({ chatId: undefined, takesFocus });
  }

  hasFocus(): void {
    this.state.update({ takesFocus: false });
  }

  /** Loads further hits, or tries again after a failure. */
  more(): void {
    this.searchOf(this.state.value).more();
  }

  private searchOf({ chatId = null }: { readonly chatId?: ChatId | null }) {
    return this.searches.searchBuilder(chatId, 'inbox');
  }

  private found(): Observable<{ readonly searched: Query; readonly hits: StatusArray<ChatHit> }> {
    return this.queries.pipe(
      throttleTime(SEARCH_PAUSE, undefined, { leading: false, trailing: true }),
      switchMap((searched) =>
        this.searchOf(searched)
          .start({ text: searched.text })
          .pipe(map((hits) => ({ searched, hits }))),
      ),
      startWith({ searched: closed, hits: searching }),
    );
  }
}

/** A message that arrives between two pages shifts the second one. */
function withoutDoubles({ array, status }: StatusArray<ChatHit>): StatusArray<ChatHit> {
  return new StatusArray([...new Map(array.map((hit) => [hit.chatBlurbId, hit])).values()], status);
}
