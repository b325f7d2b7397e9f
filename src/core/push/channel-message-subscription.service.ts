import { inject, Injectable } from '@angular/core';
import {
  BehaviorSubject,
  combineLatest,
  debounceTime,
  distinctUntilChanged,
  EMPTY,
  filter,
  finalize,
  fromEvent,
  map,
  type Observable,
  skip,
  skipWhile,
  switchMap,
} from 'rxjs';
import { ChatId, ChatType } from '../ids/chat-id';
import { IncomingMessageService } from '../messages/incoming-message.service';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { OnlineFacade } from '../requests/online.facade';
import { channelApi, type PlacesJson } from './channel.api';
import { SessionTabs } from './session-tabs';

type Place = { readonly chatId?: ChatId; readonly orgId?: string };

const nowhere: PlacesJson = { chatIds: [], orgIds: [] };

/** Only their members can read these chats. */
const membersOnly: readonly ChatType[] = [ChatType.PAIR, ChatType.PROFILE, ChatType.GROUP, ChatType.EVENT];

/** Subscribes the push channel to chats and events of which the user need not be a member, for all tabs with the same session. */
@Injectable({ providedIn: 'root' })
export class ChannelMessageSubscriptionService {
  private readonly tabs = inject(SessionTabs);
  private readonly messages = inject(IncomingMessageService);
  /** The latest place that each stream has named. */
  private readonly places = new BehaviorSubject<ReadonlyMap<object, Place>>(new Map());
  private readonly own = new BehaviorSubject(nowhere);
  /** Of the other tabs, by an id that each has chosen. */
  private readonly others = new BehaviorSubject<ReadonlyMap<string, PlacesJson>>(new Map());
  private readonly tab = Math.random().toString(36);
  /** Chats that this tab has read since they are pushed. */
  private read: readonly string[] = [];

  constructor() {
    const http = inject(HttpApiCallService);
    const { connectedAt } = inject(OnlineFacade);

    // A screen that is left ends its subscription just before the next one begins.
    this.places.pipe(debounceTime(50), map(toJson), distinctUntilChanged(isSame)).subscribe(this.own);
    const wanted = combineLatest([this.own, this.others]).pipe(
      map(([own, others]) => union([own, ...others.values()])),
      distinctUntilChanged(isSame),
      skipWhile((places) => isSame(places, nowhere)),
    );
    // The backend can have lost the subscription with the connection.
    connectedAt.subscribe(() => (this.read = []));
    combineLatest([wanted, this.tabs.lead, connectedAt])
      .pipe(
        switchMap(([places, lead]) =>
          lead ? http.post(channelApi.subscribe, places).pipe(map(({ success }) => success && places)) : EMPTY,
        ),
        filter((places) => !!places),
      )
      .subscribe((places) => {
        this.tabs.tell('SUBSCRIBED', places);
        this.readAgain(places);
      });
    this.shareWithTabs();
  }

  /** The latest chat holds until the stream ends. */
  subscribeChat(chatIds: Observable<ChatId | undefined>): void {
    this.follow(chatIds.pipe(map((chatId) => ({ chatId }))));
  }

  /** The latest event holds until the stream ends. */
  subscribeOrg(orgIds: Observable<string | undefined>): void {
    this.follow(orgIds.pipe(map((orgId) => ({ orgId }))));
  }

  private follow(places: Observable<Place>): void {
    const change = (place?: Place) => {
      const held = new Map(this.places.value);
      held.delete(places);
      this.places.next(place ? held.set(places, place) : held);
    };
    places.pipe(finalize(() => change())).subscribe(change);
  }

  /** Each tab knows what all want, as it may have to ask for it. */
  private shareWithTabs(): void {
    const tell = (places: PlacesJson, isNew = false) => this.tabs.tell('PLACES', { tab: this.tab, places, isNew });
    tell(nowhere, true);
    this.own.pipe(skip(1)).subscribe((places) => tell(places));
    this.tabs.heard('PLACES').subscribe(({ tab, places, isNew }) => {
      this.others.next(new Map(this.others.value).set(tab, places));
      if (isNew) tell(this.own.value);
    });
    fromEvent(window, 'pagehide').subscribe(() => tell(nowhere));
    fromEvent(window, 'pageshow').subscribe(() => tell(this.own.value)); // Back can show the page as it was left
    this.tabs.heard('SUBSCRIBED').subscribe((places) => this.readAgain(places));
  }

  /** What was written just before was not pushed. Members get all messages without a subscription. */
  private readAgain(places: PlacesJson): void {
    const open = this.own.value.chatIds.filter((it) => places.chatIds.includes(it) && !membersOnly.includes(ChatId.parse(it).chatType));
    const unread = open.filter((it) => !this.read.includes(it));
    this.read = open;
    this.messages.handleReply(unread.map((chatId) => ({ type: 'CHAT_CHANGE', data: { chatId } })));
  }
}

function toJson(places: ReadonlyMap<object, Place>): PlacesJson {
  const all = [...places.values()];
  return union([{ chatIds: all.flatMap(({ chatId }) => chatId?.toString() ?? []), orgIds: all.flatMap(({ orgId }) => orgId ?? []) }]);
}

function union(places: readonly PlacesJson[]): PlacesJson {
  const distinct = (ids: readonly string[]) => [...new Set(ids)].sort();
  return { chatIds: distinct(places.flatMap(({ chatIds }) => chatIds)), orgIds: distinct(places.flatMap(({ orgIds }) => orgIds)) };
}

function isSame(a: PlacesJson, b: PlacesJson): boolean {
  return JSON.stringify(a) === JSON.stringify(b);
}
