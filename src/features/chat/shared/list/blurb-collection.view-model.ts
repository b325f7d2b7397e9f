/*
 * Turns the messages of a chat, with names, meeting answers and the read state, into the view that
 * the list shows. New params start a fresh `viewOf`, so nothing of the former chat remains. Inside
 * it the list stays shut until names and the oldest unread message are known or the patience has
 * run out, and it asks for older pages meanwhile. Once open it stays open, and later data only
 * refine the items. `handle` serves both the events from outside and this loading of pages.
 */
import { inject, Injectable } from '@angular/core';
import { type ChatId, ChatType } from '@core/ids/chat-id';
import { LoginService } from '@core/session/login.service';
import type { StatusArray } from '@core/store/status-array';
import { ClockService } from '@core/time/clock.service';
import { SECOND } from '@core/time/time-units';
import { isSameArray } from '@core/values/same-array';
import { ViewState } from '@core/view-model/view-state';
import { WidgetParams } from '@core/view-model/widget-params';
import type { BlurbModel } from '@repositories/chat/blurb-model';
import { BlurbService } from '@repositories/chat/blurb.service';
import { isClosed } from '@repositories/chat/chat-model';
import { NO_ACCOUNT_ID } from '@repositories/chat/chat.api';
import { ChatService } from '@repositories/chat/chat.service';
import { ContactService } from '@repositories/contact/contact.service';
import { EventService } from '@repositories/event/event.service';
import { combineLatest, distinctUntilChanged, filter, map, type Observable, of, shareReplay, startWith, switchMap, timer } from 'rxjs';
import type { BlurbCollectionOptions } from '../chat-view';
import { accountsOf, type MeetingAnswer } from '../messages/system-text';
import { ChatNameService } from '../names/chat-name.service';
import { ChatUnreadTrackingService } from '../reading/chat-unread-tracking.service';
import { type Authors, findUnread, latestAnswers, type ListItem, ListItems } from './list-items';

export interface BlurbCollectionView {
  readonly chatId: ChatId;
  /** CLOSED: the user may not read the chat, or it is gone. */
  readonly status: 'LOADING' | 'READY' | 'EMPTY' | 'FAILED' | 'CLOSED';
  /** The newest first. */
  readonly items: readonly ListItem[];
  /** Whether there are older messages. */
  readonly older: 'NONE' | 'MORE' | 'FAILED';
  /** Stands for the latest message that the user is sending; the list scrolls to it. */
  readonly sending?: string;
  /** The `trackBy` of a message that a search has found: the list opens there, and marks it. */
  readonly found?: string;
}

export type BlurbCollectionEvent = { readonly type: 'LOAD_OLDER' | 'RETRY' };

/** How long the list waits for names, and for each page of what was unread, before it shows messages that have arrived. */
const PATIENCE = 1.5 * SECOND;

@Injectable()
export class BlurbCollectionViewModel {
  private readonly blurbs = inject(BlurbService);
  private readonly chats = inject(ChatService);
  private readonly contacts = inject(ContactService);
  private readonly events = inject(EventService);
  private readonly names = inject(ChatNameService);
  private readonly tracking = inject(ChatUnreadTrackingService);
  private readonly login = inject(LoginService);
  private readonly clock = inject(ClockService).here;

  readonly params = new WidgetParams<{ readonly chatId: ChatId; readonly options: BlurbCollectionOptions }>();
  readonly view: Observable<BlurbCollectionView> = this.params.changes.pipe(
    switchMap(({ chatId, options }) => this.viewOf(chatId, options)),
  );

  handle(event: BlurbCollectionEvent): void {
    // Acts on the params that hold now, with the same filter that `viewOf` uses, so that the right
    // list grows.
    const { chatId, options } = this.params.value;
    switch (event.type) {
      case 'LOAD_OLDER':
        return this.blurbs.listMore(chatId, options.blurbFilter);
      case 'RETRY':
        return this.blurbs.retry(chatId, options.blurbFilter);
    }
  }

  /**
   * All state lives in this call: the items, whether the list is open and what was unread. It must
   * not move to fields, where it would survive a change of chat.
   */
  private viewOf(chatId: ChatId, options: BlurbCollectionOptions): Observable<BlurbCollectionView> {
    const listItems = new ListItems(this.clock);
    // Several streams below read the messages. They share one subscription, and those that join
    // late get the current list at once.
    const messages = this.blurbs.blurbs(chatId, options.blurbFilter).pipe(shareReplay({ bufferSize: 1, refCount: true }));
    // Each new list that has begun restarts the timer: with pages at 0 s and 1 s, the patience
    // ends at 2.5 s. After the first false it does not turn true again.
    const isPatient = messages.pipe(
      filter(hasBegun),
      switchMap(() => timer(PATIENCE)),
      map(() => false),
      startWith(true),
    );
    const state = new ViewState({ isOpen: false });
    return combineLatest([
      messages,
      this.chats.chatModel(chatId, true).pipe(startWith(undefined)),
      this.people(chatId, messages, options),
      this.replies(messages),
      options.blurbFilter ? of({ unread: undefined, isKnown: true }) : this.unread(chatId, messages, state.select('isOpen')),
      isPatient,
    ]).pipe(
      map(([list, chat, { contacts, areKnown }, replies, { unread, isKnown }, isPatient]) => {
        // Opens once and is not set back here, so names that are missing for a later author do not
        // hide the list again.
        if (!state.value.isOpen && hasBegun(list) && ((areKnown && isKnown) || !isPatient)) state.update({ isOpen: true });
        // Read only after the update above, so the pass that opens the list also fills it.
        const { isOpen } = state.value;
        const isComplete = list.status === 'COMPLETE';
        const data = { blurbs: list.array, isComplete, unread, readUntil: chat?.readUntilTime, contacts, replies, options };
        // A shut list has no items, even when messages are there. As long as the unread part is
        // unknown, each such pass over a partial list asks for one more page.
        const items = isOpen ? listItems.of(data) : [];
        // Nothing on the screen asks for older messages yet.
        if (!items.length && list.isStatusPartial && (isOpen || !isKnown)) this.handle({ type: 'LOAD_OLDER' });
        // A closed chat hides what is loaded. Otherwise items win over an error: when an older
        // page fails, the status stays READY and only `older` says FAILED.
        return {
          chatId,
          items,
          status: chat && isClosed(chat) ? 'CLOSED' : items.length ? 'READY' : statusWithoutItems(list, isOpen),
          older: isComplete ? 'NONE' : list.status === 'ERROR' ? 'FAILED' : 'MORE',
          sending: list.array.find(({ progress }) => progress?.status === 'SENDING')?.trackBy,
        };
      }),
    );
  }

  /**
   * For visitors the display style is tested first, so comments are anonymous even in a chat with
   * an exhibitor. Names count as known when there are as many contacts as accounts; for an empty
   * list that is 0 of 0, which is enough.
   */
  private people(chatId: ChatId, messages: Observable<StatusArray<BlurbModel>>, { displayStyle }: BlurbCollectionOptions) {
    const isVisitor = !this.login.isLoggedIn();
    const authors = (accountIds: ReadonlySet<string>): Observable<Authors> => {
      if (isVisitor && displayStyle === 'COMMENT') return this.anonymous(accountIds);
      if (isVisitor && chatId.chatType === ChatType.VENDOR_ANON) return this.exhibitor(chatId, accountIds);
      return this.contacts.contactMap(accountIds, true);
    };
    // The sets are compared by content. Another message from a known author gives an equal set and
    // leaves the lookup of contacts running.
    return messages.pipe(
      map(({ array }) => new Set(array.flatMap(accountsOf))),
      distinctUntilChanged((a, b) => a.size === b.size && [...a].every((it) => b.has(it))),
      switchMap((accountIds) => authors(accountIds).pipe(map((contacts) => ({ contacts, areKnown: contacts.size === accountIds.size })))),
    );
  }

  /**
   * Starts with an empty map, so the list does not wait for meetings; the answers are filled in
   * when they come.
   */
  private replies(messages: Observable<StatusArray<BlurbModel>>): Observable<ReadonlyMap<string, MeetingAnswer>> {
    return messages.pipe(
      map(({ array }) => latestAnswers(array)),
      distinctUntilChanged(isSameArray),
      switchMap((answers) =>
        this.events.eventMap(new Set(answers.map(({ eventId }) => eventId)), true).pipe(
          map(
            (events) =>
              new Map(
                answers.flatMap(({ blurbId, eventId, accountId }) => {
                  // A meeting that is not in the map gives no entry, rather than one with an empty
                  // name.
                  const event = events.get(eventId);
                  return event ? [[blurbId, { reply: event.rsvp.get(accountId), meeting: event.name }] as const] : [];
                }),
              ),
          ),
        ),
      ),
      startWith(new Map()),
    );
  }

  /** Visitors of an event do not learn who takes part in its discussions. */
  private anonymous(accountIds: ReadonlySet<string>): Observable<Authors> {
    // All accounts share the one contact. Until it is there the map is empty, so the names count
    // as unknown.
    return this.contacts
      .contactModel(NO_ACCOUNT_ID, false)
      .pipe(map((anonymous) => new Map(anonymous && [...accountIds].map((accountId) => [accountId, anonymous] as const))));
  }

  /** Visitors cannot read the contacts of an exhibitor's people, who answer in its name. */
  private exhibitor(chatId: ChatId, accountIds: ReadonlySet<string>): Observable<Authors> {
    return this.names.exhibitor(chatId).pipe(
      map(({ title, picture }) => {
        // Not every picture has a `url`; the others give an empty photo.
        const author = { nameOrEmail: title, photo: picture && 'url' in picture ? picture.url : '', isMyself: false };
        // Without a title the map stays empty, so the list goes on waiting for the name until the
        // patience ends.
        return new Map(title ? [...accountIds].map((accountId) => [accountId, author]) : []);
      }),
    );
  }

  /** What was unread when the chat was opened. It stays so, also when more messages arrive. */
  private unread(
    chatId: ChatId,
    messages: Observable<StatusArray<BlurbModel>>,
    isShown: Observable<boolean>,
  ): Observable<ReturnType<typeof findUnread>> {
    // Both outlast the single passes: `latest` marks the moment of opening, `found` the answer so
    // far.
    let latest: Date | undefined;
    let found: ReturnType<typeof findUnread> = { isKnown: false };
    return combineLatest([this.tracking.chatUnreadMessages(of(chatId), isShown).pipe(startWith(undefined)), messages]).pipe(
      map(([snapshot, list]) => {
        // An answer that is known is final. Before the snapshot and the messages are there, the
        // same object is returned, and `distinctUntilChanged` drops it.
        if (found.isKnown || !snapshot || !hasBegun(list)) return found;
        if (!snapshot.isTracked) return (found = { isKnown: true });
        // Set once, from the newest message of the first list that has one. If that is from 10:05,
        // one from 10:06 is left out below, and a count of 3 still means the same three messages.
        latest ??= list.array[0]?.time;
        const atOpening = list.array.filter(({ time }) => !latest || time <= latest);
        found = findUnread(atOpening, snapshot.count, list.status === 'COMPLETE');
        // After an error no further page can be waited for, so the list may open. `found` itself
        // is left as it was, and a successful retry can continue the search.
        return list.status === 'ERROR' ? { ...found, isKnown: true } : found;
      }),
      distinctUntilChanged(),
    );
  }
}

/** There is something to show, or it is certain that there is nothing. */
function hasBegun({ array, status }: StatusArray<unknown>): boolean {
  // An empty list has begun too as soon as its status is no longer INITIAL, for example after an
  // error.
  return !!array.length || status !== 'INITIAL';
}

function statusWithoutItems({ status }: StatusArray<BlurbModel>, isOpen: boolean) {
  // A failure is told even while the list is shut. An empty list is called EMPTY only when it is
  // open and complete; an empty partial one still reads LOADING, as older messages may follow.
  if (status === 'ERROR') return 'FAILED';
  return isOpen && status === 'COMPLETE' ? 'EMPTY' : 'LOADING';
}
