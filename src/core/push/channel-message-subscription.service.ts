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
import type { ChatId } from '../ids/chat-id';
import { HttpApiCallService } from '../requests/http-api-call.service';
import { OnlineFacade } from '../requests/online.facade';
import { channelApi } from './channel.api';

type Place = { readonly chatId?: ChatId; readonly orgId?: string };

/** Subscribes the push channel to chats and events of which the user need not be a member. */
@Injectable({ providedIn: 'root' })
export class ChannelMessageSubscriptionService {
  /** The latest place that each stream has named. */
  private readonly places = new BehaviorSubject<ReadonlyMap<object, Place>>(new Map());

  constructor() {
    const http = inject(HttpApiCallService);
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
      .pipe(switchMap(([request]) => http.post(channelApi.subscribe, request)))
      .subscribe();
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
