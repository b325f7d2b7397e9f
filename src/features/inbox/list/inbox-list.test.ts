/*
 * Tests the view model of the chat list against fake services, without drawing a component.
 * `setUp` subscribes to the view and returns `bring`, which pushes a list with a status through
 * the view model. The tests then look at the latest view, or at the calls that reached the fake
 * chat service. They cover reading further chats, the open chat, and the question whether own
 * messages were read.
 */
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import { type ListStatus, StatusArray } from '@core/store/status-array';
import { ChatWindowService } from '@features/chat/shared/windows/chat-window.service';
import { CreateChatLibRouteService } from '@navigation/screens/create-chat-lib-route.service';
import { InboxLibRouteService } from '@navigation/screens/inbox-lib-route.service';
import { LoginCodeLibRouteService } from '@navigation/screens/login-code-lib-route.service';
import { BlurbType } from '@repositories/chat/blurb-type';
import type { ChatProjectionModel } from '@repositories/chat/chat-model';
import { ChatService } from '@repositories/chat/chat.service';
import { SupersededChatResolverService } from '@repositories/chat/superseded-chat-resolver.service';
import { FilofaxService } from '@repositories/filofax/filofax.service';
import { UnreadService } from '@repositories/unread/unread.service';
import { BehaviorSubject, of } from 'rxjs';
import { type InboxListView, InboxListViewModel } from './inbox-list.view-model';

/**
 * The same two people under two kinds of id. The fake resolver answers this one with `successor`,
 * and other ids with themselves.
 */
const old = ChatId.fromProfileId('me', 'ben');
const successor = ChatId.fromPairId('me', 'ben');

/**
 * Holds only the fields listed here, and the cast hides the rest. A test that needs another field
 * has to add it, as the last one does with `latest`.
 */
function chat(chatId: ChatId, isEmpty = false) {
  return {
    chatId,
    sortTime: new Date(0),
    isVisible: true,
    isEmpty,
    iAmMemberOrEnrolled: true,
    isNormal: () => true,
  } as ChatProjectionModel;
}

/**
 * The ids count from zero, so chats(2) has the groups g0 and g1.
 */
const chats = (count: number, isEmpty = false) => Array.from({ length: count }, (_, i) => chat(ChatId.fromGroupId(`g${i}`), isEmpty));

function setUp(selected?: ChatId) {
  const list = new BehaviorSubject(StatusArray.makeInitial<ChatProjectionModel>());
  const service = {
    chats: () => list,
    // A chat that is asked for singly is empty, which makes the open chat one without messages.
    chatProjection: (id: ChatId) => of(chat(id, true)),
    listMore: vi.fn(),
    chatModel: vi.fn(() => of({})),
  };
  const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      InboxListViewModel,
      provide(ChatService, service),
      provide(LoginService, { accountId: () => 'me' }),
      provide(UnreadService, { unreadMap: () => of(new Map()) }),
      provide(SupersededChatResolverService, { resolve: (id: ChatId) => of(id === old ? successor : id) }),
      provide(InboxLibRouteService, {}),
      provide(CreateChatLibRouteService, {}),
      provide(ChatWindowService, {}),
      provide(LoginCodeLibRouteService, {}),
      provide(FilofaxService, { organizations: of(new StatusArray(['expo'], 'COMPLETE')) }),
    ],
  });
  // The first `inject` creates the test module, so the providers have to be configured before it.
  const viewModel = TestBed.inject(InboxListViewModel);
  let view!: InboxListView;
  viewModel.view.subscribe((it) => (view = it));
  viewModel.params.set({ selected, isPopup: false });
  // Forgets earlier calls before pushing the list, so an expectation after `bring` sees only the
  // calls made since.
  const bring = (array: readonly ChatProjectionModel[], status: ListStatus) => {
    service.listMore.mockClear();
    list.next(new StatusArray(array, status));
  };
  // The variable is replaced at each emission, so it is handed out as a function. A plain property
  // would keep the value from the time of `setUp`.
  return { viewModel, bring, listMore: service.listMore, chatModel: service.chatModel, view: () => view };
}

it('reads further chats when the last row is drawn, or when a page has brought no row', () => {
  const { viewModel, bring, listMore } = setUp();
  // All 50 chats are empty and none is open, so the page gives no row that could be scrolled to,
  // and the next page has to be requested without a scroll.
  bring(chats(50, true), 'PARTIAL');
  expect(listMore).toHaveBeenCalled();
  bring(chats(50), 'PARTIAL');
  // `end` is the index after the last drawn row. Of the rows 0 to 49, an end of 49 leaves the last
  // one undrawn, while 50 includes it.
  viewModel.handle({ type: 'SCROLL', end: 49 });
  expect(listMore).not.toHaveBeenCalled();
  viewModel.handle({ type: 'SCROLL', end: 50 });
  expect(listMore).toHaveBeenCalledOnce();
  bring(chats(50), 'ERROR');
  bring(chats(50), 'COMPLETE');
  expect(listMore).not.toHaveBeenCalled();
});

it('lists and marks the open chat, also if it has replaced the one of the address and has no message yet', () => {
  const { bring, view } = setUp(old);
  // The list contains only g0, so the second row expected below has to come from the open chat.
  bring(chats(1), 'COMPLETE');
  expect(view().selected).toBe(successor);
  expect(view().rows.map((row) => `${row.chat.chatId}`)).toEqual(['GROUP-g0', `${successor}`]);
});

it('asks whether own latest messages were read, for a few rows that stay in sight', () => {
  // Has to come before the first SEE, so that the timer started by it is already a fake one.
  vi.useFakeTimers();
  const { viewModel, chatModel } = setUp();
  // By default the latest message is the user's own and `readUntilTime` is missing, which is the
  // case that leads to a question.
  const row = (name: string, accountId = 'me', read = {}) => {
    const latest = { accountId, blurbType: BlurbType.TEXT };
    return { chat: { ...chat(ChatId.fromGroupId(name)), latest, ...read } as unknown as ChatProjectionModel };
  };
  // The next SEE no longer contains this row, and no time passes in between, so it is not asked
  // about.
  viewModel.handle({ type: 'SEE', rows: [row('passing')] });
  const known = row('known', 'me', { readUntilTime: new Date(0) });
  // Of these six rows, 'theirs' drops out for its author and 'known' because it has a
  // `readUntilTime`. Four are left, of which only the first three are asked about, so 'd' is
  // missing below.
  viewModel.handle({ type: 'SEE', rows: [row('theirs', 'ben'), known, ...['a', 'b', 'c', 'd'].map((name) => row(name))] });
  vi.advanceTimersByTime(1000);
  expect(chatModel.mock.calls.map(([chatId]: unknown[]) => `${chatId as ChatId}`)).toEqual(['GROUP-a', 'GROUP-b', 'GROUP-c']);
  vi.useRealTimers();
});
