import { inject, Injectable } from '@angular/core';
import {
  BehaviorSubject,
  combineLatest,
  debounceTime,
  distinctUntilChanged,
  finalize,
  map,
  type Observable,
  skipWhile,
  switchMap,
} from 'rxjs';
import { ChatId, ChatType } from '../ids/chat-id';
import { IncomingMessageService } from '../messages/incoming-message.service';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { OnlineFacade } from '../requests/online.facade';
import { channelApi } from './channel.api';

type Place = { readonly chatId?: ChatId; readonly orgId?: string };

/** Only their members can read these chats. */
const membersOnly: readonly ChatType[] = [ChatType.PAIR, ChatType.PROFILE, ChatType.GROUP, ChatType.EVENT];

/** Subscribes the push channel to chats and events of which the user need not be a member. */
@Injectable({ providedIn: 'root' })
export class ChannelMessageSubscriptionService {
  /** The latest place that each stream has named. */
  private readonly places = new BehaviorSubject<ReadonlyMap<object, Place>>(new Map());

  constructor() {
    const http = inject(HttpApiCallService);
    const messages = inject(IncomingMessageService);
    const requests = this.places.pipe(
      // A screen that is left ends its subscription just before the next one begins.
      debounceTime(50),
      map((places) => ({
        chatIds: distinct([...places.values()].map(({ chatId }) => chatId?.toString())),
        orgIds: distinct([...places.values()].map(({ orgId }) => orgId)),
      })),
      distinctUntilChanged((a, b) => JSON.stringify(a) === JSON.stringify(b)),
      skipWhile(({ chatIds, orgIds }) => !chatIds.length && !orgIds.length),
    );
    // The backend can have lost the subscription with the connection.
    combineLatest([requests, inject(OnlineFacade).connectedAt])
      .pipe(switchMap(([request]) => http.post(channelApi.subscribe, request).pipe(map(({ success }) => (success ? request.chatIds : [])))))
      .subscribe((chatIds) => {
        // What was written just before was not pushed, so the chat is read again. Members get all messages without a subscription.
        const open = chatIds.filter((chatId) => !membersOnly.includes(ChatId.parse(chatId).chatType));
        messages.handleReply(open.map((chatId) => ({ type: 'CHAT_CHANGE', data: { chatId } })));
      });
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
}

function distinct(ids: readonly (string | undefined)[]): readonly string[] {
  return [...new Set(ids.filter((id) => id !== undefined))].sort();
}
