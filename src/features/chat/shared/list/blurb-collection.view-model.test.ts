/*
 * Checks how the view model turns messages, names and the read state into one view, and when it
 * holds the list back. `open` replaces the services with subjects, so each test decides what
 * arrives and in which order. It returns an object whose `view` is always the latest one emitted,
 * with the means to send more. The messages carry their age in minutes as their id, which makes
 * the expected items readable.
 */
import { TestBed } from '@angular/core/testing';
import { ChatId } from '@core/ids/chat-id';
import { OrgVendorId } from '@core/ids/org-ids';
import { type ListStatus, StatusArray } from '@core/store/status-array';
import { testStart } from '@core/time/test-start.testing';
import { MINUTE } from '@core/time/time-units';
import type { BlurbModel } from '@repositories/chat/blurb-model';
import { BlurbType } from '@repositories/chat/blurb-type';
import { BlurbService } from '@repositories/chat/blurb.service';
import { ChatService } from '@repositories/chat/chat.service';
import { ContactService } from '@repositories/contact/contact.service';
import { EventService } from '@repositories/event/event.service';
import { MeetingReply } from '@repositories/event/read-meeting';
import { BehaviorSubject, ignoreElements, merge, NEVER, type Observable, of, Subject, tap } from 'rxjs';
import { ChatNameService } from '../names/chat-name.service';
import { type ChatUnreadMessagesData, ChatUnreadTrackingService } from '../reading/chat-unread-tracking.service';
import { type BlurbCollectionView, BlurbCollectionViewModel } from './blurb-collection.view-model';

const chatId = ChatId.fromPairId('anna', 'ben');

/**
 * By default the chat model never arrives, and the view must come all the same.
 */
function open(opened = chatId, chat: Observable<object> = NEVER) {
  const messages = new BehaviorSubject(StatusArray.makeInitial<BlurbModel>());
  // Plain subjects replay nothing. Names therefore have to be sent after the `load` that brings
  // new authors, because the view model then subscribes anew and would miss earlier ones.
  const snapshot = new Subject<ChatUnreadMessagesData>();
  const people = new Subject<ReadonlyMap<string, object>>();
  const listMore = vi.fn();
  const shown: boolean[] = [];
  // Passes the snapshot on and merely records in `shown` what the view model reports about showing
  // messages. `ignoreElements` keeps these booleans from being taken for snapshots.
  const chatUnreadMessages = (_: unknown, isShown: Observable<boolean>) =>
    merge(
      snapshot,
      isShown.pipe(
        tap((it) => shown.push(it)),
        ignoreElements(),
      ),
    );
  TestBed.configureTestingModule({
    providers: [
      BlurbCollectionViewModel,
      { provide: BlurbService, useValue: { blurbs: () => messages, listMore } },
      { provide: ChatService, useValue: { chatModel: () => chat } },
      { provide: ContactService, useValue: { contactMap: () => people } },
      {
        provide: EventService,
        useValue: { eventMap: () => of(new Map([['lunch', { name: 'Lunch', rsvp: new Map([['ben', MeetingReply.NO]]) }]])) },
      },
      { provide: ChatNameService, useValue: { exhibitor: () => of({ title: 'Quay', picture: { kind: 'LOGO', url: 'quay.svg' } }) } },
      { provide: ChatUnreadTrackingService, useValue: { chatUnreadMessages } },
    ],
  });
  const viewModel = TestBed.inject(BlurbCollectionViewModel);
  viewModel.params.set({ chatId: opened, options: { displayStyle: 'WIDE', direction: 'BOTTOM_UP' } });
  // `view` is replaced on every emission, so read it from this object and do not destructure it.
  // `load` can be named here although it stands below the `return`, as function declarations are
  // hoisted.
  const test = { view: undefined as BlurbCollectionView | undefined, listMore, shown, snapshot, people, load };
  viewModel.view.subscribe((view) => (test.view = view));
  return test;

  /** The messages of ben from the newest to the oldest, by the minutes since they were written. */
  function load(minutes: readonly number[], status: ListStatus, more = {}): void {
    // `more` comes last and overrides the defaults of every message in this load.
    const blurbs = minutes.map((it) => ({ ...message(it), ...more }));
    messages.next(new StatusArray(blurbs, status));
  }
}

function message(minutes: number): BlurbModel {
  const id = `${minutes}`;
  // With 2 the message is two minutes older than `testStart`; with -20 it is twenty minutes later,
  // which is how a test lets a new message arrive.
  const time = new Date(testStart - minutes * MINUTE);
  return { chatId, blurbId: id, trackBy: id, accountId: 'ben', isMyself: false, blurbType: BlurbType.TEXT, time } as BlurbModel;
}

it('loads messages until the oldest unread one is there, and leaves the marker at it', () => {
  const chat = open();
  chat.load([1], 'INITIAL'); // has just been written, while the chat is being read
  chat.people.next(new Map([['ben', {}]]));
  // Three were unread, but only one message is loaded, so the oldest unread one is still out of
  // reach.
  chat.snapshot.next({ isTracked: true, count: 3 });
  chat.load([1, 2], 'PARTIAL');
  chat.people.next(new Map([['ben', {}]]));
  // Two of three unread messages are there. The names are known, yet the list stays shut and asks
  // for another page.
  expect(chat.view).toMatchObject({ status: 'LOADING', items: [] });
  expect(chat.shown).toEqual([false]);
  expect(chat.listMore).toHaveBeenCalled();

  const trackBys = () => chat.view?.items.map(({ trackBy }) => trackBy);
  chat.load([1, 2, 3, 4], 'PARTIAL');
  chat.people.next(new Map([['ben', {}]]));
  // With the newest first, the third message is the oldest unread one, and the marker follows it.
  // Messages 1 and 2 get no item of their own here.
  expect(trackBys()).toEqual(['3', 'unread', '4', expect.stringContaining('day')]);
  expect(chat.shown).toEqual([false, true]);
  // The new message would be a fourth one above the marker. The marker stays between 3 and 4, as
  // it is fixed once it is found.
  chat.load([-20, 1, 2, 3, 4], 'PARTIAL');
  expect(trackBys()).toEqual(['-20', '3', 'unread', '4', expect.stringContaining('day')]);
});

it('takes from the meeting how somebody has answered an invitation', () => {
  const chat = open();
  // The message only points to the meeting. The answer NO and the name Lunch come from the event
  // map in `open`.
  chat.load([1], 'COMPLETE', { blurbType: BlurbType.PAIR_EVENT_RSVP, eventId: 'lunch' });
  chat.people.next(new Map([['ben', { nameOrEmail: 'Ben' }]]));
  chat.snapshot.next({ isTracked: false, count: 0 });
  expect(chat.view?.items[0]).toMatchObject({ html: '<bdi>Ben</bdi> will not participate in <em><bdi>Lunch</bdi></em>.' });
});

it('names the exhibitor as the author to a visitor, who cannot read contacts', () => {
  // `people` stays silent in this test, so the name can only come from `ChatNameService`.
  const chat = open(ChatId.fromOrgVendorSessionId(OrgVendorId.make('expo', 'quay'), 's1'));
  chat.load([1], 'COMPLETE');
  chat.snapshot.next({ isTracked: false, count: 0 });
  expect(chat.view?.items[0]).toMatchObject({ sender: { name: 'Quay', photo: 'quay.svg', display: 'REMOTE' } });
});

it('shows messages although names or the read state do not come', () => {
  // Has to precede `open`, or the view model's timer would run on the real clock.
  vi.useFakeTimers();
  const chat = open();
  chat.people.next(new Map());
  chat.load([1], 'COMPLETE');
  // An empty map has fewer entries than there are authors, so the names count as unknown, and no
  // snapshot is sent either. Only the end of the wait can open the list.
  chat.people.next(new Map());
  expect(chat.view?.status).toBe('LOADING');
  vi.advanceTimersByTime(1500);
  expect(chat.view?.status).toBe('READY');
  vi.useRealTimers();
});

it('shows the messages of a group no longer to somebody who is taken out of it', () => {
  const group = { chatId: ChatId.fromGroupId('harbour'), isNormal: () => true };
  const model = new BehaviorSubject({ ...group, iAmMemberOrEnrolled: true });
  const chat = open(group.chatId, model);
  chat.load([1], 'COMPLETE');
  chat.people.next(new Map([['ben', {}]]));
  chat.snapshot.next({ isTracked: false, count: 0 });
  expect(chat.view?.status).toBe('READY');
  // The messages are still loaded at this point; being closed must win over having items.
  model.next({ ...group, iAmMemberOrEnrolled: false });
  expect(chat.view?.status).toBe('CLOSED');
});

it.each<[ListStatus, BlurbCollectionView['status']]>([
  ['INITIAL', 'LOADING'],
  ['COMPLETE', 'EMPTY'],
  ['ERROR', 'FAILED'],
])('says what a list without messages means: %s', (status, expected) => {
  const chat = open();
  chat.load([], status);
  // Without messages there are no authors, so an empty map already counts as complete. The status
  // of the list alone makes the difference between the cases.
  chat.people.next(new Map());
  chat.snapshot.next({ isTracked: false, count: 0 });
  expect(chat.view?.status).toBe(expected);
});
