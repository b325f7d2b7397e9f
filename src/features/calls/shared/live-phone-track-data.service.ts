import { inject, Injectable } from '@angular/core';
import type { ChatId } from '@core/ids/chat-id';
import { SECOND } from '@core/time/time-units';
import { ChatService } from '@repositories/chat/chat.service';
import { type PhoneTrack, PhoneTrackService } from '@repositories/phone/phone-track.service';
import { type PhoneModel, PhoneService, PhoneState } from '@repositories/phone/phone.service';
import { combineLatest, ignoreElements, map, merge, type Observable, shareReplay, switchMap, tap, timer } from 'rxjs';

/** The call that runs in a chat. */
export interface LivePhoneTrack {
  readonly phone: PhoneModel;
  /** Who is in it; undefined until that is known. */
  readonly track?: PhoneTrack;
}

const INTERVAL = 10 * SECOND;

/** Who takes part in the calls of chats, now. */
@Injectable({ providedIn: 'root' })
export class LivePhoneTrackDataService {
  private readonly chats = inject(ChatService);
  private readonly phones = inject(PhoneService);
  private readonly tracks = inject(PhoneTrackService);

  /** Undefined while no call runs in the chat. */
  track(chatId: ChatId): Observable<LivePhoneTrack | undefined> {
    return this.trackMap([chatId]).pipe(map((calls) => calls.get(chatId)));
  }

  /** Those of the chats in which a call runs. Reads who is in them every 10 seconds, for as long as there is a subscriber. */
  trackMap(chatIds: readonly ChatId[]): Observable<ReadonlyMap<ChatId, LivePhoneTrack>> {
    const calls = this.calls(chatIds);
    const reading = calls.pipe(
      switchMap((running) =>
        timer(0, INTERVAL).pipe(tap(() => running.forEach(([chatId, { phoneId }]) => this.tracks.loadMembers(phoneId, chatId)))),
      ),
      ignoreElements(),
    );
    const tracked = combineLatest([calls, this.tracks.all]).pipe(
      map(([running, tracks]) => new Map(running.map(([chatId, phone]) => [chatId, { phone, track: tracks.get(phone.phoneId) }]))),
    );
    return merge(tracked, reading).pipe(shareReplay({ bufferSize: 1, refCount: true }));
  }

  private calls(chatIds: readonly ChatId[]): Observable<readonly (readonly [ChatId, PhoneModel])[]> {
    return this.chats.chatModelMap(chatIds, true).pipe(
      map((chats) => [...chats].flatMap(([chatId, { phoneId }]) => (phoneId ? [{ chatId, phoneId }] : []))),
      switchMap((found) =>
        this.phones
          .phoneArray(
            found.map(({ phoneId }) => phoneId),
            true,
          )
          .pipe(
            map((phones) =>
              found.flatMap(({ chatId }, index) => {
                const phone = phones[index];
                return phone?.isNormal() && phone.phoneState !== PhoneState.HANGUP ? [[chatId, phone] as const] : [];
              }),
            ),
          ),
      ),
    );
  }
}
