/*
 * Tests the search service together with the search repository behind it; only the HTTP calls, the
 * online state and the menu are replaced. The setup records each request with a Subject for its
 * answer, so a test decides when and in which order answers arrive. Time moves only by the fake
 * timers, which makes the pause between typing and searching exact.
 */
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { HttpApiCallService } from '@core/requests/http-api-call.service';
import { OnlineFacade } from '@core/requests/online.facade';
import { MenuFacade } from '@navigation/menu/menu.facade';
import { UserMenuState } from '@navigation/states/route-enums';
import { BehaviorSubject, NEVER, Subject } from 'rxjs';
import { InboxSearchService } from './inbox-search.service';

/** Answers come when the test says so. */
function setUp() {
  // Has to come before the service is injected: its constructor subscribes to the hits and so to
  // the throttled queries, and a timer started on the real clock would ignore advanceTimersByTime.
  vi.useFakeTimers();
  const sent: {
    readonly chatId: string | null;
    readonly query: string;
    readonly cursor: string | null;
    readonly answer: Subject<object>;
  }[] = [];
  // Requests are kept in the order in which they were sent, so the index given to `answer` is that
  // order.
  const post = (_: object, request: { chatId: string | null; query: string; cursor: string | null }) => {
    const answer = new Subject<object>();
    sent.push({ ...request, answer });
    return answer;
  };
  const user = new BehaviorSubject<UserMenuState>(UserMenuState.INBOX);
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpApiCallService, useValue: { post } },
      { provide: OnlineFacade, useValue: { connectedAt: NEVER } },
      { provide: MenuFacade, useValue: { user } },
    ],
  });
  const search = TestBed.inject(InboxSearchService);
  // The status and then the ids of the hits, such as 'COMPLETE v3 v2 v1'; the status alone if
  // there are none.
  let shown = '';
  search.hits.subscribe(({ array, status }) => (shown = [status, ...array.map((it) => it.chatBlurbId.blurbId)].join(' ')));
  // The default wait is as long as the pause of the service, so the text has been sent when this
  // returns.
  const type = (text: string, ms = 700) => {
    search.setText(text);
    vi.advanceTimersByTime(ms);
  };
  // Without a cursor the list is COMPLETE; with one, `more` asks for the next page from there.
  const answer = (index: number, blurbIds: readonly string[], cursor: string | null = null) => {
    const blurbs = blurbIds.map((blurbId) => ({ chatId: 'GROUP-crew', blurbId, time: 1, snippet: blurbId }));
    sent[index]!.answer.next({ success: true, blurbs, cursor });
  };
  const queries = () => sent.map(({ query }) => query);
  return { search, sent, queries, type, answer, user, shown: () => shown };
}

afterEach(() => vi.useRealTimers());

it('searches once for what is typed quickly, without the spaces around it', () => {
  const { queries, type } = setUp();
  type('v', 200);
  type('va', 200);
  // 200 + 200 + 299 = 699 ms, one short of the pause, so nothing is sent until the next
  // millisecond.
  type(' van ', 299);
  expect(queries()).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(queries()).toEqual(['van']);
  // Trimmed, this is the query already sent, and blanks become an empty one; neither causes a
  // request.
  type('van');
  type('  ');
  expect(queries()).toEqual(['van']);
});

it('never shows the hits of an earlier text', () => {
  const { type, answer, shown } = setUp();
  type('van');
  expect(shown()).toBe('INITIAL');
  answer(0, ['v1']);
  expect(shown()).toBe('COMPLETE v1');
  // After 10 ms nothing new is sent, yet the old hits are gone, because they belong to another
  // text than the present one.
  type('vane', 10);
  expect(shown()).toBe('INITIAL');
  vi.advanceTimersByTime(700);
  type('vanes');
  // This answers 'vane', although 'vanes' has been typed since, so it must not show.
  answer(1, ['v2']);
  expect(shown()).toBe('INITIAL');
  answer(2, []);
  expect(shown()).toBe('COMPLETE');
});

it('tries again after a failure, and shows no hit twice when a new message has shifted the pages', () => {
  const { search, sent, type, answer, shown } = setUp();
  type('van');
  sent[0]!.answer.next({ success: false });
  expect(shown()).toBe('ERROR');
  search.more();
  answer(1, ['v3', 'v2'], '2');
  search.more();
  expect(sent[2]!.cursor).toBe('2');
  // v2 opens the second page although it closed the first; it stays once, at its first place.
  answer(2, ['v2', 'v1']);
  expect(shown()).toBe('COMPLETE v3 v2 v1');
  expect(search.query).toBe('van');
});

it('ends when the user leaves the inbox, and finds what is new the next time', () => {
  const { search, queries, type, answer, user, shown } = setUp();
  type('van');
  answer(0, ['v1']);
  user.next(UserMenuState.ORG);
  expect(search.query).toBe('');
  vi.advanceTimersByTime(700);
  type('van');
  // The same text is requested a second time, and v1 stays hidden while that answer is awaited.
  expect([queries(), shown()]).toEqual([['van', 'van'], 'INITIAL']);
});

it('ends with the field of a phone', () => {
  const { search, type } = setUp();
  search.showField(true);
  type('van');
  search.showField(false);
  expect(search.query).toBe('');
});

it('searches one chat, and the same text in all of them when that is lifted', () => {
  const { search, sent, type, answer, shown } = setUp();
  // Takes index 0, so the request within the chat is number 1 below.
  type('bus');
  search.searchIn(ChatId.fromGroupId('crew'));
  type('van');
  answer(1, ['v1'], '2');
  search.more();
  // The text stays and only the chat is lifted, which already makes it another query: the hits
  // vanish before the new request is sent.
  search.searchAll(true);
  expect(shown()).toBe('INITIAL');
  vi.advanceTimersByTime(700);
  expect(sent.map(({ chatId, query, cursor }) => [chatId, query, cursor])).toEqual([
    [null, 'bus', null],
    ['GROUP-crew', 'van', null],
    ['GROUP-crew', 'van', '2'],
    [null, 'van', null],
  ]);
});
